/*
 * Answers the calls for printing orders, the work recorded on them, their configurable fields and
 * form layout, and delivery notes. An order stores its values under field keys, and printFields
 * decides how each is read: valuesOf turns submitted text into stored values, and whole adds names
 * and goods on the way out. Work on scan fields is kept apart in printEntries, tied to the order
 * by oid. An order must therefore exist before keepEntries can store its entries.
 */
import type { Json } from '../../src/api/endpoint'
import * as printing from '../../src/api/printing'
import type { PrintDeliveryLine, PrintDeliveryNote, PrintOrder, PrintOrderField, PrintProcessEntry, PrintValue } from '../../src/api/records/printing'
import { books } from '../books'
import { now } from '../clock'
import { printDeliveries, printedGoods, printEntries, printFields, printLayout, printOrders, type KnownPrintOrder, type PrintEntry } from '../data/printing'
import { numbered } from '../data/seed'
import { checkGoods, goodsOf } from '../goods'
import { search, sumOf, sums } from '../lists'
import { checkCustomer } from '../money'
import { customerNames, employeeName, supplierNames } from '../names'
import { answer, nested, parsed, refuse, type Caller, type Received } from '../server'
import { homeOf, move, stockOf } from '../stock'
import { flag, listed } from '../table'

const entriesOf = printEntries.index(({ oid }) => oid)
const entry = ({ id, data, date, verify, price, eid }: PrintEntry) => ({ id, data, date, verify, price, ename: employeeName(eid) })
const printOrder = (id: string | number | undefined) => printOrders.find(id) ?? refuse('印刷订单不存在')

/**
 * The result is empty both when the value names no goods and when the product is gone, so callers
 * have to test it before reading members.
 */
const goodsIn = (value: PrintValue) => {
  const found = printedGoods(value)
  // A field that was deleted and added again may name goods that are gone.
  return found && books.products.find(found.pid) && goodsOf(found.pid, found.spid)
}

/** An order with the members that suppliers, products, customers and processes bring. */
function whole({ id, number, values }: KnownPrintOrder): PrintOrder {
  const brought = printFields.rows.map(({ key, type, scan }): Record<string, PrintValue> => {
    if (scan) return { [key]: { detail: entriesOf(id).filter((one) => one.key === key).map(entry) } }
    // The supplier's id stays under the key itself, and its name and number go beside it: a key of
    // maker brings makerName and makerNumber.
    if (type === 9 && Number(values[key])) {
      const { supplyName, supplyNumber } = supplierNames(Number(values[key]))
      return { [`${key}Name`]: supplyName, [`${key}Number`]: supplyNumber }
    }
    const goods = type === 10 ? goodsIn(values[key]) : undefined
    if (!goods) return {}
    const { pid, spid, pname, pnumber, color, size } = goods
    return {
      [`${key}Pid`]: pid, [`${key}Spid`]: spid, [`${key}Pname`]: pname, [`${key}Pnumber`]: pnumber, [`${key}SpColor`]: color, [`${key}SpSize`]: size,
      [`${key}Attribute`]: color && `${color}-${size}`,
    }
  })
  // Later members win: what the fields bring replaces the raw values, so a scan field shows its
  // entries, and the order's own id and number override both.
  return { ...values, ...Object.assign({}, ...brought), id, number, ...customerNames(Number(values.cid)), name: String(values.self_pinming ?? ''), per: 0.35 }
}

// Orders

answer(printing.getOnumber, () => numbered('YS', Math.max(0, ...printOrders.rows.map(({ id }) => id)) + 1, 5))
// cid and cancel are taken out because the customer sits inside values and cancel '0' means hiding
// cancelled orders. A cid of 0 or blank shows the orders of all customers.
answer(printing.listOrder, ({ cid, cancel, ...fields }) => nested(search(printOrders.rows, fields)
  .filter((row) => (!Number(cid) || Number(row.values.cid) === Number(cid)) && (cancel !== '0' || !row.cancel)).map(whole), fields))
answer(printing.orderDetail, ({ id }) => whole(printOrder(id)))
const valuesOf = ({
  id: _id, number: _number, cmp: _cmp, ...values
}: Partial<Record<string, string>>) => Object.fromEntries(Object.entries(values).map(([key, text]) => {
  const { type, scan } = printFields.rows.find((field) => field.key === key) ?? {}
  const goods = type === 10 ? printedGoods(text ?? '') : undefined
  if (goods) checkGoods(goods)
  if (type === 12) checkCustomer(Number(text))
  // Scan fields are stored as undefined because their entries live in printEntries. Type 6 becomes
  // a list and types 3, 4 and 8 a number, with 0 for text that is none: '12' gives 12 and 'abc'
  // gives 0. Keys without a field stay text.
  return [key, scan ? undefined : type === 6 ? listed(text) : type === 3 || type === 4 || type === 8 ? Number(text) || 0 : text]
}))
/** Entries of processes come as the order's own member. */
function keepEntries(oid: number, fields: Partial<Record<string, string>>, { account }: Caller) {
  for (const { key } of printFields.rows.filter(({ scan }) => scan)) {
    const { detail } = parsed(fields[key] as Json<{ detail: PrintProcessEntry[] }>, { detail: [] })
    // Entries missing from the submitted detail are removed: with 1, 2 and 3 stored and 1 and 3
    // sent, 2 goes. A field that was not sent at all leaves its entries alone.
    const gone = fields[key] ? entriesOf(oid).filter((known) => known.key === key && !detail.some(({ id }) => id === known.id)) : []
    printEntries.remove(gone.map(({ id }) => id).join())
    for (const { id, data, date, verify } of detail) {
      const kept = { data: Number(data), date, verify }
      // An entry whose id is not found is added with price 0 under the caller. kept leaves out
      // price and eid, so editing an entry does not change who made it or what it pays.
      if (!printEntries.edit(id, kept)) printEntries.add({ oid, key, price: 0, eid: account.id, ...kept })
    }
  }
}
answer(printing.addOrder, (fields: Partial<Record<string, string>>, caller) => {
  if (printOrders.rows.some(({ number }) => number === fields.number)) refuse('订单编号已存在')
  const { id } = printOrders.add({ number: fields.number ?? '', date: now(), eid: caller.account.id, cancel: 0, values: valuesOf(fields) })
  keepEntries(id, fields, caller)
})
answer(printing.editOrder, (fields: Partial<Record<string, string>>, caller) => {
  const { id, number, values } = printOrder(fields.id)
  // New values are laid over the old ones, so fields that were not sent keep their content, and a
  // blank number keeps the old number.
  printOrders.edit(id, { number: fields.number || number, values: { ...values, ...valuesOf(fields) } })
  keepEntries(id, fields, caller)
})
// Changes values only; unlike editOrder it leaves the number and the entries of scan fields alone.
answer(printing.editPrintingOrderByRole, (fields: Partial<Record<string, string>>) => {
  const { id, values } = printOrder(fields.id)
  printOrders.edit(id, { values: { ...values, ...valuesOf(fields) } })
})
answer(printing.deleteOrder, ({ id }) => (entriesOf(Number(id)).length ? refuse('订单已有工序记录，不能删除') : printOrders.remove(id)))

// Scanning; the code is the order's number or id

const scanned = (code = '') => printOrders.rows.find(({ id, number }) => number === code.trim() || String(id) === code.trim()) ?? refuse('印刷订单不存在')
answer(printing.scanOrder, ({ code }, { account }) => {
  const found = scanned(code)
  const { rank = 3, roleIds = [] } = books.employees.find(account.id) ?? {}
  // An account without an employee row gets rank 3 and no roles, so it is offered no scan field at
  // all.
  const mayBook = ({ roleIds: roles }: PrintOrderField) => rank < 3 || roleIds.some((role) => listed(roles).includes(String(role)))
  return {
    oid: found.id, order: whole(found),
    items: printFields.rows.filter((field) => field.scan && mayBook(field)).map(({ key, name }) =>
      ({ key, name, price: 0.02, detail: entriesOf(found.id).filter((one) => one.key === key).map(entry) })),
    eitems: printFields.rows.filter(({ scan, key }) => !scan && key !== 'number' && key !== 'zhizhang').map(({ key, type, option, name }) =>
      ({ key, type, option, rename: name, value: found.values[key] as string | number | null })),
  }
})
answer(printing.addOrderDetail, ({ oid, key = '', data, price }, { account }) =>
  void printEntries.add({ oid: printOrder(oid).id, key, data: Number(data), price: Number(price), eid: account.id, date: now(), verify: 0 }))
/**
 * Hands back the id only while the entry is unverified. Callers use it as the argument of their
 * write, so a refusal comes before anything changes.
 */
const openEntry = (id: string | undefined) => {
  const found = printEntries.find(id) ?? refuse('记录不存在')
  return found.verify ? refuse('记录已审核，不能修改') : found.id
}
answer(printing.editOrderDetail, ({ id, data, price }) => void printEntries.edit(openEntry(id), { data: Number(data), price: Number(price) }))
answer(printing.deleteOrderDetail, ({ id }) => printEntries.remove(openEntry(id)))
answer(printing.listOrderFieldDetail, (fields) => {
  const found = search(printEntries.rows, fields).map(({ oid, key, data, price, eid, date }) => ({
    oid, onumber: printOrders.find(oid)?.number ?? '', fieldName: printFields.rows.find((field) => field.key === key)?.name ?? '', data, price,
    money: sumOf([data], (count) => count * price), ename: employeeName(eid), date,
  }))
  return nested(found, fields, sums(found, { sumAmount: 'data', sumMoney: 'money' }))
})
answer(printing.scanOrderZhizhang, ({ code }) => {
  const paper = goodsIn(scanned(code).values.zhizhang)
  return {
    field: paper ? [{ key: 'zhizhang', name: '纸张', stockKey: 'zhizhangStock' }] : [],
    data: { zhizhang: paper?.pname ?? '', zhizhangStock: paper ? stockOf(paper.pid, 0) : 0 },
  }
})
answer(printing.updateOptionStock, ({ value, stock }, { account }) => {
  const { id: pid } = books.products.rows.find(({ name }) => name === value) ?? refuse('纸张不存在')
  // stock is the counted total, and only the difference is posted as a movement: counting 80 where
  // 100 are on record moves -20 as 盘亏, and an equal count moves nothing.
  const unit = Number(stock) - stockOf(pid, 0)
  if (unit) move({ pid, spid: 0, wid: homeOf(pid), unit, oper: unit > 0 ? '盘盈' : '盘亏', eid: account.id })
})

// Fields and the form's layout

answer(printing.listField, ({ self }) => ({ data: printFields.rows.filter(({ key }) => self !== '1' || key.startsWith('self_')) }))
const roleNames = (ids: string) => books.roles.rows.filter(({ id }) => listed(ids).includes(String(id))).map(({ name }) => name).join()
answer(printing.addField, ({ data }) => parsed(data, []).forEach(({ id: _id, ...field }) => printFields.add({ ...field, roleNames: roleNames(field.roleIds) })))
// An unknown id makes edit return nothing, which ?? turns into a refusal.
answer(printing.editField, ({ id, name = '', key = '', type, rq, dvalue, scan, roleIds = '', needVerify, dataUpdate, priceMode, option }) =>
  void (printFields.edit(id, {
  name, key, type: Number(type) as PrintOrderField['type'], rq: flag(rq === '1'), dvalue, scan: flag(scan === '1'), roleIds,
  roleNames: roleNames(roleIds), needVerify: flag(needVerify === '1'),
  dataUpdate: dataUpdate === '2' ? 2 : 1, priceMode: Number(priceMode) as PrintOrderField['priceMode'],
  option: parsed(option as Json<PrintOrderField['option']>, {}),
}) ?? refuse('字段不存在')))
// Only keys starting with self_ can go. Other keys are read by name elsewhere, such as zhizhang in
// scanOrderZhizhang. An unknown id is refused the same way.
answer(printing.deleteField, ({ id }) => (printFields.find(id)?.key.startsWith('self_') ? printFields.remove(id) : refuse('系统字段不能删除')))
// Derives the key from the name by arithmetic, so the same name gives the same key: 'A' has code
// 65, and 7 * 31 + 65 makes field282. The remainder keeps the number below 100,000.
answer(printing.getFieldPinyin, ({ name = '' }) => ({ data: `field${[...name].reduce((sum, sign) => (sum * 31 + sign.charCodeAt(0)) % 100_000, 7)}` }))

/**
 * Places whose field has been deleted drop out, so the code using this list can read field without
 * a check.
 */
const placed = () => printLayout.flatMap((place) => {
  const field = printFields.find(place.fieldId)
  return field ? [{ ...place, field }] : []
})
answer(printing.getOrderFieldSet, ({ edit }) => {
  if (edit === '1') return { data: placed().map(({ field, rename }) => ({ ...field, rename: rename || field.name })) }
  const row = [...new Set(placed().map((place) => place.row))]
  // colClass runs parallel to row and takes the class of the first place in each row. The ! holds
  // because the rows come from the same list.
  return {
    row, colClass: row.map((module) => placed().find((place) => place.row === module)!.colClass),
    fields: printFields.rows.filter(({ id }) => !printLayout.some(({ fieldId }) => fieldId === id)).map(({ id, name }) => ({ id, fieldId: id, name, rename: '' })),
    data: placed().map(({ id, fieldId, rename, row: module, field }) => ({ id, fieldId, rename, row: module, name: field.name })),
  }
})
// The array is imported and shared, so its content is replaced in place. parsed runs before splice
// starts, so data that fails to parse leaves the old layout standing.
answer(printing.setOrderFieldSet, ({ data }) => void printLayout.splice(0, printLayout.length, ...parsed(data, [])))

// Delivery notes

const deliveryRow = (line: typeof printDeliveries.rows[number]) => ({
  ...line, onumber: printOrders.find(line.oid)?.number ?? '', ...customerNames(line.cid), money: sumOf([line], ({ amount, price }) => amount * price),
})
/**
 * A delivery note has no row of its own: it is the set of lines that share a deliveryNumber.
 */
const noted = (number: string | undefined) => printDeliveries.rows.filter(({ deliveryNumber }) => deliveryNumber === number)
answer(printing.getDeliveryNumber, ({ deliveryNumber = '' }) => {
  let free = deliveryNumber
  // Counts up until no line uses the number: with 1001 and 1002 taken, 1001 becomes 1003.
  while (noted(free).length) free = String(Number(free) + 1)
  return free
})
answer(printing.listOrderDelivery, (fields) => nested(search(printDeliveries.rows.map(deliveryRow), fields), fields))
answer(printing.orderDeliveryDetail, ({ deliveryNumber }) => {
  const lines = noted(deliveryNumber)
  // The first line can speak for the note because deliver writes date, customer and sender into
  // each line it saves.
  const { date, cid, sender } = lines[0] ?? refuse('送货单不存在')
  return { date, deliveryNumber: deliveryNumber!, cid, cname: customerNames(cid).cname, sender, data: lines.map(deliveryRow) }
})
function deliver({ date = '', deliveryNumber = '', cid, sender = '', data }: Received<PrintDeliveryNote<Json<PrintDeliveryLine[]>>>) {
  const lines = parsed(data, [])
  if (!lines.length) refuse('送货单没有明细')
  if (!Number(cid)) refuse('请选择客户')
  checkCustomer(Number(cid))
  for (const { id, oid, name, type, amount, price, note } of lines) {
    const line = { date, deliveryNumber, cid: Number(cid), sender, oid: Number(oid) || 0, name, type, amount: Number(amount), price: Number(price), note }
    // A line with a known id is updated and others are added. Lines left out of data stay, unlike
    // the entries in keepEntries, and are removed through deleteOrderDelivery.
    if (!printDeliveries.edit(id, line)) printDeliveries.add(line)
  }
}
// Adding needs an unused number, since deliver would otherwise put the new lines into the existing
// note. Editing calls deliver directly because its number is already in use.
answer(printing.addOrderDelivery, (fields) => (noted(fields.deliveryNumber).length ? refuse('送货单号已存在') : deliver(fields)))
answer(printing.editOrderDelivery, deliver)
answer(printing.deleteOrderDelivery, ({ id }) => printDeliveries.remove(id))
