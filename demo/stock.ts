import type { StockFigures } from '../src/api/records/product'
import { splitUnits } from '../src/plain/quantity'
import { books } from './books'
import type { Movement } from './data/movements'
import { now, seeded } from './data/seed'

/** Units of a spec at one position of a warehouse. */
export interface Place { wid: number; pos: string; unit: number }

const places = new Map<string, Place[]>()
const key = (pid: number, spid: number) => `${pid}/${spid}`

export const placesOf = (pid: number, spid: number) => places.get(key(pid, spid)) ?? []
export const stockOf = (pid: number, spid: number, wid?: number) =>
  placesOf(pid, spid).filter((place) => !wid || place.wid === wid).reduce((sum, { unit }) => sum + unit, 0)

/** Puts units down, or takes them away when `unit` is below 0. */
function moveStock(pid: number, spid: number, { wid, pos, unit }: Place) {
  const here = placesOf(pid, spid)
  places.set(key(pid, spid), here)
  const place = here.find((one) => one.wid === wid && one.pos === pos)
  if (place) place.unit += unit
  else here.push({ wid, pos, unit })
}

const random = seeded(53)
for (const { id, specs, unit, warehouse } of books.products.rows) {
  const positions = books.warehouses.find(warehouse)!.directory.flatMap(({ name, detail }) => detail.map((place) => `${name}-${place.name}`))
  for (const spid of specs.length ? specs.map((spec) => spec.id) : [0]) {
    const packs = random.chance(0.12) ? 0 : random.whole(1, 18)
    const loose = random.chance(0.2) ? random.whole(1, 5) : 0
    if (packs) moveStock(id, spid, { wid: Number(warehouse), pos: random.pick(positions), unit: packs * unit + loose })
  }
}

/** Books a movement: the stock changes, and the records tell why. */
export function move(movement: Omit<Movement, 'id' | 'date' | 'kuai'>): Movement {
  moveStock(movement.pid, movement.spid, movement)
  return books.movements.add({ ...movement, date: now(), kuai: 0 })
}
export function undo({ id, ...movement }: Movement) {
  moveStock(movement.pid, movement.spid, { ...movement, unit: -movement.unit })
  books.movements.remove(String(id))
}

/** Why goods can't leave a warehouse, or nothing when they can. */
export function shortage(pid: number, spid: number, wid: number, unit: number): string | undefined {
  const { name, negative } = books.warehouses.find(wid) ?? { name: '', negative: 0 }
  const stock = stockOf(pid, spid, wid)
  return negative || stock >= unit ? undefined : `${name}库存不足，当前库存${stock}`
}

/** The figures of one spec, or of a product as the sum of its specs. */
export function figures(stock: number, awaiting: number, unsent: number, perPack: number): StockFigures {
  const [here, out, open] = [stock, awaiting, unsent].map((units) => splitUnits(units, perPack)) as [Split, Split, Split]
  return {
    stock, stockAmount: here.packs, stockParts: here.loose,
    needStockOutUnit: awaiting, needStockOutAmount: out.packs, needStockOutParts: out.loose,
    notSendUnit: unsent, notSendAmount: open.packs, notSendParts: open.loose,
  }
}
type Split = ReturnType<typeof splitUnits>
