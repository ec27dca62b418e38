/*
 * Drives the payments sheet of one order through a fake server, where requests are answered by
 * their position in `sent`. The helper loads order 3 and types into the money field of its first
 * card. One test then follows the save up to the request that carries the payments, the other
 * cancels payments while a typed amount is still unsaved.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import PopupPanel from '@/components/PopupPanel.vue'
import { dialog } from '@/shell/overlay'
import { pageAt, playServer, typeNumber } from '../../../../tests/page'
import OrderPaymentsSheet from './OrderPaymentsSheet.vue'

const payment = { id: 7, money: 12, accountId: 1, accountName: '现金', date: '2026-03-05 09:00', img: [] }

/** Opens the sheet of an order with these payments, and types the first one's money. */
async function type(money: string, pay = [payment]) {
  const sent = playServer()
  const panel = mount(OrderPaymentsSheet, { global: { provide: pageAt('/pages_sc/payment/record') } })
  void (panel.vm.open as (oid: number) => Promise<void>)(3)
  const stored = { code: 1, data: { pay, free: [], remark: '' } }
  await sent[0]!.answer(stored)
  await panel.findAll('.card .van-field')[1]!.trigger('click')
  await typeNumber(money)
  return { sent, panel, stored }
}

it('does not save a payment of 0, which its order would lose', async () => {
  const { sent, panel, stored } = await type('0')
  await panel.get('footer button').trigger('click')
  // Saving reads the order again first. Only after this answer does the third request carry
  // `paydata`, where the typed 0 has left the stored 12 in place.
  await sent[1]!.answer(stored)
  expect(JSON.parse(String(sent[2]!.fields.paydata))).toMatchObject([{ id: 7, money: 12 }])
})

it('stays open for what was typed when another payment is cancelled, and closes with the typed one', async () => {
  vi.useFakeTimers()
  const { sent, panel } = await type('15', [payment, { ...payment, id: 8 }])
  // Payment 8, the second card, goes first: the 15 typed on payment 7 is still unsaved, so the
  // panel stays. Cancelling payment 7 takes the typed amount with it, and the panel closes.
  for (const [at, staysOpen] of [[1, true], [0, false]] as const) {
    await panel.findAll('.card .danger')[at]!.trigger('click')
    dialog.value!.answer(true)
    await flushPromises()
    await sent.at(-1)!.answer({ code: 1 })
    // Runs pending timers before the check, so that a delayed close would be noticed as well.
    await vi.runAllTimersAsync()
    expect(panel.getComponent(PopupPanel).props('showPanel')).toBe(staysOpen)
  }
  vi.useRealTimers()
})
