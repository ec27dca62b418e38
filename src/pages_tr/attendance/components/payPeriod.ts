import { dayText } from '@/plain/dates'
import type { DayRange } from '@/plain/periods'

/** The latest settlement day, since not every month has the days at its end. */
const latest = 25

/**
 * Returns the pay period that contains a day, or the one that is `steps` periods later. Periods end on the settlement day. Without
 * one they are months.
 */
export function payPeriod(today: Date, settlement: number, steps = 0): DayRange {
  const last = Math.min(settlement, latest)
  const isMonth = !(last > 0)
  const month = today.getMonth() + steps + (!isMonth && today.getDate() > last ? 1 : 0)
  const year = today.getFullYear()
  return isMonth
    ? { start: dayText(new Date(year, month, 1)), end: dayText(new Date(year, month + 1, 0)) }
    : { start: dayText(new Date(year, month - 1, last + 1)), end: dayText(new Date(year, month, last)) }
}

/** Returns the days of a period in whole weeks, which start on Sunday. Days outside the period are empty texts. */
export function weeksOf({ start, end }: DayRange): string[] {
  const day = new Date(`${start}T00:00`)
  const cells = Array<string>(day.getDay()).fill('')
  for (; dayText(day) <= end; day.setDate(day.getDate() + 1)) cells.push(dayText(day))
  return [...cells, ...Array<string>((7 - cells.length % 7) % 7).fill('')]
}
