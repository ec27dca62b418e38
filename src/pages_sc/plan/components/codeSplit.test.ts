/*
 * Checks how a plan line is split into codes and how bundles are placed on plates. `line` passes
 * its figures through `adjusted` for all units, so count and remainder are derived and not set by
 * hand. `split` then writes the codes as copies x units, which keeps the expected values short.
 */
import { expect, it } from 'vitest'
import { adjusted, platesOf, splitIntoCodes, unitsToCode, type SplitLine } from './codeSplit'

const line = (realUnit: number, punit = 10): SplitLine => adjusted({
  pid: 1, spid: 2, pname: '', pnumber: '', color: '黑', size: '40', basePack: '双', punit, notGeneratedUnit: realUnit, cancelUnit: 0, realUnit, count: 0, remainder: 0,
}, true)
const split = (of: SplitLine, joined: number, isAll = true, withRemainder = true) =>
  splitIntoCodes(of, { isAll, joined, withRemainder }).map(({ unit, copies }) => `${copies}x${unit}`).join(' ')

// 105 units give 10 full codes and a rest of 5: with `joined` 5 the last code grows to 15, with 4
// the rest gets its own. For 7 units no code is full, so the rest fills an empty placeholder or,
// if too large to join, the placeholder is filtered out.
it.each([
  [105, 5, '9x10 1x15'],
  [105, 4, '9x10 1x10 1x5'],
  [7, 9, '1x7'],
  [7, 0, '1x7'],
  [20, 5, '1x10 1x10'],
  [12, 5, '1x12'],
  [0, 5, ''],
])('codes all of %i units at 10 a code, with up to %i more on the last one', (units, joined, codes) => {
  expect(split(line(units), joined)).toBe(codes)
})

it('codes as many as were typed, with a code for the rest or without', () => {
  const typed = adjusted(line(105), false, { count: 8 })
  expect(typed.remainder).toBe(25)
  expect([split(typed, 5, false), split(typed, 5, false, false)]).toEqual(['7x10 1x10 1x25', '7x10 1x10'])
  const lowered = adjusted(typed, false, { remainder: 20 })
  // The rest is 105 - 8 x 10 = 25, which caps the typed 99.
  expect([split(lowered, 5, false), adjusted(typed, false, { remainder: 99 }).remainder]).toEqual(['7x10 1x10 1x20', 25])
  // 11 codes would need 110 units, so both values are worked out anew from 105.
  expect(adjusted(typed, false, { count: 11 })).toMatchObject({ count: 10, remainder: 5 })
  expect(adjusted(typed, false, { punit: 0 })).toMatchObject({ punit: 1, count: 8, remainder: 97 })
})

it('leaves out what was scrapped, unless nothing would be left', () => {
  const item = (cancelUnit: number) => ({ ...line(30), cancelUnit })
  // 30 - 10 leaves 20, but 30 - 30 leaves nothing and falls back to 30.
  expect([unitsToCode(item(10), true), unitsToCode(item(10), false), unitsToCode(item(30), true)]).toEqual([20, 30, 30])
})

it('numbers the bundles of each product\'s plate, by colour and size', () => {
  const bundle = (pid: number, spid: number, color: string, size: string) => ({ pid, spid, color, size, punit: 12 })
  const plates = platesOf([bundle(1, 1, '黑', '39'), bundle(2, 9, '红', '36'), bundle(1, 2, '黑', '40'), bundle(1, 3, '棕', '39')], '扎')
  // Bundle numbers restart for each product, and rows and columns follow the first appearance of a
  // colour or size.
  expect(plates.map(({ pid, data }) => [pid, ...data.map(({ sid, pack, row, col }) => `${sid}:${pack}@${row},${col}`)])).toEqual([
    [1, '1:1扎@0,0', '2:2扎@0,1', '3:3扎@1,0'], [2, '9:1扎@0,0'],
  ])
})
