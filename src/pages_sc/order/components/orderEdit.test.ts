/*
 * Tests the totals of an order's lines and the fields that saving an edited order sends. The line
 * helper fills in what a case leaves out, and orderFields gets the head that headForm has made
 * from the same order.
 */
import { expect, it } from 'vitest'
import { fromJson } from '@/api/endpoint'
import type { Order, OrderDetail } from '@/api/records/order'
import { headForm, orderFields } from './orderEdit'
import { orderTotals } from '@/flows/orders/orderTotals'

const line = (given: Partial<OrderDetail>) => ({ valid: 1, unit: 0, punit: 6, price: 10, ...given }) as OrderDetail

it('counts neither what was taken off an order nor what came back', () => {
  // Only 25 - 5 = 20 units of the first line count: 3 packs of 6 and 2 loose, 14.00. The invalid
  // line adds nothing. With a pack size of 0 the last 3 units count as 3 packs, 0.30.
  const lines = [line({ unit: 25, cancelUnit: 5, price: 0.7 }), line({ unit: 12, valid: 0 }), line({ unit: 3, punit: 0, price: 0.1 })]
  expect(orderTotals(lines)).toEqual({ packs: 6, loose: 2, units: 23, money: 14.3 })
})

it('sends back what nobody touched as it came, and only new lines with goods', () => {
  const order = {
    id: 7, method: 'By camel', payed: 1, remark: '', address: '', account: { id: 99, name: 'closed account', account: '1' }, detail: [],
  } as unknown as Order
  // The line with id -2 has 0 units, so only the one with 12 is sent.
  const fields = orderFields(order, headForm(order), [line({ id: -1, pid: 3, unit: 12 }), line({ id: -2, pid: 4 })])
  expect(fields).toMatchObject({ method: 'By camel', accountid: 99, accountname: 'closed account', payed: 1, contact: '', contactValue: '' })
  expect(orderFields(order, headForm({ ...order, method: 'SelfPickup' }), []).method).toBe('自提')
  expect(fromJson(fields.adddetail).map(({ pid, spid, odpunit, unit }) => [pid, spid, odpunit, unit])).toEqual([[3, 0, 6, 12]])
})
