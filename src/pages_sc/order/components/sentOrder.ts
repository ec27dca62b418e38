import type { OrderForm } from '@/api/order'
import { ownKey } from '@/common/session'
import { storage } from '@/shell/storage'

type SentOrder = { endpoint: string; fields: OrderForm }

/** Each user's own: a colleague who signs in after an ended session may not see that order, yet would order under its number. */
const storageKey = () => ownKey('sentorder')

/**
 * The order that was sent last, until the server has answered. It lies beside the cart on the device: whoever opens the
 * order form next, after a restart or in another tab, finds out what became of it before the goods are ordered again.
 */
export const sentOrder = {
  get value(): SentOrder | undefined {
    const stored = storage.read<Partial<SentOrder>>(storageKey(), {})
    return stored.fields && stored as SentOrder
  },
  set value(order: SentOrder | undefined) {
    if (order) storage.set(storageKey(), JSON.stringify(order))
    else storage.remove(storageKey())
  },
}
