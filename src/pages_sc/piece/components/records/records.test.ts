/*
 * Checks the calculations behind the record pages without a server: shift times, the path from a
 * row of totals to its records, and the choice chips. The second test chains `groupedBy`,
 * `recordsOf` and `fixedConditions`, so a key renamed in just one of them shows up here.
 */
import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { OutputRow } from '@/api/records/chart'
import ChoiceChips from './ChoiceChips.vue'
import { fixedConditions } from './recordSearch'
import { shiftIn, shiftPeriod, shiftsOf } from './shifts'
import { groupedBy, recordsOf } from './wageSummary'

it('turns the shifts of a day into times, over midnight and over the end of a month', () => {
  const usual = shiftsOf()
  // Shift 3 ends on the following day, which after the leap day is March 1.
  expect([0, 1, 2, 3].map((shift) => Object.values(shiftPeriod('2024-02-29', shift as 0, usual)))).toEqual([
    ['2024-02-29 00:00:00', '2024-02-29 23:59:59'],
    ['2024-02-29 07:00:00', '2024-02-29 11:00:00'],
    ['2024-02-29 11:00:00', '2024-02-29 19:00:00'],
    ['2024-02-29 19:00:00', '2024-03-01 07:00:00'],
  ])
  // A day shift with a single time is incomplete, so both usual times apply. This night begins at
  // 00:30, before its end at 06:00, and therefore stays within one day.
  const late = shiftsOf({ night: ['00:30:00', '06:00:00'], day: ['06:00:00'] as never })
  expect(late.day).toEqual(usual.day)
  expect(shiftPeriod('2024-02-29', 3, late)).toEqual({ start: '2024-02-29 00:30:00', end: '2024-02-29 06:00:00' })
  expect(shiftIn(shiftPeriod('2024-12-31', 3, usual), usual)).toBe(3)
  // Starts an hour after the day shift and ends with the day, so it equals none of the four
  // periods.
  expect(shiftIn({ start: '2024-12-31 08:00:00', end: '2024-12-31 23:59:59' }, usual)).toBeUndefined()
})

it('opens the records behind a figure with the conditions that it was summed by', () => {
  const asked = { start: '2024-03-01', end: '2024-03-31', eid: '3,5' }
  const row = { date: '2024-03-04', prname: '折边', snumber: '', eid: 7 } as OutputRow
  const days = { start: '2024-03-01 00:00:00', end: '2024-03-31 23:59:59' }
  const behind = (group: number) => fixedConditions(recordsOf(row, { ...asked, ...groupedBy(group) }) as Record<string, string>)
  // Grouped by date, the row's own day replaces the month that was asked for, while the employees
  // stay as asked.
  expect(behind(0)).toEqual({ start: '2024-03-04 00:00:00', end: '2024-03-04 23:59:59', eid: '3,5' })
  expect(behind(1)).toEqual({ ...days, eid: '3,5', prName: '折边' })
  expect(behind(3)).toEqual({ ...days, eid: '3,5', snumber: '#empty#' })
  // Grouped by employee, the row's employee 7 replaces the asked "3,5".
  expect(behind(4)).toEqual({ ...days, eid: 7 })

  expect(fixedConditions({ pid: '5', prid: '7', snumber: '#empty#', color: '', size: '', time: '2024-03-01~2024-03-31' }))
    .toEqual({ pid: '5', prid: '7', snumber: '#empty#', ...days })
  expect(fixedConditions({ code: 'P1' })).toBeUndefined()
})

it('tells the page also when the present choice is tapped, so that it reads its figures again', async () => {
  const chips = mount(ChoiceChips, { props: { modelValue: 1, choices: [[1, '今天']] } })
  await chips.get('button').trigger('click')
  expect(chips.emitted('update:modelValue')).toEqual([[1]])
})
