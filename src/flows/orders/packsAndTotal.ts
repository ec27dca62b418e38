import { $user, t } from '@/common'

/** Packs and the total, without the loose units between them: how order statistics count. */
export function packsAndTotal(packs?: number, units?: number): string {
  const mode = Number($user.buyType)
  if (mode === 1) return (packs || 0) + $user.pack
  const total = (units || 0) + $user.unit
  return mode === 2 ? total : `${packs || 0}${$user.pack} ${t('system.sumTo')}${total}`
}
