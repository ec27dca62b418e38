import { $user, t } from '@/common'

/** Writes a quantity as order statistics do: packs and the total, without loose units. */
export function packsAndTotal(packs?: number, units?: number): string {
  const mode = $user.buyType
  if (mode === 1) return (packs || 0) + $user.pack
  const total = (units || 0) + $user.unit
  return mode === 2 ? total : `${packs || 0}${$user.pack} ${t('system.sumTo')}${total}`
}
