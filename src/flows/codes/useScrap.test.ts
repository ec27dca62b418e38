/*
 * Loses the answer to scrapping a code on the stock page, scraps it again, and checks that the
 * page first looks for the code and repeats the request only if it is still there.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { getStockQrCode } from '@/api/stock'
import { $user } from '@/common'
import SearchPanel from '@/components/SearchPanel.vue'
import StockCodes from '@/pages_sc/store/code.vue'
import { dialog, hideToast, toast } from '@/shell/overlay'
import { pageAt, playServer } from '../../../tests/page'

it.each([[true, '操作成功'], [false, undefined]])('asks for a code itself after a lost answer, whatever the user has searched for (gone: %s)', async (isGone, said) => {
  $user.limits = ['qrCodeDelete']
  const sent = playServer()
  const page = mount(StockCodes, { global: { provide: pageAt('/pages_sc/store/code') } })
  const code = { id: 2, number: 'K2', state: 0, print: 0 }
  page.getComponent(SearchPanel).vm.$emit('search', 'state', 0)
  await flushPromises()
  await sent.at(-1)!.answer({ code: 1, data: { data: [code], total: 1 } })
  const scrap = async () => {
    await page.get('.danger').trigger('click')
    dialog.value!.answer(true)
    await flushPromises()
    return sent.at(-1)!
  }
  await (await scrap()).lose()
  // Hides any toast of the lost attempt, so that the last check sees only what the second one
  // says.
  hideToast()
  const look = await scrap()
  // The search for state 0 must not carry over: the code may have state 1 by now, and a filtered
  // list would lack it as if it had been scrapped.
  expect([look.path, look.fields.number, look.fields.state, look.fields.limit]).toEqual([getStockQrCode, 'K2', undefined, '-1'])
  // A colleague has booked the box in.
  await look.answer({ code: 1, data: { data: isGone ? [] : [{ ...code, state: 1 }], total: 1 } })
  expect([sent.at(-1)!.fields.ids, toast.value?.text]).toEqual([isGone ? undefined : '2', said])
})
