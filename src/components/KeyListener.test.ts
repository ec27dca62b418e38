import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { $OuterScan, $ScanEquip } from '@/common'
import { useScanDesk } from '@/composables/useScanDesk'
import { pageAt } from '../../tests/page'
import KeyListener from './KeyListener.vue'

beforeEach(() => {
  vi.useFakeTimers()
  $ScanEquip.outerEquip = 1
})
afterEach(() => void vi.useRealTimers())
enableAutoUnmount(afterEach)

it('hands over whole codes, asked for or not, at Enter or after a silence', async () => {
  const codes: string[] = []
  const page = mount({
    components: { KeyListener },
    setup: () => void (useScanDesk().takeUnasked = (text) => codes.push(`unasked ${text}`)),
    template: '<KeyListener />',
  }, { attachTo: document.body, global: { provide: pageAt('/test') } })
  const input = page.get('input')
  const ask = async () => {
    $OuterScan.tempFunc = (code) => codes.push(code)
    await page.vm.$nextTick()
  }
  const type = async (text: string, ms: number) => {
    await input.setValue(input.element.value + text)
    await vi.advanceTimersByTimeAsync(ms)
  }
  await ask()
  await type('S00', 300)
  // A pause in the middle makes no second code.
  await type('001', 599)
  expect(codes).toEqual([])
  await vi.advanceTimersByTimeAsync(1)
  expect(codes).toEqual(['S00001'])

  await ask()
  await type('S00002', 0)
  await input.trigger('keydown.enter')
  expect(codes.at(-1)).toBe('S00002')
  expect($OuterScan.tempFunc).toBeNull()

  // The scanner opens while the next code is being typed.
  await type('S00', 30)
  await ask()
  await type('003', 0)
  await input.trigger('keydown.enter')
  await type('S00004', 600)
  expect(codes.slice(2)).toEqual(['S00003', 'unasked S00004'])
})

it('takes the codes that are scanned after a remark, also out of it', async () => {
  const codes: string[] = []
  const page = mount({
    components: { KeyListener },
    setup: () => void (useScanDesk().takeUnasked = (code) => codes.push(code)),
    template: '<div class="van-field"><input></div><KeyListener />',
  }, { attachTo: document.body, global: { provide: pageAt('/test') } })
  const [remark, listener] = page.findAll('input')
  for (const [start, before, after] of [[1000, '急单', '急单'], [2000, '', 'S00001']] as const) {
    remark!.element.focus()
    remark!.element.value = before
    const type = (name: string, key: string, timeStamp: number) =>
      remark!.element.dispatchEvent(Object.defineProperty(new KeyboardEvent(name, { key, bubbles: true }), 'timeStamp', { value: timeStamp }))
    for (const [at, key] of [...'S00001'].entries()) {
      type('keydown', key, start + at * 20)
      remark!.element.value += key
    }
    type('keypress', 'Enter', start + 120)
    await vi.runAllTimersAsync()
    expect([remark!.element.value, document.activeElement]).toEqual([after, listener!.element])
  }
  expect(codes).toEqual(['S00001'])
})
