/*
 * Shows products with their stock and decides whether they may be changed or deleted. A product
 * without specs is handled as having the one spec id 0, and idsOf applies that to rows, bills and
 * checks alike. Before a removal, mentions gathers the goods named across the books; a hit refuses
 * it, otherwise the bills go first and then the product is removed or edited.
 */
import type { Product, ProductDetail, ProductSpec, ProductSpecDetail } from '../src/api/records/product'
import { books } from './books'
import { printedGoods, printFields, printOrders } from './data/printing'
import { goodsOf, priceFor } from './goods'
import { unsentUnits } from './orders'
import { refuse } from './server'
import { awaitingUnits } from './shipping'
import { figures, figureSums, homeOf, stockOf } from './stock'

/**
 * unsent and awaiting are keyed by product and spec, as in 12/3. Left out, they are worked out
 * anew for each product, so a caller with a long list does better to pass them in.
 */
interface Viewpoint { wid?: number; cid?: number; unsent?: Map<string, number>; awaiting?: Map<string, number> }

/** A product without specs is counted under 0. */
const idsOf = (specs: readonly { id: number }[]) => (specs.length ? specs.map(({ id }) => id) : [0])

/** A product as lists and pickers show it, with the stock of one warehouse or of all, and a customer's own prices. */
export function productRow(product: ProductDetail, { wid, cid = 0, unsent = unsentUnits(), awaiting = awaitingUnits() }: Viewpoint = {}): Product {
  const { id: pid } = product
  const specs: ProductSpec[] = idsOf(product.specs).map((spid) => {
    const { color, size, punit, retail, img } = goodsOf(pid, spid)
    const [out, open] = [awaiting, unsent].map((units) => units.get(`${pid}/${spid}`) ?? 0) as [number, number]
    return {
      id: spid, color, size, unit: punit, price: priceFor(cid, pid, spid), retail,
      wid: Number(product.specs.find(({ id }) => id === spid)?.wid ?? homeOf(pid)), img, ...figures(stockOf(pid, spid, wid), out, open, punit),
    }
  })
  const { number, name, spec, img, categorys, label, unit, basePack, packing, valid, code, minstock } = product
  return {
    id: pid, number, name, spec, img, categorys, label, unit, basePack, packing, price: Number(product.price), retail: Number(product.retail), valid,
    code,
    warehouse: homeOf(pid), existProcess: product.process.length ? 1 : 0, specs, ...figureSums(specs), minstock: Number(minstock),
  }
}

/** Everything that names goods, and can't be read without them. */
function mentions(): { pid: number; spid?: number }[] {
  const { orderLines, movements, boxes, pieceCodes, plateBundles, machineCodes, workBills, plans, purchases } = books
  // Printed orders hold goods inside values, under the keys of fields of type 10; a value that
  // yields no goods adds nothing.
  const printed = printFields.rows.filter(({ type }) => type === 10).flatMap(({ key }) => printOrders.rows.flatMap(({ values }) => printedGoods(values[key]) ?? []))
  // Purchases give just a pid here, so they keep a product from being deleted but not a single
  // spec from being removed.
  return [
    ...orderLines.rows, ...movements.rows, ...boxes.rows, ...pieceCodes.rows, ...plateBundles.rows, ...machineCodes.rows, ...workBills.rows,
    ...plans.rows.flatMap(({ items }) => items), ...purchases.rows.map(({ pid }) => ({ pid })), ...printed,
  ]
}
/** What specs are made of goes with them. */
const dropBills = (pid: number, spids: number[]) =>
  books.bills.remove(books.bills.rows.filter((line) => line.pid === pid && spids.includes(line.spid)).map(({ id }) => id).join())

// Postings

export function deleteProduct(id: number) {
  const { specs } = books.products.find(id) ?? refuse('商品不存在')
  if (mentions().some(({ pid }) => pid === id)) refuse('该商品已被使用，不能删除')
  dropBills(id, idsOf(specs))
  books.products.remove(id)
}

/** Changes a product. It keeps the specs that are named anywhere, and stays without any when it is named so. */
export function changeProduct(id: number, change: Partial<ProductDetail> & { specs: ProductSpecDetail[] }) {
  const { specs } = books.products.find(id) ?? refuse('商品不存在')
  // Going from no specs to 5 and 6 makes 0 the one that is gone; going from 5 and 6 to 5 alone
  // makes it 6.
  const gone = idsOf(specs).filter((spid) => !idsOf(change.specs).includes(spid))
  // The books are searched just when something goes. A mention without a spid becomes -1 so that
  // it isn't taken for spec 0.
  const used = gone.length ? mentions().find(({ pid, spid }) => pid === id && gone.includes(spid ?? -1)) : undefined
  if (used?.spid === 0) refuse('该商品已被使用，不能增加规格')
  // Read from the old specs, because the change no longer holds the one that is missing.
  const { color = '', size = '' } = specs.find((spec) => spec.id === used?.spid) ?? {}
  if (used) refuse(`规格${color}-${size}已被使用，不能删除`)
  dropBills(id, gone)
  books.products.edit(id, change)
}
