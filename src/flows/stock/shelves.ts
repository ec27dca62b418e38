import type { AreaChoice } from '@/api/records/stock'

/** Returns a shelf as text: area and place, joined by "-". Either name may contain a "-" itself. */
export const shelfAt = (areas: readonly AreaChoice[], [area = 0, place = 0]: readonly number[]) =>
  `${areas[area]?.name}-${areas[area]?.pos?.[place]?.name ?? ''}`

/**
 * Finds the wheel's positions for a shelf, or for an area without places. Returns the first shelf if the warehouse has no such
 * one.
 */
export function findShelf(areas: readonly AreaChoice[], shelf = ''): [area: number, place: number] {
  for (const area of areas.keys()) {
    for (const place of (areas[area]!.pos?.length ? areas[area]!.pos : ['']).keys()) {
      if ([shelf, `${shelf}-`].includes(shelfAt(areas, [area, place]))) return [area, place]
    }
  }
  return [0, 0]
}
