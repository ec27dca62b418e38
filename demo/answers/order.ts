import * as order from '../../src/api/order'
import * as payment from '../../src/api/payment'
import * as product from '../../src/api/product'
import type { InvoiceType, OrderPay } from '../../src/api/records/order'
import type { Account } from '../accounts'
import { books } from '../books'
import { customerCategories, productCategories } from '../data/categories'
import type { KnownLine, KnownOrder } from '../data/orders'
import { now, numbered } from '../data/seed'
import { goodsOf } from '../goods'
import { lineRow, orderRow, shippedState, wholeOrder } from '../orders'
import { customerOf } from '../pieces'
import { answer, page, parsed, refuse, summed, type Received } from '../server'
import { among, below, flag, from, has, listed, search, sorted, sumOf, until } from '../table'

// Lists

/** Customers see their own orders only. Whoever got a link is not signed in and sees the order that it names. */
const visible = (account?: Account) => books.orders.rows.filter((row) => account?.type !== 1 || row.cid === account.id)
const customer = (row: KnownOrder) => books.customers.find(row.cid)
const goods = (row: KnownOrder, wanted: (line: KnownLine) => boolean = () => true) =>
  row.lines.filter(wanted).map(({ pid, spid }) => goodsOf(pid, spid))
const named = (row: KnownOrder, wanted?: (line: KnownLine) => boolean) => goods(row, wanted).map(({ pname, pnumber }) => pname + pnumber).join()

answer(order.listOrder, (fields, { account }) => {
  const found = sorted(search(visible(account), fields, {
    type: (row, sought) => row.type === Number(sought),
    number: has((row) => row.number),
    prod: has((row) => named(row)),
    notsend: has((row) => named(row, ({ unit, sended }) => unit > sended)),
    cust: has((row) => customer(row)?.cname, (row) => customer(row)?.cnumber, (row) => customer(row)?.phone),
    remark: has((row) => row.remark),
    cuAddress: has((row) => customer(row)?.contact.map(({ district, address }) => district.join('') + address).join()),
    datestart: from((row) => row.date),
    dateend: until((row) => row.date),
    passDateStart: from((row) => row.date),
    passDateEnd: until((row) => row.date),
    emp: among((row) => row.emp),
    color: among((row) => goods(row).map(({ color }) => color)),
    size: among((row) => goods(row).map(({ size }) => size)),
    state: among((row) => row.state),
    payed: among((row) => row.payed),
    existRemark: (row, sought) => !!row.remark === (sought === '1'),
    checked: among((row) => row.payed),
    pcategory: (row, sought) => row.lines.some(({ pid }) => below(() => productCategories, () => books.products.find(pid)?.category)(row, sought)),
    cucategory: below(() => customerCategories, (row) => customer(row)?.category),
  }), fields).map(orderRow)
  return summed(found, fields, {
    sumPrice: sumOf(found, ({ sum }) => sum), sumAmount: sumOf(found, ({ totalAmount }) => totalAmount),
    sumParts: sumOf(found, ({ totalParts }) => totalParts), sumUnit: sumOf(found, ({ totalUnit }) => totalUnit),
  })
})
answer(order.getListOrder, (fields) => {
  const found = search(books.orders.rows.filter(({ type }) => type), fields, { number: has((row) => row.number) })
  return page(found.map((row) => ({ id: row.id, onumber: row.number, cid: row.cid, ...customerOf(row.cid) })), fields)
})
answer(order.orderDetail, ({ id }, { account }) => {
  const found = visible(account).find((row) => row.id === Number(id))
  return found ? wholeOrder(found) : refuse('订单不存在')
}, { open: true })
answer(product.getNeedSendOrderDetail, ({ oid }) => {
  const open = (books.orders.find(oid)?.lines ?? []).filter(({ valid, unit, sended }) => valid && unit > sended)
  return open.map((line) => ({ ...goodsOf(line.pid, line.spid), odid: line.id, name: lineRow(line).pname, price: line.price, unit: line.unit - line.sended }))
})

// Taking orders

const nextNumber = () => numbered('XS', Math.max(...books.orders.rows.map(({ number }) => Number(number.replace(/\D/g, '')))) + 1, 5)
answer(order.getOnumber, nextNumber)

const nextLine = () => Math.max(0, ...books.orders.rows.flatMap(({ lines }) => lines.map(({ id }) => id))) + 1
const nextPay = () => Math.max(0, ...books.orders.rows.flatMap(({ pay, free }) => [...pay, ...free].map(({ id }) => id))) + 1
const entry = (fields: { money: number; date: string; accountId?: number | string; img?: string }): OrderPay => {
  const account = books.accounts.find(fields.accountId)
  return {
    id: nextPay(), date: fields.date, money: fields.money, img: listed(fields.img), accountId: account?.id ?? 0,
    accountName: account?.name ?? '', balanced: 0,
  }
}

answer(order.addOrder, (fields, { account }) => {
  const buyer = books.customers.find(account.type === 1 ? account.id : fields.cid)
  if (!buyer) return refuse('请选择客户')
  const number = fields.number || nextNumber()
  if (books.orders.rows.some((row) => row.number === number)) return refuse(`订单编号${number}已存在`)
  const detail = parsed(fields.detail, [])
  if (!detail.length) return refuse('订单没有商品')
  const first = nextLine()
  const date = fields.date || now()
  const { invoice = '', taxidentification = '', invoiceaddress = '', invoicephone = '', bankname = '', bankaccountnumber = '' } = fields
  books.orders.add({
    type: fields.type === '0' ? 0 : 1, number, date, expect: fields.expect ?? '', state: flag(fields.state === '1'), cid: buyer.id,
    emp: Number(fields.emp) || (account.type === 0 ? account.id : buyer.emp), contact: Number(fields.contact) || 0,
    accountid: Number(fields.accountid) || 0,
    payed: flag(fields.payed === '1'), remark: fields.remark ?? '', method: fields.method ?? '',
    address: fields.address ?? '', sign: '', signDate: '',
    attach: [], invoicetype: Number(fields.invoicetype) as InvoiceType, invoice, taxidentification, invoiceaddress,
    invoicephone, bankname, bankaccountnumber,
    pay: parsed(fields.paydata, []).map(({ pay, paydate, accountid }) => entry({ money: Number(pay), date: paydate, accountId: accountid })),
    free: Number(fields.free) ? [entry({ money: Number(fields.free), date: fields.freedate || date })] : [],
    lines: detail.map(({ pid, spid, unit, odpunit, price, remark }, index) => ({
      id: first + index, pid: Number(pid), spid: Number(spid), unit: Number(unit), punit: Number(odpunit),
      price: Number(price), valid: 1, sended: 0,
      cancelUnit: 0, remark,
    })),
  })
})

// Changing them

answer(order.editOrder, (fields) => {
  const found = books.orders.find(fields.id)
  if (!found) return refuse('订单不存在')
  const first = nextLine()
  const { number = found.number, remark = '', address = '', method = '', adddetail, cid, emp, payed, accountid, contact } = fields
  const { invoice = '', taxidentification = '', invoiceaddress = '', invoicephone = '', bankname = '', bankaccountnumber = '' } = fields
  Object.assign(found, {
    number, remark, address, method, cid: Number(cid) || found.cid, emp: Number(emp) || found.emp, payed: flag(payed === '1'),
    accountid: Number(accountid) || found.accountid, contact: Number(contact) || found.contact,
    invoicetype: Number(fields.invoicetype), invoice,
    taxidentification, invoiceaddress, invoicephone, bankname, bankaccountnumber,
  })
  found.lines.push(...parsed(adddetail, []).map(({ odpunit, ...line }, index) =>
    ({ ...line, id: first + index, spid: Number(line.spid) || 0, punit: odpunit, sended: 0, cancelUnit: 0 })))
})

const lineOf = (id: string | undefined) => books.orders.rows.flatMap(({ lines }) => lines).find((line) => line.id === Number(id))
answer(order.editOrderDetail, ({ id, pid, spid, unit, price, valid, remark = '' }) => {
  const line = lineOf(id)
  if (!line) return refuse('订单明细不存在')
  if (Number(unit) < line.sended) return refuse(`数量不能小于已发货的${line.sended}`)
  Object.assign(line, { pid: Number(pid), spid: Number(spid), unit: Number(unit), price: Number(price), valid: flag(valid === '1'), remark })
})
answer(order.setOrderDetailValid, ({ ids }) => {
  const lines = listed(ids).map(lineOf)
  if (lines.some((line) => line?.sended)) return refuse('已发货的明细不能删除')
  for (const line of lines) if (line) line.valid = 0
})

answer(order.setOrderState, ({ ids, state }) => {
  const command = Number(state)
  const chosen = listed(ids).flatMap((id) => books.orders.find(id) ?? [])
  const isShipped = chosen.some(({ lines }) => lines.some(({ sended }) => sended))
  if (isShipped && (command === -2 || command === 0)) return refuse('订单已发货，不能操作')
  if (command === -2) return books.orders.remove(ids)
  for (const one of chosen) one.state = command === 6 ? shippedState(one) : command as KnownOrder['state']
})

type PayFields = Received<order.OrderPayForm & { oid: number; id: number }>
const paid = ({ money, date, accountId, img }: PayFields) => ({ money: Number(money), date: date || now(), accountId, img })
for (const [add, edit, list] of [[order.addOrderPay, order.editOrderPay, 'pay'], [order.addOrderFree, order.editOrderFree, 'free']] as const) {
  answer(add, (fields) => void books.orders.find(fields.oid)?.[list].push(entry(paid(fields))))
  answer(edit, (fields) => {
    const known = books.orders.rows.flatMap((row) => row[list]).find(({ id }) => id === Number(fields.id))
    return known ? void Object.assign(known, entry(paid(fields)), { id: known.id }) : refuse('记录不存在')
  })
}

answer(payment.cancelOrderPayment, ({ paids }) => {
  for (const row of books.orders.rows) for (const list of [row.pay, row.free]) {
    const place = list.findIndex(({ id }) => id === Number(paids))
    if (place >= 0) list.splice(place, 1)
  }
})

// Signature and photos

answer(order.signOrder, ({ id }, { file }) => {
  books.orders.edit(id, { sign: file, signDate: now() })
  return { url: file }
}, { open: true })
answer(order.addOrderPhotos, ({ id }, { file }) => void books.orders.find(id)?.attach.push({ path: file }), { open: true })
