import { dayText } from '@/plain/dates'
import type { DayRange } from '@/plain/periods'

/** Later than that, a month would not always have the settlement day. */
const latest = 25

/**
 * The pay period that a day falls into, or the one so many `steps` after it. Periods end on the settlement day; without
 * one they are the months.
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

/** The days of whole weeks from Sunday on; those outside the period are empty. */
export function weeksOf({ start, end }: DayRange): string[] {
  const day = new Date(`${start}T00:00`)
  const cells = Array<string>(day.getDay()).fill('')
  for (; dayText(day) <= end; day.setDate(day.getDate() + 1)) cells.push(dayText(day))
  return [...cells, ...Array<string>((7 - cells.length % 7) % 7).fill('')]
}
