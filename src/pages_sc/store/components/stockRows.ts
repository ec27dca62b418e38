import type { BookedStock } from '@/api/records/stock'
import { $common, $user, t } from '@/common'
import { splitUnits, type Quantity } from '@/composables/quantity'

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
  const total = $user.buyType === 1 ? `,${t('system.sumTo')}${unit}${$user.unit}` : ''
  return {
    id, pname, name: `[${pnumber}]${pname}`, spec: color ? `${color}-${size}` : t('system.standard'), punit,
    quantity: $common.changeSendDesc(unit, punit) + total, ...splitUnits(unit, punit),
  }
}

/** All rows together, with their number: "3件7双 (4)". Loose units stay loose, however many they are. */
export function stockTotal(rows: readonly StockRow[]): string {
  const sum = (part: keyof Quantity) => rows.reduce((all, row) => all + row[part], 0)
  const packs = sum('packs') + $user.pack
  const quantity = [packs + sum('loose') + $user.unit, packs, sum('total') + $user.unit][$user.buyType]
  return `${quantity} (${rows.length})`
}

/** Labels hold the code alone, or behind a serial number and ",". */
export function readStockCode(text: string): string | undefined {
  const parts = text.split(',')
  return parts.length > 2 ? undefined : parts.at(-1)
}
