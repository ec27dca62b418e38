import { $Show, t } from '@/common'
import { $cart } from '@/common/cart'

/** Asks before several lines of the cart are removed, since nothing brings them back. */
const mayRemove = async (count: number, question: 'info.check-clear' | 'info.check-del') =>
  count < 2 || $Show.ask(t(question), `${t('system.cart')}: ${count}${t('system.kind')}`)

/** Empties the cart, unless the user wants to keep it. Resolves with whether it is empty. */
export async function emptyCart(): Promise<boolean> {
  // Since the app was started, no page may have read the cart.
  $cart.init()
  const isAgreed = await mayRemove($cart.orderList.length, 'info.check-clear')
  if (isAgreed) $cart.clearAll()
  return isAgreed
}

/**
 * Removes the ticked lines. Asks if most of what can be ordered would go: all lines are ticked from the start, and a tap on the one
 * that should go unticks it.
 */
export async function removeTicked() {
  const { maxCount, all } = $cart
  if (maxCount <= all.maxCount / 2 || await mayRemove(maxCount, 'info.check-del')) $cart.delSelect()
}
