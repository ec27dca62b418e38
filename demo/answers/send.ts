/*
 * Answers the calls on shipments, returns and what each customer ordered and received. Forms are
 * first turned into typed lines, then handed to functions such as `ship`, `changeSendLine` and
 * `takeBack`, which do the actual booking. For reading, stored lines are widened by `sendLineRow`,
 * filtered, grouped where asked, and summed over all that was found rather than over the page
 * shown. `shipment` and `back` look up a record and refuse when there is none, so handlers that
 * use them need no check of their own.
 */
import * as order from '../../src/api/order'
import type { BackForm } from '../../src/api/order'
import { books } from '../books'
import { now } from '../clock'
import type { Return } from '../data/returns'
import { goodsOf } from '../goods'
import { from, grouped, has, packed, quantitySums, search, sumOf, sums, until } from '../lists'
import { receivable } from '../money'
import { customerNames, employeeName, employeeNames } from '../names'
import { keptOf, openOrders, stateOf, unsentOf, validLines } from '../orders'
import { answer, cut, nested, parsed, refuse, type Received } from '../server'
import {
  awaitingUnits, cancelReturn, cancelSendLine, changeSendLine, finish, keptLine, linesIn, refundOf, returnedIn, returnedOn, sendLineRow, sendRow, ship, soldRow,
  takeBack, takeBackLess, unsentRow,
} from '../shipping'
import { movedOf, stockSums } from '../stock'
import { flag, listed } from '../table'

// Making shipments

const toShip = (wanted: (line: { pid: number; cid: number; oid: number }) => boolean) => {
  // Worked out once, then shared by all the rows of this answer.
  const awaiting = awaitingUnits()
  // Goes through the open orders and keeps the lines that still have units to send and that the
  // caller wants.
  return openOrders().flatMap((one) => validLines(one.id).filter((line) => unsentOf(line) && wanted({ pid: line.pid, cid: one.cid, oid: one.id }))
    .map((line) => unsentRow(one, line, awaiting)))
}
// A missing or zero customer id means all customers, and a missing order id means all orders.
answer(order.getCustomerNotSendOrderDetail, ({ id, oid }) => toShip((line) => (!Number(id) || line.cid === Number(id)) && (!oid || line.oid === Number(oid))))
answer(order.getProductNotSendOrderDetail, ({ prods }) => {
  // Without `prods` the list is empty and so is the answer; unlike the call above, nothing sought
  // does not mean everything.
  const wanted = parsed(prods, []).map(({ pid }) => Number(pid))
  return toShip(({ pid }) => wanted.includes(pid))
})

const sendLines = ({ detail }: Received<order.SendForm>) => parsed(detail, []).map(({ odid, sendUnit, wid, pos = '', otherPos = [], cid }) => {
  // The first place holds `sendUnit`, and the others add to it: 10 there and 5 in another place
  // make a line of 15 units.
  const places = [{ pos, unit: Number(sendUnit) }, ...otherPos.map((one) => ({ pos: one.pos, unit: Number(one.sendUnit) }))]
  // The sum is taken over all places before the unnamed ones are dropped, so units without a place
  // still count.
  return { odid: Number(odid), unit: sumOf(places, ({ unit }) => unit), wid: Number(wid) || 0, places: places.filter((one) => one.pos), cid: Number(cid) }
})
/**
 * An empty date counts as none and becomes the present time.
 */
const head = ({ date, remark = '', stock, complete }: Received<order.SendForm>) =>
  ({ date: date || now(), remark, stock: stock === '1', complete: complete === '1' })
answer(order.addOrderSend, (fields, { account }) => void ship({ ...head(fields), cid: Number(fields.cid), eid: account.id }, sendLines(fields)))
answer(order.addProductSend, (fields, { account }) => {
  // The lines may belong to several customers, and a shipment has just one, so each customer gets
  // a shipment of their own with the same head.
  for (const lines of grouped(sendLines(fields), ({ cid }) => cid)) ship({ ...head(fields), cid: lines[0].cid, eid: account.id }, lines)
})

// Shipments

answer(order.listSend, ({ complete, ...fields }, { account }) => {
  // Region and address are joined into one text per contact, and the address, province, city and
  // district filters all look in it.
  const contact = (cid: number) => books.customers.find(cid)?.contact.map(({ district, address }) => district.join('') + address)
  // Customers are held to their own shipments before anything is searched. At the end, `stockOut`
  // '0' keeps shipments that have not fully left stock, such as 4 units out of 10.
  const found = search(books.shipments.rows.filter(({ cid }) => account.type !== 1 || cid === account.id).map(sendRow), fields, {
    onumber: has((row) => row.onumbers), cname: has((row) => row.customer?.name), cnumber: has((row) => customerNames(row.cid).cnumber),
    prod: has((row) => linesIn(row.id).map(sendLineRow).map(({ pname, pnumber }) => pname + pnumber)),
    color: has((row) => linesIn(row.id).map((line) => sendLineRow(line).color)),
    size: has((row) => linesIn(row.id).map((line) => sendLineRow(line).size)),
    address: has((row) => contact(row.cid)), province: has((row) => contact(row.cid)), city: has((row) => contact(row.cid)),
    district: has((row) => contact(row.cid)),
    start: from((row) => row.sdate), end: until((row) => row.sdate),
  }).filter((row) => (!complete || row.complete === Number(complete)) && (fields.stockOut !== '0' || row.sumStockOutUnit < row.sumUnit))
  return {
    data: cut(found, fields), count: found.length, ...sums(found, {
      sumAmount: 'sumAmount', sumParts: 'sumParts', sumUnit: 'sumUnit', sumPrice: 'sumPrice', sumStockOutAmount: 'sumStockOutAmount',
      sumStockOutParts: 'sumStockOutParts', sumStockOutUnit: 'sumStockOutUnit', sumCancelUnit: 'sumCancelUnit',
    }),
  }
})
const shipment = (id: string | undefined) => books.shipments.find(id) ?? refuse('发货单不存在')
answer(order.sendDetail, ({ id, showBill }) => {
  const found = shipment(id)
  const { number, date, completed, cid, eid, sign, signDate, photo } = found
  const day = date.slice(0, 10)
  // The same day is start and end, so the bill covers the day of the shipment alone.
  const bill = receivable(cid, day, day)
  return {
    number, senddate: date, completeDate: completed, creator: employeeName(eid), customer: { id: cid, name: customerNames(cid).cname, showSend: 1 },
    sign, signDate, photo,
    cmp: 9371, showPrice: 1 as const, ...quantitySums(linesIn(found.id).map(sendLineRow).map(keptLine)),
    ...(showBill === '1' && { dayBill: { sumLast: bill.beginbill, sumPay: bill.pay, sumNeedPay: bill.needPay } }),
  }
}, { open: true })
answer(order.listSendDetail, ({ sdid, oid, stockOut, ...fields }, { account }) => {
  // Without `sdid` the lines of all shipments are taken. Customers still see only their own.
  const lines = (sdid ? linesIn(Number(sdid)) : books.sendLines.rows).map(sendLineRow)
    .filter((line) => (account.type !== 1 || line.cid === account.id) && (!oid || line.oid === Number(oid)) && (stockOut !== '0' || line.stockOutUnit < line.unit))
  // Without a single shipment there is no head to show, so its fields fall back to empty values.
  const { number = '', date = '', scaned = 0 } = books.shipments.find(sdid) ?? {}
  // The totals count the lines as `keptLine` gives them, while the rows are listed without that
  // step. The limit of -1 applies unless the caller sends another.
  return nested(lines, { limit: '-1', ...fields }, { ...quantitySums(lines.map(keptLine)), number, senddate: date, oremark: lines[0]?.oremark ?? '', scaned })
})
answer(order.getSendDetailGroupByProd, ({ id, groupByProd }) => {
  const lines = linesIn(Number(id)).map(sendLineRow).map(keptLine)
  // Goods at different prices stay apart: the price of one would not give the sum beside it.
  const key = ({ pid, spid, color, price }: typeof lines[number]) => [pid, price, { 1: spid, 4: color }[Number(groupByProd)]].join('/')
  const rows = grouped(lines, key).map((group) => {
    const { unit, sumPrice } = sums(group, { unit: 'unit', sumPrice: 'sumPrice' })
    // Color and size are blanked where the group may mix several, since the first line's value
    // would not hold for the rest.
    const left = { color: groupByProd === '2' ? '' : group[0].color, size: groupByProd === '1' ? group[0].size : '' }
    // The amounts are worked out again from the summed units, as those of the first line cover
    // only that line.
    return { ...group[0], ...left, ...packed(unit, group[0].punit), sumPrice, name: group[0].customer!.name, ename: group[0].creator }
  })
  return nested(rows, { limit: '-1' }, quantitySums(rows))
}, { open: true })

answer(order.editSend, ({ sdid, number, date, data }) => {
  // An empty number or date leaves the stored one as it is.
  books.shipments.edit(shipment(sdid).id, { ...(number && { number }), ...(date && { date }) })
  for (const { sdiid, sendedUnit, wid, stock, pos, posData } of parsed(data, [])) {
    // Detailed places win over a single `pos`, which takes all the units of the line. With
    // neither, the line has no places.
    const places = posData ?? (pos ? [{ pos, unit: Number(sendedUnit) }] : [])
    // `stock` goes through `Number` first, since the text '0' would count as true by itself.
    changeSendLine(sdiid, { unit: Number(sendedUnit), ...(wid && { wid }), places }, !!Number(stock))
  }
})
// In contrast to `editSend`, places are handed on only if they were sent, and a warehouse of 0 is
// left out.
answer(order.editSendDetail, ({ sdiid, sendedUnit, wid, posData }) =>
  changeSendLine(Number(sdiid), { unit: Number(sendedUnit), ...(Number(wid) && { wid: Number(wid) }), ...(posData && { places: parsed(posData, []) }) }))
answer(order.cancelOrderDetailSend, ({ data, inRecord }) => parsed(data, []).forEach(({ id, returnAmount }) => {
  const line = books.sendLines.find(id) ?? refuse('发货明细不存在')
  // Giving back 4 of 10 units leaves a line of 6. Giving back all of them or more, or `inRecord`
  // '1', cancels the whole line.
  if (inRecord !== '1' && returnAmount < line.unit) changeSendLine(id, { unit: line.unit - returnAmount })
  else cancelSendLine(id)
}))
/** Takes the units that came back on a line in all, so that only the difference is a new return. */
answer(order.cancelSendItemUnit, ({ sdiid, cancelUnit }, { account }) => {
  const line = books.sendLines.find(sdiid) ?? refuse('发货明细不存在')
  // With 3 units back already, a total of 5 books a return of 2, a total of 1 takes 2 off the
  // earlier returns, and a total of 3 changes nothing.
  const more = Number(cancelUnit) - sumOf(returnedOn(line.id), ({ unit }) => unit)
  if (more < 0) takeBackLess(line.id, -more)
  if (more > 0) takeBack({ cid: shipment(String(line.sdid)).cid, eid: account.id }, [{ sdiid: line.id, unit: more }])
})
answer(order.setSendScaned, ({ id, scaned }) => void books.shipments.edit(id, { scaned: flag(scaned === '1') }))
answer(order.setOrderSendComplete, ({ id }) => finish(shipment(id).id))
answer(order.signSend, ({ sdid }, { file }) => {
  books.shipments.edit(sdid, { sign: file, signDate: now() })
  return { url: file }
}, { open: true })
answer(order.addSendPhotos, ({ sdid }, { file }) => {
  const { photo } = shipment(sdid)
  photo.push({ id: Number(sdid) * 100 + photo.length, path: file })
}, { open: true })
answer(order.delSendAttachs, ({ attachids }) => {
  // The ids are compared as text, because the sent list holds texts and the photos have numbers.
  const isLeft = ({ id }: { id: number }) => !listed(attachids).includes(String(id))
  // The request names photos but no shipment, so all shipments that have photos are gone through.
  for (const { id, photo } of books.shipments.rows) if (photo.length) books.shipments.edit(id, { photo: photo.filter(isLeft) })
})

// Returns

const backRow = (back: Return) => {
  // A return line knows only its units and the line it was sold on; goods and price come from
  // there. 3 units sold at 40 give 120. Each return line needs its send line to exist.
  const lines = returnedIn(back.id).map((line) => {
    const sold = sendLineRow(books.sendLines.find(line.sdiid)!)
    return { ...sold, ...packed(line.unit, sold.punit), sumPrice: line.unit * sold.price }
  })
  const { sumPrice: sumMoney, ...units } = quantitySums(lines)
  // One entry per line in the same order, so equal positions in the four lists belong together.
  const texts = (name: 'pnumber' | 'pname' | 'color' | 'size') => lines.map((line) => line[name])
  return {
    ...back, ...customerNames(back.cid), ...employeeNames(back.eid), ...units, sumMoney, pnumber: texts('pnumber'), pname: texts('pname'),
    color: texts('color'), size: texts('size'),
  }
}
answer(order.listBack, (fields) => {
  // The rows are built before the search, so that it can also match names and goods that a stored
  // return lacks.
  const found = search(books.returns.rows.map(backRow), fields)
  return nested(found, fields, { sumData: sums(found, { sumAmount: 'sumAmount', sumParts: 'sumParts', sumUnit: 'sumUnit', sumMoney: 'sumMoney' }) })
})
answer(order.getOrderSendDetail, ({ cid, start, end, pnumber, pname }) => {
  // Only completed shipments of this customer offer lines to take back.
  const sold = books.shipments.rows.filter((row) => row.completed && row.cid === Number(cid)).flatMap(({ id }) => linesIn(id))
  const rows = search(sold.map(sendLineRow), { start, end, pnumber, pname })
  // The search needs the fields of `sendLineRow`, but the answer has the form of `soldRow`, so
  // each line found is looked up once more.
  return { data: rows.map(({ id }) => soldRow(books.sendLines.find(id)!)), total: rows.length }
})
const back = (id: string | undefined) => books.returns.find(id) ?? refuse('退货单不存在')
answer(order.backDetail, ({ id }) => {
  const found = back(id)
  // A return may have no refund, and then the money fields are 0 or empty.
  const refund = refundOf(found)
  // `id`, `unit` and `wid` come after the sold row on purpose: they must be those of the return
  // line, not of the line sold.
  return {
    ...found, accountId: refund?.accountId ?? 0, backMoney: refund?.back ?? 0, backMoneyRemark: refund?.remark ?? '', send: 1 as const,
    detail: returnedIn(found.id).map((line) => ({ ...soldRow(books.sendLines.find(line.sdiid)!), id: line.id, unit: line.unit, wid: line.wid })),
  }
})
/**
 * Serves both new and edited returns; without an `id`, `takeBack` gets undefined for it. The
 * employee is the one who makes the call, on an edit as well.
 */
const returned = (fields: Received<BackForm>, eid: number, id?: number) => takeBack({
  id, cid: Number(fields.cid), eid, number: fields.number, date: fields.date || now(), remark: fields.remark ?? '', stock: flag(fields.stock === '1'),
  addToOrder: flag(fields.addToOrder === '1'), backMoney: Number(fields.backMoney) || 0, accountId: Number(fields.accountId) || 0,
  backMoneyRemark: fields.backMoneyRemark,
}, parsed(fields.data, []).map(({ sdiid, unit, wid }) => ({ sdiid, unit: Number(unit), wid: Number(wid) })))
answer(order.createBack, (fields, { account }) => void returned(fields, account.id))
answer(order.editBack, (fields, { account }) => {
  // `back` runs before `takeBack` is called, so an unknown return is refused before anything is
  // booked.
  returned(fields, account.id, back(fields.id).id)
})
answer(order.cancelBack, ({ deleteId }) => cancelReturn(back(deleteId).id))

// What customers ordered and got of each spec, beside its stock

answer(order.getCustomerOrderProduct, (fields) => {
  // Orders not yet decided are left out, unless the caller asks for a state; then the search sorts
  // them by it.
  const lines = books.orders.rows.filter(({ type, decided }) => type && (fields.state || decided > 0)).flatMap((one) => validLines(one.id).map((line) =>
    ({ ...goodsOf(line.pid, line.spid), ...line, unit: keptOf(line).unit, cid: one.cid, ...customerNames(one.cid), date: one.date, state: stateOf(one) })))
  // Lines of the same customer, product and spec are joined across orders: 20 and 10 units for
  // '3/5/8' become one row of 30.
  const found = grouped(search(lines, fields), ({ cid, pid, spid }) => `${cid}/${pid}/${spid}`).map((group) => {
    const { amount, unit } = packed(sumOf(group, (line) => line.unit), group[0].punit)
    return { ...group[0], orderAmount: amount, orderUnit: unit, ...movedOf(group[0]) }
  })
  return nested(found, fields, { sumData: { ...stockSums(found), ...sums(found, { sumOrderAmount: 'orderAmount', sumOrderUnit: 'orderUnit' }) } })
})
answer(order.getCustomerSendProduct, ({ group, cstart, cend, ...fields }) => {
  // A line without a completion date drops out as soon as either limit is set. The end limit has
  // to test for it, as an empty text sorts before any date and would pass.
  const lines = search(books.sendLines.rows.map((line) => ({ ...keptLine(sendLineRow(line)), ...customerNames(shipment(String(line.sdid)).cid) })), fields)
    .filter(({ completeDate }) => (!cstart || completeDate >= cstart) && (!cend || (completeDate && completeDate <= cend)))
  // Group 1 joins by product number and 2 by product id; anything else joins by spec.
  const key = ({ cid, pid, spid, pnumber }: typeof lines[number]) => `${cid}/${{ 1: pnumber, 2: pid }[Number(group)] ?? spid}`
  const found = grouped(lines, key).map((rows) => {
    const { amount, unit } = packed(sumOf(rows, (line) => line.unit), rows[0].punit)
    return { ...rows[0], sendAmount: amount, sendUnit: unit, sendNote: '', ...movedOf(rows[0]) }
  })
  return nested(found, fields, { sumData: { ...stockSums(found), ...sums(found, { sumSendAmount: 'sendAmount', sumSendUnit: 'sendUnit' }) } })
})
