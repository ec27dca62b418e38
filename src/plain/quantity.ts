/**
 * Goods are counted in packs, loose units and total units: total = packs x units per pack + loose units. The unit mode says
 * which of them the user sees and types: 0 all three, 1 packs only, 2 units only.
 */
export interface Quantity { packs: number; loose: number; total: number }
export interface Words { pack: string; unit: string; sumTo: string }

/** Returns the units per pack, which are 1 for products without a pack size. */
export const packSize = (perPack: number | string | null | undefined) => (Number(perPack) > 0 ? Number(perPack) : 1)

export const totalUnits = (packs: number, loose: number, perPack?: number | string | null) =>
  exact(packs * packSize(perPack) + loose)

/** Splits a total into packs and a rest; both are negative for a negative total. */
export function splitUnits(total: number, perPack?: number | string | null): Quantity {
  const size = packSize(perPack)
  const packs = Math.trunc(exact(total / size)) + 0
  return { packs, loose: exact(total - packs * size), total }
}

/** A quantity as the user types it, under the server's names: `count` packs and `num` loose units. */
export interface Count { count: number; num: number }
export type CountField = keyof Count

interface Bounds {
  perPack?: number | string | null
  /** The units that are wanted. The user can count more only with `isFree`. */
  most?: number
  isFree?: boolean
}

/** Splits units into what the user types in a unit mode. If the user counts in units only, there are no packs. */
export function countOf(units: number, mode: number, perPack?: number | string | null): Count {
  const { packs, loose } = splitUnits(units, perPack)
  return mode === 2 ? { count: 0, num: units } : { count: packs, num: loose }
}

/** Changes the packs or the loose units of a quantity, within the bounds. Loose units that fill a pack become a pack. */
export function recount({ count, num }: Count, field: CountField, value: number, mode: number, { perPack, most = Infinity, isFree }: Bounds): Count {
  // In mode 2 the user does not see packs, so they must not add to the units.
  const changed = mode === 2 ? value : field === 'count' ? totalUnits(value, num, perPack) : totalUnits(count, value, perPack)
  const units = Math.max(0, changed)
  return countOf(isFree ? units : Math.min(units, Math.max(0, most)), mode, perPack)
}

/** Returns how many packs, or loose units beside the packs, the user can type if there are `most` units. */
export function highestOf(most: number, { count }: Count, field: CountField, mode: number, perPack?: number | string | null): number {
  const size = packSize(perPack)
  return Math.max(0, field === 'count' ? Math.floor(most / size) : mode === 2 ? most : most - count * size)
}

/**
 * Returns the word for packs or units that all goods of a document have, or else the company's. Customers who open the document by a
 * link have not loaded the company's words.
 */
export const commonWord = (words: readonly (string | undefined)[], companyWord: string) => (new Set(words).size === 1 && words[0]) || companyWord

/** "12双/件" */
export const packText = ({ unit, basePack, packing }: { unit: number; basePack: string; packing: string }) =>
  `${packSize(unit)}${basePack}/${packing}`

/** Describes a quantity, such as "3件5双,共41双". Numbers that the server leaves out count as 0. */
export function quantityText(quantity: Quantity, mode: number, words: Words, withTotal = true): string {
  const [packs, loose, total] = [quantity.packs || 0, quantity.loose || 0, quantity.total || 0]
  const rest = Number(loose) ? `${loose}${words.unit}` : ''
  // Less than a pack shows in units instead of as 0 packs.
  if (mode === 1) return Number(packs) || !rest ? `${packs}${words.pack}` : rest
  if (mode === 2) return `${total}${words.unit}`
  if (mode !== 0) return ''
  return `${packs}${words.pack}${rest}${withTotal ? `,${words.sumTo}${total}${words.unit}` : ''}`
}

/** Weights have decimals, and 0.1 + 0.2 must not show as 0.30000000000000004. */
const exact = (value: number) => Number(value.toFixed(6))
