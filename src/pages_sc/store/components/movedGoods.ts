import type { StockRecord } from '@/api/records/stock'
import { getCollectionDetails } from '@/api/stock'
import { $common, $user, t } from '@/common'
import type { CardLine } from '@/components/RecordCard.vue'
import { isGone } from '@/composables/isGone'
import type { TextKey } from '@/locale'
import { isValue, shownValue } from '@/locale/values'
import { round } from '@/plain/money'
import { wholeDays } from '@/plain/periods'
import { packText } from '@/plain/quantity'

type Moved = [packs: number, loose: number, units: number]

/** Returns "10.5元/双 | 12双/件", or only the pack size without `showPrice`. */
export const packLine = ({ price, unit }: { price: number | null; unit: number }, showPrice: boolean) =>
  (showPrice ? `${price || 0}${t('system.currency')}/${$user.unit} | ` : '') + packText({ unit, basePack: $user.unit, packing: $user.pack })

const line = (caption: string, priceCaption: TextKey, moved: Moved, price: number | false): CardLine[] => [
  [caption, $common.changeNumberDesc(...moved)],
  ...price === false ? [] : [[t(priceCaption), `￥${round(moved[2] * price, 4)}`] as const],
]
export const cameIn = (moved: Moved, price: number | false) => line(t('store.enter'), 'store.enterTotalPrice', moved, price)
/** Returns the line for goods that left, which the server sends as negative numbers. */
export const wentOut = (moved: Moved, price: number | false, caption: TextKey = 'store.exit') =>
  line(t(caption), 'store.exitTotalPrice', moved.map((amount) => -amount || 0) as Moved, price)

/** Returns the lines for a movement's quantity and its value. */
export function movedLines(record: StockRecord, showPrice: boolean): CardLine[] {
  const { srAmount, srParts, srunit, srStateAmount = 0, srStateParts = 0, srstateunit = 0, oper } = record
  const moved: Moved = [srAmount, srParts, srunit]
  const price = showPrice && (record.price ?? 0)
  if (record.in || record.out) return [...record.in ? cameIn(moved, price) : [], ...record.out ? wentOut(moved, price) : []]
  if (isScanOut(record)) return wentOut([srStateAmount, srStateParts, srstateunit], price, 'store.exitDir')
  const isCount = isValue(oper, 'store.inventoryProfit') || isValue(oper, 'store.inventoryLosses')
  return isCount ? line(shownValue(oper), 'system.allPrice', moved.map(Math.abs) as Moved, price) : [[shownValue(oper), '-']]
}

export const isScanOut = ({ oper }: StockRecord) => isValue(oper, 'store.scanExit')

/**
 * Resolves with whether a movement was cancelled. Searches the day of the movement. If the phone does not know that, it searches
 * all days, since the phone's own clock may be wrong.
 */
export function isCancelled({ id, pname, date }: { id: number; pname: string; date?: string }): Promise<boolean> {
  const day = date?.slice(0, 10)
  return isGone(getCollectionDetails, { ...day && wholeDays({ start: day, end: day }), pname }, id)
}
