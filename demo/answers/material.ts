/*
 * Answers everything about materials, from master data through purchases to stock, and the
 * requests of the suppliers themselves. Forms arrive as text, so small readers such as head,
 * lineOf and written first turn them into typed rows; these go to the books directly or to the
 * helpers of the materials module, which carry out purchases, receipts and slips. Orders and
 * returns share one table and differ by type, 1 and 2, and in-records and requisitions share
 * another in the same way. Checks for use stand before removals, because other rows refer to
 * materials, warehouses and suppliers by id. A supplier's session carries the supplier's id as its
 * account id, and the supplier's own answers rely on that.
 */
import * as material from '../../src/api/material'
import type { MaterialOrderDetail, MaterialSpec, SupplierStatement } from '../../src/api/records/material'
import * as supply from '../../src/api/supply'
import { books } from '../books'
import { now, today } from '../clock'
import { materialCategories, supplierCategories } from '../data/categories'
import type { DeliveryNote, PurchaseLine } from '../data/purchases'
import type { MaterialSlip } from '../data/materialMoves'
import { numbered } from '../data/seed'
import { checkGoods } from '../goods'
import { among, below, grouped, has, search, searchRows, sorted, sumOf, sums } from '../lists'
import {
  addPurchaseLine, announce, cancelMove, cancelPurchase, cancelSlip, cashPriceOf, changePurchaseLine, checkMaterial, checkSupplier, correctMove, costOf,
  removePurchaseLine, rewriteSlip, linesOfSlip, makeMaterialCodes, materialCodeRow, materialMoveRow, materialOf, materialStockOf, moveMaterial, notesOf, paysOf, pick,
  purchase, purchaseLineRow, purchaseLinesOf, purchaseRow, receivedOf, receiveMaterial, comingOf, stateOfNote, stateOfPurchase, writeSlip,
} from '../materials'
import { checkAccount, paidTo, payable } from '../money'
import { accountNames, customerNames, employeeName, materialWarehouseName, supplierNames } from '../names'
import { answer, cut, nested, openSession, parsed, refuse, type Received } from '../server'
import { flag, listed, namesTo } from '../table'
import { answerTree } from '../trees'

// The third argument tells whether a category is still in use by a material, the fourth brings the
// materials up to date with the tree.
answerTree(materialCategories, {
  list: material.mGetProdClassify, add: material.mAddProductClassify, edit: material.mEditProductClassify,
  remove: material.mDeleteProductClassify,
}, (id) => books.materials.rows.some(({ cate }) => cate === id), () => {
  // Each material keeps a copy of its category's names, which would go stale after a change in the
  // tree.
  for (const { id, cate } of books.materials.rows) books.materials.edit(id, { cateStr: namesTo(materialCategories, cate) })
})
answerTree(supplierCategories, {
  list: material.getSupplyClassify, add: material.addSupplyClassify, edit: material.editSupplyClassify,
  remove: material.deleteSupplyClassify,
}, (id) => books.suppliers.rows.some(({ category }) => category === id), () => {
  // Suppliers keep just the last name of the path, or empty text when the category has none.
  for (const { id, category } of books.suppliers.rows) books.suppliers.edit(id, { categoryStr: namesTo(supplierCategories, category).at(-1) ?? '' })
})

// Warehouses

answer(material.materialListWare, (fields) => nested(search(books.materialWarehouses.rows, fields), fields))
/**
 * Gives every field a value, so an edit that leaves out the remark or the sort resets it to empty
 * text or 0.
 */
const ware = ({ name = '', sort, remark = '' }: Received<{ name: string; sort: number; remark: string }>) => ({ name, sort: Number(sort) || 0, remark })
answer(material.addWare, (fields) => void books.materialWarehouses.add(ware(fields)))
// An edit of an unknown id yields nothing, and that is what triggers the refusal.
answer(material.editWare, (fields) => void (books.materialWarehouses.edit(fields.id, ware(fields)) ?? refuse('仓库不存在')))
answer(material.deleteWare, ({ deleteId }) => (books.materialMoves.rows.some(({ wid }) => wid === Number(deleteId))
  ? refuse('仓库已有出入库记录，不能删除')
  : books.materialWarehouses.remove(deleteId)))

// Suppliers

answer(material.listSupply, (fields) => nested(search(books.suppliers.rows, fields, {
  query: has((row) => row.name, (row) => row.number), category: below(() => supplierCategories, (row) => row.category),
}), fields))
answer(material.supplyDetail, ({ id }) => books.suppliers.find(id) ?? refuse('供应商不存在'))
// Counts on from the highest id and not from the number of rows, so a gap left by a removed
// supplier causes no repeat: ids 1, 2 and 5 lead to 6.
answer(material.supplyGenerateNum, () => numbered('S', Math.max(...books.suppliers.rows.map(({ id }) => id)) + 1))
/**
 * The name of the category is stored beside its id, in the same short form that the category tree
 * writes after a change.
 */
const supplier = ({
  district, category, beginBill, beginReceive, number = '', name = '', contact = '', phone = '', address = '', mail = '', remark = '',
}: Received<material.SupplierForm>) => ({
  number, name, contact, phone, address, mail, remark, district: listed(district), beginBill: Number(beginBill) || 0,
  beginReceive: Number(beginReceive) || 0,
  category: Number(category) || '' as const, categoryStr: namesTo(supplierCategories, category).at(-1) ?? '',
})
/**
 * An edited supplier doesn't clash with its own row. When one is added there is no id, Number
 * gives NaN, which equals nothing, and so every row is compared.
 */
const isNamed = ({ name, id }: { name?: string; id?: string }) => books.suppliers.rows.some((row) => row.name === name && row.id !== Number(id))
answer(material.addSupply, (fields) => (isNamed(fields) ? refuse('供应商名称已存在') : void books.suppliers.add(supplier(fields))))
answer(material.editSupply, (fields) => (isNamed(fields) ? refuse('供应商名称已存在') : void books.suppliers.edit(fields.id, supplier(fields))))
// Purchases hold the returns too, so those also keep a supplier from being removed.
answer(material.deleteSupply, ({ deleteId }) => ([...books.purchases.rows, ...books.otherPays.rows].some((row) => row.supply === Number(deleteId))
  ? refuse('该供应商已有采购单或收支，不能删除')
  : books.suppliers.remove(deleteId)))

/** What is owed to a supplier, with the four lists behind it. */
answer(material.supplyPayment, ({ id: asked, ...fields }, { account }): SupplierStatement => {
  // A supplier gets its own statement whatever id is asked for; other accounts choose by id.
  const id = account.type === 3 ? account.id : Number(asked)
  const { beginBill = 0, beginReceive = 0 } = books.suppliers.find(id) ?? refuse('供应商不存在')
  const documents = books.purchases.rows.filter((row) => row.supply === id)
  // The lines take over number and date from their document before the search, since the period
  // asked for is matched against these fields.
  const lines = (type: 1 | 2) => search(documents.filter((row) => row.type === type).flatMap((row) => purchaseLinesOf(row.id).map((line) =>
    ({ ...purchaseLineRow(line), number: row.number, date: row.date, oremark: row.remark }))), fields)
  const payments = search(sorted(paidTo(id), { column: 'date' }), fields)
  const pays = (kind: 'pay' | 'free' | 'back') => payments.filter((row) => row.kind === kind)
    .map(({ accountId, date, money, remark }) => ({ accountName: accountNames(accountId).accountname, date, money, remark }))
  const [orders, returned, paid, free, refunded] = [lines(1), lines(2), pays('pay'), pays('free'), pays('back')]
  const moneyOf = (rows: readonly { money: number }[]) => sumOf(rows, (row) => row.money)
  const orderPresentMoneySum = sumOf(orders, (row) => row.presentMoney)
  // The balance of the period alone. Orders count with their presentMoney: 1000 less 100 returned,
  // 600 paid and 50 waived, plus 20 refunded, makes 270.
  const money = sumOf([orderPresentMoneySum, -moneyOf(returned), -moneyOf(paid), -moneyOf(free), moneyOf(refunded)], Number)
  // This is the balance up to the end of the period, so taking the period's own money off it
  // leaves what was owed before: 500 - 270 = 230 as lmoney.
  const total = payable(id, fields.end)
  // The four lists are paged independently, each with its own page and limit, while sums and
  // counts come from the uncut lists.
  return {
    total, money, lmoney: sumOf([total, -money], Number), beginBill, beginReceive, freeSum: moneyOf(free), paySum: moneyOf(paid),
    backSum: moneyOf(refunded), orderSum: { orderPresentMoneySum }, returnSum: { returnMoneySum: moneyOf(returned) },
    total1: orders.length, total2: returned.length, total3: paid.length, total4: refunded.length,
    orderDetail: cut(orders, { page: fields.page1, limit: fields.limit1 }), returnDetail: cut(returned, { page: fields.page2, limit: fields.limit2 }),
    payData: cut(paid, { page: fields.page3, limit: fields.limit3 }), backData: cut(refunded, { page: fields.page4, limit: fields.limit4 }),
  }
})

// Raw materials

const materialRules = { cate: below(() => materialCategories, (row: { cate: number | '' }) => row.cate) }
answer(material.materialListProduct, (fields) => nested(search(books.materials.rows.map((row) => {
  const { supplyName } = supplierNames(Number(row.supply))
  return { ...row, sname: supplyName, supplyName, barcode: row.barCode, spec: [...row.spec1, ...row.spec2] }
}), fields, materialRules), fields))
answer(material.materialProductDetail, ({ id }) => books.materials.find(id) ?? refuse('原材料不存在'))
answer(material.materialGenerateNum, () => numbered('M', Math.max(...books.materials.rows.map(({ id }) => id)) + 1))
/**
 * Spec ids are unique across all materials, because stock, orders and bills name a spec by msid
 * alone.
 */
const lastSpec = () => Math.max(...books.materials.rows.flatMap(({ specs }) => specs.map(({ id }) => id)))
/**
 * Reads the form for adding and for editing. The specs as they were are passed in on an edit, so
 * that a spec sent without an id can be matched by its two names.
 */
function typed(fields: Received<material.MaterialForm>, before: MaterialSpec[] = []) {
  const {
    number = '', name = '', barCode = '', packing = '', pinpai = '', chandi = '', remark = '', price, supply: sid, cate, inter, spec1, spec2, imgpath,
    specs,
  } = fields
  // Raised only for a spec with neither an id nor a known pair of names. If the highest id is 40,
  // two such specs get 41 and 42.
  let last = lastSpec()
  /** Built anew, a spec is still the one that stock and orders know. */
  const knownAs = (one: string, other: string) => before.find((spec) => spec.spec1 === one && spec.spec2 === other)?.id
  const rows = parsed(specs, [])
  return {
    number, name, barCode, packing, pinpai, chandi, remark, price: Number(price) || 0, supply: Number(sid) || '' as const,
    cate: Number(cate) || '' as const,
    cateStr: namesTo(materialCategories, cate), inter: flag(inter === '1'), spec1: listed(spec1),
    spec2: listed(spec2), img: listed(imgpath),
    // Whatever has no specs is kept under one without a name.
    specs: (rows.length ? rows : [{ id: '' as const, spec1: '', spec2: '', barCode, price: Number(price), imgpath: '' }])
      .map(({ id, spec1: one, spec2: other, barCode: code, price: own, imgpath: img }) =>
        ({ id: Number(id) || knownAs(one, other) || ++last, spec1: one, spec2: other, barCode: code, price: Number(own), img: listed(img) })),
  }
}
// The creation date is set here and not in typed, so an edit leaves it alone.
answer(material.materialAddProduct, (fields) => void books.materials.add({ ...typed(fields), cdate: now() }))
/** Everything that names a material, and can't be read without it. */
const mentions = () => {
  // Slips keep their lines inside the row, so these are unfolded to stand beside the rows of the
  // other tables.
  const { materialMoves, purchaseLines, materialCodes, bills, materialSlips } = books
  return [...materialMoves.rows, ...purchaseLines.rows, ...materialCodes.rows, ...bills.rows, ...materialSlips.rows.flatMap(({ lines }) => lines)]
}
answer(material.materialEditProduct, (fields) => {
  const { id, specs } = books.materials.find(fields.id) ?? refuse('原材料不存在')
  const changed = typed(fields, specs)
  // Compared by id after typed has given the old ids back, so a spec that was merely sent again
  // without its id isn't taken for a removed one.
  const gone = specs.filter((spec) => !changed.specs.some((kept) => kept.id === spec.id))
  const used = gone.length ? gone.find((spec) => mentions().some(({ msid }) => msid === spec.id)) : undefined
  // Ends the request before the edit below, so a spec in use stays and nothing else of the form is
  // saved either.
  if (used) refuse(`规格${used.spec1}${used.spec2}已被使用，不能删除`)
  books.materials.edit(id, changed)
})
answer(material.materialDeleteProduct, ({ deleteId }) => {
  const { id } = books.materials.find(deleteId) ?? refuse('原材料不存在')
  // Any mention by material id is enough here, whichever spec it concerns.
  if (mentions().some(({ mid }) => mid === id)) refuse('该原材料已被使用，不能删除')
  books.materials.remove(id)
})
answer(material.uploadImg, (_fields, { file }) => [file])

/** A row for each spec of a material. */
const specRows = () => books.materials.rows.flatMap(({ id, number, name, packing, inter, supply: sid, specs, remark }) => specs.map((spec) => ({
  id, sid: spec.id, number, name, spec1: spec.spec1, spec2: spec.spec2, spec: `${spec.spec1} ${spec.spec2}`, price: spec.price, packing, inter,
  supply: Number(sid), img: spec.img,
  lastPrice: spec.price, amount: materialStockOf(spec.id), punit: 1, sname: supplierNames(Number(sid)).supplyName, remark,
})))
const byWord = { name: has((row: { name: string; number: string }) => row.name, (row) => row.number) }
answer(material.listProductSpec, (fields) => nested(search(specRows(), fields, { query: byWord.name }), fields))
answer(material.materialOrderListProduct, (fields) => nested(search(specRows(), fields, byWord), fields))
/** All material, whatever the warehouse: in-records, which bring new material, choose from it as well as requisitions. */
answer(material.listProductSpecByWare, (fields) => nested(search(specRows(), fields, byWord), fields))
// Names every warehouse, also those that hold none of the spec.
answer(material.listProductSpecStock, ({ msid }) => ({
  data: books.materialWarehouses.rows.map(({ id, name }) => ({ wname: name, amount: materialStockOf(Number(msid), id) })),
}))

// Purchase orders

const purchases = (type: 1 | 2) => books.purchases.rows.filter((row) => row.type === type)
/**
 * An order matches when one of its lines has the material sought.
 */
const mname = has<{ detail: { mname: string }[] }>((row) => row.detail.map((line) => line.mname))
// The ware is taken out of the fields, so the search doesn't filter by it.
answer(material.materialListOrder, ({ ware: _ware, ...fields }) => nested(search(purchases(1).map(purchaseRow), fields, { mname }), fields))
const detail = (id: string | undefined): MaterialOrderDetail => {
  const found = books.purchases.find(id) ?? refuse('采购单不存在')
  // A payment of type 2 is a discount. It shows 优惠 in place of an account name, and it alone goes
  // into freeSum below.
  const pays = paysOf(found.id).map(({ id: payId, type, accountId, money }) =>
    ({ id: payId, type, accountId, money, way: type === 2 ? '优惠' : accountNames(accountId).accountname }))
  // Orders without a customer carry a cid of -1, which is raised to 0 before the name is looked
  // up.
  return {
    ...found, cdate: found.date, state: stateOfPurchase(found), ...supplierNames(found.supply), cname: customerNames(Math.max(0, found.cid)).cname,
    pname: books.products.find(found.pid)?.name ?? '', freeSum: sumOf(pays.filter(({ type }) => type === 2), ({ money }) => money),
    detail: purchaseLinesOf(found.id).map(purchaseLineRow), pays,
  }
}
answer(material.materialOrderDetail, ({ id }) => detail(id))
/**
 * Orders and returns count on from one shared highest id. After id 17 the next document is 18 with
 * either prefix, so the two series have gaps.
 */
const nextNumber = (type: 1 | 2) => numbered(type === 1 ? 'CG' : 'CT', Math.max(...books.purchases.rows.map(({ id }) => id)) + 1, 5)
answer(material.generateNum, () => nextNumber(1))
answer(material.generateReturnNum, () => nextNumber(2))

type AnyForm = Received<material.OrderForm | material.ReturnForm>
/**
 * An absent date is left out and not written as undefined, so an edit keeps the stored one. The
 * premark is tested against undefined instead, so that empty text can still clear it. Without a
 * product or customer the row gets -1, and without a warehouse it gets 1.
 */
const head = ({ number, date, remark = '', mwid, premark, supply: sid, pid, cid }: AnyForm) => ({
  number, remark, ...(date && { date }), wid: Number(mwid) || 1, ...(premark !== undefined && { premark }), supply: Number(sid),
  pid: Number(pid) || -1, cid: Number(cid) || -1,
})
const lineOf = ({ mid, msid, amount, price, remark }: material.LineForm) => ({ mid, msid, amount: Number(amount), price: Number(price), remark })
/** A payment that is kept stays on its day. */
const keepPays = (moid: number, pay: AnyForm['pay']) => books.supplierPays.replace(
  paysOf(moid), parsed(pay, []).map(({ id, type, accountId = 0, money }) => ({ id, type, accountId, money: Number(money) })).filter(({ money }) => money),
  (entry) => {
    // Checked before the payment is written. Entries without money were filtered out earlier and
    // never get here.
    checkAccount(entry.accountId)
    books.supplierPays.add({ moid, ...entry, date: now() })
  },
)
function order(fields: AnyForm, type: 1 | 2, eid: number) {
  // A state of '1' stores the document as decided 1, still to be passed, and another state as
  // decided 2, the value that passing it later would set.
  const made = purchase({ ...head(fields), decided: fields.state === '1' ? 1 : 2, type, eid }, parsed(fields.detail, []).map(lineOf))
  keepPays(made.id, fields.pay)
  // State '4' means that the goods are already there. The lines are read back from the books
  // first, as receiving needs their stored ids.
  if (fields.state === '4') receiveMaterial(made.id, purchaseLinesOf(made.id), { eid })
}
answer(material.materialCreateOrder, (fields, { account }) => order(fields, 1, account.id))
answer(material.createReturn, (fields, { account }) => order(fields, 2, account.id))
/** Lines with an id replace the stored ones; those that are missing go. */
function keepLines(moid: number, lines: (ReturnType<typeof lineOf> & { id?: number })[]) {
  const document = books.purchases.find(moid)!
  purchaseLinesOf(moid).filter(({ id }) => !lines.some((line) => line.id === id)).forEach(removePurchaseLine)
  for (const { id, ...line } of lines) {
    if (id) changePurchaseLine(id, line)
    else addPurchaseLine(document, line)
  }
}
// Orders and returns are edited alike. The type isn't part of head, so a document keeps the one it
// was made with.
for (const edit of [material.materialEditOrder, material.editReturn]) {
  answer(edit, (fields: AnyForm & { id?: string }) => {
    // Comes before the edit, so that a supplier that fails the check isn't written into the
    // document.
    checkSupplier(Number(fields.supply))
    const { id } = books.purchases.edit(fields.id, head(fields)) ?? refuse('采购单不存在')
    keepLines(id, parsed(fields.detail, []).map((line) => ({ ...lineOf(line), id: line.id })))
    keepPays(id, fields.pay)
  })
}
answer(material.materialEditOrderPass, ({ id, pass }) => void books.purchases.edit(id, { decided: pass === '1' ? 2 : 1 }))
for (const remove of [material.materialDeleteOrder, material.deleteReturn]) answer(remove, ({ deleteId }) => cancelPurchase(Number(deleteId)))
// The amounts are those that arrive now and not those ordered, so a line can be received in
// several parts.
answer(material.orderInRecord, ({ id, date, mwid, data }, { account }) => receiveMaterial(
  Number(id), parsed(data, []).map((line) => ({ id: line.id, amount: Number(line.in), present: Number(line.present) })),
  { eid: account.id, wid: Number(mwid), date },
))
answer(material.createPlanMaterialOrder, ({ planId, date, remark, mwid, state, detail: lines }, { account }) => {
  // All lines are checked before the first purchase is made; otherwise a bad line could leave some
  // suppliers' orders behind without the rest.
  parsed(lines, []).forEach(checkMaterial)
  // One purchase is made for each supplier: five lines whose materials come from two suppliers
  // give two orders. The supplier is read from the material and not from the request.
  for (const group of grouped(parsed(lines, []), ({ mid }) => String(books.materials.find(mid)?.supply))) {
    const { supply: sid } = books.materials.find(group[0].mid)!
    const made = purchase({ planId: Number(planId), supply: Number(sid), date, remark, wid: Number(mwid), decided: state === '1' ? 1 : 2, eid: account.id }, group.map(lineOf))
    if (state === '4') receiveMaterial(made.id, purchaseLinesOf(made.id), { eid: account.id })
  }
})
// Lines of orders and of returns appear together, told apart by the type in the row. The id of the
// line is repeated as modid.
answer(material.materialListDetail, (fields) => nested(search(books.purchases.rows.flatMap((row) => purchaseLinesOf(row.id).map((line) => ({
  ...purchaseLineRow(line), modid: line.id, type: row.type, number: row.number, cdate: row.date, date: row.date, ...supplierNames(row.supply),
  ename: employeeName(row.eid),
}))), fields), fields))
// The present amount is changed only if it was sent. It arrives as text, so '0' still counts and
// sets it to 0.
answer(material.materialEditOrderDetil, ({ id, amount, price, present }) =>
  changePurchaseLine(Number(id), { amount: Number(amount), price: Number(price), ...(present && { present: Number(present) }) }))
answer(material.materialDeleteDetail, ({ deleteId }) => removePurchaseLine(books.purchaseLines.find(deleteId) ?? refuse('明细不存在')))
answer(material.listReturn, (fields) =>
  nested(search(purchases(2).map((row) => ({ ...purchaseRow(row), cdate: row.date, wname: materialWarehouseName(row.wid) })), fields), fields))

// In-records and requisitions

const slipRow = ({ id, number, cdate, eid, wid, picked, remark, type }: MaterialSlip) => ({
  id, number, cdate, remark, wareName: materialWarehouseName(wid), ware: wid, eid,
  ...(type === 1 ? { date: cdate, empName: employeeName(eid) } : picked ? { date: picked, empName: employeeName(eid) } : {}),
})
const slipDetail = (id: string | undefined, type: 1 | 2) => {
  // The scanned text of a requisition is its id.
  const slip = books.materialSlips.find(id)
  // Covers a missing slip as well as one of the other type, so the id of an in-record can't be
  // opened as a requisition.
  if (slip?.type !== type) return refuse('单据不存在')
  // The order of the spreads matters. The empty empName holds only until slipRow brings one, and
  // the date after it replaces the day of picking with the day the slip was made.
  return {
    empName: '', ...slipRow(slip), date: slip.cdate,
    detail: linesOfSlip(slip).map((line) => ({
      ...materialOf(line.mid, line.msid), ...line, stockAmount: materialStockOf(line.msid, slip.wid),
      money: costOf(line.amount, line.price),
    })),
  }
}
/**
 * Both kinds of slip get the same five answers from the loop below; just the endpoints and the
 * type differ.
 */
const slips = [
  {
    type: 1, list: material.listInRecord, number: material.generateInRecordNum, add: material.createInRecord, edit: material.editInRecord,
    remove: material.deleteInRecord,
  },
  {
    type: 2, list: material.listOutRecord, number: material.generateOutRecordNum, add: material.createOutRecord, edit: material.editOutRecord,
    remove: material.deleteOutRecord,
  },
] as const
/**
 * Lines keep their id, which a new slip doesn't have yet but the rewriting of an old one can go
 * by.
 */
const written = ({ number, date, remark = '', mwid, data }: Received<material.MoveForm | material.PlanRequisition>) => ({
  number, remark, ...(date && { cdate: date }), wid: Number(mwid) || 1, lines: parsed(data, []).map((line) => ({ ...lineOf(line), id: line.id })),
})
for (const { type, list, number, add, edit, remove } of slips) {
  answer(list, (fields) =>
    nested(search(books.materialSlips.rows.filter((row) => row.type === type).map(slipRow), fields, { ware: among((row) => row.ware) }), fields))
  // The 0 lets the count start at 1 while there are no slips. The number runs across both types,
  // as they share a table.
  answer(number, () => numbered(type === 1 ? 'RK' : 'LL', Math.max(0, ...books.materialSlips.rows.map(({ id }) => id)) + 1, 5))
  // An employee named in the form takes precedence over the one signed in. Forms without a plan
  // get planId 0.
  answer(add, (fields: Received<material.MoveForm | material.PlanRequisition>, { account }) =>
    void writeSlip({ ...written(fields), type, eid: Number(fields.eid) || account.id, planId: Number((fields as { planId?: string }).planId) || 0 }))
  answer(edit, (fields) => rewriteSlip(Number(fields.id), written(fields)))
  answer(remove, ({ deleteId }) => cancelSlip(Number(deleteId)))
}
answer(material.inRecordDetail, ({ id }) => slipDetail(id, 1))
answer(material.outRecordDetail, ({ id }) => slipDetail(id, 2))
answer(material.empOutRecord, ({ id }, { account }) => pick(Number(id), account.id))

// The journal

answer(material.listRecord, (fields) => {
  const found = searchRows(books.materialMoves.rows, materialMoveRow, fields, { ware: among((row) => row.wid) })
  return nested(found, fields, sums(found, { amountSum: 'amount', moneySum: 'money' }))
})
answer(material.editRecord, ({ id, amount, price, remark, date }) =>
  correctMove(Number(id), { amount: Number(amount), price: Number(price), remark, date }))
answer(material.deleteRecord, ({ deleteId }) => cancelMove(Number(deleteId)))

// Material codes

answer(material.listMaterialCode, (fields) => nested(search(books.materialCodes.rows.map(materialCodeRow), fields), fields))
answer(material.generateMaterialCode, ({ data }) => makeMaterialCodes(parsed(data, []).map(({ mid, msid, amount, copies, note }) =>
  ({ mid: Number(mid), msid: Number(msid), amount: Number(amount), copies: Number(copies), note }))).map(materialCodeRow))
answer(material.cancelMaterialCode, ({ deleteId }) => {
  // A state other than 0 means that the code has been scanned in at some time. All ids are checked
  // before the removal, so one such code keeps the whole list.
  if (listed(deleteId).some((id) => materialCodeRow(books.materialCodes.find(id) ?? refuse('材料码不存在')).state)) refuse('只能作废未入库的材料码')
  books.materialCodes.remove(deleteId)
})
/**
 * Accepts the scanned code or the number typed by hand, with blanks around it ignored.
 */
const scanned = (code = '') => books.materialCodes.rows.find((one) => one.code === code.trim() || one.number === code.trim()) ?? refuse('材料码不存在')
/**
 * Writes a scan as a move with a sign: a code of 50 scanned out moves -50, while the reply shows
 * 50. The codeId ties the move to its code.
 */
const booked = (code: string | undefined, sign: 1 | -1, wid: number, eid: number) => {
  const { id, mid, msid, amount } = scanned(code)
  moveMaterial({ mid, msid, wid, amount: sign * amount, oper: sign > 0 ? '扫码入库' : '扫码出库', eid, codeId: id })
  return { ...materialOf(mid, msid), amount }
}
answer(material.materialScanIn, ({ code, mwid, repeat }, { account }) => {
  const { state, number } = materialCodeRow(scanned(code))
  // State 1 is in stock and 2 is gone out. A code that went out may come in again, but only when
  // the request confirms it with a repeat of '1'.
  if (state === 1 || (state === 2 && repeat !== '1')) refuse(`材料码${number}${state === 1 ? '已入库' : '已出库'}`)
  return booked(code, 1, Number(mwid) || 1, account.id)
})
answer(material.materialScanOut, ({ code }, { account }) => {
  const { state, number, wName } = materialCodeRow(scanned(code))
  if (state !== 1) refuse(`材料码${number}未入库`)
  // The material leaves from where it lies and not from a warehouse of the user's choice. The row
  // gives that place by name, so the id is looked up from it.
  return booked(code, -1, books.materialWarehouses.rows.find(({ name }) => name === wName)!.id, account.id)
})

// Bills of materials

const billLine = ({ id, mid, msid, amount, price, remark, use }: typeof books.bills.rows[number]) => {
  const { mnumber: number, mname: name, mspec1: spec1, mspec2: spec2, packing, inter, supply: sid } = materialOf(mid, msid)
  return { id, mid, msid, number, name, spec1, spec2, sname: supplierNames(Number(sid)).supplyName, amount, packing, price, remark, use, inter }
}
/**
 * Bills are found by product and spec together, as in "12/3". Goods without specs are kept under
 * 0, as in "12/0".
 */
const billOf = books.bills.index(({ pid, spid }): string => `${pid}/${spid}`)
answer(material.getProductSpecBill, ({ pid, spid }) => billOf(`${pid}/${Number(spid) || 0}`).map(billLine))
answer(material.getProductBom, ({ pid }) => {
  const { specs } = books.products.find(pid) ?? refuse('商品不存在')
  // A product without specs is shown as if it had a single nameless one with id 0, which matches
  // the key its bill is kept under.
  return { spec: (specs.length ? specs : [{ id: 0, color: '', size: '' }]).map(({ id: sid, color, size }) => ({
    sid, color, size, array: billOf(`${pid}/${sid}`).map(billLine),
  })) }
})
answer(material.editBillMenu, ({ pid, spid, data }) => {
  // Must come before the loop, which deletes the old bill before it writes the new one.
  parsed(data, []).forEach(checkMaterial)
  for (const id of listed(spid).map(Number)) {
    checkGoods({ pid: Number(pid), spid: id })
    // The bill of each chosen spec is replaced as a whole, so lines that aren't sent again are
    // gone. The same lines are then written to every chosen spec.
    books.bills.remove(billOf(`${pid}/${id}`).map((line) => line.id).join())
    for (const { mid, msid, amount, price, remark, use } of parsed(data, [])) books.bills.add({ pid: Number(pid), spid: id, mid: Number(mid), msid: Number(msid), amount, price, remark, use })
  }
})

// What suppliers see, and their delivery notes

const isOpen = (lines: PurchaseLine[]) => lines.some((line) => sumOf([comingOf(line), receivedOf(line)], Number) < line.amount)
// A supplier sees its own orders. needSend is 1 while the state is below 4 and some line isn't
// covered: of 100 ordered, 60 received and 40 on the way leave nothing to send. The sendState is
// that of the last note, or -2 without one.
answer(material.supplyListOrder, (fields, { account }) => nested(search(purchases(1).filter((row) => row.supply === account.id).map((row) => ({
  ...purchaseRow(row), needSend: Number(stateOfPurchase(row) < 4 && isOpen(purchaseLinesOf(row.id))), sendState: notesOf(row.id).map(stateOfNote).at(-1) ?? -2,
})), fields, { mname }), fields))

const toSend = (line: PurchaseLine) => ({
  ...materialOf(line.mid, line.msid), modid: line.id, amount: line.amount, complete: receivedOf(line), sumSendAmount: comingOf(line), price: line.price,
  present: cashPriceOf(line),
})
/** Names all lines of its order, so that its supplier sees how far each has come. */
const noteRow = (note: DeliveryNote) => {
  const detail = purchaseLinesOf(note.moid).map((line) => {
    // A line that the note doesn't mention gets an amount of 0 and the price of the order.
    const { amount: sendAmount = 0, price = line.price } = note.lines.find(({ modid }) => modid === line.id) ?? {}
    return { ...toSend(line), price, sendAmount }
  })
  // The detail holds every line of the order, the data just those with something sent.
  return { ...note, state: stateOfNote(note), monumber: books.purchases.find(note.moid)?.number ?? '', detail, data: detail.filter(({ sendAmount }) => sendAmount) }
}
/**
 * The id may come bare or as scanned text, so "order=12" and "12" lead to the same order.
 */
const orderOf = (moid = '') => books.purchases.find(moid.replace(/^order=/, '')) ?? refuse('采购单不存在')
answer(material.supplyLogin, ({ moid, phone = '' }) => {
  const found = books.suppliers.find(orderOf(moid).supply)
  // The order leads to its supplier, and the phone must be the one kept there. The session gets
  // type 3 and the supplier's id.
  return found?.phone === phone ? { token: openSession({ type: 3, id: found.id, username: phone }) } : refuse('手机号与供应商不符')
}, { open: true })
answer(material.getMaterialOrderDetailToSend, ({ moid }) => {
  const { id, number, remark } = orderOf(moid)
  // Leaves out lines that have been received in full; what is merely announced still shows, with
  // its amount in sumSendAmount.
  return { number, remark, data: purchaseLinesOf(id).filter((line) => receivedOf(line) < line.amount).map(toSend) }
})
// Copied before it is reversed, because reverse works in place and would turn round the list that
// notesOf handed out.
answer(material.getMaterialSend, ({ moid, ...fields }) => nested([...notesOf(orderOf(moid).id)].reverse().map(noteRow), fields))
answer(material.materialSendDetail, ({ id }) => noteRow(books.deliveryNotes.find(id) ?? refuse('送货单不存在')))
const note = ({ date, remark = '', data }: Received<material.SendForm>) => ({
  date: date || today(), remark,
  lines: parsed(data, []).map(({ modid, sendAmount, price }) => ({ modid, amount: Number(sendAmount), price: Number(price) })),
})
answer(material.addMaterialSend, (fields) => {
  const { lines, ...about } = note(fields)
  announce(orderOf(fields.moid).id, lines, about)
})
const openNote = (id: string | undefined) => {
  const found = books.deliveryNotes.find(id) ?? refuse('送货单不存在')
  // State 0 is a note still awaiting its check, and only such a note passes. Editing and
  // cancelling both go through here.
  return stateOfNote(found) ? refuse('送货单已审核，不能修改') : found
}
answer(material.editMaterialSend, (fields) => void books.deliveryNotes.edit(openNote(fields.id).id, note(fields)))
answer(material.cancelMaterialSend, ({ deleteId }) => books.deliveryNotes.remove(openNote(deleteId).id))

// A supplier's own orders for a production plan

const own = ({ date, remark, mwid, data }: Received<supply.OrderForm>) => ({
  head: { date, remark, wid: Number(mwid) || 1 },
  lines: parsed(data, []).map((line) => ({ ...lineOf(line), id: line.id, weight: Number(line.weight) || 0, len: Number(line.len) || 0 })),
})
answer(supply.addMaterialOrder, (fields, { account }) => {
  const { head: about, lines } = own(fields)
  // The supplier is taken from the session. With decided 1 the order waits to be passed, and an
  // eid of 0 says that no employee made it.
  purchase({ ...about, planId: Number(fields.planId), supply: account.id, eid: 0, decided: 1 }, lines)
})
answer(supply.materialOrderDetail, ({ moid }) => {
  const { id, wid, date, remark } = orderOf(moid)
  // The zeros come first, so they stand only for a line that has no weight or len of its own.
  return { wid, date, remark, detail: purchaseLinesOf(id).map((line) => ({ ...materialOf(line.mid, line.msid), weight: 0, len: 0, ...line })) }
})
answer(supply.editMaterialOrder, (fields) => {
  const { head: about, lines } = own(fields)
  // The head is saved first, and the lines are then matched by id in the same way as for the other
  // orders.
  keepLines(books.purchases.edit(orderOf(fields.moid).id, about)!.id, lines)
})
answer(supply.deleteMaterialOrder, ({ moid }) => cancelPurchase(orderOf(moid).id))
