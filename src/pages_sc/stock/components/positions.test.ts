/*
 * Checks how areas and their positions are made from two series, including unfilled series and the
 * limit on their number.
 */
import { expect, it } from 'vitest'
import { areasOf, isTooLong, series } from './positions'

it('makes areas with positions of their own, and nothing of a series that is not filled in', () => {
  const areas = { prefix: 'A', start: 1, count: 2 }
  const positions = { prefix: 'S', start: 8, count: 3 }
  const made = areasOf(areas, positions)
  expect(made.map(({ name, detail }) => [name, ...detail.map((position) => position.name)].join(' '))).toEqual(['A1 S8 S9 S10', 'A2 S8 S9 S10'])
  // If the areas shared one array, removing a position from the first would leave the second with
  // two.
  made[0]!.detail.pop()
  expect(made[1]!.detail).toHaveLength(3)
  expect(areasOf(areas, series()).map(({ detail }) => detail)).toEqual([[], []])
  expect(areasOf({ ...areas, start: '' }, positions)).toEqual([])
  // 2 × 50,000 is exactly the limit of 100,000 and passes; 2 × 50,001 is 100,002 and does not.
  expect([isTooLong(areas, { ...positions, count: 50_000 }), isTooLong(areas, { ...positions, count: 50_001 })]).toEqual([false, true])
})
