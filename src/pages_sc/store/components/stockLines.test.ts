/*
 * Checks which lines can be booked, how a picked count becomes units, and how movements are put
 * into words. Lines are built from one picked spec in packs of 12, with changes for each case.
 */
import { beforeEach, expect, it } from 'vitest'
import type { StockRecord } from '@/api/records/stock'
import { $user } from '@/common'
import { movedLines } from './movedGoods'
import { bookable, ownWarehouse, stockLine, unitsOf, type StockLine } from './stockLines'

// `$user` is shared, so the unit mode is set before each test.
beforeEach(() => { $user.buyType = 0 })

const picked = { id: 1, spid: 2, name: '单鞋', number: 'A1', color: '黑', size: '39', img: [], punit: 12, packing: '件', basePack: '双', price: 9, wid: 7, count: 1 }
/**
 * Warehouse 7 has 20 units and may not go below zero; warehouse 8 is empty but may.
 */
const line = (change: Partial<StockLine>): StockLine =>
  ({ ...stockLine(picked, 0), stocks: [{ id: 7, name: '主仓', negative: 0, stock: 20 }, { id: 8, name: '副仓', negative: 1, stock: 0 }], ...change })

it('books out what lies there, all lines of a spec together, and nothing without units or a warehouse', () => {
  const lines = [line({}), line({}), line({ count: 0, num: 8 }), line({ wid: 8 }), line({ count: 0 }), line({ stocks: [] })]
  expect(bookable(lines, ownWarehouse, true).map((one) => lines.indexOf(one))).toEqual([0, 2, 3])
  expect(bookable(lines, ownWarehouse, false).map((one) => lines.indexOf(one))).toEqual([0, 1, 2, 3])
})

// In mode 2 the picked 5 are units. In the others they are packs: 5 × 12 = 60.
it.each([[0, 60], [1, 60], [2, 5]])('takes a picked count as it was meant in unit mode %i', (mode, units) => {
  expect(unitsOf(stockLine({ ...picked, count: 5 }, mode))).toBe(units)
})

it('tells what left, and what a stock count found, without their signs', () => {
  const record = { price: 10.5, in: 0, out: 0, srAmount: -2, srParts: -3, srunit: -27, oper: '其他出库' } as StockRecord
  // The value comes from the total units: 27 × 10.5 = 283.5.
  expect(movedLines({ ...record, out: -27 }, true)).toEqual([['出库', '2件3双,共27双'], ['出库总价', '￥283.5']])
  expect(movedLines({ ...record, oper: '盘亏' }, false)).toEqual([['盘亏', '2件3双,共27双']])
  // A scanned box is told by its `srState` fields, so the 27 units in the other fields do not
  // appear.
  expect(movedLines({ ...record, oper: '扫码出库', srStateAmount: -1, srStateParts: 0, srstateunit: -12 }, false)).toEqual([['直接出库', '1件,共12双']])
  expect(movedLines(record, true)).toEqual([['其他出库', '-']])
})
