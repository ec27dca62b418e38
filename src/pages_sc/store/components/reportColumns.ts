/*
 * Defines the figures of the stock report and remembers which of them the user has hidden.
 * `readHidden` gives positions in `reportColumns`, `detailLines` skips these and turns the rest
 * into pairs of caption and text, and `storeHidden` keeps a new selection.
 */
import type { StockReportDetailRow } from '@/api/records/stock'
import { $common, t } from '@/common'
import type { TextKey } from '@/locale'
import { storage } from '@/shell/storage'

type Figure = keyof StockReportDetailRow
interface ReportColumn { label: TextKey; text: (row: StockReportDetailRow) => string }

/**
 * Makes a column from the three fields that hold one quantity as packs, loose units and total
 * units. A field that is null or undefined counts as 0.
 */
const column = (label: TextKey, packs: Figure, loose: Figure, units: Figure): ReportColumn =>
  ({ label, text: (row) => $common.changeNumberDesc(row[packs] ?? 0, row[loose] ?? 0, row[units] ?? 0) })

/** The figures that the stock report can show of a spec. Devices store the hidden ones by position, so add new ones at the end. */
export const reportColumns: readonly ReportColumn[] = [
  column('store.totalEnter', 'inStockAmount', 'inStockParts', 'inStock'),
  column('store.totalExit', 'outStockAmount', 'outStockParts', 'outStock'),
  column('system.revoke', 'cancelAmount', 'cancelParts', 'cancelUnit'),
  column('order.backEnter', 'backInStockAmount', 'backInStockParts', 'backInStock'),
  column('order.backExit', 'backOutStockAmount', 'backOutStockParts', 'backOutStock'),
  column('store.OrderCount', 'odAmount', 'odParts', 'odUnit'),
  column('store.sended', 'sendedAmount', 'sendedParts', 'sendedUnit'),
  column('store.notSend', 'notSendAmount', 'notSendParts', 'notSendUnit'),
  column('store.needOut', 'needStockOutAmount', 'needStockOutParts', 'needStockOutUnit'),
  column('piece.proCount', 'planAmount', 'planParts', 'planUnit'),
  column('store.canuse', 'astkAmount', 'astkParts', 'astkUnit'),
  column('store.canOrder', 'toOrderAmount', 'toOrderParts', 'toOrderUnit'),
  { label: 'store.orderStock', text: (row) => $common.changeSendDesc(row.inStock - row.odUnit, row.punit) },
]

const storageKey = 'wx_store_opt_set'

/**
 * Positions must be numbers, since `includes` in `detailLines` compares strictly: a stored "2"
 * would not hide column 2. The fallback is an empty list, which hides nothing.
 */
export const readHidden = () => storage.read<unknown[]>(storageKey, []).map(Number)
export const storeHidden = (hidden: readonly number[]) => storage.set(storageKey, JSON.stringify(hidden))

/**
 * Filters before it maps, so that `at` is the position in the full list. With [0, 2] hidden, the
 * lines begin with `store.totalExit`, followed by `order.backEnter`.
 */
export const detailLines = (row: StockReportDetailRow, hidden: readonly number[]) =>
  reportColumns.filter((_, at) => !hidden.includes(at)).map(({ label, text }) => [t(label), text(row)] as const)
