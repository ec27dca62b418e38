import { beforeEach, expect, it } from 'vitest'
import type { BackLine } from '@/api/records/order'
import { $user } from '@/common'
import { backEntry, moneyOf, renewed, setCount, unitsOf } from './backLines'

const line = (change: Partial<BackLine> = {}) => ({ sdiid: 7, punit: 12, price: 8.5, sendUnit: 25, sendAllCancel: 5, ...change }) as BackLine

beforeEach(() => { $user.buyType = 0 })

it.each([
  { mode: 0, field: 'count' as const, typed: { count: 1, num: 8 } },
  { mode: 2, field: 'num' as const, typed: { count: 0, num: 20 } },
])('takes back no more than is still with the customer, in unit mode $mode', ({ mode, field, typed }) => {
  $user.buyType = mode
  const entry = backEntry(line())
  setCount(entry, field, 36)
  expect(entry).toMatchObject(typed)
  expect(moneyOf(entry)).toBe(170)
})

it('counts what an edited return holds as returnable again, where the server says so', () => {
  const own = line({ id: 3, unit: 10, sendAllCancel: 15 })
  expect([backEntry(own, true).most, backEntry(own).most]).toEqual([20, 10])
  expect(unitsOf(backEntry(own))).toBe(10)
})

it('keeps what was typed when the lines are read again, but not where something came back meanwhile', () => {
  const typed = [backEntry(line()), backEntry(line({ sdiid: 8 }))]
  typed.forEach((entry) => setCount(entry, 'num', 15))
  expect(renewed([line({ sendAllCancel: 20 }), line({ sdiid: 8 }), line({ sdiid: 9 })], typed).map(unitsOf)).toEqual([0, 15, 0])
})
