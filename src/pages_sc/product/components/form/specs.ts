import type { ProductSpecDetail, ProductSpecFields } from '@/api/records/product'
import type { WarehouseChoice } from '@/api/records/stock'
import { t } from '@/common'
import { sameId } from '@/plain/records'
import type { TextKey } from '@/locale'
import type { ProductDraft } from './draft'
import { uses } from './fields'
import type { ProductForm } from './productForm'

/** The values that a spec can have of its own. `note` is its spec text. The switches have the same values as on the product. */
export interface SpecValues extends Pick<ProductForm,
  'unit' | 'pos' | 'code' | 'qcode' | 'price' | 'retail' | 'ovalid' | 'svalid' | 'mvalid' | 'warehouse'
> {
  note: string
  /** The warehouse's name. */
  warehouseDesc: string
}

/** The values in which a spec differs from its product. The others follow the product, also when it changes. */
export type SpecOverride = Partial<SpecValues>

export interface SpecRow extends Pick<ProductSpecFields, 'id' | 'color' | 'colorNote' | 'size'> {
  /** The colour and size: see `useEdits`. */
  key: string
  img: string[]
  spVal: SpecOverride
}

/** A spec as its dialog edits it: with its own values, and the product's for the others. */
export interface SpecPanelRecord extends SpecValues, Pick<SpecRow, 'color' | 'size' | 'img'> {
  /** The row's place in the list. */
  index: number
}

/** In the order in which a row shows them. */
const labels = {
  unit: 'product.unit', pos: 'product.pos', code: 'product.pcode', qcode: 'product.qcode', note: 'product.spec',
  price: 'product.price', retail: 'product.retail',
  ovalid: 'product.orderValid', svalid: 'product.storeValid', mvalid: 'product.pieceValid',
  warehouseDesc: 'product.warehouse',
} as const satisfies Partial<Record<keyof SpecValues, TextKey>>
const names = [...Object.keys(labels), 'warehouse'] as (keyof SpecValues)[]
const isSwitch = (name: string) => uses.some((use) => use.name === name)

/** Identifies a row, since no two have the same colour and size. */
export const resultOf = ({ color, size }: Pick<SpecRow, 'color' | 'size'>) => `${color}-${size}`

export const valuesOfProduct = ({ orderForm, warehouseDesc }: Pick<ProductDraft, 'orderForm' | 'warehouseDesc'>): SpecValues => {
  const { unit, pos, code, qcode, price, retail, ovalid, svalid, mvalid, warehouse, spec } = orderForm
  return { unit, pos, code, qcode, price, retail, ovalid, svalid, mvalid, warehouse, note: spec, warehouseDesc }
}

/** Returns the values in which a spec differs from its product. An empty value or 0 follows the product. */
export function overridesOf(spec: SpecValues, product: SpecValues): SpecOverride {
  const hasOwnWarehouse = isSet(spec.warehouse) && !sameId(spec.warehouse, product.warehouse)
  const own = names.filter((name) => {
    if (name === 'warehouse' || name === 'warehouseDesc') return hasOwnWarehouse
    // The product's shelf is in another warehouse.
    if (name === 'pos' && hasOwnWarehouse) return true
    return (isSwitch(name) || isSet(spec[name])) && !isAlike(spec[name], product[name])
  })
  return Object.fromEntries(own.map((name) => [name, spec[name]]))
}

type Value = string | number | null | undefined
const isSet = (value: Value) => value !== null && value !== undefined && Number(value) !== 0
/** Compares two values. The server sends some numbers as texts. */
const isAlike = (one: Value, other: Value) => (typeof one === typeof other ? one === other : Number(one) === Number(other))

export function openSpec(
  { id, color, colorNote, size, img, valid, svalid, jvalid, wid, ...spec }: ProductSpecDetail,
  product: SpecValues, warehouses: readonly WarehouseChoice[],
): SpecRow {
  const values: SpecValues = {
    ...spec, ovalid: valid ? 1 : 0, svalid: svalid ? 2 : 0, mvalid: jvalid ? 4 : 0,
    warehouse: wid, warehouseDesc: warehouses.find((warehouse) => sameId(warehouse.id, wid))?.name ?? '',
  }
  return { key: resultOf({ color, size }), id, color, colorNote, size, img, spVal: overridesOf(values, product) }
}

export function savedSpec({ id, color, colorNote, size, img, spVal }: SpecRow, product: SpecValues): ProductSpecFields {
  const { unit, pos, code, qcode, note, price, retail, ovalid, svalid, mvalid, warehouse } = { ...product, ...spVal }
  return {
    id, code, qcode, note, color, colorNote, price, pos, retail, size, unit,
    valid: ovalid ? 1 : 0, svalid: svalid ? 1 : 0, jvalid: mvalid ? 1 : 0, wid: warehouse, imgpath: img.join(),
  }
}

/** Describes the spec's own values, such as "批发价:120". */
export const overrideLabels = (spVal: SpecOverride) =>
  Object.entries(labels).flatMap(([name, label]) => {
    const value = spVal[name as keyof typeof labels]
    if (value === undefined || (name === 'pos' && !value)) return []
    return `${t(label)}:${isSwitch(name) ? t(value ? 'system.open' : 'system.close') : value}`
  })

/** Clears the shelves of the specs that follow the product to another warehouse. */
export function leaveShelves(rows: readonly SpecRow[]) {
  for (const { spVal } of rows) if (spVal.warehouse === undefined) delete spVal.pos
}
