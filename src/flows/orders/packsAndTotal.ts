import { $user, t } from '@/common'

/** Packs and the total, without the loose units between them: how order statistics count. */
export function packsAndTotal(packs = 0, units = 0): string {
  const mode = Number($user.buyType)
  if (mode === 1) return packs + $user.pack
  const total = units + $user.unit
  return mode === 2 ? total : `${packs}${$user.pack} ${t('system.sumTo')}${total}`
}
