import type { Plan } from '@/api/records/process'
import { specName } from '@/plain/records'

export interface PlannedProduct { name: string; specs: { name: string; unit: number }[] }

/** Returns the products of a plan. Their specs are ordered by size, as the workshop cuts them. */
export const plannedProducts = ({ product, productInfo }: Pick<Plan, 'product' | 'productInfo'>): PlannedProduct[] =>
  product.map(({ pname, pnumber, sizes, colors }) => ({
    name: `${pname}[${pnumber}]`,
    specs: sizes.flatMap((size) => colors.flatMap((color) => {
      const planned = productInfo.find((one) => one.pnumber === pnumber && one.color === color && one.size === size)
      return planned ? { name: size ? specName({ color, size }) : specName({}), unit: planned.totalUnit } : []
    })),
  }))
