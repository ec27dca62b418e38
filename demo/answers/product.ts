/*
 * Answers the calls on product categories, attributes, products, their specs and their routings.
 * Saving a product runs `fault` first, then `saved` builds the whole record from the form and, on
 * an edit, from the record before it. Routings have two homes: a product holds its own in
 * `process`, and `specRoutings` holds those set for single specs, which win when read. Spec ids
 * are counted across all products, because that map is keyed by spec id alone.
 */
import type { Ids, Json } from '../../src/api/endpoint'
import * as process from '../../src/api/process'
import * as product from '../../src/api/product'
import type { RoutingStep } from '../../src/api/records/process'
import type { ProductFields, ProductSpecDetail, ProductSpecFields } from '../../src/api/records/product'
import type { Account } from '../accounts'
import { books } from '../books'
import { productCategories } from '../data/categories'
import { generalSetting, type KnownProduct } from '../data/products'
import { dayAgo } from '../clock'
import { specRoutings } from '../goods'
import { warehouseName } from '../names'
import { unsentUnits } from '../orders'
import { changeProduct, deleteProduct, productRow } from '../products'
import { answer, counted, cut, page, parsed, refuse, type Received } from '../server'
import { awaitingUnits } from '../shipping'
import { stockOf } from '../stock'
import { among, below, from, has, search, until } from '../lists'
import { flag, listed, namesTo } from '../table'
import { answerTree } from '../trees'

// Categories and attributes

answerTree(productCategories, {
  list: product.getProdClassify, add: product.addProductClassify, edit: product.editProductClassify, remove: product.deleteProductClassify,
}, (id) => books.products.rows.some(({ category }) => category === id), () => {
  // Products store the category names beside the id, so the names must be worked out again here or
  // the lists would go on showing the old ones.
  for (const { id, category } of books.products.rows) books.products.edit(id, { categorys: namesTo(productCategories, category) })
})

answer(product.getGeneralSetting, () => generalSetting)
// Only the attributes that were sent are replaced. The test is for undefined, so an empty text
// still counts as sent and overwrites the setting.
answer(product.setGeneralSetting, ({ label, color, size, other }) => {
  if (label !== undefined) generalSetting.label = listed(label)
  if (color !== undefined) generalSetting.color = listed(color)
  if (size !== undefined) generalSetting.size = listed(size)
  if (other !== undefined) generalSetting.other = parsed(other, [])
})

// Products

const rules = {
  category: below(() => productCategories, (row: KnownProduct) => row.category),
  color: has<KnownProduct>((row) => row.specs.map(({ color }) => color)),
  size: among<KnownProduct>((row) => row.specs.map(({ size }) => size)),
}

/** Customers see their own prices, employees those of the customer whom they serve. */
const buyer = ({ type, id }: Account, cid?: string) => (type === 1 ? id : Number(cid) || 0)

answer(product.productGetList, (fields, { account }) => {
  // Both a missing warehouse and '0' become undefined, which means stock in any warehouse.
  const wid = Number(fields.warehouse) || undefined
  const found = search(books.products.rows, fields, {
    ...rules,
    product: has((row) => row.name, (row) => row.number),
    // A bar code must match in full, either that of the product or that of one of its specs.
    barCode: (row, sought) => row.code === sought || row.specs.some(({ code }) => code === sought),
    // `valid` is a set of bits: 2 sought finds a row with 3, as 3 & 2 is 2, but not one with 1. A
    // sought 0 lets every row through.
    valid: (row, sought) => !Number(sought) || (row.valid & Number(sought)) > 0,
    // Stock is also looked up under spec 0, so a product without specs is still tested.
    warehouse: (row) => !wid || [0, ...row.specs.map(({ id }) => id)].some((spid) => stockOf(row.id, spid, wid) > 0),
    snumber: (row, sought) => instructionsOf(row.id).includes(sought),
    cstart: from((row) => row.date),
    cend: until((row) => row.date),
  })
  // Both totals are worked out once per request and handed to every row, instead of once for each
  // product.
  const [unsent, awaiting] = [unsentUnits(), awaitingUnits()]
  // The page is cut before the rows are built, so the costly part runs only for what is shown,
  // while the count covers all that was found.
  return counted(cut(found, fields).map((row) => ({
    ...productRow(row, { wid, cid: buyer(account, fields.cid), unsent, awaiting }), ...(fields.showSnumber === '1' && { snumber: instructionsOf(row.id) }),
  })), found.length)
})
const instructionsOf = (pid: number) =>
  [...new Set(books.pieceCodes.rows.filter((code) => code.pid === pid).map(({ snumber }) => snumber))]

answer(product.productDetail, ({ id }, { account }) => {
  const found = books.products.find(id)
  return found ? productRow(found, { cid: buyer(account) }) : refuse('商品不存在')
})
answer(product.spProductDetail, ({ id }) => {
  const found = books.products.find(id)
  if (!found) return refuse('商品不存在')
  // Tells whether a spec has a routing of its own; an empty one counts as well, since only the key
  // is tested.
  const specs = found.specs.map((spec) => ({ ...spec, existProcess: flag(specRoutings.has(spec.id)) }))
  return { ...found, specs, warehouseName: warehouseName(Number(found.warehouse)) }
})
answer(product.listProductW, (fields) => page(search(books.products.rows, fields, rules).map((row) => ({ ...productRow(row), normal: row.normal })), fields))

/**
 * Takes the highest number of the form RB and digits, compared as a number: RB9, RB12 and X40 give
 * RB13, as X40 counts as 0. Nothing is reserved, so asking twice without saving gives the same
 * number.
 */
const nextNumber = () => {
  const last = Math.max(...books.products.rows.map(({ number }) => Number(/^RB(\d+)$/.exec(number)?.[1] ?? 0)))
  return `RB${last + 1}`
}
answer(product.getPnumber, nextNumber)

// Saving

const texts = [
  'number', 'name', 'code', 'spec', 'basePack', 'packing', 'pos', 'remark', 'qcode', 'box', 'boxValue', 'packnote', 'moju',
  'dengji', 'chandi',
  'caizhi', 'shiyongshuoming', 'zhixingbiaozhun', 'sanbao', 'zixunrexian', 'year',
] as const
/**
 * These fields are stored as numbers, with 0 for blank ones. A new form field has to be named
 * here, in `texts` or in `saved`, or it is dropped on saving.
 */
const numbers = [
  'category', 'unit', 'price', 'retail', 'warehouse', 'minstock', 'display', 'normal', 'banProcessIn', 'out', 'discount',
  'isParts', 'scanfree',
  'autoStockin', 'complete', 'valid',
] as const

const specIds = () => books.products.rows.flatMap(({ specs }) => specs.map(({ id }) => id))
/** A copied product brings the ids of the other's specs; they get new ones. What is deleted and made again is the same spec. */
function savedSpecs(specs: ProductSpecFields[], known: ProductSpecDetail[]): ProductSpecDetail[] {
  // Read once and then counted up, so several new specs in one form get different ids.
  let last = Math.max(...specIds())
  const isKept = ({ id }: ProductSpecDetail) => specs.some((spec) => spec.id === id)
  return specs.map(({ imgpath, ...spec }) => {
    // An id the product already has is kept. Otherwise a spec of the same color and size that the
    // form no longer names by id passes its id on, so whatever refers to it still fits. If spec 7
    // is gone and the same color and size comes back without an id, it is 7 again; a new size gets
    // the highest id plus one.
    const before = known.find(({ id }) => id === spec.id) ?? known.find((one) => !isKept(one) && one.color === spec.color && one.size === spec.size)
    return { ...spec, img: listed(imgpath), id: before?.id ?? ++last }
  })
}

function saved(fields: Received<ProductFields>, before?: KnownProduct): Omit<KnownProduct, 'id'> {
  const typed = {
    ...Object.fromEntries(texts.map((name) => [name, fields[name] ?? ''])),
    ...Object.fromEntries(numbers.map((name) => [name, Number(fields[name]) || 0])),
  } as Pick<KnownProduct, typeof texts[number] | typeof numbers[number]>
  // On an edit the routing and the date come from `before`, whatever the form says;
  // `processDetail` counts only for a new product.
  return {
    ...typed, categorys: namesTo(productCategories, fields.category), label: listed(fields.label),
    img: listed(fields.imgpath), warehouseName: books.warehouses.find(fields.warehouse)?.name ?? '', tabSpec: parsed(fields.tabSpec, []),
    specs: savedSpecs(parsed(fields.specs, []), before?.specs ?? []), appSpec: parsed(fields.appSpec as Json<unknown>, []),
    process: before?.process ?? parsed(fields.processDetail, []).map(({ id, ...step }) => ({ ...step, ...named(id) })),
    date: before?.date ?? dayAgo(0),
  }
}
/**
 * Gives undefined when all is well, so that callers can go on to the save with `??`.
 */
function fault({ number, name, id }: Received<ProductFields>) {
  if (!name) return refuse('商品名称不能为空')
  return books.products.rows.some((row) => row.number === number && row.id !== Number(id)) ? refuse(`商品编号${number}已存在`) : undefined
}
answer(product.addProduct, (fields) => fault(fields) ?? void books.products.add(saved(fields)))
answer(product.editProduct, (fields) => fault(fields) ?? changeProduct(Number(fields.id), saved(fields, books.products.find(fields.id))))
answer(product.deleteProduct, ({ deleteId }) => deleteProduct(Number(deleteId)))
answer(product.addSpec, ({ pid, color = '', size = '', unit, price, code = '', valid, svalid, jvalid, wid }) => {
  const { id, specs } = books.products.find(pid) ?? refuse('商品不存在')
  // Color and size together identify a spec within its product, and a blank one is compared as an
  // empty text.
  if (specs.some((spec) => spec.color === color && spec.size === size)) return refuse('该规格已存在')
  const on = (value: string | undefined) => (value === '1' ? 1 : 0)
  const added: ProductSpecDetail = {
    id: Math.max(...specIds()) + 1, color, colorNote: '', size, note: '', code, qcode: '', price: Number(price), retail: '',
    unit: Number(unit),
    wid: Number(wid), pos: '', valid: on(valid), svalid: on(svalid), jvalid: on(jvalid), img: [],
  }
  changeProduct(id, { specs: [...specs, added] })
})
answer(product.uploadImg, (_fields, { file }) => [file])

// Routings

const named = (id: number) => {
  const { name, roles, roleNames } = books.processes.find(id) ?? refuse('工序已被删除')
  return { prid: id, name, roles, roleNames }
}
/**
 * The `id` of a sent step is that of a process and is stored as `prid`. What `named` finds comes
 * after the sent values and so replaces a sent name or roles.
 */
const routing = (steps: Json<RoutingStep[]> | undefined) => parsed(steps, []).map(({ id, rolePrices = [], ...step }) => ({
  ...step, ...named(id), rolePrices: rolePrices.map((price) => ({ ...price, roleName: books.roles.find(price.roleId)?.name })),
}))

// The spec's own routing comes first, then the product's, then none. An empty routing set for a
// spec is still a routing and hides the product's.
answer(process.getProductProcess, ({ pid, spid }) =>
  ({ process: specRoutings.get(Number(spid)) ?? books.products.find(pid)?.process ?? [] }))
// Specs with a routing of their own keep it, as `specRoutings` is left alone.
answer(process.setProductProcess, ({ ids, processDetail }) => void books.products.edit(ids, { process: routing(processDetail) }))
// Here `ids` are spec ids. The routing is built anew for each, so no two specs share one list of
// steps.
answer(process.setSpecProcess, ({ ids, processDetail }: Received<{ ids: Ids; processDetail: Json<RoutingStep[]> }>) =>
  listed(ids).forEach((id) => specRoutings.set(Number(id), routing(processDetail))))
