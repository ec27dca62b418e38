/*
 * Checks the week, month, season and year around fixed days.
 */
import { expect, test } from 'vitest'
import { daysOf } from './areas'

test.each([
  [2, '2024-06-16', '2024-06-10', '2024-06-16'],
  [3, '2024-02-10', '2024-02-01', '2024-02-29'],
  [4, '2024-05-15', '2024-04-01', '2024-06-30'],
  [4, '2024-12-31', '2024-10-01', '2024-12-31'],
  [5, '2024-12-31', '2024-01-01', '2024-12-31'],
] as const)('the days of period %i on %s', (type, today, start, end) => {
  // Noon without a zone is local time. A bare date would be read as UTC and could become the day
  // before.
  expect(daysOf({ type }, new Date(`${today}T12:00:00`))).toEqual({ start, end })
})
