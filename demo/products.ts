import type { Product, ProductDetail, ProductSpec } from '../src/api/records/product'
import { goodsOf, priceFor } from './goods'
import { unsentUnits } from './orders'
import { awaitingUnits } from './shipping'
import { figures, figureSums, homeOf, stockOf } from './stock'

interface Viewpoint { wid?: number; cid?: number; unsent?: Map<string, number>; awaiting?: Map<string, number> }

/** A product as lists and pickers show it, with the stock of one warehouse or of all, and a customer's own prices. */
export function productRow(product: ProductDetail, { wid, cid = 0, unsent = unsentUnits(), awaiting = awaitingUnits() }: Viewpoint = {}): Product {
  const { id: pid } = product
  const specs: ProductSpec[] = (product.specs.length ? product.specs.map(({ id }) => id) : [0]).map((spid) => {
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
