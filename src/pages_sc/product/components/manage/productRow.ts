import type { PrintItem } from '@/api/records/label'
import type { Product } from '@/api/records/product'
import { t } from '@/common'
import { packText } from '@/plain/quantity'

/** A product as the list shows it. */
export const productRow = (product: Product) => ({
  ...product,
  snumber: product.snumber?.filter(Boolean) ?? [],
  cateDesc: product.categorys.at(-1) ?? '',
})
export type ProductRow = ReturnType<typeof productRow>

/** Returns the label of a product. Catalogues and stock pages recognise the product by its code. */
export const productLabel = (product: ProductRow): PrintItem => ({
  ids: `id-${product.id}`,
  pname: product.name,
  pnumber: product.number,
  price: product.price + t('system.currency'),
  retail: product.retail + t('system.currency'),
  unit: 1,
  unitDesc: packText(product),
})
