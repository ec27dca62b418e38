import type { Endpoint } from '@/api/endpoint'
import type { ChartPeriod, Slice } from '@/api/records/chart'
import { t } from '@/common'
import { mostSlices, type ChartData, type ChartKind, type ChartOptions, type ChartSeries } from '@/components/charts/chartData'
import { sum } from '@/plain/money'
import type { FilterKind } from './filterKinds'

/** What a tab is narrowed to. */
export interface Chosen { value: number | string; name: string }

interface Options<Fields> {
  /** The field that carries what the tab is narrowed to, or the fields made of it. A chart without it shows everything. */
  filter?: (keyof Fields & string) | ((value: Chosen['value']) => Partial<Fields>)
  /** Nothing to ask for until something is chosen. */
  needFilter?: boolean
  /** By day, month or year, as the page is set. */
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
  /** What the tab can be narrowed by. */
  by?: FilterKind
  /** That stands above the charts that it narrows, not above all. */
  isInChart?: boolean
}

type Names<Data> = { [Name in keyof Data]: Data[Name] extends string[] ? Name : never }[keyof Data] & string
type Lists<Data> = { [Name in keyof Data]: Data[Name] extends number[] ? Name : never }[keyof Data] & string
type Numbers<Data> = { [Name in keyof Data]: Data[Name] extends number | { data: number } ? Name : never }[keyof Data] & string
type Series<Key extends string> = readonly [name: string, key: Key, as?: 'column' | 'line', side?: 'right']

const chart = <Fields, Data>(
  title: string, kind: ChartKind, endpoint: Endpoint<Fields, Data>, read: (data: Data, chosen: Chosen) => ChartData, options: Options<Fields>,
) => ({ title, kind, endpoint, read, ...options }) as unknown as BoardChart

/** Columns, a mix or a radar: a list of categories, or two that name them together, and lists of figures beside it. */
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

/** Customers without a region are counted, too. */
const nameOf = (name: string) => name || t('system.unknow')

/** The shares of what stands in a list, without those that have none. */
export const shares = <Fields, Data>(
  title: string, endpoint: Endpoint<Fields, Data>, names: Names<Data>, values: Lists<Data>, options: Options<Fields> & { first?: number } = {},
) => chart(title, 'ring', endpoint, (data) => {
  const figures = (data[values] as number[] | undefined) ?? []
  return ring(((data[names] as string[] | undefined) ?? []).slice(0, options.first)
    .map((name, at) => ({ name, value: figures[at] ?? 0 })).filter(({ value }) => value > 0))
}, options)

/** The shares of a few figures that the answer names one by one. */
export const parts = <Fields, Data>(
  title: string, endpoint: Endpoint<Fields, Data>, slices: readonly (readonly [name: string, key: Numbers<Data>])[], options: Options<Fields> = {},
) => chart(title, 'ring', endpoint, (data) => ring(slices.map(([name, key]) => ({ name, value: figureOf(data[key]) }))), options)

/** The shares as the server made them. */
export const slices = <Fields>(title: string, endpoint: Endpoint<Fields, { data: Slice[] }>, options: Options<Fields> = {}) =>
  chart(title, 'ring', endpoint, ({ data }) => ring(data), options)

/** Figures of one record on fixed spokes, under the record's name. */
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

/** The largest slices one by one, and the others together. */
export function gathered(slices: readonly Slice[], isLarge: (slice: Slice, at: number) => boolean): Slice[] {
  const sorted = [...slices].sort((one, other) => other.value - one.value)
  const rest = sum(sorted.filter((slice, at) => !isLarge(slice, at)).map(({ value }) => value), 4)
  return [...sorted.filter(isLarge), ...(rest > 0 ? [{ name: t('opt.other'), value: rest }] : [])]
}
