/*
 * Fills the stored cart, removes lines from it, and checks when a question comes up and which
 * lines are left.
 */
import { expect, it } from 'vitest'
import type { CartLine } from '@/api/records/order'
import { $cart } from '@/common/cart'
import { cartKey } from '@/common/session'
import { dialog } from '@/shell/overlay'
import { storage } from '@/shell/storage'
import { emptyCart, removeTicked } from './emptyCart'

const fill = (...lines: Partial<CartLine>[]) => {
  storage.set(cartKey, JSON.stringify(lines.map((line, at) => ({ id: at + 1, spid: 1, count: 1, num: 0, unit: 12, price: 10, ...line }))))
  $cart.init()
}
/** Returns how many lines a question names. */
const asked = () => dialog.value && Number(/\d+/.exec(dialog.value.text)![0])

it('asks before most of the cart is lost, and never otherwise', async () => {
  fill({}, {}, { isGone: true }, { isGone: true })
  const removal = removeTicked()
  expect(asked()).toBe(2)
  dialog.value!.answer(false)
  await removal
  expect($cart.orderList).toHaveLength(4)

  // Two of four lines are ticked, and 2 is not more than half of 4, so nothing is asked. If a
  // question did come up, the await would not end, as nobody answers it here.
  fill({}, {}, { unselect: true }, { unselect: true })
  await removeTicked()
  fill({}, { isGone: true })
  await removeTicked()
  fill({})
  expect(await emptyCart()).toBe(true)
  expect([asked(), $cart.orderList]).toEqual([undefined, []])
})
