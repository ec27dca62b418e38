/*
 * Checks the grid of colours and sizes through one small product: counts are written, copied and
 * removed, and the text form of the cells is compared, where "--" marks a cell without a spec.
 */
import { expect, it } from 'vitest'
import type { ProductSpec } from '@/api/records/product'
import { useSpecGrid } from './useSpecGrid'

const spec = (id: number, color: string, size: string) => ({ id, color, size }) as ProductSpec
/**
 * Blue is missing in size 39, so that grid has one cell that must refuse counts.
 */
const specs = [spec(1, '红', '38'), spec(2, '红', '39'), spec(3, '蓝', '38')]

function redAndBlue() {
  const grid = useSpecGrid(() => specs)
  grid.addSize('38')
  grid.addColor('红')
  grid.addColor('蓝')
  grid.addSize('39')
  return { grid, counts: () => grid.mixList.map(({ cells }) => cells.map((cell) => (cell.spec ? cell.count : '--')).join(' ')) }
}

it.each([
  [0, ['5 0', '0 --']],
  [1, ['5 5', '0 --']],
  [2, ['5 0', '5 --']],
] as const)('copies a count in mode %i', (mode, expected) => {
  const { grid, counts } = redAndBlue()
  grid.write(0, 0, 5, mode)
  expect(counts()).toEqual(expected)
})

it('hands over a line for every counted cell, also of a colour that stands there twice', () => {
  const { grid, counts } = redAndBlue()
  grid.addColor('红')
  grid.writeAll(2)
  // The negative count stays in its cell but is left out of the total: four cells of 2 make 8.
  grid.write(1, 0, -3, 0)
  expect(counts()).toEqual(['2 2', '-3 --', '2 2'])
  expect(grid.total.value).toBe(8)
  grid.removeColumn(0)
  grid.removeRow(1)
  expect(counts()).toEqual(['2', '2'])
  expect(grid.counted.value.map((cell) => cell.spec!.id)).toEqual([2, 2])
})
