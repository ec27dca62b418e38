/*
 * Types key sequences through `pressKey` and passes the resulting entry to `enteredNumber`,
 * checking both the text on the display and the number or list that "OK" returns.
 */
import { expect, test } from 'vitest'
import { enteredNumber, highest, pressKey, type KeypadMode } from './keypad'

const whole: KeypadMode = { isList: false, limit: highest, digits: 0 }
const money: KeypadMode = { ...whole, digits: 2 }
const list: KeypadMode = { ...whole, isList: true }

// `shown` and `result` can differ: with the limit 33.335, the keys 9 9 show the limit itself, but
// "OK" cuts it to two decimals, 33.33.
test.each<[name: string, mode: KeypadMode, keys: string, shown: string, result: number | number[]]>([
  ['digits', whole, '1 2 3', '123', 123],
  ['nothing typed', whole, '', '', 0],
  ['a leading zero gives way', whole, '0 7', '7', 7],
  ['no decimals in whole numbers', whole, '2 . 7 ,', '2.', 2],
  ['beyond the limit', { ...whole, limit: 50 }, '6 0', '50', 50],
  ['MAX', { ...whole, limit: 50 }, '1 MAX', '50', 50],
  ['backspace', whole, 'back 1 2 back', '1', 1],
  ['a point first, decimals beyond the digits', money, '. 5 5 5', '0.55', 0.55],
  ['one point, and one at the end', money, '5 . .', '5.', 5],
  ['zeros while typing', money, '1 . 0 0', '1.00', 1],
  ['backspace to the zero', money, '. back', '0', 0],
  ['money beyond the limit', { ...money, limit: 100 }, '1 0 0 . 5', '100', 100],
  ['a limit with more decimals than asked for', { ...money, limit: 33.335 }, '9 9', '33.335', 33.33],
  ['a list', list, '3 , 1 2', '3,12', [3, 12]],
  ['an empty list', list, '', '', []],
  ['a list with empty places', list, ', 3 , , 0 ,', ',3,,0,', [3, 0]],
])('%s', (_name, mode, keys, shown, result) => {
  // Splitting an empty text gives one empty key. Without the filter, `pressKey` would turn it into
  // '0', and the row with nothing typed would fail.
  const entry = keys.split(' ').filter(Boolean).reduce((typed, key) => pressKey(typed, key, mode), '')
  expect(entry).toBe(shown)
  expect(enteredNumber(entry, mode)).toEqual(result)
})
