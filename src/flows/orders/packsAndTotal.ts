import { $user, t } from '@/common'

/** Writes a quantity as order statistics do: packs and the total, without loose units. */
export function packsAndTotal(packs?: number, units?: number): string {
  const mode = $user.buyType
  const [inPacks, total] = [(packs || 0) + $user.pack, (units || 0) + $user.unit]
  // Less than a pack shows in units instead of as 0 packs.
  if (mode === 1) return packs || !units ? inPacks : total
  return mode === 2 ? total : `${inPacks} ${t('system.sumTo')}${total}`
}
