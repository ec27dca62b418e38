/*
 * Checks the date arithmetic behind the attendance pages: pay periods, calendar weeks, counted
 * days, worked hours and clock times that run past midnight. Each test calls plain functions with
 * fixed dates, and the cases lie at the borders, such as the end of a month or year.
 */
import { expect, test } from 'vitest'
import type { AttendanceDay } from '@/api/records/attendance'
import { countDays, datedTimes, hoursWorked, shiftState } from './clockTimes'
import { payPeriod, weeksOf } from './payPeriod'

// With settlement day 25, a period runs from the 26th to the 25th, so 31 January already belongs
// to the one ending in February. Day 0 stands for calendar months, and 40 gives the same dates as
// 25 would.
test.each([
  ['2023-01-31', 25, 0, '2023-01-26', '2023-02-25'],
  ['2023-01-25', 25, 0, '2022-12-26', '2023-01-25'],
  ['2023-01-31', 40, -1, '2022-12-26', '2023-01-25'],
  ['2023-12-28', 25, 0, '2023-12-26', '2024-01-25'],
  ['2024-02-10', 0, 0, '2024-02-01', '2024-02-29'],
  ['2023-12-31', 0, 1, '2024-01-01', '2024-01-31'],
  ['2023-03-31', 0, -1, '2023-02-01', '2023-02-28'],
])('%s with settlement day %i and %i steps', (today, settlement, steps, start, end) => {
  // The time without a zone is read as local, and noon keeps the date from slipping to a
  // neighbouring day.
  expect(payPeriod(new Date(`${today}T12:00`), settlement, steps)).toEqual({ start, end })
})

test('Weeks start on Sunday and are whole', () => {
  const across = weeksOf({ start: '2023-01-26', end: '2023-02-25' })
  // 26 January 2023 is a Thursday, so four days come before it. Together with the 31 days of the
  // period, that makes five whole weeks.
  expect([across.length, across.indexOf('2023-01-26'), across.at(-1)]).toEqual([35, 4, '2023-02-25'])
  expect(weeksOf({ start: '2026-02-01', end: '2026-02-28' })).toHaveLength(28)
})

const day = (fields: Partial<AttendanceDay>): AttendanceDay => ({ attId: 1, attwork: 1, leak: 0, ...fields })

test('A day of leave counts as nothing else but a violation; figures count once a day', () => {
  // The first day counts as leave and violation, but not as late or lost. The second is late twice
  // and counts once, and the leak of the last day is ignored because of the absence.
  const days = [day({ attLeave: 1, attMonLate: 5, leak: 1, pId: 3 }), day({ attMonLate: 5, attAftLate: 5, attAftEarly: 2 }), day({ leak: 2 }), day({ attAbsenteeism: 1, leak: 4 })]
  expect(countDays(days)).toEqual({ early: 1, illegal: 1, lose: 1, late: 1, absenteeism: 1, leave: 1 })
})

test('Hours come from complete pairs, halves rounded up', () => {
  // The pairs give 4 and 4.25 hours, and the fifth time has no partner. The sum of 8.25 becomes
  // 8.3.
  expect(hoursWorked(day({
    attTime1: '2023-03-10 08:00:00', attTime2: '2023-03-10 12:00:00', attTime3: '2023-03-10 13:00:00', attTime4: '2023-03-10 17:15:00', attTime5: '2023-03-10 18:00:00',
  }))).toBe(8.3)
})

test('A shift that lacks a time says so, whatever its figures', () => {
  const shift = { label: '', from: '08:00', to: '12:00', late: 0, early: 0 }
  expect([shift, { ...shift, late: 1, early: 1 }, { ...shift, to: '', late: 1 }].map(shiftState)).toEqual(['', '迟到&早退', '缺卡'])
})

test('Clock times may pass midnight once', () => {
  // 00:30 is earlier than 23:30, so the date moves on to 1 April. The empty time stays empty and
  // is skipped in the comparison, and an equal time does not count as going back.
  expect(datedTimes('2023-03-31', ['20:00:00', '23:30:00', '', '00:30:00', '00:30:00'])).toEqual(
    ['2023-03-31 20:00:00', '2023-03-31 23:30:00', '', '2023-04-01 00:30:00', '2023-04-01 00:30:00'])
  // 04:00 passes midnight and 02:00 would have to pass it again, so the times are rejected as a
  // whole.
  expect(datedTimes('2023-03-10', ['20:00:00', '04:00:00', '02:00:00'])).toBeUndefined()
})
