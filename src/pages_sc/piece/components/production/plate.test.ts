/*
 * Checks the order of colours and sizes, and a stored plate on its way into the grid, to numbered
 * bundles and back.
 */
import { expect, it } from 'vitest'
import type { ProductSpec } from '@/api/records/product'
import { useSpecGrid } from '@/components/pickers/useSpecGrid'
import { bundlesOf, fillPlate, sortColors, sortSizes, storedPlate } from './plate'

const spec = (id: number, color: string, size: string) => ({ id, color, size }) as ProductSpec

it('sorts colours by name and number, sizes in the order of the company', () => {
  expect(sortColors(['红-10', '黑', '红-2'])).toEqual(['红-2', '红-10', '黑'])
  // The preset gives the order of letters: none, S, M, XL. F is unknown and comes first, and XL
  // without digits counts as 0, before 2XL.
  expect(sortSizes(['XL', '2XL', 'S', 'F', '36', '35'], ['35', '36', 'S', 'M', '2XL'])).toEqual(['F', '35', '36', 'S', 'XL', '2XL'])
})

it('opens a plate as it was stored, without the specs that are gone, and numbers its bundles either way', () => {
  // There is no spec for 黑 in 39, although the stored plate has 8 of them.
  const grid = useSpecGrid(() => [spec(1, '红', '38'), spec(2, '红', '39'), spec(3, '黑', '38')])
  const stored = [
    { label: '规格', size: [{ label: '38', count: 0 }, { label: '39', count: 0 }] },
    { label: '红', size: [{ label: '38', count: 5 }, { label: '39', count: 6 }] },
    { label: '黑', size: [{ label: '38', count: 7 }, { label: '39', count: 8 }] },
  ]
  fillPlate(grid, stored)
  expect(bundlesOf(grid, false, '扎').map(({ sid, punit, pack }) => [sid, punit, pack])).toEqual([[1, 5, '1扎'], [2, 6, '2扎'], [3, 7, '3扎']])
  // By size, both colours of 38 come before 39, and the numbers follow that order.
  expect(bundlesOf(grid, true, '扎').map(({ row, col, pack }) => [row, col, pack])).toEqual([[0, 0, '1扎'], [1, 0, '2扎'], [0, 1, '3扎']])
  // The 8 without a spec are not kept, so the plate is stored with 0 there.
  stored[2]!.size[1]!.count = 0
  expect(storedPlate(grid, '规格')).toEqual(stored)
})
