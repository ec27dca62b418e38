import { daysIn, presetRange, quickRange, type DayRange } from '../src/plain/periods'
import { dayAfter, today } from './clock'
import { grouped, sumOf } from './lists'

type Period = { type?: string; start?: string; end?: string }
type Values<Row, Name extends string> = Record<Name, (row: Row) => number>

/** The days that a chart asks for; all of them when it names no period. */
export function periodOf({ type = '', start = '', end = '9' }: Period): DayRange {
  const quarter = (new Date().getMonth() % 3) + 1
  const [day, week, month] = [quickRange('date.today'), quickRange('date.nowWeek'), quickRange('date.nowMonth')]
  const known: Partial<Record<string, DayRange>> = { 1: day, 2: week, 3: month, 4: presetRange(quarter), 5: quickRange('date.nowYear'), day, week, month }
  return known[type] ?? { start: start.slice(0, 10), end: end.slice(0, 10) }
}
const within = <Row extends { date: string }>(rows: readonly Row[], { start, end }: DayRange) =>
  rows.filter(({ date }) => date >= start && date.slice(0, end.length) <= end)
/** The rows whose date lies in the asked period. */
export const inPeriod = <Row extends { date: string }>(rows: readonly Row[], fields: Period) => within(rows, periodOf(fields))

/**
 * Sums by label as charts take them, the largest first: `chartBy('cname', orders, nameOf, { orderUnit: unitsOf })` is
 * `{ cname: [...], orderUnit: [...] }`.
 */
export function chartBy<Label extends string, Row, Name extends string>(
  label: Label, rows: readonly Row[], nameOf: (row: Row) => string, values: Values<Row, Name>, orderBy = Object.keys(values)[0]!,
) {
  const bars = grouped(rows, nameOf).map((group) => ({ name: nameOf(group[0]), group, size: Math.abs(sumOf(group, values[orderBy as Name] ?? (() => 0))) }))
    .sort((one, other) => other.size - one.size)
  return {
    [label]: bars.map(({ name }) => name),
    ...Object.fromEntries(Object.entries<(row: Row) => number>(values).map(([name, value]) => [name, bars.map(({ group }) => sumOf(group, value))])),
  } as Record<Label, string[]> & Record<Name, number[]>
}
/** The same as a list of named shares. */
export const slicesBy = <Row>(rows: readonly Row[], nameOf: (row: Row) => string, value: (row: Row) => number) => {
  const { name, shares } = chartBy('name', rows, nameOf, { shares: value })
  return { data: name.map((one, at) => ({ name: one, value: shares[at]! })) }
}

type WithRates<Name extends string> = Name | `${Name}Rate` | `${Name}LastYear` | `${Name}RateLastYear`
const yearBefore = (date: string) => `${Number(date.slice(0, 4)) - 1}${date.slice(4)}`
const change = (sum: number, before: number) => (before ? Math.round((sum / before - 1) * 1000) / 10 : 0)

/**
 * Sums of the asked period along time, by day, month or year as `group` asks, up to today. Each list comes with the sums of the
 * year before, and with its change in percent: `...Rate` against the label before, `...RateLastYear` against the same days of the
 * year before.
 */
export function chartByDate<Row extends { date: string }, Name extends string>(
  rows: readonly Row[], fields: Period & { group?: string }, values: Values<Row, Name>,
) {
  const { start, end } = periodOf(fields)
  const digits = { 2: 7, 3: 4 }[fields.group ?? ''] ?? 10
  const last = end < today() ? end : today()
  const byLabel = (days: DayRange) =>
    new Map(grouped(within(rows, days), ({ date }) => date.slice(0, digits)).map((group) => [group[0].date.slice(0, digits), group]))
  // Half a month is compared with no whole one.
  const isWhole = start === firstDay(start.slice(0, digits))
  const before = isWhole ? dayAfter(start, -1).slice(0, digits) : ''
  const [asked, lastYear] = [byLabel({ start: before || start, end: last }), byLabel({ start: start && yearBefore(start), end: yearBefore(last) })]
  const first = start || [...asked.keys()].sort()[0] || today()
  const date = labelsBetween(first, last, digits)
  const lists = Object.entries<(row: Row) => number>(values).flatMap(([name, value]) => {
    const all = date.map((label) => sumOf(asked.get(label) ?? [], value))
    const allLastYear = date.map((label) => sumOf(lastYear.get(yearBefore(label)) ?? [], value))
    return [
      [name, all], [`${name}Rate`, all.map((sum, at) => change(sum, at ? all[at - 1]! : sumOf(asked.get(before) ?? [], value)))],
      [`${name}LastYear`, allLastYear], [`${name}RateLastYear`, all.map((sum, at) => change(sum, allLastYear[at]!))],
    ]
  })
  return { date, ...Object.fromEntries(lists) } as { date: string[] } & Record<WithRates<Name>, number[]>
}
const firstDay = (label: string) => label.padEnd(10, '-01')
function labelsBetween(start: string, end: string, digits: number) {
  const labels: string[] = []
  for (let day = firstDay(start); day.slice(0, digits) <= end.slice(0, digits);) {
    labels.push(day.slice(0, digits))
    const [year, month] = day.split('-').map(Number) as [number, number]
    day = digits === 10 ? dayAfter(day, 1) : digits === 7 ? dayAfter(`${day.slice(0, 7)}-01`, daysIn(year, month - 1)) : `${year + 1}-01-01`
  }
  return labels
}
