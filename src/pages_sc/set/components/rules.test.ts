/*
 * Checks the rules for passwords and for shift times against tables of inputs and expected
 * results. The functions under test depend only on their arguments, so the cases need no setup.
 */
import { expect, it } from 'vitest'
import { checkStrong, isPassword } from './passwordRules'
import { timesOf, wrongTimes, type Times } from './shiftTimes'

// Strength and permission are separate: "abcdef" rates 1 and is allowed, while "abc_123" rates 3
// and is not. The repeated "a1" probes the upper length: 30 characters pass, 31 fail.
it.each([
  ['', 0, false], ['abcdef', 1, true], ['123456', 1, true], ['abc123', 2, true], ['abc12', 2, false], ['a1'.repeat(15), 2, true],
  ['a1'.repeat(15) + 'a', 2, false], ['abc_123', 3, false], ['密码密码密码1', 2, false],
])('rates the password "%s" %i and allows it: %s', (password, strength, isAllowed) => {
  expect([checkStrong(password), isPassword(password)]).toEqual([strength, isAllowed])
})

it('fills what a company never set with the usual shift times', () => {
  expect(timesOf({})).toEqual(['07:00:00', '19:00:00', '19:00:00', '07:00:00', '11:00:00'])
  // An empty start is filled by itself, but a pair with fewer than two times is dropped whole, so
  // the night's 20:00:00 gives way to 19:00:00.
  expect(timesOf({ day: ['', '18:00:00'], night: ['20:00:00'] as never, mid: '12:00:00' }))
    .toEqual(['07:00:00', '18:00:00', '19:00:00', '07:00:00', '12:00:00'])
})

// Noon may equal the start of the day shift, but one second before the start or after the end is
// wrong.
it.each<[string | undefined, Times]>([
  [undefined, ['07:00:00', '19:00:00', '19:00:00', '07:00:00', '07:00:00']],
  ['info.error-tips070', ['08:00:00', '19:00:00', '19:00:00', '07:00:00', '07:59:59']],
  ['info.error-tips070', ['08:00:00', '12:00:00', '19:00:00', '07:00:00', '12:00:01']],
  ['info.error-tips071', ['08:00:00', '20:00:00', '19:30:00', '07:00:00', '12:00:00']],
])('answers %s to the shift times %s', (wrong, times) => expect(wrongTimes(times)).toBe(wrong))
