/*
 * Checks the printing forms from the field's format to the fields that are sent: dates and
 * decimals, stored and new orders, and delivery notes. The order tests share one list of fields
 * and read their values either from a stored order or from the defaults.
 */
import { expect, test } from 'vitest'
import type { PrintFormField, PrintOrder } from '@/api/records/printing'
import { filledLines, newLine, newNote, proposedNumber, wrongIn } from './deliveryNote'
import { missingField, orderFields, startValue, storedValue } from './orderValues'
import { decimalsOf, writeDate } from './printFields'

/**
 * There is no second here, so the longest format must fill in "00".
 */
const picked = { result: '', value: '', obj: { year: '2026', month: '03', day: '05', hour: '09', minute: '04' } }
test.each([
  [undefined, '2026-03-05'], ['yyyy年MM月dd', '2026年03月05'], ['yyyy/MM/dd HH:mm', '2026/03/05 09:04'], ['yyyy年MM月dd HH:mm:ss', '2026年03月05 09:04:00'],
])('a date in the format %s', (format, text) => expect(writeDate(picked, format)).toBe(text))

test('decimals follow the step', () => {
  expect([0.1, '0.01', 0.001, 0.0001, ''].map((num_step) => decimalsOf({ num_step }))).toEqual([1, 2, 3, 4, 1])
})

const field = (key: string, type: PrintFormField['type'], more: Partial<PrintFormField> = {}) =>
  ({ key, type, rename: key, rq: 0, scan: 0, option: {}, ...more }) as PrintFormField
/**
 * `zhizhang` is given type 1, but its key makes it a goods field. `self_step` is a process because
 * of `scan`, so it isn't reported as missing although it is required and empty.
 */
const fields = [
  field('self_text', 1, { rq: 1, dvalue: 'usual' }), field('self_on', 8, { dvalue: '1', rq: 1 }), field('zhizhang', 1), field('self_pics', 6, { rq: 1 }),
  field('self_step', 3, { scan: 1, rq: 1 }),
]
const valuesOf = (read: (one: PrintFormField) => ReturnType<typeof startValue>) => Object.fromEntries(fields.map((one) => [one.key, read(one)]))

test('an order comes back as it was stored, without the defaults of new ones, and emptied fields are sent', () => {
  const order: PrintOrder = { id: 1, number: 'Y1', self_text: '', self_on: 0, zhizhangPid: 3, zhizhangSpid: 0, zhizhangPnumber: 'A1', zhizhangPname: '纸', self_pics: ['/a', '/b'] }
  const values = valuesOf((one) => storedValue(one, order))
  expect(values.zhizhang).toEqual({ value: '3-0', text: '[A1]纸' })
  // The stored text is empty and must not turn into the default "usual". The switch at 0 counts as
  // filled.
  expect(missingField(fields, values)).toBe('self_text')
  // `self_text` isn't sent, as it was already empty in the stored order.
  const others = { self_on: 0, self_pics: '/a,/b', self_step: '{"detail":[]}' }
  expect(orderFields(fields, values, order)).toEqual({ ...others, zhizhang: '3-0', zhizhangPid: '3', zhizhangSpid: '0' })
  values.zhizhang = { value: '', text: '' }
  // Cleared goods must empty both ids as well, or the server would keep the old ones.
  expect(orderFields(fields, values, order)).toEqual({ ...others, zhizhang: '', zhizhangPid: '', zhizhangSpid: '' })
})

test('a new order starts with the defaults and leaves out what is empty', () => {
  const values = valuesOf(startValue)
  expect(missingField(fields, values)).toBe('self_pics')
  // Without a stored order there is nothing to clear, so the empty pictures and goods are left
  // out.
  expect(orderFields(fields, values)).toEqual({ self_text: 'usual', self_on: 1, self_step: '{"detail":[]}' })
})

test('a delivery line that was begun is never dropped unseen', () => {
  expect(proposedNumber(new Date(2027, 1, 3, 9, 5))).toBe('2702030905001')
  const note = { ...newNote('1'), cid: 5, data: [{ ...newLine(), name: '画册', amount: 2 }, newLine(), { ...newLine(), note: '急' }] }
  // The third line has only a note, yet that counts as begun, so its missing name is reported. The
  // untouched second line is passed over.
  expect(wrongIn(note)).toMatch(/^3\. /)
  note.data.pop()
  expect(wrongIn(note)).toBeUndefined()
  expect(filledLines(note)).toHaveLength(1)
})
