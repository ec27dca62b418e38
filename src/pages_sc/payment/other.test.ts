/*
 * Edits a payment on the page of other payments and looks at the supplier in the request. A
 * supplier that was removed must be sent as '0', while one that was never there is not sent at
 * all.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, expect, it } from 'vitest'
import { editOtherPayment, listOtherPayment } from '@/api/payment'
import { $user } from '@/common'
import PopupPanel from '@/components/PopupPanel.vue'
import { pageAt, playServer } from '../../../tests/page'
import OtherPayments from './other.vue'

// Each case mounts its own page, so the one before is removed and cannot react to the next case.
enableAutoUnmount(afterEach)

it.each([[7, '0'], [0, undefined]])('a payment without a supplier, which had %i before, is saved with %s', async (supply, saved) => {
  $user.limits = ['editPayment']
  const sent = playServer()
  const page = mount(OtherPayments, { global: { provide: pageAt('/pages_sc/payment/other') } })
  // Takes the latest request to a path, since the list is asked for more than once.
  const last = (path: string) => sent.filter((request) => request.path === path).at(-1)!
  const row = { id: 1, type: 2, plock: 0, amount: 5, date: '2026-03-01 08:00:00', supply, supplyName: supply ? '宏达皮革' : '', img: [] }
  const list = () => last(listOtherPayment).answer({ code: 1, data: { data: [row], total: 1, sumAmount: 5 } })
  await list()
  await page.findAll('button').find((button) => button.text() === '编辑')!.trigger('click')
  // Only the row with supplier 7 has something to clear. The other is saved untouched.
  if (supply) await page.get('.clear').trigger('click')
  page.getComponent(PopupPanel).vm.$emit('sure')
  await flushPromises()
  await list()
  expect(last(editOtherPayment).fields.supply).toBe(saved)
})
