import { json } from '@/api/endpoint'
import type { ProductDetail, ProductFields } from '@/api/records/product'
import type { WarehouseChoice } from '@/api/records/stock'
import { openModule, savedModule, type ModuleDraft } from './modules'
import { loadedProduct, newProduct, type ProductForm } from './productForm'
import { openSpec, savedSpec, valuesOfProduct, type SpecRow } from './specs'

/** Everything that the page edits, apart from the record that it loaded. */
export interface ProductDraft {
  orderForm: ProductForm
  /** The names of the chosen category and warehouse. */
  cateDesc: string
  warehouseDesc: string
  /** Paths of the pictures, as they are stored. */
  img: string[]
  /** The choices of colours and sizes from which specs are made. */
  specList: ModuleDraft[]
  specs: SpecRow[]
}

export const newDraft = (): ProductDraft =>
  ({ orderForm: newProduct(), cateDesc: '', warehouseDesc: '', img: [], specList: [], specs: [] })

export function openDraft(detail: ProductDetail, isCopy: boolean, warehouses: readonly WarehouseChoice[]): ProductDraft {
  const orderForm = loadedProduct(detail, isCopy)
  const warehouseDesc = detail.warehouseName
  const product = valuesOfProduct({ orderForm, warehouseDesc })
  return {
    orderForm, warehouseDesc, cateDesc: detail.categorys.join(), img: [...detail.img],
    specList: detail.tabSpec.map(openModule),
    // With the same bar codes, a scan could not tell the copy from its original.
    specs: detail.specs.map((spec) => openSpec(isCopy ? { ...spec, code: '' } : spec, product, warehouses)),
  }
}

export type SavedProduct = ProductFields & Partial<Pick<ProductForm, 'setOdpunit'>>
export function savedDraft(draft: ProductDraft): SavedProduct {
  const { orderForm, img, specList, specs } = draft
  const product = valuesOfProduct(draft)
  const { ovalid, svalid, mvalid, appSpec } = orderForm
  return {
    ...orderForm, appSpec: json(appSpec), valid: ovalid + svalid + mvalid, imgpath: img.join(),
    tabSpec: json(specList.map(savedModule)), specs: json(specs.map((row) => savedSpec(row, product))),
  }
}
