import type { OrderDetail } from '@/api/records/order'
import { round, sum } from '@/plain/money'
import { splitUnits } from '@/plain/quantity'

type CountedLine = Pick<OrderDetail, 'valid' | 'unit' | 'cancelUnit' | 'punit' | 'price'>

/** Tells whether a line is still part of the order. Removed lines stay in the record. */
export const isOrdered = ({ valid }: Pick<OrderDetail, 'valid'>) => valid !== 0

/** Adds up the quantities and the price of an order, without returned goods. */
export function orderTotals(lines: readonly CountedLine[]) {
  const totals = { packs: 0, loose: 0, units: 0 }
  const costs = lines.filter(isOrdered).map(({ unit, cancelUnit, punit, price }) => {
    const units = Math.trunc(unit || 0) - Math.trunc(Number(cancelUnit) || 0)
    const { packs, loose } = splitUnits(units, punit)
    totals.packs += packs
    totals.loose += loose
    totals.units += units
    return round(units * (price || 0), 6)
  })
  return { ...totals, money: sum(costs, 6) }
}
