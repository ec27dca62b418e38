/*
 * Looks up ids in the books and returns the display fields for them; an id that isn't found gives
 * texts to show instead of an error.
 */
import { books } from './books'

// What rows say of people and places. Whoever was deleted is still in the documents.

export const customerNames = (cid: number) => {
  const customer = books.customers.find(cid)
  // An id of 0 means nobody was named and leaves the name blank; any other id without a record
  // gets the label for a deleted customer.
  return { cnumber: customer?.cnumber ?? '', cname: customer?.cname ?? (cid ? '已删除客户' : '') }
}
export const employeeNames = (eid: number) => {
  const employee = books.employees.find(eid)
  return { enumber: employee?.number ?? '', ename: employee?.name ?? (eid ? '已离职' : '') }
}
export const employeeName = (eid: number) => employeeNames(eid).ename
export const supplierNames = (supply: number) => {
  const supplier = books.suppliers.find(supply)
  return { supplyNumber: supplier?.number ?? '', supplyName: supplier?.name ?? '' }
}
export const warehouseName = (wid: number) => books.warehouses.find(wid)?.name ?? ''
export const materialWarehouseName = (wid: number) => books.materialWarehouses.find(wid)?.name ?? ''
export const accountNames = (accountId: number) => {
  const account = books.accounts.find(accountId)
  return { accountname: account?.name ?? '', account: account?.account ?? '' }
}
export const processName = (prid: number) => books.processes.find(prid)?.name ?? ''
