/**
 * Goods are counted in packs, loose units and total units: total = packs x units per pack + loose units. How much of
 * it people see and type is the unit mode: 0 all three, 1 packs only, 2 units only.
 */
export interface Quantity { packs: number; loose: number; total: number }
export interface Words { pack: string; unit: string; sumTo: string }

/** Products without a pack size count as one unit a pack. */
export const packSize = (perPack: number | string | null | undefined) => (Number(perPack) > 0 ? Number(perPack) : 1)

export const totalUnits = (packs: number, loose: number, perPack?: number | string | null) =>
  exact(packs * packSize(perPack) + loose)

/** Splits a total into packs and a rest; both are negative for a negative total. */
export function splitUnits(total: number, perPack?: number | string | null): Quantity {
  const size = packSize(perPack)
  const packs = Math.trunc(exact(total / size)) + 0
  return { packs, loose: exact(total - packs * size), total }
}

/** "12双/件" */
export const packText = ({ unit, basePack, packing }: { unit: number; basePack: string; packing: string }) =>
  `${packSize(unit)}${basePack}/${packing}`

export function quantityText({ packs, loose, total }: Quantity, mode: number, words: Words, withTotal = true): string {
  if (mode === 1) return `${packs}${words.pack}`
  if (mode === 2) return `${total}${words.unit}`
  if (mode !== 0) return ''
  const rest = Number(loose) ? `${loose}${words.unit}` : ''
  return `${packs}${words.pack}${rest}${withTotal ? `,${words.sumTo}${total}${words.unit}` : ''}`
}

/** Weights have decimals, and 0.1 + 0.2 must not show as 0.30000000000000004. */
const exact = (value: number) => Number(value.toFixed(6))
