import type { ProductProcess } from '../src/api/records/product'
import { books } from './books'
import { refuse } from './server'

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

/** Refuses goods that were deleted while a page that names them stood open: lists can't be read with them. */
export function checkGoods({ pid, spid }: { pid: number; spid: number }) {
  const { specs } = books.products.find(pid) ?? refuse('商品已被删除')
  if (specs.length ? !specs.some(({ id }) => id === spid) : spid) refuse('商品规格已被删除')
}

/** Routings of specs that have one of their own, and prices of customers who have some of their own. */
export const specRoutings = new Map<number, ProductProcess[]>()
export const customerPrices = new Map<string, number>()
export const priceKey = (cid: number, pid: number, spid: number) => [cid, pid, spid].join('/')
export const priceFor = (cid: number, pid: number, spid: number) => customerPrices.get(priceKey(cid, pid, spid)) ?? goodsOf(pid, spid).price

export const routingOf = (pid: number, spid: number) => specRoutings.get(spid) ?? books.products.find(pid)?.process ?? []
/** Refuses a scan of goods whose steps nobody has entered yet. */
export function checkRouting({ pid, spid }: { pid: number; spid: number }) {
  if (!routingOf(pid, spid).length) refuse('该商品未设工序')
}
