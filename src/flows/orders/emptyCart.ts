import { $Show, t } from '@/common'
import { $cart } from '@/common/cart'

/** Asks before several lines of the cart are removed, since nothing brings them back. */
const mayRemove = async (count: number) =>
  count < 2 || $Show.ask(t('info.check-clear'), `${t('system.cart')}: ${count}${t('system.kind')}`)

/** Empties the cart, unless the user wants to keep it. Resolves with whether it is empty. */
export async function emptyCart(): Promise<boolean> {
  // Since the app was started, no page may have read the cart.
  $cart.init()
  const isAgreed = await mayRemove($cart.orderList.length)
  if (isAgreed) $cart.clearAll()
  return isAgreed
}

/** Removes the ticked lines. All are ticked from the start, so whoever has not chosen any is asked. */
export async function removeTicked() {
  if (!$cart.allSelect || await mayRemove($cart.maxCount)) $cart.delSelect()
}
