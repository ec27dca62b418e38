/*
 * Pins the text for each unit mode, such as 5 units without a pack, which read "5双" in mode 1.
 */
import { expect, test } from 'vitest'
import { $user } from '@/common'
import { packsAndTotal } from './packsAndTotal'

test.each([
  [0, 3, 41, '3件 共41双'], [1, 3, 41, '3件'], [1, 0, 5, '5双'], [1, 0, 0, '0件'], [2, 3, 41, '41双'],
] as const)('in unit mode %i, %i packs and %i units in all read "%s"', (mode, packs, units, text) => {
  $user.buyType = mode
  expect(packsAndTotal(packs, units)).toBe(text)
})
