import { expect, test } from 'vitest'
import { playServer } from '../../../../tests/page'
import { newOther, newReceipt, othersBooked, wrongOther, wrongReceipt } from './newPayments'

const account = { id: 3, name: '工行(622)' }
const date = '2026-12-23 09:04:07'

test('the first wrong row of a batch stops it', () => {
  const income = { ...newOther(date, account), amount: 10 }
  expect(wrongOther([income])).toBeFalsy()
  expect(wrongOther([{ ...income, amount: 0.5 }, income])).toBe('info.error-tips043')
  expect(wrongOther([{ ...newOther(date), amount: 10 }])).toBe('info.error-tips044')
  const waiver = { ...newReceipt(date, account), cuid: 5, free: 10 }
  expect(wrongReceipt([waiver])).toBeFalsy()
  expect(wrongReceipt([{ ...waiver, cuid: '' }, { ...waiver, free: 0 }])).toBe('info.error-tips037')
})

test('a batch counts as booked only when each of its rows is there, beside one like it from before', async () => {
  const sent = playServer()
  const row = { ...newOther(date), accountid: 3, img: '' }
  const rows = [{ ...row, amount: 3.3 }, { ...row, amount: 7, type: 3 as const }]
  const booked = [{ type: 2, amount: 3.3, date }, { type: 3, amount: 7, date }]
  const looked = [othersBooked(rows, []), othersBooked(rows, []), othersBooked(rows, rows)]
  for (const [at, data] of [booked, booked.slice(1), booked].entries()) await sent[at]!.answer({ code: 1, data: { data } })
  expect(await Promise.all(looked)).toEqual([true, false, false])
})
