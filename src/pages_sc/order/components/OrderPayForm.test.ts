/*
 * Checks that the payment form reads the order again before it books, and stops when the amount
 * due has changed.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { orderDetail } from '@/api/order'
import type { Order } from '@/api/records/order'
import { dialog } from '@/shell/overlay'
import { pageAt, playServer } from '../../../../tests/page'
import OrderPayForm from './OrderPayForm.vue'

it('does not book the rest of an order from which a colleague has removed goods since', async () => {
  const sent = playServer()
  // Each line costs 12 × 128 = 1536, so the two make the 3072 with which the form is opened.
  const line = { valid: 1, unit: 12, punit: 12, price: 128 }
  const order = { id: 3, detail: [line, line], pay: [], free: [], paySum: 0, freeSum: 0 } as unknown as Order
  const form = mount(OrderPayForm, { props: { order, type: 1, accounts: [{ id: 1, name: '现金' }] as never }, global: { provide: pageAt('/pages_sc/order/detail') } })
  ;(form.vm as unknown as { open: (kind: 'pay', present: undefined, money: number) => void }).open('pay', undefined, 3072)
  await form.vm.$nextTick()
  await form.get('footer .van-button--primary').trigger('click')
  // With the second line no longer valid only 1536 is due. The payment is not sent, so
  // `orderDetail` stays the sole request.
  await sent[0]!.answer({ code: 1, data: { ...order, detail: [line, { ...line, valid: 0 }] } })
  expect(sent.map(({ path }) => path)).toEqual([orderDetail])
  expect(dialog.value?.text).toContain('改动')
})
