/*
 * Answers the calls of the outside warehouse service out of the demo's own books. A scan turns a
 * code into a box and hands that box to stockIn or stockOut; the movement that comes back is
 * reshaped into the row the page shows. The purchase orders are built once, when the module loads,
 * and are afterwards just filtered and cut into pages.
 */
import * as stock from '../../src/api/stock'
import { books } from '../books'
import { dayAgo } from '../clock'
import type { Movement } from '../data/movements'
import { goodsOf } from '../goods'
import { answer, cut, refuse } from '../server'
import { awaitingOf, linesIn, orderLineOf } from '../shipping'
import { boxOf, stateOfBox, stockIn, stockOut } from '../stock'

// JuShuiTan, an outside warehouse service: its lists keep that service's own shape.

const booked = ({ id, pid, spid, unit, date }: Movement) => {
  const { pnumber, pname, color, size, punit } = goodsOf(pid, spid)
  // The reply is a list of one row. The sign of the movement is dropped, so a movement of -12 is
  // answered as 12.
  return [{ id, pnumber, pname, color, size, unit: Math.abs(unit), punit, date }]
}
const scanned = (code: string | undefined) => boxOf(code) ?? refuse('库存码不存在')

answer(stock.isJuAuth, () => ({ auth: true }))
answer(stock.listJuWms, () => ({ datas: [{ wms_co_id: 90001, name: '聚水潭温州仓' }, { wms_co_id: 90002, name: '聚水潭义乌仓' }], data_count: 2 }))
// Number(cid) is 0 or NaN when no customer is given, and spreading either adds nothing, so the
// movement gets no cid at all instead of a cid of 0.
answer(stock.otherScanIn, ({ code, wid, cid, note }, { account }) =>
  booked(stockIn(scanned(code), { oper: '其他入库', wid: Number(wid), ...(Number(cid) && { cid: Number(cid) }), note, eid: account.id })))
answer(stock.otherScanOut, ({ code, sdid, note }, { account }) => {
  const box = scanned(code)
  const { state, unit } = stateOfBox(box)
  // Without a shipment, or with a box whose state isn't 1, the box goes to stockOut as 其他出库 and is
  // tied to no shipment line.
  if (!Number(sdid) || state !== 1) return booked(stockOut(box, { oper: '其他出库', note, eid: account.id }))
  const line = linesIn(Number(sdid)).find((one) => {
    const { pid, spid } = orderLineOf(one)
    // A box leaves whole, so the line must still await at least its full unit: a box of 12 doesn't
    // fit a line that awaits 10. The first line that fits is taken.
    return pid === box.pid && spid === box.spid && awaitingOf(one) >= unit
  }) ?? refuse('发货单没有此商品，或数量超出')
  return booked(stockOut(box, { oper: '扫码出库', note, eid: account.id, cid: books.shipments.find(sdid)!.cid, sdiid: line.id }))
})
answer(stock.juScanIn, ({ code, wid, cid, soid }, { account }) =>
  booked(stockIn(scanned(code), { oper: '采购入库', wid: Number(wid), ...(Number(cid) && { cid: Number(cid) }), note: soid ?? '', eid: account.id })))

/**
 * The index sets the ids and dates. Index 1 is ordered dayAgo(2) and confirmed dayAgo(1), one step
 * later. Indexes 0, 3, 6 and so on have a remainder of 0, which spreads to nothing, so these
 * orders have no confirm_date.
 */
const orders = books.products.rows.slice(0, 24).map(({ name, specs, price }, index) => ({
  po_id: 70100 + index, so_id: `JST${70100 + index}`, supplier_id: 701 + (index % 9), purchaser_name: '贾志刚', receiver_name: '王建国',
  po_date: dayAgo(index * 2),
  ...(index % 3 && { confirm_date: dayAgo(index * 2 - 1) }),
  items: specs.slice(0, 3).map(({ color, size }) => ({ name, properties_value: `${color};${size}`, price: Number(price) * 0.6, qty: 24 })),
}))
answer(stock.listJuPurchase, ({ soid, start = '', end, ...fields }) => {
  // Dates are compared as text. A missing start is '', which sorts before everything, and a
  // missing end becomes '9', which sorts after a year that begins with 1 or 2. The start loses its
  // time, so that orders of that same day still count.
  const found = orders.filter(({ so_id: number, po_date: date }) => (!soid || number.includes(soid)) && date >= start.slice(0, 10) && date <= (end || '9'))
  // The count is taken before the cut, so it covers all pages.
  return { datas: cut(found, fields), data_count: found.length }
})
