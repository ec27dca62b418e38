/*
 * Checks the range wheel and the moment wheel through their public state: result, columns and
 * positions. `turn` makes a move from the positions of the current wheel, and since a move returns
 * a new wheel, turns are chained by passing each result on.
 */
import { describe, expect, test, vi } from 'vitest'
import { momentWheel } from './momentWheel'
import { rangeWheel } from './rangeWheel'
import type { DateWheel, WheelSettings } from './wheel'

const settings: WheelSettings = { fields: 'day', startYear: 2012, endYear: 2050 }

/** Turns one column to an entry, as a thumb does. */
function turn(wheel: DateWheel, column: number, entry: string): DateWheel {
  // `indexOf` gives -1 for an entry that the column lacks, and the wheel then takes the last
  // entry. A mistyped entry in a case therefore moves the wheel instead of failing here.
  return wheel.move(wheel.positions.map((position, index) => index === column ? wheel.columns[index]!.entries.indexOf(entry) : position))
}

describe('a range of days', () => {
  // Columns 0 to 2 are the start, 3 is the dash and 4 to 6 are the end. In the case outside the
  // columns, 1999 becomes 2012, and since February 2012 has 29 days, day 31 becomes the first
  // entry, "01".
  test.each<[name: string, preset: string, moves: [column: number, entry: string][], result: string]>([
    ['a shorter month', '2020-01-31~2020-03-15', [[1, '02']], '2020-02-29~2020-03-15'],
    ['the start passes the end', '2020-03-10~2020-03-20', [[2, '25']], '2020-03-25~2020-03-25'],
    ['the start year passes the end', '2020-03-10~2020-03-20', [[0, '2021']], '2021-03-10~2021-03-10'],
    ['a later end year', '2020-04-10~2021-02-15', [[4, '2022']], '2020-04-10~2022-01-01'],
    ['the end year back to that of the start', '2020-04-10~2021-02-15', [[4, '2022'], [4, '2020']], '2020-04-10~2020-04-10'],
    ['the end month back to that of the start', '2020-04-10~2020-06-20', [[5, '04']], '2020-04-10~2020-04-10'],
    ['a later end month', '2020-04-10~2020-06-20', [[5, '07']], '2020-04-10~2020-07-01'],
    ['the end day', '2020-04-10~2020-04-20', [[6, '30']], '2020-04-10~2020-04-30'],
    ['a preset outside the columns', '1999-02-31~2060-08-01', [], '2012-02-01~2012-08-01'],
    ['an end before the start', '2020-05-10~2020-03-20', [], '2020-05-10~2020-05-20'],
  ])('%s', (_name, preset, moves, result) => {
    // Each turn starts from the wheel before it. With two moves, the end first becomes 2022-01-01,
    // then 2020-01-01, which lies before the start and so gives way to 2020-04-10.
    const wheel = moves.reduce((turned, [column, entry]) => turn(turned, column, entry), rangeWheel(settings, preset.split('~')))
    expect(wheel.result.result).toBe(result)
    expect(wheel.result.value).toEqual(result.split('~'))
    // A position of -1 would mean that a part of the result is not among the entries of its
    // column.
    expect(wheel.positions).not.toContain(-1)
  })

  test('the end offers nothing before the start', () => {
    const { columns } = rangeWheel(settings, ['2020-04-10', '2020-04-10'])
    // Skips the three start columns and the dash. The day column ends at 30 because April does.
    expect(columns.slice(4).map(({ entries }) => [entries[0], entries.at(-1)])).toEqual([['2020', '2050'], ['04', '12'], ['10', '30']])
  })

  test('months', () => {
    const wheel = rangeWheel({ ...settings, fields: 'month' }, ['2019-11', '2020-02'])
    // Two columns for each month and the dash between them, so the month of the end is column 4
    // here, not 5.
    expect(wheel.columns).toHaveLength(5)
    expect(wheel.result).toEqual({
      result: '2019-11-01~2020-02-01', value: ['2019-11-01', '2020-02-01'],
      obj: { fyear: '2019', fmonth: '11', fday: '01', tyear: '2020', tmonth: '02', tday: '01' },
    })
    expect(turn(wheel, 4, '06').result.result).toBe('2019-11-01~2020-06-01')
  })

  test('opens at today without a preset, with a warning when it is unreadable', () => {
    // Months count from 0, so 2 is March. The clock must be set before a wheel is made, since the
    // wheel reads the current day then.
    vi.useFakeTimers({ now: new Date(2026, 2, 5) })
    const warn = vi.spyOn(console, 'warn').mockReturnValue()
    expect(rangeWheel(settings, '').result.result).toBe('2026-03-05~2026-03-05')
    expect(warn).not.toHaveBeenCalled()
    // Two entries pass the check for length, but neither has the form of a day, so this preset
    // warns while the empty text above does not.
    expect(rangeWheel(settings, ['5.3.2026', '']).result.result).toBe('2026-03-05~2026-03-05')
    expect(warn).toHaveBeenCalledOnce()
    vi.useRealTimers()
  })
})

test.each<[fields: WheelSettings['fields'], preset: string, result: string, columns: number]>([
  ['year', '2026-03-05', '2026', 1],
  ['month', '2026-03', '2026-03', 2],
  ['day', '2026-03-05 09:04:07', '2026-03-05', 3],
  ['minute', '2026-03-05 09:04:07', '2026-03-05 09:04', 5],
  ['second', '2026-03-05 09:04:07', '2026-03-05 09:04:07', 6],
  ['second', '2026-03-05', '2026-03-05 00:00:00', 6],
])('a moment to the %s from "%s"', (fields, preset, result, columns) => {
  const wheel = momentWheel({ ...settings, fields }, preset)
  expect(wheel.result).toMatchObject({ result, value: result })
  expect(Object.keys(wheel.result.obj)).toHaveLength(columns)
  // The parts must also come in the order of the columns, from the year down.
  expect(Object.values(wheel.result.obj)).toEqual(result.split(/\D/))
})

test('a moment moved to a shorter month takes its last day and keeps its time', () => {
  const wheel = momentWheel({ ...settings, fields: 'minute' }, '2026-01-31 09:04')
  // 2026 is not a leap year, so day 31 becomes 28.
  expect(turn(wheel, 1, '02').result.result).toBe('2026-02-28 09:04')
})
