import { dayText } from './dates'

export interface DayRange { start: string; end: string }

const days = (start: Date, end: Date): DayRange => ({ start: dayText(start), end: dayText(end) })

const periods: Partial<Record<string, number>> = { today: 0, month: 1, year: 12 }

/**
 * Returns the days that a list opens with. 0 today, 1 this month, 2 to 11 that many months ending with this one, 12 this year,
 * -12 one year back to today. "today", "month" and "year" mean 0, 1 and 12. Any other text is the first and the last day, joined
 * by "~".
 */
export function presetRange(preset: number | string | undefined, today = new Date()): DayRange | undefined {
  if (preset === undefined || preset === '') return
  if (typeof preset === 'string' && preset.includes('~')) {
    const [start = '', end = ''] = preset.split('~')
    return start && end ? { start, end } : undefined
  }
  const count = periods[preset] ?? Number(preset)
  const year = today.getFullYear()
  const month = today.getMonth()
  if (count === 0) return days(today, today)
  if (count === 12) return days(new Date(year, 0, 1), new Date(year, 11, 31))
  if (count === -12) return days(new Date(year - 1, month, today.getDate()), today)
  if (count >= 1 && count <= 11) return days(new Date(year, month - count + 1, 1), new Date(year, month + 1, 0))
}

/** Returns the days from a month ago to a month ahead, to find what was just booked, even if the phone's clock is wrong. */
export function aroundToday(today = new Date()): DayRange {
  const [year, month, day] = [today.getFullYear(), today.getMonth(), today.getDate()] as const
  return days(new Date(year, month - 1, day), new Date(year, month + 1, day))
}

/** The periods that the user chooses with one tap, by the keys of their names. */
export const quickPeriods = ['date.nowYear', 'date.lastMonth', 'date.nowMonth', 'date.lastWeek', 'date.nowWeek', 'date.today'] as const

/** Returns the days of such a period. Periods are whole, so the current ones end in the future. A week starts on Monday. */
export function quickRange(period: typeof quickPeriods[number], today = new Date()): DayRange {
  const [year, month, day] = [today.getFullYear(), today.getMonth(), today.getDate()] as const
  const monday = day - (today.getDay() + 6) % 7
  switch (period) {
    case 'date.nowYear': return days(new Date(year, 0, 1), new Date(year, 11, 31))
    case 'date.lastMonth': return days(new Date(year, month - 1, 1), new Date(year, month, 0))
    case 'date.nowMonth': return days(new Date(year, month, 1), new Date(year, month + 1, 0))
    case 'date.lastWeek': return days(new Date(year, month, monday - 7), new Date(year, month, monday - 1))
    case 'date.nowWeek': return days(new Date(year, month, monday), new Date(year, month, monday + 6))
    case 'date.today': return days(today, today)
  }
}

/** Returns the number of days in a month. Months count from 0. */
export const daysIn = (year: number, month: number) => new Date(year, month + 1, 0).getDate()

type DatePart = 'year' | 'month' | 'day' | 'hour' | 'minute' | 'second'
type RangePart = 'fyear' | 'fmonth' | 'fday' | 'tyear' | 'tmonth' | 'tday'

/** What the date picker returns. All texts are empty if the user has cleared the date. */
export interface DatePickResult {
  /** The date or time in the precision that was asked for, "2026-03-05 09:04". For a range both days, joined by "~". */
  result: string
  /** The same text. For a range a list of both days, see `pickedRange`. */
  value: string | [start: string, end: string]
  obj: Partial<Record<DatePart | RangePart, string>>
}

/** Returns the days that the user has chosen in a range picker, or `undefined` if the user has cleared it. */
export function pickedRange({ value }: DatePickResult): DayRange | undefined {
  return typeof value === 'string' ? undefined : { start: value[0], end: value[1] }
}

/** Returns a range of days in the server's form: from the first second to the last. */
export const wholeDays = ({ start, end }: DayRange) => ({ start: `${start} 00:00:00`, end: `${end} 23:59:59` })

/** Returns the fields of a request for all records from the same days as these ones. */
export function sameDays(records: readonly { date: string }[]) {
  const dates = records.map(({ date }) => date.slice(0, 10)).filter(Boolean).sort()
  return { ...wholeDays({ start: dates[0]!, end: dates.at(-1)! }), page: 1, limit: -1, order: 'desc' as const }
}

/** Returns the days that the fields of a request name, "2026-03-01 ~ 2026-03-31", or an empty text if they name none. */
export function periodOf(fields: object): string {
  const named = Object.values(fields).flatMap((value) => /^(\d{4}-\d\d-\d\d)( \d\d:\d\d:\d\d)?$/.exec(String(value))?.[1] ?? [])
  return named.length > 1 ? `${named[0]} ~ ${named[1]}` : named.join('')
}
