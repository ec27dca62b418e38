import type { Order, OrderDetail, OrderRow, OrderState } from '../src/api/records/order'
import { splitUnits } from '../src/plain/quantity'
import { books } from './books'
import type { KnownLine, KnownOrder } from './data/orders'
import { goodsOf } from './goods'
import { sumOf } from './table'

const counted = (lines: KnownLine[]) => lines.filter(({ valid }) => valid)
const money = (lines: KnownLine[]) => sumOf(lines, ({ unit, cancelUnit, price }) => (unit - cancelUnit) * price)

/** The state that follows from what was shipped. */
export function shippedState({ lines }: KnownOrder): OrderState {
  const rows = counted(lines)
  if (rows.length && rows.every(({ unit, sended }) => sended >= unit)) return 4
  return rows.some(({ sended }) => sended) ? 3 : 1
}

function head(order: KnownOrder): Omit<Order, 'attach' | 'pay' | 'free' | 'detail'> {
  const customer = books.customers.find(order.cid)
  const contact = customer?.contact.find(({ id }) => id === order.contact)
  const account = books.accounts.find(order.accountid)
  const { id, number, date, expect, state, emp, payed, remark, method, address, sign, signDate, lines } = order
  const { invoicetype, invoice, taxidentification, invoiceaddress, invoicephone, bankname, bankaccountnumber } = order
  return {
    id, number, cdate: date.slice(0, 10), date, pri: 0, expect, state, emp, empName: books.employees.find(emp)?.name ?? '',
    payed, remark, method,
    address, sign, signDate, showPrice: 1, invoicetype, invoice, taxidentification, invoiceaddress, invoicephone, bankname,
    bankaccountnumber,
    ...(customer && { customer: { id: customer.id, name: customer.cname } }),
    ...(contact && { contact: { ...contact, phone: contact.phone ?? '', address: contact.address ?? '' } }),
    ...(account && { account: { id: account.id, name: account.name, account: account.account } }),
    sum: money(counted(lines)), paySum: sumOf(order.pay, (one) => one.money), freeSum: sumOf(order.free, (one) => one.money),
    totalUnit: sumOf(counted(lines), ({ unit }) => unit),
  }
}

export function orderRow(order: KnownOrder): OrderRow {
  const lines = counted(order.lines)
  const split = lines.map(({ unit, punit }) => splitUnits(unit, punit))
  const total = sumOf(lines, ({ unit }) => unit)
  const sendUnit = sumOf(lines, ({ sended }) => sended)
  return {
    ...head(order), totalAmount: sumOf(split, ({ packs }) => packs), totalParts: sumOf(split, ({ loose }) => loose), sendUnit,
    sendPercent: total ? Math.round((sendUnit / total) * 100) : 0, sumMpCompleteUnit: 0,
  }
}

export function lineRow(line: KnownLine): OrderDetail {
  const { pname, pnumber, color, size, packing, basePack, retail, img } = goodsOf(line.pid, line.spid)
  const { packs, loose } = splitUnits(line.unit, line.punit)
  const sent = splitUnits(line.sended, line.punit)
  return {
    ...line, img, pname, pnumber, pspec: books.products.find(line.pid)!.spec, color, size, packing, basePack, retail,
    amount: packs, parts: loose,
    sendedAmount: sent.packs, sendedParts: sent.loose, sumMpCompleteUnit: 0, sumPrice: money([line]),
  }
}

export const wholeOrder = (order: KnownOrder): Order =>
  ({ ...head(order), attach: order.attach, pay: order.pay, free: order.free, detail: order.lines.map(lineRow) })
