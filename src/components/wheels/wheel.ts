import { dayText, twoDigits } from '@/plain/dates'
import { daysIn, type DatePickResult } from '@/plain/periods'

export interface WheelColumn {
  entries: string[]
  /** The word that stands behind each entry. */
  unit?: 'year' | 'month' | 'day' | 'hour' | 'minute' | 'second'
}

/** Where a date wheel stands. Nothing in it changes: a move gives the wheel anew. */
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

/** The two-digit texts from one number to another; never empty. */
export const series = (from: number, to: number) =>
  Array.from({ length: Math.max(1, to - from + 1) }, (_, index) => twoDigits(from + index))

/** The entries of a year, a month and a day column that offer no day before the first. */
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

/** The day as the columns can show it: a part that they don't have becomes the first that they have. */
export function offeredDay(first: string, endYear: number, wanted: string): string {
  const parts = wanted.split('-') as [string, string, string]
  for (const column of [0, 1, 2] as const) {
    const { entries } = dayColumns(first, endYear, parts[0], parts[1])[column]!
    if (!entries.includes(parts[column])) parts[column] = entries[0]!
  }
  return parts.join('-')
}

/** The day with its last part cut to the length of the month: January 31 moved to February is its last day. */
export function existingDay(year: string, month: string, day: string): string {
  const last = twoDigits(daysIn(Number(year), Number(month) - 1))
  return `${year}-${month}-${day > last ? last : day}`
}

export const chosenParts = (columns: WheelColumn[], positions: number[]) =>
  columns.map(({ entries }, column) => entries[positions[column] ?? 0] ?? entries.at(-1)!)

export const positionsOf = (columns: WheelColumn[], parts: string[]) =>
  columns.map(({ entries }, column) => entries.indexOf(parts[column]!))

export const today = () => dayText(new Date())
