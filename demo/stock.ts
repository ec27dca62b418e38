import type { StockFigures } from '../src/api/records/product'
import { splitUnits } from '../src/composables/quantity'
import { company } from './company'
import { seeded } from './data/seed'

/** Units of a spec at one position of a warehouse. */
export interface Place { wid: number; pos: string; unit: number }

const places = new Map<string, Place[]>()
const key = (pid: number, spid: number) => `${pid}/${spid}`

export const placesOf = (pid: number, spid: number) => places.get(key(pid, spid)) ?? []
export const stockOf = (pid: number, spid: number, wid?: number) =>
  placesOf(pid, spid).filter((place) => !wid || place.wid === wid).reduce((sum, { unit }) => sum + unit, 0)

/** Puts units down, or takes them away when `unit` is below 0. */
export function moveStock(pid: number, spid: number, { wid, pos, unit }: Place) {
  const here = placesOf(pid, spid)
  places.set(key(pid, spid), here)
  const place = here.find((one) => one.wid === wid && one.pos === pos)
  if (place) place.unit += unit
  else here.push({ wid, pos, unit })
}

const random = seeded(53)
for (const { id, specs, unit, warehouse } of company.products.rows) {
  const positions = company.warehouses.find(warehouse)!.directory.flatMap(({ name, detail }) => detail.map((place) => `${name}-${place.name}`))
  for (const spid of specs.length ? specs.map((spec) => spec.id) : [0]) {
    const packs = random.chance(0.12) ? 0 : random.whole(1, 18)
    if (packs) moveStock(id, spid, { wid: Number(warehouse), pos: random.pick(positions), unit: packs * unit + (random.chance(0.2) ? random.whole(1, 5) : 0) })
  }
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
