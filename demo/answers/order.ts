/*
 * Answers requests about sales orders, from lists and details through taking, changing and paying
 * them to statistics, working on the shared tables in `books`. The edit handlers for orders and
 * lines call `checkChangeable`, directly or through `lineOf`, before they write. Payments and
 * waivers are both receipts that point to their order by `oid`. The statistics start from
 * `soldLines`, which builds a fresh row for each valid line that counts; `statistic` then filters,
 * groups and sorts these rows for the reports by goods, customer and employee.
 */
import type { FieldValue } from '../../src/api/endpoint'
import * as order from '../../src/api/order'
import * as payment from '../../src/api/payment'
import * as product from '../../src/api/product'
import type { InvoiceType } from '../../src/api/records/order'
import type { Account } from '../accounts'
import { books } from '../books'
import { now } from '../clock'
import { customerCategories, productCategories } from '../data/categories'
import type { KnownOrder, OrderLine } from '../data/orders'
import { checkGoods, goodsOf } from '../goods'
import { among, below, from, grouped, has, inPacks, packed, quantitySums, search, sorted, sortedBy, sums, until } from '../lists'
import { changeReceipt, checkCustomer, enterReceipt } from '../money'
import { customerNames, employeeNames } from '../names'
import {
  addLine, isShipped, keptOf, lineRow, linesOf, nextOrderNumber, orderRow, progressOf, settle, stateOf, takeOrder, unsentOf, validLines, wholeOrder,
} from '../orders'
import { answer, nested, page, parsed, refuse, summed, type Received } from '../server'
import { stockOf } from '../stock'
import { flag, listed } from '../table'

// Lists

/** Customers see their own orders only. Whoever got a link is not signed in and sees the order that it names. */
const visible = (account?: Account) => books.orders.rows.filter((row) => account?.type !== 1 || row.cid === account.id)
const customer = (row: KnownOrder) => books.customers.find(row.cid)
const goods = (row: KnownOrder) => linesOf(row.id).map(({ pid, spid }) => goodsOf(pid, spid))
/**
 * Joins name and number of all the goods into one string, so a text filter can match any line of
 * an order.
 */
const named = (lines: OrderLine[]) => lines.map(({ pid, spid }) => goodsOf(pid, spid)).map(({ pname, pnumber }) => pname + pnumber).join()

answer(order.listOrder, (fields, { account }) => {
  // Visibility is applied before the filters, so no search field can bring back another customer's
  // order. The filters work on the stored rows, and `orderRow` runs only on what they let through,
  // apart from the payment filters, which need its `payed`.
  const found = search(visible(account), fields, {
    type: among((row) => row.type),
    prod: has((row) => named(linesOf(row.id))),
    notsend: has((row) => named(validLines(row.id).filter(unsentOf))),
    cust: has((row) => customer(row)?.cname, (row) => customer(row)?.cnumber, (row) => customer(row)?.phone),
    cuAddress: has((row) => customer(row)?.contact.map(({ district, address }) => district.join('') + address).join()),
    datestart: from((row) => row.date),
    dateend: until((row) => row.date),
    passDateStart: from((row) => row.date),
    passDateEnd: until((row) => row.date),
    color: has((row) => goods(row).map(({ color }) => color)),
    size: among((row) => goods(row).map(({ size }) => size)),
    state: among(stateOf),
    payed: among((row) => orderRow(row).payed),
    checked: among((row) => orderRow(row).payed),
    // '1' asks for orders with a remark; any other value that reaches this filter asks for those
    // without one.
    existRemark: (row, sought) => !!row.remark === (sought === '1'),
    // One matching line is enough. `below` is given a getter that ignores its row, because the
    // category belongs to the line's product and not to the order.
    pcategory: (row, sought) => linesOf(row.id).some(({ pid }) => below(() => productCategories, () => books.products.find(pid)?.category)(row, sought)),
    cucategory: below(() => customerCategories, (row) => customer(row)?.category),
  }).map(orderRow)
  // Orders with a negative state stay in the list but are left out of the totals.
  const counted = found.filter(({ state }) => state >= 0)
  return summed(found, fields, sums(counted, { sumPrice: 'sum', sumAmount: 'totalAmount', sumParts: 'totalParts', sumUnit: 'totalUnit' }))
})
// Rows of type 0 are drafts and are dropped before the search.
answer(order.getListOrder, (fields) => page(search(books.orders.rows.filter(({ type }) => type), fields)
  .map(({ id, number, cid }) => ({ id, onumber: number, cid, ...customerNames(cid) })), fields))
// The endpoint is open, so `account` can be undefined, and `visible` then passes every order. A
// customer who names another's order gets the same refusal as for a missing one.
answer(order.orderDetail, ({ id }, { account }) => wholeOrder(visible(account).find((row) => row.id === Number(id)) ?? refuse('订单不存在')), { open: true })
// `unsentOf` serves twice: as the filter, where a remainder of 0 drops the line, and as the
// quantity still to be sent.
answer(product.getNeedSendOrderDetail, ({ oid }) => validLines(Number(oid)).filter(unsentOf).map((line) =>
  ({ ...goodsOf(line.pid, line.spid), odid: line.id, name: lineRow(line).pname, price: line.price, unit: unsentOf(line) })))

// Taking orders

answer(order.getOnumber, nextOrderNumber)

type InvoiceFields = Received<Pick<order.OrderForm, 'invoice' | 'taxidentification' | 'invoiceaddress' | 'invoicephone' | 'bankname' | 'bankaccountnumber' | 'invoicetype'>>
/**
 * Absent text fields become empty strings, so an edit that omits one clears the stored value.
 */
const invoiceOf = ({
  invoicetype, invoice = '', taxidentification = '', invoiceaddress = '', invoicephone = '', bankname = '', bankaccountnumber = '',
}: InvoiceFields) =>
  ({ invoicetype: Number(invoicetype) as InvoiceType, invoice, taxidentification, invoiceaddress, invoicephone, bankname, bankaccountnumber })

answer(order.addOrder, (fields, { account }) => {
  // A customer orders for their own account, whatever `cid` was sent. For an employee's entry
  // `emp` falls back to the employee; for a customer's it is left out altogether unless a number
  // was sent.
  const isOwn = account.type === 1
  const { number, date, expect, remark, method, address, free, freedate } = fields
  const taken = takeOrder({
    type: fields.type === '0' ? 0 : 1, number, date: date || now(), expect: expect ?? '', decided: flag(fields.state === '1'),
    cid: isOwn ? account.id : Number(fields.cid), ...(Number(fields.emp) || !isOwn ? { emp: Number(fields.emp) || account.id } : {}),
    contact: Number(fields.contact) || 0, accountid: Number(fields.accountid) || 0,
    remark: remark ?? '', method: method ?? '', address: address ?? '', ...invoiceOf(fields),
  }, parsed(fields.detail, []).map(({ pid, spid, unit, odpunit, price, remark: note }) =>
    ({ pid: Number(pid), spid: Number(spid), unit: Number(unit), punit: Number(odpunit), price: Number(price), remark: note })))
  // Shared by all the receipts below. An `eid` of 0 marks that no employee entered them.
  const entry = { cid: taken.cid, oid: taken.id, eid: isOwn ? 0 : account.id }
  for (const { pay, paydate, accountid } of parsed(fields.paydata, [])) {
    // Rows with an empty or zero amount are skipped, and a payment without a date takes that of
    // the order.
    if (Number(pay)) enterReceipt({ ...entry, pay: Number(pay), date: paydate || taken.date, accountId: Number(accountid) })
  }
  if (Number(free)) enterReceipt({ ...entry, free: Number(free), date: freedate || taken.date, accountId: taken.accountid })
  if (fields.payed === '1') settle(taken, 1)
})

// Changing them

/** Customers change their own orders until the office has passed them, employees until an order is closed or locked. */
function checkChangeable({ cid, decided }: KnownOrder, { type, id }: Account) {
  // The order of the checks decides the message: ownership comes first, so a customer learns
  // nothing about the state of another's order.
  if (type === 1 && cid !== id) refuse('订单不存在')
  if (decided === -1 || decided === 5) refuse('订单已关闭或锁定，不能更改')
  // Any `decided` other than 0 stops a customer here, while an employee may still change an order
  // with `decided` 1.
  if (type === 1 && decided) refuse('订单已确认，不能更改')
}

answer(order.editOrder, (fields, { account }) => {
  const found = books.orders.find(fields.id) ?? refuse('订单不存在')
  checkChangeable(found, account)
  const { number, remark = '', address = '', method = '', adddetail, cid, emp, payed, accountid, contact } = fields
  // Checked before the first write, so a refused customer leaves the order as it was.
  if (Number(cid) !== found.cid) checkCustomer(Number(cid))
  // Two rules meet here: an empty number, customer, employee, account or contact keeps the stored
  // value, but an absent remark, address or method is overwritten with an empty string.
  books.orders.edit(found.id, {
    number: number || found.number, remark, address, method, cid: Number(cid) || found.cid, emp: Number(emp) || found.emp,
    accountid: Number(accountid) || found.accountid, contact: Number(contact) || found.contact, ...invoiceOf(fields),
  })
  // Called for both values, unlike in `addOrder`, because an edit can also take the mark back.
  settle(found, flag(payed === '1'))
  // `adddetail` holds additional lines only; existing ones are changed through `editOrderDetail`.
  // `odpunit` is the request's name for the line's `punit`.
  for (const { odpunit, ...line } of parsed(adddetail, [])) addLine(found.id, { ...line, price: Number(line.price), spid: Number(line.spid) || 0, punit: odpunit })
})

/**
 * Finds a line and makes sure its order may be changed by this account. The assertion relies on
 * each line having its order, which is why deleting an order also removes its lines.
 */
function lineOf(id: FieldValue, account: Account) {
  const line = books.orderLines.find(Number(id)) ?? refuse('订单明细不存在')
  checkChangeable(books.orders.find(line.oid)!, account)
  return line
}
answer(order.editOrderDetail, ({ id, pid, spid, unit, price, valid, remark = '' }, { account }) => {
  const { sended } = progressOf(lineOf(id, account))
  // With 4 already shipped, a new quantity of 3 is refused and 4 is accepted.
  if (Number(unit) < sended) refuse(`数量不能小于已发货的${sended}`)
  checkGoods({ pid: Number(pid), spid: Number(spid) })
  books.orderLines.edit(id, { pid: Number(pid), spid: Number(spid), unit: Number(unit), price: Number(price), valid: flag(valid === '1'), remark })
})
answer(order.setOrderDetailValid, ({ ids }, { account }) => {
  // All lines are fetched and checked before the first one is edited, so a single refusal leaves
  // the whole selection untouched.
  const lines = listed(ids).map((id) => lineOf(id, account))
  if (lines.some(isShipped)) refuse('已发货的明细不能删除')
  // The lines stay in the table with `valid` 0, so `validLines` can leave them out while `linesOf`
  // still serves the order.
  for (const { id } of lines) books.orderLines.edit(id, { valid: 0 })
})

answer(order.setOrderState, ({ ids, state }, { account }) => {
  // The command is also the value stored in `decided`, with two exceptions: -2 deletes the orders,
  // and 6 passes drafts by storing 1 and changing the type.
  const command = Number(state)
  // Ids without an order are dropped silently.
  const chosen = listed(ids).flatMap((id) => books.orders.find(id) ?? [])
  // Deleting is the one command open to customers, and `checkChangeable` limits it to their own
  // orders that are still undecided.
  if (command === -2) chosen.forEach((one) => checkChangeable(one, account))
  else if (account.type === 1) refuse('没有权限')
  // Deleting an order and setting it back to 0 are refused as soon as one line of one chosen order
  // has shipped.
  if ((command === -2 || command === 0) && chosen.some(({ id }) => linesOf(id).some(isShipped))) refuse('订单已发货，不能操作')
  if (command === -2) {
    // The lines go first, while their orders still exist. `remove` takes ids as one
    // comma-separated string, hence the join.
    books.orderLines.remove(chosen.flatMap(({ id }) => linesOf(id)).map(({ id }) => id).join())
    return books.orders.remove(ids)
  }
  // A draft that passes is an order.
  for (const { id } of chosen) books.orders.edit(id, command === 6 ? { decided: 1, type: 1 } : { decided: command as KnownOrder['decided'] })
})

// Payments on an order, and waivers

type PayFields = Received<order.OrderPayForm & { oid: number; id: number }>
const paid = ({ date, accountId, img }: PayFields) => ({ date: date || now(), accountId: Number(accountId) || 0, img: listed(img) })
// Registers adding and editing for payments and for waivers. `kind` names the receipt field that
// takes the money: 50 on the waiver endpoint is entered as `free: 50`.
for (const [add, edit, kind] of [[order.addOrderPay, order.editOrderPay, 'pay'], [order.addOrderFree, order.editOrderFree, 'free']] as const) {
  answer(add, (fields, { account }) => {
    // The customer is taken from the order, not from the request, so receipt and order cannot name
    // different ones.
    const { id, cid } = books.orders.find(fields.oid) ?? refuse('订单不存在')
    enterReceipt({ ...paid(fields), cid, oid: id, eid: account.id, [kind]: Number(fields.money) })
  })
  // An empty result from `changeReceipt` means there was no such receipt and becomes a refusal;
  // `void` keeps the changed row out of the answer.
  answer(edit, (fields) => void (changeReceipt(fields.id, { ...paid(fields), [kind]: Number(fields.money) }) ?? refuse('记录不存在')))
}
answer(payment.cancelOrderPayment, ({ paids }) => books.receipts.remove(paids))

// Signature and photos

answer(order.signOrder, ({ id }, { file }) => {
  books.orders.edit(id, { sign: file, signDate: now() })
  return { url: file }
}, { open: true })
// For an unknown order the optional chaining skips the push and the request still succeeds.
answer(order.addOrderPhotos, ({ id }, { file }) => void books.orders.find(id)?.attach.push({ path: file }), { open: true })

// Statistics

/** A line of a passed order with everything that statistics look for. */
const soldLines = () => books.orders.rows.filter(({ type, decided }) => type && decided >= 0).flatMap((row) => validLines(row.id).map((line) => {
  // `unit` is the kept quantity, which can differ from the one stored on the line; the figures
  // below are based on it.
  const { unit, sended, money } = keptOf(line)
  const { pname, pnumber, color, size } = goodsOf(line.pid, line.spid)
  const { cnumber, cname } = customerNames(row.cid)
  const { enumber, ename } = employeeNames(row.emp)
  const { amount, parts } = packed(unit, line.punit)
  // `inPacks` builds its field names from the prefix. With 10 kept and 4 sent, the `sended` fields
  // describe 4 and the `notSend` fields 6.
  const { sendedAmount, sendedParts, sendedUnit } = inPacks('sended', sended, line.punit)
  const { notSendAmount, notSendParts, notSendUnit } = inPacks('notSend', unit - sended, line.punit)
  // The position of the spread matters: `unit` and `remark` come after `...line`, so the kept
  // quantity replaces the stored one and an empty line remark gives way to the order's.
  return {
    onumber: row.number, cid: row.cid, cnumber, cname, eid: row.emp, enumber, ename, phone: customer(row)?.phone ?? '', date: row.date,
    pname, pnumber, color, size, confirmed: flag(row.decided),
    // Nothing more is shipped of a locked order.
    sendstate: sended >= unit || row.decided === 5 ? 2 : 1,
    amount, parts, sumPrice: money, sendedAmount, sendedParts, sendedUnit, notSendAmount, notSendParts, notSendUnit,
    ...line, unit, remark: line.remark || row.remark,
  }
}))
type SoldLine = ReturnType<typeof soldLines>[number]
const orderSums = (lines: readonly SoldLine[]) => ({
  ...quantitySums(lines), ...sums(lines, {
    sumSendedAmount: 'sendedAmount', sumSendedParts: 'sendedParts', sumSendedUnit: 'sendedUnit',
    sumNotSendAmount: 'notSendAmount', sumNotSendParts: 'notSendParts', sumNotSendUnit: 'notSendUnit',
  }),
})
/** `kind` is the first letter of the rows' number and name: `pnumber`, `cnumber` or `enumber`. */
const statistic = (fields: Received<order.StatisticSearch & { page: number; limit: number }>, kind: 'p' | 'c' | 'e', key: (line: SoldLine) => string | number) => {
  // The sort column is blanked for this search, because sorting happens later on the grouped rows,
  // where "number" and "name" are mapped to the fields of `kind`.
  const found = search(soldLines(), { ...fields, column: '' })
  // The first line of a group supplies the descriptive fields, so only those that the key
  // determines hold for the whole group. `detail` keeps the line ids that `getStatisticDetail` can
  // look up.
  const rows = grouped(found, key).map((lines) => ({ ...lines[0], ...orderSums(lines), detail: lines.map(({ id }) => id) }))
  // The totals are summed from the found lines rather than from the groups or the requested page.
  return nested(sorted(rows, sortedBy(fields, { number: `${kind}number`, name: `${kind}name` })), fields, orderSums(found))
}
// Both ids form the key, so variants of one product are counted apart.
answer(order.orderStatisticByProd, (fields) => statistic(fields, 'p', ({ pid, spid }) => `${pid}/${spid}`))
answer(order.orderStatisticByCust, (fields) => statistic(fields, 'c', ({ cid }) => cid))
answer(order.orderStatisticByEmp, (fields) => statistic(fields, 'e', ({ eid }) => eid))
answer(order.getStatisticDetail, ({ odids }) => search(soldLines(), { id: odids }).map((line) => ({ ...line, date: line.date.slice(0, 10) })))
answer(order.getOrderStatisticDetail, (fields) => {
  const found = search(soldLines(), fields).map((line) => {
    // Only what stock cannot cover has to be made: 30 unsent with 12 in stock gives 18, and with
    // 50 in stock the maximum turns -20 into 0.
    const { needMakeAmount, needMakeUnit } = inPacks('needMake', Math.max(0, line.notSendUnit - stockOf(line.pid, line.spid)), line.punit)
    return { ...line, needMakeAmount, needMakeUnit }
  })
  return nested(found, fields, { ...orderSums(found), ...sums(found, { sumNeedMakeAmount: 'needMakeAmount', sumNeedMakeUnit: 'needMakeUnit' }) })
})
