import type { AreaChoice } from '@/api/records/stock'

/** A shelf as text: its area and its place, with "-" between them. Either may hold a "-" itself. */
export const shelfAt = (areas: readonly AreaChoice[], [area = 0, place = 0]: readonly number[]) =>
  `${areas[area]?.name}-${areas[area]?.pos?.[place]?.name ?? ''}`

/** Where the wheel stands for a shelf, or for an area without places; at the first one when the warehouse has no such shelf. */
export function findShelf(areas: readonly AreaChoice[], shelf = ''): [area: number, place: number] {
  for (const area of areas.keys()) {
    for (const place of (areas[area]!.pos?.length ? areas[area]!.pos : ['']).keys()) {
      if ([shelf, `${shelf}-`].includes(shelfAt(areas, [area, place]))) return [area, place]
    }
  }
  return [0, 0]
}
