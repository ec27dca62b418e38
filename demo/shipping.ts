import type { BackLine, NotSendOrderDetail, PositionUnits, SendDetail, SendRow } from '../src/api/records/order'
import { round } from '../src/plain/money'
import { books } from './books'
import { now, today } from './clock'
import type { Movement } from './data/movements'
import type { KnownOrder, OrderLine } from './data/orders'
import { numbered } from './data/seed'
import type { SendLine, Shipment } from './data/shipments'
import type { Return, ReturnLine } from './data/returns'
import type { Box } from './data/stockCodes'
import { goodsOf } from './goods'
import { inPacks, packed, quantitySums, sumOf, sums } from './lists'
import { enterReceipt } from './money'
import { customerNames, employeeName, warehouseName } from './names'
import { isOpen, progressOf, unsentOf } from './orders'
import { refuse } from './server'
import { checkBack, checkLeft, homeOf, move, placesOf, stateOfBox, stockOf, stockOut, takeOut, undo } from './stock'
import { flag } from './table'

export const linesIn = books.sendLines.index(({ sdid }) => sdid)
export const returnedOn = books.returnLines.index(({ sdiid }) => sdiid)
export const returnedIn = books.returnLines.index(({ backId }) => backId)
const movementsFor = books.movements.index(({ sdiid }) => sdiid)
const waiting = books.shipments.index(({ completed }) => flag(completed))

export const orderLineOf = ({ odid }: SendLine) => books.orderLines.find(odid)!
/** Units of a line that have left the stock, and those that still have to. */
export const leftOf = ({ id }: SendLine) => -sumOf(movementsFor(id), ({ unit }) => unit)
export const awaitingOf = (line: SendLine) => (line.stock ? Math.max(0, line.unit - leftOf(line)) : 0)

/** What a shipped line is worth: units that came back are not paid. */
export const worthOf = (line: SendLine) => round((line.unit - sumOf(returnedOn(line.id), ({ unit }) => unit)) * orderLineOf(line).price, 4)

/** Units that wait to be scanned out, by spec. */
export function awaitingUnits() {
  const units = new Map<string, number>()
  for (const line of waiting(0).flatMap(({ id }) => linesIn(id))) {
    const { pid, spid } = orderLineOf(line)
    units.set(`${pid}/${spid}`, (units.get(`${pid}/${spid}`) ?? 0) + awaitingOf(line))
  }
  return units
}

// Rows

/** A shipped line with all that lists, statements and labels say of it. */
export function sendLineRow(line: SendLine): SendDetail & { sdiid: number; pid: number; spid: number; cid: number; oid: number; date: string; price: number } {
  const { id, sdid, unit, wid, places } = line
  const shipment = books.shipments.find(sdid)!
  const ordered = orderLineOf(line)
  const order = books.orders.find(ordered.oid)!
  const { pid, spid, punit, price } = ordered
  const { pname, pnumber, color, size, packing, basePack, img } = goodsOf(pid, spid)
  const cancelUnit = sumOf(returnedOn(id), (one) => one.unit)
  const { cname, cnumber } = customerNames(shipment.cid)
  const { amount, parts } = packed(unit, punit)
  const { stockOutAmount, stockOutParts, stockOutUnit } = inPacks('stockOut', leftOf(line), punit)
  return {
    id, sdiid: id, sdid, pid, spid, cid: shipment.cid, oid: order.id, onumber: order.number, oremark: order.remark, img, price, punit, packing,
    basePack,
    pname, pnumber, color, size, amount, parts, unit, sumPrice: worthOf(line), cancelUnit,
    notSendUnit: unsentOf(ordered), preOut: awaitingOf(line), stockOutAmount, stockOutParts, stockOutUnit, sdicomplete: flag(!awaitingOf(line)),
    wid, wname: warehouseName(wid), posData: places, toOutPos: places.map(({ pos }) => pos).join(),
    sinumber: movementsFor(id).flatMap(({ siid }) => books.boxes.find(siid)?.number ?? []),
    creator: employeeName(shipment.eid), customer: { id: shipment.cid, name: cname, number: cnumber }, sdate: shipment.date, date: shipment.date,
    completeDate: shipment.completed,
  }
}

export function sendRow(shipment: Shipment): SendRow & { cid: number; salerId: number; saler: string } {
  const lines = linesIn(shipment.id).map(sendLineRow)
  const { id, cid, eid, date, completed, scaned, remark, sign } = shipment
  const back = lines.map(({ cancelUnit, punit }) => inPacks('cancel', cancelUnit, punit))
  return {
    id, cid, onumbers: [...new Set(lines.map(({ onumber }) => onumber))].join(), sdate: date, complete: flag(completed),
    scaned: flag(scaned || !lines.some(({ preOut }) => preOut)), remark, sign,
    creator: employeeName(eid), saler: employeeName(eid), salerId: eid, customer: { name: customerNames(cid).cname }, ...quantitySums(lines),
    ...sums(lines, { sumStockOutAmount: 'stockOutAmount', sumStockOutParts: 'stockOutParts', sumStockOutUnit: 'stockOutUnit' }),
    ...sums(back, { sumCancelAmount: 'cancelAmount', sumCancelParts: 'cancelParts', sumCancelUnit: 'cancelUnit' }),
  }
}

/** A line as it counts where returns have no place of their own. */
export const keptLine = <Line extends { unit: number; cancelUnit?: number; punit: number }>(line: Line) =>
  ({ ...line, ...packed(line.unit - (line.cancelUnit ?? 0), line.punit) })

/** A shipped line as returns offer it. */
export function soldRow(line: SendLine): BackLine {
  const { pname, pnumber, color, size, punit, packing, basePack, price, wid, sdate, unit, cancelUnit } = sendLineRow(line)
  const { sendAllAmount, sendAllParts } = inPacks('sendAll', cancelUnit, punit)
  return {
    sdiid: line.id, wid: wid ?? 0, pname, pnumber, color, size, punit, packing, basePack, price, sendDate: sdate, ...inPacks('send', unit, punit),
    sendAllCancelAmount: sendAllAmount, sendAllCancelParts: sendAllParts, sendAllCancel: cancelUnit,
  }
}

/** An order line with something left to ship, and where the goods lie. */
export function unsentRow(order: KnownOrder, line: OrderLine, awaiting = awaitingUnits()): NotSendOrderDetail {
  const { id, pid, spid, punit, remark } = line
  const { pname, pnumber, color, size, img } = goodsOf(pid, spid)
  const places = placesOf(pid, spid)
  const wid = homeOf(pid)
  return {
    odid: id, onumber: order.number, odate: order.date, cid: order.cid, ...customerNames(order.cid), pname, pnumber, color, size, img, punit, remark,
    wid,
    ...inPacks('notSend', unsentOf(line), punit), ...inPacks('astk', stockOf(pid, spid) - (awaiting.get(`${pid}/${spid}`) ?? 0), punit),
    negative: books.warehouses.find(wid)?.negative ?? 0,
    stockW: books.warehouses.rows.filter((one) => one.id === wid || places.some((place) => place.wid === one.id)).map(({ id: ware, name, negative }) => {
      const { stockUnit: stock, stockAmount, stockParts } = inPacks('stock', stockOf(pid, spid, ware), punit)
      return { id: ware, name, negative, stock, stockAmount, stockParts }
    }),
    posW: places.map((place) => ({ wid: place.wid, pos: place.pos, ...inPacks('astk', place.unit, punit) })),
  }
}

// Postings

export interface ToSend { odid: number; unit: number; wid?: number; places?: PositionUnits[] }
type Sending = Pick<Shipment, 'cid' | 'eid'> & Partial<Shipment> & {
  /** False leaves the stock out of it. What waits to be scanned out leaves it later in any case. */
  stock?: boolean
  complete?: boolean
}

/** Ships order lines, on the shipment that has the `id`, else on a new one. Unless it is `complete`, it waits to be scanned out. */
export function ship({ id: own, stock = true, complete = true, ...head }: Sending, lines: ToSend[]): Shipment {
  const wanted = lines.filter(({ unit }) => unit > 0).map((line) => ({ ...line, ordered: books.orderLines.find(line.odid) ?? refuse('订单明细不存在') }))
  if (!wanted.length) refuse('没有可发货的商品')
  for (const { ordered, unit } of wanted) {
    if (!isOpen(books.orders.find(ordered.oid)!)) refuse('订单未审核或已完成，不能发货')
    if (unit > unsentOf(ordered)) refuse(`${goodsOf(ordered.pid, ordered.spid).pname}超出未发货数量`)
  }
  const shipment = books.shipments.find(own) ?? books.shipments.add((id) => ({
    date: now(), remark: '', completed: '', scaned: 0, byBox: 0, sign: '', signDate: '', photo: [], ...head, number: head.number || numbered('FH', id, 5),
  }))
  for (const { ordered, odid, unit, wid, places = [] } of wanted) {
    books.sendLines.add({ sdid: shipment.id, odid, unit, wid: wid || homeOf(ordered.pid), places: places.filter((one) => one.unit), stock: flag(stock || !complete) })
  }
  if (complete) finish(shipment.id)
  return shipment
}

/** Ships a scanned box at once, on the note of the customer's other boxes of the day until he signs it. */
export function shipBox(box: Box, unit: number, { id: odid, oid }: OrderLine, eid: number): Movement {
  const { cid } = books.orders.find(oid)!
  const { wid } = stateOfBox(box)
  const note = books.shipments.rows.find((one) => one.byBox && one.cid === cid && !one.sign && one.date >= today())
  const same = note && linesIn(note.id).find((one) => one.odid === odid && one.wid === wid)
  const line = same
    ? books.sendLines.edit(same.id, { unit: same.unit + unit })!
    : linesIn(ship({ id: note?.id, cid, eid, byBox: 1, complete: false }, [{ odid, unit, wid }]).id).at(-1)!
  books.shipments.edit(line.sdid, { completed: now() })
  return stockOut(box, { oper: '扫码出库', eid, unit, cid, sdiid: line.id })
}

/** What was not scanned out leaves the stock now, and the shipment is done. */
export function finish(sdid: number) {
  for (const line of linesIn(sdid)) leave(line)
  books.shipments.edit(sdid, { completed: now() })
}
function leave(line: SendLine) {
  const { pid, spid, price } = orderLineOf(line)
  const { cid, eid } = books.shipments.find(line.sdid)!
  const reason = { oper: '销售出库', eid, cid, sdiid: line.id, price }
  let open = awaitingOf(line)
  for (const { pos, unit } of line.places) {
    const here = Math.min(unit, open)
    if (here) takeOut({ pid, spid, wid: line.wid, unit: here, pos }, reason)
    open -= here
  }
  if (open > 0) takeOut({ pid, spid, wid: line.wid, unit: open }, reason)
}
function comeBack(line: SendLine) {
  for (const movement of [...movementsFor(line.id)]) undo(movement)
}

/** How many units leave, and from where. */
const sourceOf = ({ unit, wid, places }: SendLine) => [unit, wid, ...places.map((place) => `${place.pos}/${place.unit}`)].join()

/** Corrects a line; what had left the stock leaves it anew. `isOut`: the goods leave without being scanned. */
export function changeSendLine(id: number, change: Partial<SendLine>, isOut = false) {
  const line = books.sendLines.find(id) ?? refuse('发货明细不存在')
  const excess = (change.unit ?? line.unit) - line.unit - unsentOf(orderLineOf(line))
  if (excess > 0) refuse(`超出未发货数量${excess}`)
  if ((change.unit ?? line.unit) < sumOf(returnedOn(id), ({ unit }) => unit)) refuse('数量不能小于已退货数量')
  if (!isOut && !books.shipments.find(line.sdid)!.completed) {
    if ((change.unit ?? line.unit) < leftOf(line)) refuse('数量不能小于已出库数量')
    return void books.sendLines.edit(id, change)
  }
  // Goods that have left stay where they are if the line was saved as it is.
  if (!awaitingOf(line) && sourceOf({ ...line, ...change }) === sourceOf(line)) return
  comeBack(line)
  books.sendLines.edit(id, change)
  leave(line)
}
/** Takes a line off its shipment, which goes with its last line. */
export function cancelSendLine(id: number) {
  const line = books.sendLines.find(id) ?? refuse('发货明细不存在')
  if (returnedOn(id).length) refuse('已有退货，不能取消')
  movementsFor(id).forEach(checkBack)
  comeBack(line)
  books.sendLines.remove(id)
  if (!linesIn(line.sdid).length) books.shipments.remove(line.sdid)
}
/** Goods come back that had left for a shipment: it waits for them again, unless it names only what was scanned. */
export function unship(movement: Movement) {
  const line = books.sendLines.find(movement.sdiid)!
  const left = leftOf(line) + movement.unit
  if (left < sumOf(returnedOn(line.id), ({ unit }) => unit)) refuse('已有退货，不能取消')
  const { id, byBox } = books.shipments.find(line.sdid)!
  if (byBox && !left) return cancelSendLine(line.id)
  undo(movement)
  // Nobody has signed what the note says now.
  books.shipments.edit(id, { sign: '', signDate: '', ...(!byBox && { completed: '' }) })
  if (byBox) books.sendLines.edit(line.id, { unit: left })
}

// Returns

export interface ToTakeBack { sdiid: number; unit: number; wid?: number }
type TakingBack = Pick<Return, 'cid' | 'eid'> & Partial<Return> & { backMoney?: number; accountId?: number; backMoneyRemark?: string }

/** With the `id` of a return it takes that one's place. */
export function takeBack({ id: own, backMoney = 0, accountId = 0, backMoneyRemark = '', ...head }: TakingBack, lines: ToTakeBack[]): Return {
  const wanted = lines.filter(({ unit }) => unit > 0)
  if (!wanted.length) refuse('请填写退货数量')
  for (const { sdiid, unit } of wanted) {
    const sold = books.sendLines.find(sdiid) ?? refuse('发货明细不存在')
    const left = sold.unit - sumOf(returnedOn(sdiid).filter(({ backId }) => backId !== own), (one) => one.unit)
    if (unit > left) refuse(`超出可退数量${left}`)
  }
  const before = own ? removeReturn(own) : []
  const made = books.returns.add((id) =>
    ({ date: now(), remark: '', stock: 1, addToOrder: 0, ...head, number: head.number || numbered('TH', id, 5) }), own)
  for (const line of wanted) enterReturned(made, line)
  checkReplaced(before)
  if (backMoney) enterReceipt({ cid: made.cid, eid: made.eid, backId: made.id, back: backMoney, date: made.date, accountId, remark: backMoneyRemark })
  return made
}
function enterReturned({ id: backId, stock, eid, cid }: Return, { sdiid, unit, wid }: ToTakeBack) {
  const sold = books.sendLines.find(sdiid)!
  const { pid, spid, price } = orderLineOf(sold)
  const line = books.returnLines.add({ backId, sdiid, unit, wid: wid || sold.wid })
  if (stock) move({ pid, spid, unit, wid: line.wid, price, oper: '退货入库', eid, cid, blid: line.id })
}
const movementsBack = books.movements.index(({ blid }) => blid)
const refundsFor = books.receipts.index(({ backId }) => backId)
export const refundOf = ({ id }: Return) => refundsFor(id)[0]
export const cancelReturn = (id: number) => checkReplaced(removeReturn(id))
function removeReturn(id: number): ReturnLine[] {
  const lines = [...returnedIn(id)]
  for (const line of lines) cancelReturnLine(line)
  for (const refund of [...refundsFor(id)]) books.receipts.remove(refund.id)
  books.returns.remove(id)
  return lines
}
/** Goods stay returned once their replacement was shipped, or they themselves left again. */
function checkReplaced(lines: ReturnLine[]) {
  for (const { sdiid, wid } of lines) {
    const ordered = orderLineOf(books.sendLines.find(sdiid)!)
    if (progressOf(ordered).sended > ordered.unit) refuse('换货商品已重新发货，不能减少退货数量')
    checkLeft({ ...ordered, wid })
  }
}
/** Fewer units came back on a line: the latest return gives them up first, and keeps its other lines. */
export function takeBackLess(sdiid: number, units: number) {
  let open = units
  const lines = [...returnedOn(sdiid)].reverse()
  for (const line of lines) {
    if (open <= 0) break
    const { backId, unit } = line
    cancelReturnLine(line)
    if (unit > open) enterReturned(books.returns.find(backId)!, { ...line, unit: unit - open })
    if (!returnedIn(backId).length) removeReturn(backId)
    open -= unit
  }
  checkReplaced(lines)
}
function cancelReturnLine({ id }: ReturnLine) {
  for (const movement of [...movementsBack(id)]) undo(movement)
  books.returnLines.remove(id)
}
