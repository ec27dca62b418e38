/*
 * Checks the validation of typed batches, starting from fresh rows and changing one value at a
 * time. A result is either falsy or the message key of the first mistake.
 */
import { expect, test } from 'vitest'
import { newOther, newReceipt, wrongOther, wrongReceipt } from './newPayments'

const account = { id: 3, name: '工行(622)' }
const date = '2026-12-23 09:04:07'

test('the first wrong row of a batch stops it, and so does having none', () => {
  expect([wrongOther([]), wrongReceipt([])]).toEqual(['info.error-tips068', 'info.error-tips068'])
  const income = { ...newOther(date, account), amount: 10 }
  expect(wrongOther([income])).toBeFalsy()
  // 0.5 is below the least amount of 1. The correct row after it does not hide the mistake.
  expect(wrongOther([{ ...income, amount: 0.5 }, income])).toBe('info.error-tips043')
  expect(wrongOther([{ ...newOther(date), amount: 10 }])).toBe('info.error-tips044')
  const waiver = { ...newReceipt(date, account), cuid: 5, free: 10 }
  expect(wrongReceipt([waiver])).toBeFalsy()
  // The second row lacks an amount, but the missing customer of the first row is reported.
  expect(wrongReceipt([{ ...waiver, cuid: '' }, { ...waiver, free: 0 }])).toBe('info.error-tips037')
})
