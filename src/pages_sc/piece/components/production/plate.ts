import type { PlateBundle } from '@/api/process'
import type { SpecGrid } from '@/components/pickers/useSpecGrid'

/** The user's last plate of a product, as the server stores it. The first row contains the sizes, each other row a colour. */
export type StoredPlate = { label: string; size: { label: string; count: number }[] }[]

export function fillPlate(grid: SpecGrid, [head, ...rows]: StoredPlate = []) {
  grid.fill(head?.size.map(({ label }) => label), rows.map(({ label, size }) => ({ color: label, counts: size.map(({ count }) => count) })))
}

export function storedPlate({ sizes, mixList }: SpecGrid, headLabel: string): StoredPlate {
  const row = (label: string, counts: number[]) => ({ label, size: sizes.map((size, at) => ({ label: size, count: counts[at] ?? 0 })) })
  return [row(headLabel, []), ...mixList.map(({ color, cells }) => row(color, cells.map(({ count }) => Math.max(0, count))))]
}

/** Returns the bundles of a plate, numbered colour by colour or size by size: 1扎, 2扎, … */
export function bundlesOf({ mixList }: SpecGrid, isBySize: boolean, word: string): PlateBundle[] {
  const bundles = mixList.flatMap(({ cells }, row) => cells.flatMap(({ spec, count: punit }, col) =>
    (spec && punit > 0 ? { sid: spec.id, punit, copies: 1 as const, row, col } : [])))
  if (isBySize) bundles.sort((one, other) => one.col - other.col)
  return bundles.map((bundle, at) => ({ ...bundle, pack: `${at + 1}${word}` }))
}

type Key = (string | number)[]
const compare = (one: Key, other: Key): number => {
  const at = one.findIndex((part, index) => part !== other[index])
  return at < 0 ? 0 : one[at]! < other[at]! ? -1 : 1
}
const sortBy = (texts: readonly string[], key: (text: string) => Key) => [...texts].sort((one, other) => compare(key(one), key(other)))

/** Sorts colours by their numbers, too: 红-2 before 红-10. */
export const sortColors = (colors: readonly string[]) =>
  sortBy(colors, (color) => [color.split('-')[0]!, parseInt(color.split('-')[1] ?? '') || 0])

/** Sorts sizes by their letters, in the order of the company's own sizes: 2XL comes after XL and L. Unknown letters come first. */
export function sortSizes(sizes: readonly string[], preset: readonly string[]): string[] {
  const letters = [...new Set(preset.map((size) => size.replace(/\d/g, '')))]
  return sortBy(sizes, (size) => {
    const [, digits = '', rest = ''] = /^(\d*)(.*)$/s.exec(size)!
    const place = letters.indexOf(rest)
    return [place, place < 0 ? rest : '', parseInt(digits) || 0]
  })
}
