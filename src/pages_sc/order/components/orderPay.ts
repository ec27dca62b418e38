import type { OrderPayForm } from '@/api/order'
import * as order from '@/api/order'

/** A payment on an order, or a waiver. These are the names of their lists. */
export type PayKind = 'pay' | 'free'

/** The endpoints that add and change them. */
export const payEndpoints = {
  pay: { add: order.addOrderPay, edit: order.editOrderPay },
  free: { add: order.addOrderFree, edit: order.editOrderFree },
}

export type PayEntry = Omit<OrderPayForm, 'img' | 'money' | 'accountId'> & { id?: number; money: number | ''; img: string[]; accountId: number | '' }
