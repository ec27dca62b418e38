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

const keys = [...'S00001']
it.each<[text: string, field: string, before: string, pieces: string[], isTaken: boolean, ms?: number, inputType?: string]>([
  ['a code after a remark', '<input>', '急单', keys, true],
  ['a code in an empty remark', '<textarea />', '', keys, true],
  ['a code for which the field has no room', '<input maxlength="2">', '急单', keys, true],
  ['a code that comes in one piece', '<input>', '急单', ['S00001'], true],
  ['a second code in a field for one', '<p data-codes><input></p>', 'S00002', keys, true],
  ['the first one there', '<p data-codes><input></p>', '', keys, false],
  ['a code that is searched for', '<form><input></form>', '', keys, false],
  ['a number that was typed while the page was busy', '<input>', '', keys, false, 120],
  ['a word from the phone\'s keyboard', '<input>', '', ['加急发货'], false],
  ['a copied phone number that the phone\'s keyboard offers', '<input type="tel">', '', ['13800000005'], false],
  ['a pasted number', '<input>', '', ['13800000005'], false, 0, 'insertFromPaste'],
])('takes a code out of any field, and leaves what the user writes: %s', async (_text, field, before, pieces, isTaken, ms = 30, inputType = 'insertText') => {
  const codes: string[] = []
  const page = mount({
    components: { KeyListener },
    setup: () => void (useScanDesk().takeUnasked = (code) => codes.push(code)),
    template: `${field}<KeyListener />`,
  }, { attachTo: document.body, global: { provide: pageAt('/test') } })
  const written = page.get<HTMLInputElement>('input, textarea').element
  written.focus()
  written.value = before
  for (const [at, data] of pieces.entries()) {
    const target = document.activeElement as HTMLInputElement
    target.dispatchEvent(Object.defineProperty(new KeyboardEvent('keydown', { bubbles: true }), 'timeStamp', { value: 1000 + at * ms }))
    const isLeft = target.dispatchEvent(new InputEvent('beforeinput', { inputType, data, bubbles: true, cancelable: true }))
    if (!isLeft || target.value.length === target.maxLength) continue
    target.value += data
    target.dispatchEvent(new Event('input'))
  }
  await vi.runAllTimersAsync()
  expect([written.value, codes]).toEqual(isTaken ? [before, ['S00001']] : [before + pieces.join(''), []])
})
