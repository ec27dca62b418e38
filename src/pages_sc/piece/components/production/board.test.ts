/*
 * Checks the board of a scanned code as plain data, without a page. The helpers build an answer
 * from triples of planned, made and scrapped units, one for each process of a bundle. From there
 * the tests follow the work of a user: read the board, select steps, set counts, turn them into
 * bookings and read the code again.
 */
import { beforeEach, expect, it } from 'vitest'
import type { ManufactureScanAnswer } from '@/api/records/process'
import { $user } from '@/common'
import { bookingsOf, cap, keepChoices, ofProcess, readBoard, selectAll, selectedOf, setCount, startMode } from './board'

// The limits for exceeding the plan live in the shared `$user`, so they are reset before each
// test.
beforeEach(() => $user.init())

type Units = [maxUnit: number, unit?: number, failUnit?: number]
const step = (process: number, [maxUnit, unit = 0, failUnit = 0]: Units, enable: 0 | 1 = 1) => ({
  process, processName: `P${process}`, maxUnit, unit, failUnit, complete: unit - failUnit >= maxUnit ? 1 : 0, enable, price1: 1, price2: 0, prRemark: '',
} as const)
const code = (bundles: Units[][]): ManufactureScanAnswer => ({
  siid: 1, scanSiid: 1, processes: [step(1, [0]), step(2, [0])],
  data: bundles.map((units, index) => ({
    siid: index + 1, number: '', pack: '', pname: '', pnumber: '', color: '黑', size: index < 2 ? '38' : '39', prids: [1, 2],
    processes: units.map((one, at) => step(at + 1, one)),
  })),
})

// 42 made less 4 scrapped is 38, which leaves 12 of 50. Setting 2 adds whole units, so 2.9 adds 2
// and -3 adds none. Setting 3 adds a percentage: 5% of 50 is 2.5, rounded to 3. With a plan of 8,
// the 5% rounds to 0 and 8 - 38 stays at -30.
it.each([
  [0, 0, 50, 12], [2, 2.9, 50, 14], [2, -3, 50, 12], [3, 5, 50, 15], [3, 5, 8, -30],
])('lets workers exceed the plan as setting %d with %d says', (limit, value, maxUnit, most) => {
  Object.assign($user, { ManufactureCodeLimit: limit, ManufactureCodeLimitValue: value })
  const made = readBoard(code([[[maxUnit, 42, 4]]]), 0).bundles[0]!.steps[0]!
  expect([cap(made, 0), cap(made, 1)]).toEqual([most, 38])
  setCount(made, 999, 0)
  expect(made.count).toBe(Math.max(most, 0))
})

it('says how far each bundle is, and how many units of each size a process has', () => {
  // In the second bundle, 11 good units count as 10 at most, so 10 + 5 of 20 gives 75%. The fourth
  // has 23 of 20, which changes its state but not its 100%.
  const { bundles, processes } = readBoard(code([[[10], [10]], [[10, 12, 1], [10, 5]], [[10, 10], [10, 10]], [[10, 13], [10, 10]]]), 0)
  expect(bundles.map(({ state, progress }) => [state, progress])).toEqual([[0, '0.00%'], [1, '75.00%'], [2, '100.00%'], [3, '100.00%']])
  expect(processes[0]!.sizes).toEqual([['38', 20], ['39', 20]])
})

it('books each process once, with the bundles that have something left', () => {
  // Process 1 lacks 10 and 6 units. Process 2 is complete in both bundles, so `selectAll` skips
  // it.
  const board = readBoard(code([[[10], [10, 10]], [[10, 4], [10, 11]]]), 0)
  selectAll(board.bundles, true, 0)
  expect(bookingsOf(selectedOf(board))).toEqual([{ process: 1, data: [{ siid: 1, unit: 10 }, { siid: 2, unit: 6 }], unit: 16 }])
  startMode(board.bundles, 1)
  expect(selectedOf(board)).toEqual([])
  // In mode 1 the counts offer what was made, 10 and 11, even beyond the plan.
  expect(bookingsOf(ofProcess(board, 2))).toEqual([{ process: 2, data: [{ siid: 1, unit: 10 }, { siid: 2, unit: 11 }], unit: 21 }])
})

it('keeps what was typed when a code is read again, but not where something was booked since', () => {
  const before = readBoard(code([[[10], [10]]]), 0)
  selectAll(before.bundles, true, 0)
  for (const one of before.bundles[0]!.steps) setCount(one, 7, 0)
  for (const [isUnsure, count] of [[false, 3], [true, 0]] as const) {
    // Process 1 has 7 new units, so its typed 7 is dropped. It offers the remaining 3, or 0 if the
    // booking may have been the user's own. Process 2 is unchanged and keeps its choice.
    const now = readBoard(code([[[10, 7], [10]]]), 0)
    keepChoices(now, before, isUnsure)
    expect(now.bundles[0]!.steps.map((one) => [one.isSelected, one.count])).toEqual([[false, count], [true, 7]])
  }
})
