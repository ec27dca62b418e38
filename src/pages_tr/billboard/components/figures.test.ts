/*
 * Checks how small shares are gathered into one slice, for the warehouses and for a ring chart
 * with many entries.
 */
import { expect, test } from 'vitest'
import { ring } from '@/flows/boards/boardCharts'
import { warehouseSlices } from './figures'

// In the second case the total is 201. The fifth and sixth warehouse have under 1 % each and
// become one slice of 2, while `w0` stays because it is among the first four.
test.each([
  ['a share of 4 % stands alone', [60, 20, 10, 6, 4], 'w0 60, w1 20, w2 10, w3 6, w4 4'],
  ['the first four always do, small ones come together', [1, 194, 2, 2, 1, 1], 'w1 194, w2 2, w3 2, w0 1, 其他 2'],
  ['empty and overdrawn ones are left out', [5, 0, -20], 'w0 5'],
  ['nothing in stock', [0], ''],
])('warehouses by their share: %s', (_name, units, slices) => {
  const found = warehouseSlices(units.map((sumUnit, at) => ({ wname: `w${at}`, sumUnit })))
  expect(found.map(({ name, value }) => `${name} ${value}`).join(', ')).toBe(slices)
})

test('a ring of many shows the largest, and the sum of the others', () => {
  const { categories, series } = ring(Array.from({ length: 600 }, (_, at) => ({ name: `w${at}`, value: at + 0.1 })))
  expect([categories.length, categories[0], series[0]!.data[0]]).toEqual([27, 'w599', 599.1])
  // The others are `w0` to `w573`: 573 × 574 / 2 + 574 × 0.1 = 164508.4.
  expect([categories.at(-1), series[0]!.data.at(-1)]).toEqual(['其他', 164508.4])
})
