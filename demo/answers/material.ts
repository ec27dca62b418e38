import * as material from '../../src/api/material'
import { company } from '../company'
import { materialCategories, supplierCategories } from '../data/categories'
import { answer, nested } from '../server'
import { below, has, search, sorted } from '../table'
import { answerTree } from '../trees'

answerTree(materialCategories, {
  list: material.mGetProdClassify, add: material.mAddProductClassify, edit: material.mEditProductClassify, remove: material.mDeleteProductClassify,
}, (id) => company.materials.rows.some(({ cate }) => cate === id))
answerTree(supplierCategories, {
  list: material.getSupplyClassify, add: material.addSupplyClassify, edit: material.editSupplyClassify, remove: material.deleteSupplyClassify,
}, (id) => company.suppliers.rows.some(({ category }) => category === id))

answer(material.materialListWare, (fields) => nested(search(company.materialWarehouses.rows, fields, {
  name: has((row) => row.name), remark: has((row) => row.remark),
}), fields))
answer(material.listSupply, (fields) => nested(sorted(search(company.suppliers.rows, fields, {
  name: has((row) => row.name),
}), fields), fields))
answer(material.materialListProduct, (fields) => nested(sorted(search(company.materials.rows, fields, {
  name: has((row) => row.name),
  number: has((row) => row.number),
  cate: below(() => materialCategories, (row) => row.cate),
}), fields).map((row) => ({ ...row, sname: company.suppliers.find(row.supply)?.name ?? '', cdate: '' })), fields))
