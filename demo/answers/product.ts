import * as product from '../../src/api/product'
import { company } from '../company'
import { productCategories } from '../data/categories'
import { generalSetting } from '../data/products'
import { productRow } from '../goods'
import { answer, counted, cut, refuse } from '../server'
import { stockOf } from '../stock'
import { among, below, has, search, sorted } from '../table'
import { answerTree } from '../trees'

answerTree(productCategories, {
  list: product.getProdClassify, add: product.addProductClassify, edit: product.editProductClassify, remove: product.deleteProductClassify,
}, (id) => company.products.rows.some(({ category }) => category === id))

answer(product.getGeneralSetting, () => generalSetting)

answer(product.productGetList, (fields) => {
  const wid = Number(fields.warehouse) || undefined
  const found = sorted(search(company.products.rows, fields, {
    id: among((row) => row.id),
    product: has((row) => row.name, (row) => row.number),
    number: has((row) => row.number),
    code: has((row) => row.code),
    barCode: (row, sought) => row.code === sought || row.specs.some(({ code }) => code === sought),
    spec: has((row) => row.spec),
    remark: has((row) => row.remark),
    category: below(() => productCategories, (row) => row.category),
    normal: among((row) => row.normal),
    label: among((row) => row.label),
    color: among((row) => row.specs.map(({ color }) => color)),
    size: among((row) => row.specs.map(({ size }) => size)),
    valid: (row, sought) => !Number(sought) || (row.valid & Number(sought)) > 0,
    warehouse: (row) => !wid || [0, ...row.specs.map(({ id }) => id)].some((spid) => stockOf(row.id, spid, wid) > 0),
  }), fields)
  return counted(cut(found, fields).map((row) => productRow(row, wid)), found.length)
})
answer(product.productDetail, ({ id }) => {
  const found = company.products.find(id)
  return found ? productRow(found) : refuse('商品不存在')
})
