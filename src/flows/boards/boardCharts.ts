import type { Endpoint } from '@/api/endpoint'
import type { ChartPeriod, Slice } from '@/api/records/chart'
import { t } from '@/common'
import { mostSlices, type ChartData, type ChartKind, type ChartOptions, type ChartSeries } from '@/components/charts/chartData'
import { sum } from '@/plain/money'
import type { FilterKind } from './filterKinds'

/** What a tab is filtered by. */
export interface Chosen { value: number | string; name: string }

interface Options<Fields> {
  /** The request field for the tab's filter, or a function that makes the fields from it. A chart without it shows everything. */
  filter?: (keyof Fields & string) | ((value: Chosen['value']) => Partial<Fields>)
  /** The chart loads only once something is chosen in the filter. */
  needFilter?: boolean
  /** Grouped by day, month or year, as the user has chosen on the page. */
  grouped?: boolean
  /** Sent with every request. */
  fixed?: Partial<Fields>
  look?: ChartOptions
}

/** One chart of a board: its request, and how its answer becomes figures. */
export interface BoardChart extends Options<Record<string, unknown>> {
  title: string
  kind: ChartKind
  endpoint: Endpoint<ChartPeriod, unknown>
  read: (data: unknown, chosen: Chosen) => ChartData
}

export interface BoardTab {
  name: string
  charts: readonly BoardChart[]
  /** The kind of filter that the tab has. */
  by?: FilterKind
  /** The filter stands in each chart that it affects, not above all of them. */
  isInChart?: boolean
}

type Names<Data> = { [Name in keyof Data]: Data[Name] extends string[] ? Name : never }[keyof Data] & string
type Lists<Data> = { [Name in keyof Data]: Data[Name] extends number[] ? Name : never }[keyof Data] & string
type Numbers<Data> = { [Name in keyof Data]: Data[Name] extends number | { data: number } ? Name : never }[keyof Data] & string
type Series<Key extends string> = readonly [name: string, key: Key, as?: 'column' | 'line', side?: 'right']

const chart = <Fields, Data>(
  title: string, kind: ChartKind, endpoint: Endpoint<Fields, Data>, read: (data: Data, chosen: Chosen) => ChartData, options: Options<Fields>,
) => ({ title, kind, endpoint, read, ...options }) as unknown as BoardChart

/**
 * A column, mixed or radar chart. The answer holds a list of categories, or two lists that name them together, and lists of
 * figures.
 */
export const lists = <Fields, Data>(
  title: string, kind: 'column' | 'mix' | 'radar', endpoint: Endpoint<Fields, Data>, categories: Names<Data> | readonly [Names<Data>, Names<Data>],
  series: readonly Series<Lists<Data>>[], options: Options<Fields> = {},
) => chart(title, kind, endpoint, (data) => ({
  categories: namesOf(data, categories),
  series: series.map(([name, key, type, side]): ChartSeries =>
    ({ name, data: (data[key] as number[] | undefined) ?? [], type, index: side && 1 })),
}), options)

function namesOf<Data>(data: Data, categories: Names<Data> | readonly [Names<Data>, Names<Data>]): string[] {
  const [names, more] = [categories].flat().map((key) => (data[key as Names<Data>] as string[] | undefined) ?? [])
  return names!.map((name, at) => nameOf([name, more?.[at]].filter(Boolean).join('-')))
}

/** Customers without a region are counted too, as "unknown". */
const nameOf = (name: string) => name || t('system.unknow')

/** A ring chart of the figures in a list, without those that are 0. */
export const shares = <Fields, Data>(
  title: string, endpoint: Endpoint<Fields, Data>, names: Names<Data>, values: Lists<Data>, options: Options<Fields> & { first?: number } = {},
) => chart(title, 'ring', endpoint, (data) => {
  const figures = (data[values] as number[] | undefined) ?? []
  return ring(((data[names] as string[] | undefined) ?? []).slice(0, options.first)
    .map((name, at) => ({ name, value: figures[at] ?? 0 })).filter(({ value }) => value > 0))
}, options)

/** A ring chart of a few figures, each in a field of its own. */
export const parts = <Fields, Data>(
  title: string, endpoint: Endpoint<Fields, Data>, slices: readonly (readonly [name: string, key: Numbers<Data>])[], options: Options<Fields> = {},
) => chart(title, 'ring', endpoint, (data) => ring(slices.map(([name, key]) => ({ name, value: figureOf(data[key]) }))), options)

/** A ring chart of shares that the server has calculated. */
export const slices = <Fields>(title: string, endpoint: Endpoint<Fields, { data: Slice[] }>, options: Options<Fields> = {}) =>
  chart(title, 'ring', endpoint, ({ data }) => ring(data), options)

/** A radar chart of one record's figures, under the record's name. */
export const spokes = <Fields, Data>(
  title: string, endpoint: Endpoint<Fields, Data>, named: readonly (readonly [name: string, key: Numbers<Data>])[], options: Options<Fields> = {},
) => chart(title, 'radar', endpoint, (data, { name }) => ({
  categories: named.map(([spoke]) => spoke), series: [{ name, data: named.map(([, key]) => figureOf(data[key])) }],
}), options)

const figureOf = (value: unknown): number => (value && typeof value === 'object' ? (value as { data: number }).data : value as number) ?? 0

export function ring(found: readonly Slice[]): ChartData {
  const shown = found.length > mostSlices ? gathered(found, (_slice, at) => at < mostSlices - 1) : found
  return { categories: shown.map(({ name }) => nameOf(name)), series: shown.length ? [{ name: '', data: shown.map(({ value }) => value) }] : [] }
}

/** Keeps the large slices, and adds up the others as one slice. */
export function gathered(slices: readonly Slice[], isLarge: (slice: Slice, at: number) => boolean): Slice[] {
  const sorted = [...slices].sort((one, other) => other.value - one.value)
  const rest = sum(sorted.filter((slice, at) => !isLarge(slice, at)).map(({ value }) => value), 4)
  return [...sorted.filter(isLarge), ...(rest > 0 ? [{ name: t('opt.other'), value: rest }] : [])]
}
