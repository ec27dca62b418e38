import type { Product, ProductDetail, ProductProcess, ProductSpec } from '../src/api/records/product'
import { books } from './books'
import { figures, stockOf } from './stock'

/** What every document says of the product spec on a line. */
export interface Goods {
  pid: number
  spid: number
  pnumber: string
  pname: string
  color: string
  size: string
  price: number
  retail: number
  /** Units per pack. */
  punit: number
  basePack: string
  packing: string
  img: string[]
}

export function goodsOf(pid: number, spid: number): Goods {
  const product = books.products.find(pid)!
  const spec = product.specs.find(({ id }) => id === spid)
  return {
    pid, spid: spec?.id ?? 0, pnumber: product.number, pname: product.name, color: spec?.color ?? '', size: spec?.size ?? '',
    price: Number(spec?.price ?? product.price), retail: Number(spec?.retail ?? product.retail), punit: Number(spec?.unit || product.unit),
    basePack: product.basePack, packing: product.packing, img: spec?.img.length ? spec.img : product.img,
  }
}

/** Routings of specs that have one of their own, and prices of customers who have some of their own. */
export const specRoutings = new Map<number, ProductProcess[]>()
export const customerPrices = new Map<string, number>()
export const priceKey = (cid: number, pid: number, spid: number) => [cid, pid, spid].join('/')

export const routingOf = (pid: number, spid: number) => specRoutings.get(spid) ?? books.products.find(pid)?.process ?? []

/** Units that are ordered and not yet shipped, by spec. */
export function unsentUnits() {
  const units = new Map<string, number>()
  for (const { type, state, lines } of books.orders.rows) {
    if (!type || state < 1 || state > 3) continue
    for (const { pid, spid, unit, sended, valid } of lines) {
      const key = `${pid}/${spid}`
      if (valid) units.set(key, (units.get(key) ?? 0) + unit - sended)
    }
  }
  return units
}

interface Viewpoint { wid?: number; cid?: number; unsent?: Map<string, number> }

/** A product as lists and pickers show it, with the stock of one warehouse or of all, and a customer's own prices. */
export function productRow(product: ProductDetail, { wid, cid = 0, unsent = unsentUnits() }: Viewpoint = {}): Product {
  const specs: ProductSpec[] = (product.specs.length ? product.specs.map(({ id }) => id) : [0]).map((spid) => {
    const { color, size, punit, price, retail, img } = goodsOf(product.id, spid)
    const own = product.specs.find(({ id }) => id === spid)
    return {
      id: spid, color, size, unit: punit, price: customerPrices.get(priceKey(cid, product.id, spid)) ?? price, retail,
      wid: Number(own?.wid ?? product.warehouse), img,
      ...figures(stockOf(product.id, spid, wid), 0, unsent.get(`${product.id}/${spid}`) ?? 0, punit),
    }
  })
  const total = (name: 'stock' | 'needStockOutUnit' | 'notSendUnit') => specs.reduce((sum, spec) => sum + spec[name], 0)
  return {
    id: product.id, number: product.number, name: product.name, spec: product.spec, img: product.img, categorys: product.categorys,
    label: product.label, unit: product.unit, basePack: product.basePack, packing: product.packing,
    price: Number(product.price), retail: Number(product.retail),
    valid: product.valid, code: product.code, warehouse: Number(product.warehouse), existProcess: product.process.length ? 1 : 0, specs,
    ...figures(total('stock'), total('needStockOutUnit'), total('notSendUnit'), product.unit), minstock: Number(product.minstock),
  }
}
