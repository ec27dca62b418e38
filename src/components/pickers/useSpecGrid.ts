import { computed, shallowReactive } from 'vue'
import type { ProductSpec } from '@/api/records/product'

/** Where a typed count is written: 0 only its own cell, 1 the whole row, 2 the whole column. */
export type CopyMode = 0 | 1 | 2

/** A cell has no spec if the product is not made in that colour and size. */
export interface GridCell { spec?: ProductSpec; count: number }
export interface GridRow { color: string; cells: GridCell[] }

/**
 * A grid with rows of colours and columns of sizes, which the user puts together. Each colour and size may appear several times.
 */
export function useSpecGrid(specs: () => readonly ProductSpec[]) {
  const sizes = shallowReactive<string[]>([])
  const mixList = shallowReactive<GridRow[]>([])
  const counted = computed(() => mixList.flatMap(({ cells }) => cells.filter(({ spec, count }) => spec && count > 0)))

  const specOf = (color: string, size: string) => specs().find((spec) => spec.color === color && spec.size === size)
  function cellOf(color: string, size: string, count = 0): GridCell {
    const spec = specOf(color, size)
    return shallowReactive({ spec, count: spec ? count : 0 })
  }
  function put(cells: readonly (GridCell | undefined)[], count: number) {
    for (const cell of cells) if (cell?.spec) cell.count = count
  }
  /** `counts` are in the order of the sizes. */
  const addColor = (color: string, counts: readonly number[] = []) =>
    mixList.push({ color, cells: shallowReactive(sizes.map((size, column) => cellOf(color, size, counts[column]))) })

  return {
    sizes,
    mixList,
    counted,
    total: computed(() => counted.value.reduce((sum, { count }) => sum + count, 0)),
    addColor: (color: string) => addColor(color),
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
    /** Starts again, with an empty grid or with earlier contents. */
    fill(columns: readonly string[] = [], rows: readonly { color: string; counts: number[] }[] = []) {
      sizes.splice(0, Infinity, ...columns)
      mixList.length = 0
      for (const { color, counts } of rows) addColor(color, counts)
    },
    /** Looks up the specs again, after the product got new colours or sizes. */
    findSpecs() {
      for (const { color, cells } of mixList) cells.forEach((cell, column) => { cell.spec = specOf(color, sizes[column]!) })
    },
  }
}
export type SpecGrid = ReturnType<typeof useSpecGrid>
