import * as material from '../../src/api/material'
import type { MaterialOrder } from '../../src/api/records/material'
import { books } from '../books'
import { materialCategories, supplierCategories } from '../data/categories'
import type { KnownPurchase } from '../data/purchases'
import { answer, nested, refuse } from '../server'
import { among, below, from, has, search, sorted, sumOf, until } from '../table'
import { answerTree } from '../trees'

answerTree(materialCategories, {
  list: material.mGetProdClassify, add: material.mAddProductClassify, edit: material.mEditProductClassify,
  remove: material.mDeleteProductClassify,
}, (id) => books.materials.rows.some(({ cate }) => cate === id))
answerTree(supplierCategories, {
  list: material.getSupplyClassify, add: material.addSupplyClassify, edit: material.editSupplyClassify,
  remove: material.deleteSupplyClassify,
}, (id) => books.suppliers.rows.some(({ category }) => category === id))

answer(material.materialListWare, (fields) => nested(search(books.materialWarehouses.rows, fields, {
  name: has((row) => row.name), remark: has((row) => row.remark),
}), fields))
answer(material.listSupply, (fields) => nested(sorted(search(books.suppliers.rows, fields, {
  name: has((row) => row.name, (row) => row.number),
}), fields), fields))
answer(material.supplyDetail, ({ id }) => books.suppliers.find(id) ?? refuse('供应商不存在'))

answer(material.materialListProduct, (fields) => nested(sorted(search(books.materials.rows, fields, {
  name: has((row) => row.name),
  number: has((row) => row.number),
  remark: has((row) => row.remark),
  cate: below(() => materialCategories, (row) => row.cate),
  supply: among((row) => row.supply),
}), fields).map((row) => ({ ...row, sname: books.suppliers.find(row.supply)?.name ?? '', cdate: '' })), fields))
answer(material.materialProductDetail, ({ id }) => books.materials.find(id) ?? refuse('原材料不存在'))

// Purchase orders

const states = ['未通过', '待审核', '审核通过', '部分入库', '已入库', '已锁定']
const goods = ({ mid, msid }: { mid: number; msid: number }) => {
  const { number, name, packing, inter, specs, img } = books.materials.find(mid)!
  const { spec1, spec2 } = specs.find(({ id }) => id === msid)!
  return { mid, msid, mnumber: number, mname: name, mspec1: spec1, mspec2: spec2, packing, inter, img, remark: '' }
}
const purchaseRow = ({ id, number, date, state, supply, eid, remark, lines }: KnownPurchase): MaterialOrder => ({
  id, number, date, state, stateName: states[state]!, supplyName: books.suppliers.find(supply)?.name ?? '', cname: '', pname: '',
  ename: books.employees.find(eid)?.name ?? '', money: sumOf(lines, ({ amount, price }) => amount * price), premark: '货到付款', remark,
  detail: lines.map((line) => ({ ...line, ...goods(line), money: line.amount * line.price })),
})
const rules = {
  number: has<MaterialOrder>((row) => row.number),
  mname: has<MaterialOrder>((row) => row.detail.map(({ mname }) => mname).join()),
  supplyName: has<MaterialOrder>((row) => row.supplyName),
  ename: has<MaterialOrder>((row) => row.ename),
  remark: has<MaterialOrder>((row) => row.remark),
  state: among<MaterialOrder>((row) => row.state),
  start: from<MaterialOrder>((row) => row.date),
  end: until<MaterialOrder>((row) => row.date),
}
answer(material.materialListOrder, (fields) => nested(sorted(search(books.purchases.rows.map(purchaseRow), fields, rules), fields), fields))

/** Suppliers see what was approved of their own orders. */
const isOpen = ({ state, lines }: KnownPurchase) => state < 4 && lines.some(({ amount, sent }) => sent < amount)
answer(material.supplyListOrder, (fields, { account }) => nested(sorted(search(
  books.purchases.rows.filter(({ supply, state }) => supply === account.id && state >= 2)
    .map((row) => ({ ...purchaseRow(row), needSend: Number(isOpen(row)), sendState: row.lines.some(({ sent }) => sent) ? 1 : -2 })), fields, rules,
), fields), fields))
answer(material.getMaterialOrderDetailToSend, ({ moid }) => {
  const found = books.purchases.find(moid)
  if (!found) return refuse('采购单不存在')
  const open = found.lines.filter(({ amount, sent }) => sent < amount)
  return {
    number: found.number, remark: found.remark,
    data: open.map(({ id, sent, price, ...line }) => ({ ...line, ...goods(line), modid: id, sumSendAmount: sent, price, present: price })),
  }
})
