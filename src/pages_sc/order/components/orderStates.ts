import type { TagType } from 'vant'
import type { OrderRow, OrderState } from '@/api/records/order'
import { round, sum } from '@/composables/money'

/** The colours in which an order's state shows; its text is `orderInfo.state` and the state. */
export const stateTags: Record<OrderState, TagType> = {
  [-1]: 'danger', 0: 'warning', 1: 'success', 3: 'primary', 4: 'primary', 5: 'danger',
}

export const isPaid = (order: Pick<OrderRow, 'sum' | 'paySum' | 'freeSum'>) => sum([order.paySum, order.freeSum]) >= round(order.sum)
