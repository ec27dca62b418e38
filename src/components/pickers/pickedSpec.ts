import type { Product, ProductSpec } from '@/api/records/product'

/** A spec with its count. The page decides whether that is in packs or units. */
export interface PickedSpecLine {
  /** The id of the product. */
  id: number
  spid: number
  name: string
  number: string
  color: string
  size: string
  img: string[]
  price: number
  /** Units per pack. */
  punit: number
  basePack: string
  packing: string
  wid: number
  count: number
}

/** A chosen spec. A product without specs has `spid` 0. */
export interface PickedSpec extends Omit<PickedSpecLine, 'punit' | 'count'> {
  /** Units per pack. */
  unit: number
  stock: number
  stockAmount: number
  stockParts: number
}

export function countedLine({ id, name, number, basePack, packing }: Product, spec: ProductSpec, count: number): PickedSpecLine {
  const { id: spid, color, size, img, price, unit: punit, wid } = spec
  return { id, spid, name, number, color, size, img, price, punit, basePack, packing, wid, count }
}

export function pickedSpec(product: Product, spec?: ProductSpec): PickedSpec {
  const { id, name, number, basePack, packing, warehouse } = product
  const own = spec && spec.id > 0 ? spec : undefined
  const { price, unit, stock = 0, stockAmount = 0, stockParts = 0 } = own ?? product
  return {
    id, spid: own?.id ?? 0, name, number, color: own?.color ?? '', size: own?.size ?? '', img: [...product.img],
    price, unit, basePack, packing, wid: own?.wid ?? warehouse, stock, stockAmount, stockParts,
  }
}

/** Returns each colour, or each size, once and in the order of the specs. */
export const distinct = (specs: readonly ProductSpec[], kind: 'color' | 'size') => [...new Set(specs.map((spec) => spec[kind]))]
