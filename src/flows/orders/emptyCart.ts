import { $Show, t } from '@/common'
import { $cart } from '@/common/cart'

/** Asks before the cart loses all its lines, since nothing brings them back. */
export async function mayEmptyCart(): Promise<boolean> {
  const { length } = $cart.orderList
  return length < 2 || $Show.ask(t('info.check-clear'), `${t('system.cart')}: ${length}${t('system.kind')}`)
}

/** Removes the ticked lines. All are ticked from the start, so whoever has not chosen any is asked. */
export async function removeTicked() {
  if (!$cart.allSelect || await mayEmptyCart()) $cart.delSelect()
}
