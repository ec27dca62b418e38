import type { Slice } from '@/api/records/chart'
import { $user, t } from '@/common'
import type { ChartOptions } from '@/components/charts/chartData'
import { gathered } from '@/flows/boards/boardCharts'
import { round, sum } from '@/plain/money'

/** Returns an outgoing quantity as a positive number. The server sends it as a negative one. */
export const outgoing = (figure: number | undefined) => (figure === undefined ? undefined : round(-figure, 4))

/** "总产量(双)" */
export const inUnits = (label: string) => `${label}(${$user.unit})`
export const inMoney = (label: string) => `${label}(${t('system.currency')})`

/** Returns the options for a value axis that names its unit. */
export const unitAxis = (inView: number): ChartOptions => ({ unit: `${t('system.unit')}:(${$user.unit})`, inView })
export const moneyAxis = (inView: number): ChartOptions => ({ unit: `${t('system.unit')}:(${t('system.currency')})`, inView })

export const wholeSlices = (slices: readonly Slice[]) => slices.map(({ name, value }) => ({ name, value: Math.trunc(value) }))

/** Returns a slice for each large warehouse, and one for all those with less than 3 %. */
export function warehouseSlices(rows: readonly { wname: string; sumUnit: number }[]): Slice[] {
  const stocked = rows.map(({ wname, sumUnit }) => ({ name: wname, value: sumUnit })).filter(({ value }) => value > 0)
  const total = sum(stocked.map(({ value }) => value), 4)
  return gathered(stocked, ({ value }, at) => at < 4 || Math.trunc(100 * value / total) > 2)
}
