/*
 * Checks the page that enters returned goods, against a played server. The same button first
 * searches for sold lines and later saves; before saving, the page repeats its searches to see
 * whether the lines have changed.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { createBack, getOrderSendDetail } from '@/api/order'
import CustomerField from '@/components/form/CustomerField.vue'
import { dialog } from '@/shell/overlay'
import { pages } from '@/shell/pages'
import { pageAt, playServer } from '../../../tests/page'
import BackPage from './addBack.vue'

/**
 * One line of 24 sold units in packs of 12, of which `sendAllCancel` have already come back.
 */
const sold = (sdiid: number, sendAllCancel = 0) => ({ code: 1, data: { data: [{ sdiid, wid: 1, punit: 12, price: 9, sendUnit: 24, sendAllCancel }] } })

function open() {
  const sent = playServer()
  const page = mount(BackPage, { global: { provide: pageAt('/pages_sc/order/addBack') } })
  const tapSure = async () => {
    await page.get('.foot .van-button--primary').trigger('click')
    await flushPromises()
    expect(sent.at(-1)!.path).toBe(getOrderSendDetail)
  }
  // Takes the last button, which belongs to the line found last.
  const addPack = () => page.findAll('[aria-label="+1"]').at(-1)!.trigger('click')
  page.getComponent(CustomerField).vm.$emit('update:modelValue', 5)
  return { sent, tapSure, addPack }
}

it('enters no return that a colleague has entered since', async () => {
  const { sent, tapSure, addPack } = open()
  await tapSure()
  await sent.at(-1)!.answer(sold(7))
  await addPack()
  await tapSure()
  // A colleague has returned 12 of the 24 meanwhile, so the page asks instead of saving, and the
  // pack must be entered again.
  await sent.at(-1)!.answer(sold(7, 12))
  expect(dialog.value?.text).toContain('改动')
  dialog.value!.answer(true)
  await addPack()
  await tapSure()
  await sent.at(-1)!.answer(sold(7, 12))
  expect(sent.at(-1)).toMatchObject({ path: createBack, fields: { data: '[{"id":"","sdiid":7,"unit":12,"wid":1}]' } })
})

it('takes back what was typed after several searches', async () => {
  const { sent, tapSure, addPack } = open()
  const take = async (sdiid: number) => {
    await tapSure()
    await sent.at(-1)!.answer(sold(sdiid))
    await addPack()
  }
  await take(7)
  pages.stepBack()
  await flushPromises()
  await take(8)
  await tapSure()
  // Two searches were made, so both are repeated, and the return is sent only after both answers.
  const [first, second] = sent.slice(-2)
  await first!.answer(sold(7))
  await second!.answer(sold(8))
  expect(JSON.parse(sent.at(-1)!.fields.data!)).toMatchObject([{ sdiid: 7, unit: 12 }, { sdiid: 8, unit: 12 }])
})
