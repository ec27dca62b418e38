import { dayText, twoDigits } from '@/plain/dates'
import { daysIn, type DatePickResult } from '@/plain/periods'

export interface WheelColumn {
  entries: string[]
  /** The word after each entry. */
  unit?: 'year' | 'month' | 'day' | 'hour' | 'minute' | 'second'
}

/** The state of a date wheel. It never changes: `move` returns a new one. */
export interface DateWheel {
  columns: WheelColumn[]
  positions: number[]
  result: DatePickResult
  move: (positions: number[]) => DateWheel
}

export interface WheelSettings {
  fields: 'year' | 'month' | 'day' | 'minute' | 'second'
  startYear: number
  endYear: number
}

/** Returns the numbers from one to another as two-digit texts; always at least one. */
export const series = (from: number, to: number) =>
  Array.from({ length: Math.max(1, to - from + 1) }, (_, index) => twoDigits(from + index))

/** Returns the columns for year, month and day, without days before `first`. */
export function dayColumns(first: string, endYear: number, year: string, month: string): WheelColumn[] {
  const [firstYear, firstMonth, firstDay] = first.split('-') as [string, string, string]
  const isFirstYear = year === firstYear
  const isFirstMonth = isFirstYear && month === firstMonth
  return [
    { unit: 'year', entries: series(Number(firstYear), endYear) },
    { unit: 'month', entries: series(isFirstYear ? Number(firstMonth) : 1, 12) },
    { unit: 'day', entries: series(isFirstMonth ? Number(firstDay) : 1, daysIn(Number(year), Number(month) - 1)) },
  ]
}

/** Returns the day that the columns can show. A part that they do not have becomes their first entry. */
export function offeredDay(first: string, endYear: number, wanted: string): string {
  const parts = wanted.split('-') as [string, string, string]
  for (const column of [0, 1, 2] as const) {
    const { entries } = dayColumns(first, endYear, parts[0], parts[1])[column]!
    if (!entries.includes(parts[column])) parts[column] = entries[0]!
  }
  return parts.join('-')
}

/** Returns a day that exists: January 31 moved to February becomes the last day of February. */
export function existingDay(year: string, month: string, day: string): string {
  const last = twoDigits(daysIn(Number(year), Number(month) - 1))
  return `${year}-${month}-${day > last ? last : day}`
}

export const chosenParts = (columns: WheelColumn[], positions: number[]) =>
  columns.map(({ entries }, column) => entries[positions[column] ?? 0] ?? entries.at(-1)!)

export const positionsOf = (columns: WheelColumn[], parts: string[]) =>
  columns.map(({ entries }, column) => entries.indexOf(parts[column]!))

export const today = () => dayText(new Date())
