import { computed, shallowReactive } from 'vue'
import type { Product, ProductSpec } from '@/api/records/product'
import { countedLine } from './pickedSpec'

/** Where a typed count goes: 0 its own cell, 1 the whole row, 2 the whole column. */
export type CopyMode = 0 | 1 | 2

/** Without a spec the product isn't made in that colour and size. */
interface GridCell { spec?: ProductSpec; count: number }
interface GridRow { color: string; cells: GridCell[] }

/** Rows of colours and columns of sizes, as the user puts them together. Each may stand there several times. */
export function useSpecGrid(product: Product) {
  const sizes = shallowReactive<string[]>([])
  const mixList = shallowReactive<GridRow[]>([])
  const counted = computed(() => mixList.flatMap(({ cells }) => cells.filter(({ spec, count }) => spec && count > 0)))

  function cellOf(color: string, size: string): GridCell {
    return shallowReactive({ spec: product.specs.find((spec) => spec.color === color && spec.size === size), count: 0 })
  }
  function put(cells: readonly (GridCell | undefined)[], count: number) {
    for (const cell of cells) if (cell?.spec) cell.count = count
  }

  return {
    sizes,
    mixList,
    total: computed(() => counted.value.reduce((sum, { count }) => sum + count, 0)),
    addColor: (color: string) => mixList.push({ color, cells: shallowReactive(sizes.map((size) => cellOf(color, size))) }),
    addSize(size: string) {
      sizes.push(size)
      for (const { color, cells } of mixList) cells.push(cellOf(color, size))
    },
    removeRow: (at: number) => mixList.splice(at, 1),
    removeColumn: (at: number) => [sizes, ...mixList.map(({ cells }) => cells)].forEach((list) => list.splice(at, 1)),
    write(row: number, column: number, count: number, mode: CopyMode) {
      const { cells } = mixList[row]!
      put(mode === 1 ? cells : mode === 2 ? mixList.map((other) => other.cells[column]) : [cells[column]], count)
    },
    writeAll: (count: number) => put(mixList.flatMap(({ cells }) => cells), count),
    lines: () => counted.value.map(({ spec, count }) => countedLine(product, spec!, count)),
  }
}
