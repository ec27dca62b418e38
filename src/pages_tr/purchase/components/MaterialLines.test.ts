/*
 * Follows the quantity of a single line while its panel is opened, its keypad confirmed empty and
 * the panel closed again.
 */
import { mount } from '@vue/test-utils'
import { reactive } from 'vue'
import { expect, it } from 'vitest'
import { pageAt, typeNumber } from '../../../../tests/page'
import { newLine } from './documentLines'
import MaterialLines from './MaterialLines.vue'

it('gives a line its quantity back if the user closes the panel after "OK" on an empty keypad', async () => {
  const lines = reactive([{ ...newLine(), id: 7, mid: 1, msid: 2, name: '头层牛皮', amount: 12.5 }])
  const form = mount(MaterialLines, {
    props: { modelValue: lines, title: 'purchase.editEnter', from: 'warehouseMaterials' }, global: { provide: pageAt('/pages_tr/purchase/addget') },
  })
  await form.get('article button').trigger('click')
  await form.findAll('.van-field').find((field) => field.text().includes('数量'))!.trigger('click')
  await typeNumber('')
  // The line has really lost its 12.5 here. Without this check, the last one would also pass if
  // the empty keypad had changed nothing.
  expect(form.get('article').text()).not.toContain('12.5')
  await form.get('[aria-label="关闭"]').trigger('click')
  expect(form.get('article').text()).toContain('12.5')
})
