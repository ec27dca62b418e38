/*
 * Joins the facts in the books with the names, places and amounts that charts group and sum by.
 * Every export is a function that reads the books when it is called and keeps nothing between
 * calls. The rows carry a date, which the period filter of charts.ts compares as text. Deleted
 * customers, accounts or materials fall back to a placeholder or a blank, but a booking without
 * its piece code or a purchase line without its purchase would throw.
 */
import { books } from './books'
import { financeCategories } from './data/categories'
import { goodsOf } from './goods'
import { costOf } from './materials'
import { employeeName, processName } from './names'
import { keptOf, stateOf, validLines } from './orders'
import { bookedOn, failedOf, isComplete } from './pieces'
import { linesIn, sendLineRow } from './shipping'
import { nodeOf } from './table'

// What charts are made of: a row for each fact, with its date and the names that charts group by.

export const placeOf = (cid: number) => {
  const customer = books.customers.find(cid)
  // The first contact gives the place, so the order of a customer's contacts matters. Without a
  // contact, province and city stay blank.
  const [province = '', city = ''] = customer?.contact[0]?.district ?? []
  return { cname: customer?.cname ?? '已删除客户', province, city, rank: customer?.rank ?? '', group: customer?.categoryName.at(-1) ?? '' }
}

/** Lines of orders that were not called off. */
export const ordered = () => books.orders.rows.filter(({ type, decided }) => type && decided >= 0).flatMap((order) => {
  const state = stateOf(order)
  const { cname, province, city, group } = placeOf(order.cid)
  // The fields of keptOf are spread last, so they win over fields of the same name set before
  // them.
  return validLines(order.id).map((line) => ({
    oid: order.id, cid: order.cid, date: order.date, state, cname, province, city, group, pid: line.pid, pname: goodsOf(line.pid, line.spid).pname,
    ...keptOf(line),
  }))
})
/** Lines of all shipments. What waits to be scanned out counts too, as it does in the list of shipments. */
export const sent = () => books.shipments.rows.flatMap(({ id, cid }) => {
  const { cname, province, city } = placeOf(cid)
  // The date is that of the line's row, and cancelled units come off the count: 100 units with 10
  // cancelled give 90.
  return linesIn(id).map(sendLineRow).map(({ date, pid, pname, unit, cancelUnit, sumPrice }) =>
    ({ cid, date, cname, province, city, pid, pname, unit: unit - cancelUnit, money: sumPrice }))
})
export const received = () => books.receipts.rows.map(({ cid, oid, date, accountId, pay, back, free }) => {
  const { cname, province, rank } = placeOf(cid)
  return { cid, oid, date, accountId, pay, back, free, cname, province, rank, account: books.accounts.find(accountId)?.name ?? '' }
})
/**
 * Type 2 is income and type 3 expense; a row of another type counts as zero on both sides.
 */
export const otherMoney = () => books.otherPays.rows.map(({ date, type, amount, category }) =>
  ({ date, income: type === 2 ? amount : 0, expense: type === 3 ? amount : 0, name: nodeOf(financeCategories, category)?.label ?? '其他' }))
/**
 * The sign of the unit tells the direction: -5 gives into 0 and out 5, so the two can be summed
 * apart without cancelling each other.
 */
export const stockMoves = () => books.movements.rows.map(({ date, pid, spid, unit, wid, cid, oper, sdiid }) => ({
  date, pid, cid, pname: goodsOf(pid, spid).pname, wname: books.warehouses.find(wid)?.name ?? '', oper, isSale: sdiid > 0, into: Math.max(0, unit),
  out: Math.max(0, -unit),
}))
export const work = () => books.bookings.rows.map((booking) => {
  // A booking knows its bundle by siid alone; product and spec come from the piece code.
  const { pid, spid } = books.pieceCodes.find(booking.siid)!
  const { unit, price1, price2, date, eid, prid } = booking
  return {
    date, eid, prid, pid, unit, price1, price2, pname: goodsOf(pid, spid).pname, prname: processName(prid), ename: employeeName(eid),
    money1: unit * price1, money2: unit * price2,
    isCheck: books.processes.find(prid)?.type === 1, failed: failedOf(booking),
  }
})
/** Bundles with the units that are finished. The date is that of the last step, or when the code was made. */
export const bundles = () => books.pieceCodes.rows.map((bundle) => {
  const isDone = isComplete(bundle)
  const { pid, spid, unit } = bundle
  // A bundle counts wholly as done or wholly as open: an incomplete one of 20 units gives done 0
  // and open 20. A complete bundle without bookings still gets a date, its own.
  return {
    date: (isDone && bookedOn(bundle.id).at(-1)?.date) || bundle.date, pid, pname: goodsOf(pid, spid).pname, done: isDone ? unit : 0,
    open: isDone ? 0 : unit,
  }
})
export const materialMoves = () => books.materialMoves.rows.map(({ date, mid, amount, wid, oper, price }) => {
  // The supplier is the one that the material names now, not one kept with the move.
  const { name = '', supply = 0, cateStr } = books.materials.find(mid) ?? {}
  return {
    date, mid, name, cateName: cateStr?.at(-1) ?? '', sname: books.suppliers.find(supply)?.name ?? '',
    wname: books.materialWarehouses.find(wid)?.name ?? '',
    amount, into: Math.max(0, amount), out: Math.max(0, -amount), oper, money: costOf(amount, price),
  }
})
export const purchased = () => books.purchaseLines.rows.flatMap((line) => {
  const order = books.purchases.find(line.moid)!
  const { amount, price, mid } = line
  // Purchases of type 2 give no row, as flatMap drops the empty list.
  if (order.type === 2) return []
  const { date, supply } = order
  const [sname, name] = [books.suppliers.find(supply)?.name ?? '', books.materials.find(mid)?.name ?? '']
  return [{ line, date, supply, sname, mid, name, amount, money: costOf(amount, price) }]
})
