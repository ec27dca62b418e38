import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { createBack, getOrderSendDetail } from '@/api/order'
import CustomerField from '@/components/form/CustomerField.vue'
import { dialog } from '@/shell/overlay'
import { pageAt, playServer } from '../../../tests/page'
import BackPage from './addBack.vue'

it('enters no return that a colleague has entered since', async () => {
  const sent = playServer()
  const page = mount(BackPage, { global: { provide: pageAt('/pages_sc/order/addBack') } })
  const sold = (sendAllCancel: number) => ({ code: 1, data: { data: [{ sdiid: 7, wid: 1, punit: 12, price: 9, sendUnit: 24, sendAllCancel }] } })
  const tapSure = async () => {
    await page.get('.foot .van-button--primary').trigger('click')
    await flushPromises()
    expect(sent.at(-1)!.path).toBe(getOrderSendDetail)
  }
  page.getComponent(CustomerField).vm.$emit('update:modelValue', 5)
  await tapSure()
  await sent.at(-1)!.answer(sold(0))
  const addPack = () => page.get('[aria-label="+1"]').trigger('click')
  await addPack()
  await tapSure()
  await sent.at(-1)!.answer(sold(12))
  expect(dialog.value?.text).toContain('改动')
  dialog.value!.answer(true)
  await addPack()
  await tapSure()
  await sent.at(-1)!.answer(sold(12))
  expect(sent.at(-1)).toMatchObject({ path: createBack, fields: { data: '[{"id":"","sdiid":7,"unit":12,"wid":1}]' } })
})
