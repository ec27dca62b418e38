/*
 * Books work bills by their scanned code and turns a booking into the row that a page shows,
 * joining bill, goods, employee and process.
 */
import type { WorkBillRecord } from '../src/api/records/process'
import { books } from './books'
import { now } from './clock'
import { goodsOf } from './goods'
import { employeeNames, processName } from './names'
import { refuse } from './server'

const recordsOf = books.workBillRecords.index(({ bill }) => bill)

export function workBillRow({ id, bill, eid, date }: { id: number; bill: number; eid: number; date: string }): WorkBillRecord {
  // The bill of a booking must exist, for its fields are read without a check.
  const { pid, spid, prid, unit, price, code, wbnumber } = books.workBills.find(bill)!
  const { pname, pnumber, color, size } = goodsOf(pid, spid)
  return { id, ...employeeNames(eid), pname, pnumber, color, size, prname: processName(prid), unit, price, number: code, wbnumber, date, show: 0, display: 1 }
}

/** The work of a code that nobody booked yet. */
export function openBill(id: number | undefined) {
  const bill = books.workBills.find(id) ?? refuse('商品生产码不存在')
  // One record is enough to make a bill taken. Both refusals must end the call, or `scanBill`
  // would book the bill again.
  const [taken] = recordsOf(bill.id)
  if (taken) refuse(`该码已由${employeeNames(taken.eid).ename}扫码，不能重复计件`)
  return bill
}
export const scanBill = (id: number, eid: number) => books.workBillRecords.add({ bill: openBill(id).id, eid, date: now() })
