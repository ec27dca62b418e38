import { attendanceDays, achievements, contracts, evaluations, holidays, missedClocks, penaltyItems } from './data/attendance'
import { approvals, approvalTemplates } from './data/approvals'
import { bills } from './data/bills'
import { customers, carriers } from './data/customers'
import { followUps, landmarks } from './data/followUps'
import { machineCodes, machineWork, shifts } from './data/machineWork'
import { materialCodes, materialMoves, materialSlips } from './data/materialMoves'
import { materials, materialWarehouses, suppliers } from './data/materials'
import { accounts, advances, fees, otherPays, receipts } from './data/money'
import { movements } from './data/movements'
import { orderLines, orders } from './data/orders'
import { bookings, labelEvents, pieceCodes, workBillRecords, workBills } from './data/pieces'
import { plans } from './data/plans'
import { plateBundles, plates, productions } from './data/plates'
import { machines, processes } from './data/processes'
import { products } from './data/products'
import { deliveryNotes, purchaseLines, purchases, supplierPays } from './data/purchases'
import { returnLines, returns } from './data/returns'
import { roles } from './data/rights'
import { sendLines, shipments } from './data/shipments'
import { employees } from './data/staff'
import { boxes } from './data/stockCodes'
import { warehouses } from './data/warehouses'

/**
 * The company's books: facts only. What follows from them is a function in the file of its subject (orders.ts, stock.ts,
 * ...), where the functions that change them stand too.
 */
export const books = {
  employees, roles, products, processes, machines, customers, landmarks, followUps, carriers, warehouses, suppliers, materials, materialWarehouses,
  bills,
  orders, orderLines, shipments, sendLines, returns, returnLines, boxes, movements,
  plans, pieceCodes, labelEvents, bookings, workBills, workBillRecords, plates, plateBundles, productions, machineCodes, shifts, machineWork,
  purchases, purchaseLines, supplierPays, deliveryNotes, materialMoves, materialSlips, materialCodes,
  accounts, receipts, otherPays, fees, advances,
  attendanceDays, holidays, missedClocks, achievements, contracts, penaltyItems, evaluations, approvalTemplates, approvals,
}
