import type { BookedStock } from '@/api/records/stock'
import { $common, $user, t } from '@/common'
import { sum } from '@/plain/money'
import { splitUnits, type Quantity } from '@/plain/quantity'
import { specName } from '@/plain/records'

/** A stock movement that a scan booked. */
export interface StockRow extends Quantity {
  id: number
  pname: string
  /** "[A1001]女士单鞋" */
  name: string
  spec: string
  punit: number
  /** The quantity in words, with the total in every unit mode. */
  quantity: string
}

export function stockRow({ id, pnumber, pname, color, size, unit, punit }: BookedStock): StockRow {
  const parts = splitUnits(unit, punit)
  // Less than a pack already shows in units.
  const total = $user.buyType === 1 && parts.packs ? `,${t('system.sumTo')}${unit}${$user.unit}` : ''
  return {
    id, pname, name: `[${pnumber}]${pname}`, spec: specName({ color, size }), punit,
    quantity: $common.changeSendDesc(unit, punit) + total, ...parts,
  }
}

/** Returns the total of all rows, with their number: "3件7双 (4)". Loose units are never converted to packs. */
export function stockTotal(rows: readonly StockRow[]): string {
  const all = (part: keyof Quantity) => sum(rows.map((row) => row[part]))
  const [packs, loose] = [all('packs') + $user.pack, all('loose') + $user.unit]
  const quantity = [packs + loose, all('packs') ? packs : loose, all('total') + $user.unit][$user.buyType]
  return `${quantity} (${rows.length})`
}
