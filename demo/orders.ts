import type { Order, OrderDetail, OrderPay, OrderRow, OrderState } from '../src/api/records/order'
import { round } from '../src/plain/money'
import { splitUnits } from '../src/plain/quantity'
import { books } from './books'
import { now } from './clock'
import type { Receipt } from './data/money'
import type { KnownOrder, OrderLine } from './data/orders'
import { numbered } from './data/seed'
import { checkGoods, goodsOf } from './goods'
import { inPacks, sorted, sumOf, sums } from './lists'
import { feesFor, receiptsFrom, settledBy } from './money'
import { accountNames, employeeName } from './names'
import { finishedUnits } from './plans'
import { refuse } from './server'
import { returnedOn, worthOf } from './shipping'
import { flag } from './table'

export const linesOf = books.orderLines.index(({ oid }) => oid)
export const validLines = (oid: number) => linesOf(oid).filter(({ valid }) => valid)
const shippedOn = books.sendLines.index(({ odid }) => odid)
/** A shipment names it, even if all of it came back to be exchanged. */
export const isShipped = ({ id }: OrderLine) => shippedOn(id).length > 0
const receiptsOn = books.receipts.index(({ oid }) => oid)

/** Units shipped for a line, without those that came back and are to be shipped again; and those that came back for good. */
export function progressOf({ id }: OrderLine) {
  const sent = shippedOn(id)
  const back = sent.flatMap((line) => returnedOn(line.id))
  const again = sumOf(back.filter(({ backId }) => books.returns.find(backId)?.addToOrder), ({ unit }) => unit)
  return { sended: sumOf(sent, ({ unit }) => unit) - again, cancelUnit: sumOf(back, ({ unit }) => unit) - again }
}
export const unsentOf = (line: OrderLine) => Math.max(0, line.unit - progressOf(line).sended)
/** What a line comes to: units that came back for good are neither ordered, nor shipped, nor paid. */
export function keptOf(line: OrderLine) {
  const { sended, cancelUnit } = progressOf(line)
  const unit = line.unit - cancelUnit
  return { unit, sended: sended - cancelUnit, money: unit * line.price }
}

export function stateOf({ id, decided }: KnownOrder): OrderState {
  if (decided !== 1) return decided
  const lines = validLines(id)
  if (lines.length && !lines.some(unsentOf)) return 4
  return lines.some((line) => progressOf(line).sended) ? 3 : 1
}
/** Orders that are passed and not yet shipped completely. */
export const isOpen = (order: KnownOrder) => order.type === 1 && [1, 3].includes(stateOf(order))
const passed = books.orders.index(({ type, decided }) => `${type}/${decided}`)
export const openOrders = () => passed('1/1').filter(isOpen)

/** Units that are ordered and not yet shipped, by spec. */
export function unsentUnits() {
  const units = new Map<string, number>()
  for (const line of openOrders().flatMap(({ id }) => validLines(id))) {
    const key = `${line.pid}/${line.spid}`
    units.set(key, (units.get(key) ?? 0) + unsentOf(line))
  }
  return units
}

// What is paid

const ordersOf = books.orders.index(({ cid }) => cid)
const sentOn = (oid: number) => linesOf(oid).flatMap(({ id }) => shippedOn(id)).filter(({ sdid }) => books.shipments.find(sdid)!.completed)
/** Waivers settle the oldest debts first: else they would move on to the newest order with each payment. */
const kinds = ['free', 'pay'] as const
/** What a customer has to pay for: `due` by now, and `sum` once all is shipped. `own` is the money that names the order. */
const debt = (date: string, due: number, sum = due, oid = 0) =>
  ({ oid, date, due, sum, own: oid ? settledBy(receiptsOn(oid)) : { pay: 0, free: 0 }, pay: 0, free: 0 })
type Debt = ReturnType<typeof debt>

/**
 * What was paid and what was waived of each order of a customer. Money pays the order that it names, all other money the oldest
 * debts, and only then what is still to be shipped.
 */
function paidOrders(cid: number): Debt[] {
  const orders = ordersOf(cid).map(({ id, type, decided, date }) => {
    const due = sumOf(sentOn(id), worthOf)
    return debt(date, due, type && decided >= 0 ? sumOf(validLines(id), (line) => keptOf(line).money) : due, id)
  })
  const others = [debt('', books.customers.find(cid)?.beginBill ?? 0), ...feesFor(cid).map(({ date, amount }) => debt(date, amount))]
  const debts = sorted([...others, ...orders], { column: 'date', order: 'asc' })

  const { pay, free, otherBack } = settledBy(receiptsFrom(cid))
  const left = { pay, free: free + otherBack }
  const share = (most: (one: Debt, kind: typeof kinds[number]) => number) => kinds.forEach((kind) => debts.forEach((one) => {
    const part = Math.max(0, Math.min(most(one, kind), left[kind]))
    one[kind] += part
    left[kind] -= part
  }))
  share((one, kind) => Math.min(one.own[kind], one.sum - one.pay - one.free))
  share((one) => one.due - one.pay - one.free)
  share((one) => one.sum - one.pay - one.free)
  // What was paid too much, and nobody needs, stands where it was booked.
  share((one, kind) => one.own[kind] - one[kind])
  return orders
}

// Rows

export const payOf = ({ id, date, pay, free, img, accountId }: Receipt): OrderPay =>
  ({ id, date, money: pay || free, img, accountId, accountName: accountNames(accountId).accountname, balanced: 0 })
const paymentsOf = (oid: number) => {
  const all = receiptsOn(oid)
  return { pay: all.filter(({ pay }) => pay).map(payOf), free: all.filter(({ free }) => free).map(payOf) }
}

function head(order: KnownOrder): Omit<Order, 'attach' | 'pay' | 'free' | 'detail'> {
  const customer = books.customers.find(order.cid)
  const contact = customer?.contact.find(({ id }) => id === order.contact)
  const account = books.accounts.find(order.accountid)
  const { id, number, date, expect, emp, remark, method, address, sign, signDate } = order
  const { invoicetype, invoice, taxidentification, invoiceaddress, invoicephone, bankname, bankaccountnumber } = order
  const { sum, totalUnit } = sums(validLines(id).map(keptOf), { sum: 'money', totalUnit: 'unit' })
  const { paySum, freeSum } = sums(paidOrders(order.cid).filter(({ oid }) => oid === id), { paySum: 'pay', freeSum: 'free' })
  return {
    id, number, cdate: date.slice(0, 10), date, pri: 0, expect, state: stateOf(order), emp, empName: employeeName(emp),
    payed: order.payed ?? flag(round(paySum + freeSum) >= round(sum)), remark, method,
    address, sign, signDate, showPrice: 1, invoicetype, invoice, taxidentification, invoiceaddress, invoicephone, bankname, bankaccountnumber,
    ...(customer && { customer: { id: customer.id, name: customer.cname } }),
    ...(contact && { contact: { ...contact, phone: contact.phone ?? '', address: contact.address ?? '' } }),
    ...(account && { account: { id: account.id, name: account.name, account: account.account } }),
    sum, paySum, freeSum, totalUnit,
  }
}

export function orderRow(order: KnownOrder): OrderRow {
  const lines = validLines(order.id).map((line) => ({ punit: line.punit, ...keptOf(line) }))
  const split = lines.map(({ unit, punit }) => splitUnits(unit, punit))
  const sendUnit = sumOf(lines, ({ sended }) => sended)
  const row = head(order)
  return {
    ...row, totalAmount: sumOf(split, ({ packs }) => packs), totalParts: sumOf(split, ({ loose }) => loose), sendUnit,
    sendPercent: row.totalUnit ? Math.round((sendUnit / row.totalUnit) * 100) : 0, sumMpCompleteUnit: finishedUnits(order.id),
  }
}

export function lineRow(line: OrderLine): OrderDetail {
  const { pid, spid, unit, punit } = line
  const { pname, pnumber, color, size, packing, basePack, retail, img } = goodsOf(pid, spid)
  const { packs, loose } = splitUnits(unit, punit)
  const { sended, cancelUnit } = progressOf(line)
  const { sendedAmount, sendedParts } = inPacks('sended', sended, punit)
  return {
    ...line, img, pname, pnumber, pspec: books.products.find(pid)!.spec, color, size, packing, basePack, retail,
    amount: packs, parts: loose, sended, sendedAmount, sendedParts, cancelUnit, sumMpCompleteUnit: finishedUnits(line.oid, spid),
    sumPrice: keptOf(line).money,
  }
}

export const wholeOrder = (order: KnownOrder): Order =>
  ({ ...head(order), attach: order.attach, ...paymentsOf(order.id), detail: linesOf(order.id).map(lineRow) })

// Postings

export type NewLine = Pick<OrderLine, 'pid' | 'spid' | 'unit'> & Partial<OrderLine>
export const addLine = (oid: number, { id: _id, ...line }: NewLine) => {
  checkGoods(line)
  const { punit, price } = goodsOf(line.pid, line.spid)
  return books.orderLines.add({ punit, price, valid: 1, remark: '', ...line, oid })
}

export function nextOrderNumber() {
  const latest = books.orders.rows.slice(0, 50).map(({ number }) => Number(/^XS(\d+)$/.exec(number)?.[1] ?? 0))
  return numbered('XS', Math.max(0, ...latest) + 1, 5)
}

export function takeOrder(order: Partial<KnownOrder> & { cid: number }, lines: NewLine[]): KnownOrder {
  const buyer = books.customers.find(order.cid) ?? refuse('请选择客户')
  if (!lines.length) refuse('订单没有商品')
  const number = order.number || nextOrderNumber()
  if (numberedOrder(number).length) refuse(`订单编号${number}已存在`)
  const { invoice, taxIdentification, invoiceaddress, invoicephone, bankname, bankaccountnumber, emp, contact } = buyer
  const taken = books.orders.add({
    type: 1, date: now(), expect: '', decided: 0, emp, contact: contact.find(({ main }) => main)?.id ?? 0, accountid: 0, remark: '',
    method: '', address: '', sign: '', signDate: '', attach: [], invoicetype: 0, invoice, taxidentification: taxIdentification, invoiceaddress,
    invoicephone, bankname, bankaccountnumber, ...order, number,
  })
  for (const line of lines) addLine(taken.id, line)
  return taken
}
/** The office's word on whether an order is settled is kept only where the money says otherwise, which it follows else. */
export function settle(order: KnownOrder, payed: 0 | 1) {
  const { payed: byMoney } = head({ ...order, payed: undefined })
  books.orders.edit(order.id, { payed: payed === byMoney ? undefined : payed })
}
const numberedOrder = books.orders.index(({ number }) => number)
