/*
 * Types into a page with the listener and checks which text is handed over as a code and which
 * stays in its field. The first test writes into the listener's own input and lets fake time pass.
 * The second plays key and input events on another field, with time stamps set by hand. Codes
 * reach the test through `tempFunc` if it has asked for one, otherwise through `takeUnasked`.
 */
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
    // `void` keeps the assigned function from being returned: Vue would take it for the render
    // function and ignore the template.
    setup: () => void (useScanDesk().takeUnasked = (text) => codes.push(`unasked ${text}`)),
    template: '<KeyListener />',
  }, { attachTo: document.body, global: { provide: pageAt('/test') } })
  const input = page.get('input')
  // Needed before each code that is asked for, as `tempFunc` is null again after a delivery.
  const ask = async () => {
    $OuterScan.tempFunc = (code) => codes.push(code)
    await page.vm.$nextTick()
  }
  const type = async (text: string, ms: number) => {
    // `setValue` replaces the whole value, so the old text is put in front. This counts on the
    // listener emptying its input after a code, or the second would read S00001S00002.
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
  // S00 was typed before the request, yet the whole code goes to the one who asked. The next code
  // finds no request.
  expect(codes.slice(2)).toEqual(['S00003', 'unasked S00004'])
})

type Piece = string | [inputType: string, text: string]
const keys = [...'S00001']
/**
 * An input method sends its whole text anew with each key: S, S0, S00 and so on.
 */
const composed = (text: string) => [...text].map((_key, at): Piece => ['insertCompositionText', text.slice(0, at + 1)])
// `before` is what the field holds at the start. `code` is what must be taken out of it; without
// one, the text must stay. `ms` is the gap between two pieces.
it.each<[text: string, field: string, before: string, pieces: Piece[], code?: string, ms?: number]>([
  ['a code after a remark', '<input>', '急单', keys, 'S00001'],
  ['one with Enter', '<textarea />', '', [...keys, 'Enter'], 'S00001'],
  ['one in an empty field for a phone number', '<input type="tel">', '', keys, 'S00001'],
  ['one of letters', '<input>', '', [...'ABCD', 'Enter'], 'ABCD'],
  ['one for which the field has no room', '<input maxlength="2">', '急单', keys, 'S00001'],
  ['one that comes at once', '<input>', '急单', ['S00001\n'], 'S00001'],
  ['one that comes at once, before Enter', '<input>', '急单', ['S00001', 'Enter'], 'S00001'],
  ['one through an input method', '<input>', '急单', composed('S00001'), 'S00001'],
  ['one that joins an underlined word', '<input>', '加急', [['insertCompositionText', '加急'], ...composed('加急S00001').slice(2)], 'S00001'],
  ['one that an input method has spoilt', '<input>', '急单', [...composed('s'), ['insertCompositionText', '是'], ...'00001'], '是00001'],
  ['one of which it has made a word', '<input>', '急单', ['钥匙', ...'00001'], '钥匙00001'],
  ['a second code in a field for one', '<p data-codes><input></p>', 'S00002', keys, 'S00001'],
  ['the first one there', '<p data-codes><input></p>', '', keys],
  ['a code that is searched for', '<form><input></form>', '', keys],
  ['one that is appended to another there', '<form><input></form>', 'S00002', keys, 'S00001'],
  ['a number that was typed fast while the page was busy', '<input>', '', [...'13800000005'], undefined, 60],
  ['a short word', '<input>', '', [...'asap']],
  ['words from the phone\'s keyboard', '<input>', '', ['加急发货', 'today ']],
  ['a word that is typed slowly there', '<input>', '', composed('urgent'), undefined, 350],
  ['a word that is swiped there', '<input>', '', [['insertCompositionText', '2026']]],
  ['a copied phone number that the phone\'s keyboard offers', '<input>', '急单', ['13800000005']],
  ['a pasted number', '<input>', '', [['insertFromPaste', '13800000005']]],
])('takes a code out of any field, and leaves what the user writes: %s', async (_text, field, before, pieces, code, ms = 30) => {
  const codes: string[] = []
  const page = mount({
    components: { KeyListener },
    setup: () => void (useScanDesk().takeUnasked = (text) => codes.push(text)),
    template: `${field}<KeyListener />`,
  }, { attachTo: document.body, global: { provide: pageAt('/test') } })
  // The first match is the field under test, since the listener comes after it in the template.
  const { element } = page.get<HTMLInputElement>('input, textarea')
  element.form?.addEventListener('submit', () => codes.push(`entered ${element.value}`))
  element.focus()
  element.value = before
  let written = before
  for (const [at, piece] of pieces.entries()) {
    const [inputType, data] = typeof piece === 'string' ? ['insertText', piece] : piece
    const press = new KeyboardEvent('keydown', { key: data, bubbles: true })
    // The loop does not wait between keys, so the gap is written into the event: with 60 ms, the
    // keys come at 1000, 1060, 1120.
    element.dispatchEvent(Object.defineProperty(press, 'timeStamp', { value: 1000 + at * ms }))
    if (data === 'Enter') continue
    element.dispatchEvent(new InputEvent('beforeinput', { inputType, data, bubbles: true }))
    // Typed text is appended, while composed text replaces the composition so far. After 急单, S0
    // gives 急单S0; 加急S already contains the 加急 from before and stands alone.
    written = inputType !== 'insertCompositionText' ? written + data : data.startsWith(before) ? data : before + data
    // A script may write past `maxlength`, so the limit is kept by hand. It is -1 without the
    // attribute.
    if (written.length <= element.maxLength || element.maxLength < 0) element.value = written
  }
  // As soon as in the listener's own field: the next code would be joined to this one.
  await vi.advanceTimersByTimeAsync(600)
  // Where a code is taken out, the field is back at its old text. Otherwise the text stays, and a
  // form is submitted once with it.
  expect([element.value, codes]).toEqual(code ? [before, [code]] : [written, element.form ? [`entered ${written}`] : []])
})
