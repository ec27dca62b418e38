import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { $OuterScan } from '@/common'
import KeyListener from './KeyListener.vue'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())
enableAutoUnmount(afterEach)

it('hands over whole codes, however soon the next one is asked for', async () => {
  const codes: string[] = []
  const listener = mount(KeyListener, { attachTo: document.body })
  const ask = async () => {
    $OuterScan.tempFunc = (code) => codes.push(code)
    await listener.vm.$nextTick()
  }
  const type = async (text: string, ms: number) => {
    const input = listener.get('input')
    await input.setValue(input.element.value + text)
    await vi.advanceTimersByTimeAsync(ms)
  }
  await ask()
  await type('S000', 30)
  await type('0', 500)
  await type('1', 100)
  expect(codes).toEqual(['S00001'])
  expect(listener.find('input').exists()).toBe(false)

  await ask()
  await vi.advanceTimersByTimeAsync(400)
  await type('S0', 100)
  await type('0002', 599)
  expect(codes).toHaveLength(1)
  await vi.advanceTimersByTimeAsync(1)
  expect(codes).toEqual(['S00001', 'S00002'])
})
