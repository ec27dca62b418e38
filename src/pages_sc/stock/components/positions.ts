import type { WarehouseArea, WarehousePosition } from '@/api/records/stock'

/** Names that count on: "A1", "A2", "A3". */
export interface Series { prefix: string; start: number | ''; count: number | '' }
export const series = (): Series => ({ prefix: '', start: '', count: '' })

/** The most names that can be made. More can only be a typing mistake, and would freeze the phone. */
const most = 100_000

/** Returns how many names a series has, 0 until it is filled in. */
const length = ({ prefix, start, count }: Series) => (prefix && start !== '' ? Number(count) : 0)
export const isTooLong = (areas: Series | undefined, positions: Series) =>
  Math.max(1, areas ? length(areas) : 1) * Math.max(1, length(positions)) > most

const names = (one: Series) => Array.from({ length: length(one) }, (_, at) => `${one.prefix}${Number(one.start) + at}`)

export const positionsOf = (positions: Series): WarehousePosition[] => names(positions).map((name) => ({ name }))
/** Makes areas, each with the same positions. */
export const areasOf = (areas: Series, positions: Series): WarehouseArea[] =>
  names(areas).map((name) => ({ name, detail: positionsOf(positions) }))
