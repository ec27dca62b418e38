import type { Product, ProductDetail, ProductSpec } from '../src/api/records/product'
import { company } from './company'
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
  const product = company.products.find(pid)!
  const spec = product.specs.find(({ id }) => id === spid)
  return {
    pid, spid: spec?.id ?? 0, pnumber: product.number, pname: product.name, color: spec?.color ?? '', size: spec?.size ?? '',
    price: Number(spec?.price ?? product.price), retail: Number(spec?.retail ?? product.retail), punit: Number(spec?.unit || product.unit),
    basePack: product.basePack, packing: product.packing, img: spec?.img.length ? spec.img : product.img,
  }
}

/** Units that are ordered but not shipped, and those that are shipped but not yet out of the stock. */
export const demand = {
  unsent: (_pid: number, _spid: number): number => 0,
  awaiting: (_pid: number, _spid: number): number => 0,
}

/** A product as lists and pickers show it, with the stock of one warehouse or of all. */
export function productRow(product: ProductDetail, wid?: number): Product {
  const specs: ProductSpec[] = (product.specs.length ? product.specs.map(({ id }) => id) : [0]).map((spid) => {
    const { color, size, punit, price, img } = goodsOf(product.id, spid)
    const own = product.specs.find(({ id }) => id === spid)
    return {
      id: spid, color, size, unit: punit, price, wid: Number(own?.wid ?? product.warehouse), img,
      ...figures(stockOf(product.id, spid, wid), demand.awaiting(product.id, spid), demand.unsent(product.id, spid), punit),
    }
  })
  const total = (name: 'stock' | 'needStockOutUnit' | 'notSendUnit') => specs.reduce((sum, spec) => sum + spec[name], 0)
  return {
    id: product.id, number: product.number, name: product.name, img: product.img, categorys: product.categorys, label: product.label,
    unit: product.unit, basePack: product.basePack, packing: product.packing, price: Number(product.price), retail: Number(product.retail),
    valid: product.valid, code: product.code, warehouse: Number(product.warehouse), existProcess: product.process.length ? 1 : 0, specs,
    ...figures(total('stock'), total('needStockOutUnit'), total('notSendUnit'), product.unit), minstock: Number(product.minstock),
  }
}
