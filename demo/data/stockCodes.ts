import type { StockCode } from '../../src/api/records/stock'
import { products } from './products'
import { numbered, seeded, timeAgo } from './seed'

/** A packed box; what its label says of the goods is looked up. */
export type Box = Pick<
  StockCode, 'id' | 'number' | 'code' | 'state' | 'pid' | 'unit' | 'pos' | 'onumber' | 'mnumber' | 'snumber' | 'cid' | 'cdate' | 'remark'
> & { spid: number; wid: number }

const random = seeded(97)
const stocked = products.filter(({ valid, specs }) => valid & 2 && specs.length)

/** The first ten wait to be stocked in, the next five are in stock, the next two have left; the rest is mixed. */
const stateOf = (id: number): Box['state'] => (id <= 10 ? 0 : id <= 15 ? 1 : id <= 17 ? 2 : random.pick([0, 1, 1, 2]))

export const boxes: Box[] = Array.from({ length: 140 }, (_, index) => {
  const id = index + 1
  const { id: pid, specs, warehouse } = random.pick(stocked)
  const state = stateOf(id)
  return {
    id, number: numbered('K', id, 5), code: numbered('S', id, 5), state, pid, spid: random.pick(specs).id, unit: 12,
    wid: state === 1 ? Number(warehouse) : 0,
    pos: state === 1 ? `A区-0${1 + (id % 8)}` : '', onumber: '', mnumber: '', snumber: String(250800 - (id % 30)), cid: id === 5 ? 501 : 0,
    cdate: timeAgo(Math.floor(id / 5), 10, id % 60), remark: '',
  }
})
