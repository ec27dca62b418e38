/*
 * Checks how many units of a sold line can be returned, how they split into packs and loose units,
 * and what survives a new read of the lines.
 */
import { mount } from '@vue/test-utils'
import { beforeEach, expect, it } from 'vitest'
import { reactive } from 'vue'
import { typeNumber } from '../../../../tests/page'
import type { BackLine } from '@/api/records/order'
import { $user } from '@/common'
import BackLineCard from './BackLineCard.vue'
import { backEntry, moneyOf, renewed, setCount, shownCount } from './backLines'

/**
 * 25 units sent and 5 back leave 20 with the customer.
 */
const line = (change: Partial<BackLine> = {}) => ({ sdiid: 7, punit: 12, price: 8.5, packing: '件', basePack: '双', sendUnit: 25, sendAllCancel: 5, ...change }) as BackLine

beforeEach(() => { $user.buyType = 0 })

it.each([
  { mode: 0, field: 'count' as const, typed: { count: 1, num: 8 } },
  { mode: 2, field: 'num' as const, typed: { count: 0, num: 20 } },
])('takes back no more than is still with the customer, in unit mode $mode', ({ mode, field, typed }) => {
  $user.buyType = mode
  const entry = backEntry(line())
  // 36 is cut to 20: one pack of 12 and 8 loose, or 20 single units in mode 2. Either way the
  // money is 20 × 8.5 = 170.
  setCount(entry, field, 36)
  expect(shownCount(entry)).toEqual(typed)
  expect(moneyOf(entry)).toBe(170)
})

it('takes three typed packs for what may come back, loose units included', async () => {
  const entry = reactive(backEntry(line()))
  const card = mount(BackLineCard, { props: { entry } })
  await card.find('.number').trigger('click')
  await typeNumber('3')
  expect(shownCount(entry)).toEqual({ count: 1, num: 8 })
})

it('counts what an edited return holds as returnable again, where the server says so', () => {
  const own = line({ id: 3, unit: 10, sendAllCancel: 15 })
  // 25 - 15 leaves 10; with the flag, the 10 of this return are added.
  expect([backEntry(own, true).most, backEntry(own).most]).toEqual([20, 10])
  expect(backEntry(own).units).toBe(10)
})

it('keeps what was typed when the lines are read again, but not where something came back meanwhile', () => {
  const typed = [backEntry(line()), backEntry(line({ sdiid: 8 }))]
  typed.forEach((entry) => setCount(entry, 'num', 15))
  expect(renewed([line({ sendAllCancel: 20 }), line({ sdiid: 8 }), line({ sdiid: 9 })], typed).map(({ units }) => units)).toEqual([0, 15, 0])
})
