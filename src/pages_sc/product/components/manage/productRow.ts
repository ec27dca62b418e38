import type { PrintItem } from '@/api/records/label'
import type { Product } from '@/api/records/product'
import { $common, t } from '@/common'
import { packSize } from '@/composables/quantity'

/** "20双/件" */
export const packText = ({ unit, basePack, packing }: Pick<Product, 'unit' | 'basePack' | 'packing'>) =>
  `${packSize(unit)}${basePack}/${packing}`

/** A product as the list shows it, its pictures with their full addresses. */
export const productRow = (product: Product) => ({
  ...product,
  img: (product.img ?? []).map((path) => $common.checkPicHttp([path])),
  snumber: product.snumber?.filter(Boolean) ?? [],
  cateDesc: product.categorys?.at(-1) ?? '',
})
export type ProductRow = ReturnType<typeof productRow>

/** Catalogues and stock pages read the code as the product. */
export const productLabel = (product: ProductRow): PrintItem => ({
  ids: `id-${product.id}`,
  pname: product.name,
  pnumber: product.number,
  price: product.price + t('system.currency'),
  retail: product.retail + t('system.currency'),
  unit: 1,
  unitDesc: packText(product),
})
