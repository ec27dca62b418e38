import type { Goods, Packing, StockBookingLine } from '@/api/records/product'
import type { SpecStock } from '@/api/records/stock'
import type { PickedSpecLine } from '@/components/pickers/pickedSpec'
import { totalUnits, type Count } from '@/plain/quantity'
import { sameId } from '@/plain/records'

/** Goods that are booked by hand. */
export interface StockLine extends Count {
  key: number
  pid: number
  spid: number
  goods: Goods & Packing & { img: string[] }
  price: number
  remark: string
  /** The stock in each warehouse. */
  stocks: SpecStock[]
  /** The id of the line's warehouse. Until the user has chosen one, the first warehouse counts. */
  wid: number | ''
}

let lastKey = 0
export const nextKey = () => ++lastKey

/** Returns a line for picked goods. Users who count in units have picked units, all others packs. */
export function stockLine({ id, spid, name, number, color, size, img, punit, packing, basePack, price, wid, count }: PickedSpecLine, mode: number): StockLine {
  return {
    key: nextKey(), pid: id, spid, goods: { pname: name, pnumber: number, color, size, img, punit, packing, basePack }, price, remark: '', stocks: [], wid,
    ...(mode === 2 ? { count: 0, num: count } : { count, num: 0 }),
  }
}

export const unitsOf = ({ count, num, goods }: StockLine) => totalUnits(count, num, goods.punit)
export const ownWarehouse = ({ stocks, wid }: StockLine) => stocks.find(({ id }) => sameId(id, wid)) ?? stocks[0]

/**
 * Returns the lines that can be booked. They have units and a warehouse. If goods leave, the stock must suffice for all lines
 * together, unless the warehouse may go below zero.
 */
export function bookable(lines: readonly StockLine[], warehouseOf: (line: StockLine) => SpecStock | undefined, isOut: boolean): StockLine[] {
  const taken = new Map<string, number>()
  return lines.filter((line) => {
    const warehouse = warehouseOf(line)
    if (!warehouse || !unitsOf(line)) return false
    const place = [line.pid, line.spid, warehouse.id].join()
    const units = (taken.get(place) ?? 0) + unitsOf(line)
    if (isOut && warehouse.negative !== 1 && units > warehouse.stock) return false
    taken.set(place, units)
    return true
  })
}

export const bookingLine = (line: StockLine): StockBookingLine =>
  ({ pid: line.pid, spid: line.spid, wid: ownWarehouse(line)!.id, remark: line.remark, amount: unitsOf(line) })
