/*
 * Checks at which place of a monthly history `setFrom` puts a new commission, and when it leaves
 * the history as it is.
 */
import { expect, it } from 'vitest'
import { setFrom } from './draft'

const entry = (year: number, month: number, saleRate: number | '') => ({ month, year, saleRate })
const history = [entry(2025, 1, 1), entry(2025, 6, 2)]

it.each([
  ['between two months', '2025-03', 3, [history[0], entry(2025, 3, 3), history[1]]],
  ['before all', '2024-12', 3, [entry(2024, 12, 3), ...history]],
  ['in a month that has one', '2025-06', 3, [history[0], entry(2025, 6, 3)]],
  ['from a new latest month on', '2025-10', 3, [...history, entry(2025, 10, 3)]],
  ['from a new latest month on, as it was', '2025-10', 2, history],
  ['nothing, between two months', '2025-03', '', history],
  ['nothing any more', '2025-10', '', [...history, entry(2025, 10, '')]],
] as const)('sets a commission %s', (_where, from, saleRate, expected) => {
  // An empty rate counts as none: before June it adds nothing, but after June it ends the rate of
  // 2 and needs an entry.
  expect(setFrom<{ saleRate: number | '' }>(history, from, { saleRate }, !saleRate)).toEqual(expected)
})
