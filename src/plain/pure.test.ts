/*
 * Pins the arithmetic and text rules of the plain helpers: counting packs and units, rounding
 * money, turning presets into days, reading label codes and ignoring double taps. Cases that
 * depend on the current day pass a fixed one. Only the row deletion has memory, since the time of
 * the last tap outlives each call, so its taps must run in order.
 */
import { describe, expect, it } from 'vitest'
import { labelCode } from './labelCode'
import { moneyText, round, sum } from './money'
import { presetRange } from './periods'
import { countOf, highestOf, quantityText, recount, splitUnits, totalUnits, type CountField } from './quantity'
import { removeRow } from './records'

describe('quantities', () => {
  const words = { pack: '件', unit: '双', sumTo: '共' }
  // -25 in packs of 12 is cut towards 0, to -2 and -1. A pack size of 0 counts as 1, so 7 units
  // are 7 packs.
  it.each([
    [41, 12, '3件5双,共41双', '3件', '41双'],
    [-25, 12, '-2件-1双,共-25双', '-2件', '-25双'],
    [24, 12, '2件,共24双', '2件', '24双'],
    [7, 0, '7件,共7双', '7件', '7双'],
    [0, 12, '0件,共0双', '0件', '0双'],
    [2, 12, '0件2双,共2双', '2双', '2双'],
  ])('%d units in packs of %d', (total, perPack, ...texts) => {
    expect([0, 1, 2].map((mode) => quantityText(splitUnits(total, perPack), mode, words))).toEqual(texts)
  })
  // Typing 15 loose units beside 2 packs makes 39 units, or 3 packs and 3. A bound of 30 leaves 2
  // packs and 6.
  it.each<[name: string, mode: number, now: [number, number], field: CountField, value: number, most: number, packs: number, loose: number]>([
    ['loose units fill packs', 0, [2, 0], 'num', 15, 60, 3, 3],
    ['no more than is wanted', 0, [2, 0], 'num', 15, 30, 2, 6],
    ['a further pack takes the loose units along', 0, [2, 5], 'count', 3, 30, 2, 6],
    ['nothing below zero', 0, [0, 0], 'count', -1, 30, 0, 0],
    ['hidden packs add nothing', 2, [2, 0], 'num', 30, 60, 0, 30],
    ['without a bound', 1, [0, 3], 'count', 9, Infinity, 9, 3],
  ])('%s', (_name, mode, [count, num], field, value, most, packs, loose) => {
    expect(recount({ count, num }, field, value, mode, { perPack: 12, most })).toEqual({ count: packs, num: loose })
  })
  it('keeps loose units beside more packs than are wanted, where those are allowed', () => {
    expect(recount({ count: 0, num: 5 }, 'count', 3, 0, { perPack: 12, most: 30, isFree: true })).toEqual({ count: 3, num: 5 })
  })
  it('says how much can be typed', () => {
    const now = countOf(25, 0, 12)
    // 25 units are 2 packs and 1 loose. Beside 24 packed units 30 leave room for 6, and 20 leave
    // -4, which is raised to 0.
    expect([highestOf(30, now, 'count', 0, 12), highestOf(30, now, 'num', 0, 12), highestOf(30, now, 'num', 2, 12), highestOf(20, now, 'num', 0, 12)]).toEqual([2, 6, 30, 0])
  })
  it('adds weights without binary crumbs', () => expect(totalUnits(0.1, 0.2)).toBe(0.3))
})

describe('money', () => {
  // 1.005 * 100 is slightly below 100.5 in binary, so these halves fail if `round` multiplies
  // instead of shifting the text's exponent.
  it.each([[1.005, 1.01], [2.675, 2.68], [-1.005, -1.01], ['0.1', 0.1], [null, 0], [1e-7, 0], [8.345, 8.35]])('%s rounds to %d', (amount, rounded) => {
    expect(round(amount)).toBe(rounded)
  })
  it('sums what people see', () => {
    expect(sum([0.1, 0.2, '0.3', undefined])).toBe(0.6)
    expect(moneyText(12.5)).toBe('12.50')
  })
})

it.each([
  [0, '2024-05-10', '2024-05-10'],
  ['month', '2024-05-01', '2024-05-31'],
  [1, '2024-05-01', '2024-05-31'],
  [3, '2024-03-01', '2024-05-31'],
  [12, '2024-01-01', '2024-12-31'],
  [-12, '2023-05-10', '2024-05-10'],
  ['2024-02-01~2024-02-05', '2024-02-01', '2024-02-05'],
])('the preset %s opens a list with %s to %s', (preset, start, end) => {
  expect(presetRange(preset, new Date(2024, 4, 10))).toEqual({ start, end })
})
it('a year back from a leap day is the day after February, and half a range none', () => {
  // 29 February 2023 does not exist, and `Date` rolls it over to 1 March.
  expect(presetRange(-12, new Date(2024, 1, 29))?.start).toBe('2023-03-01')
  expect(presetRange('~')).toBeUndefined()
})

it('finds the code on a label', () => {
  expect(['S1', 'K1,S1', 'K1,S1,2'].map(labelCode)).toEqual(['S1', 'S1', undefined])
})

it('deletes one row for a double tap, though phones count each touch as the first', () => {
  const rows = ['A', 'B', 'C', 'D']
  // The tap at 1130 comes 130 ms after the first and is ignored. The one at 1600 comes 470 ms
  // after that and deletes B.
  for (const timeStamp of [1000, 1130, 1600]) removeRow(rows, 0, { detail: 1, timeStamp } as MouseEvent)
  expect(rows).toEqual(['C', 'D'])
})
