import { dayText } from './dates'

export interface DayRange { start: string; end: string }

const days = (start: Date, end: Date): DayRange => ({ start: dayText(start), end: dayText(end) })

const periods: Partial<Record<string, number>> = { today: 0, month: 1, year: 12 }

/**
 * The days that a list opens with. 0 today, 1 this month, 2 to 11 as many months ending with this one, 12 this year,
 * -12 one year back to today; "today", "month" and "year" say the same; else a text is the first and the last day joined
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

/** Where what was just booked stands, also past midnight, or when the phone's clock is wrong: a month on both sides of today. */
export function aroundToday(today = new Date()): DayRange {
  const [year, month, day] = [today.getFullYear(), today.getMonth(), today.getDate()] as const
  return days(new Date(year, month - 1, day), new Date(year, month + 1, day))
}

/**
 * The periods to choose with one tap: 0 this year, 1 last month, 2 this month, 3 last week, 4 this week, 5 today. Each
 * is whole, so the current ones end in the future; a week starts on Monday.
 */
export function quickRange(choice: number, today = new Date()): DayRange {
  const [year, month, day] = [today.getFullYear(), today.getMonth(), today.getDate()] as const
  const monday = day - (today.getDay() + 6) % 7
  switch (choice) {
    case 0: return days(new Date(year, 0, 1), new Date(year, 11, 31))
    case 1: return days(new Date(year, month - 1, 1), new Date(year, month, 0))
    case 2: return days(new Date(year, month, 1), new Date(year, month + 1, 0))
    case 3: return days(new Date(year, month, monday - 7), new Date(year, month, monday - 1))
    case 4: return days(new Date(year, month, monday), new Date(year, month, monday + 6))
    default: return days(today, today)
  }
}

/** The days of a month that counts from 0. */
export const daysIn = (year: number, month: number) => new Date(year, month + 1, 0).getDate()

type DatePart = 'year' | 'month' | 'day' | 'hour' | 'minute' | 'second'
type RangePart = 'fyear' | 'fmonth' | 'fday' | 'tyear' | 'tmonth' | 'tday'

/** What the date picker hands over. All texts are empty after its clear button. */
export interface DatePickResult {
  /** The moment as precise as it was asked for, "2026-03-05 09:04"; of a range both days, joined by "~". */
  result: string
  /** The same text; of a range the list of both days, see `pickedRange`. */
  value: string | [start: string, end: string]
  obj: Partial<Record<DatePart | RangePart, string>>
}

/** The days of a range picker's answer; none after its clear button. */
export function pickedRange({ value }: DatePickResult): DayRange | undefined {
  return typeof value === 'string' ? undefined : { start: value[0], end: value[1] }
}

/** A day range as the server takes it: from the first second to the last. */
export const wholeDays = ({ start, end }: DayRange) => ({ start: `${start} 00:00:00`, end: `${end} 23:59:59` })

/** The days between which a request asks for records, "2026-03-01 ~ 2026-03-31"; empty when it names none. */
export function periodOf(fields: object): string {
  const named = Object.values(fields).flatMap((value) => /^(\d{4}-\d\d-\d\d)( \d\d:\d\d:\d\d)?$/.exec(String(value))?.[1] ?? [])
  return named.length > 1 ? `${named[0]} ~ ${named[1]}` : named.join('')
}
