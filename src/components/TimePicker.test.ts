/*
 * Feeds the time picker presets, a tag and a slider, and reads the emitted time and the marked
 * tags after each confirmation.
 */
import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import TimePicker from './TimePicker.vue'

test('presets, tags and sliders give one time; only matching tags are marked', async () => {
  const picker = mount(TimePicker, { props: { defaultValue: '07:00:00' } })
  picker.vm.showPanel = true
  await picker.vm.$nextTick()
  const state = async () => {
    await picker.get('footer button').trigger('click')
    return [picker.emitted('getTime')!.at(-1)![0], ...picker.findAll('.on').map((tag) => tag.text())]
  }
  // The preset given on mounting is not taken over. Only later changes count.
  expect(await state()).toEqual(['00:00:00'])
  expect(picker.vm.showPanel).toBe(false)

  // '09:30' lacks seconds and leaves the time as it was. '8:05:59' loses its seconds, and its hour
  // marks no tag.
  for (const [preset, ...expected] of [
    ['08:30:00', '08:30:00', '08', '30'],
    ['08:07:00', '08:07:00', '08'],
    ['09:30', '08:07:00'],
    ['', '00:00:00', '00', '00'],
    ['8:05:59', '08:05:00', '05'],
  ]) {
    await picker.setProps({ defaultValue: preset })
    expect(await state()).toEqual(expected)
  }

  await picker.findAll('.tags button')[15]!.trigger('click')
  picker.findAllComponents({ name: 'van-slider' })[1]!.vm.$emit('update:modelValue', 42)
  await picker.vm.$nextTick()
  expect(await state()).toEqual(['15:42:00', '15'])
})
