import type { StockFigures } from '../src/api/records/product'
import { splitUnits } from '../src/plain/quantity'
import { books } from './books'
import { now } from './clock'
import type { Movement } from './data/movements'
import type { Box } from './data/stockCodes'
import { numbered } from './data/seed'
import { goodsOf } from './goods'
import { grouped, sumOf, sums } from './lists'
import { warehouseName } from './names'
import { refuse } from './server'

const ofSpec = books.movements.index(({ pid, spid }) => `${pid}/${spid}`)
const ofBox = books.movements.index(({ siid }) => siid)
const boxesOf = books.boxes.index(({ pid, spid }) => `${pid}/${spid}`)
const units = ({ unit }: Movement) => unit

export const movementsOf = (pid: number, spid: number) => ofSpec(`${pid}/${spid}`)
export const stockOf = (pid: number, spid: number, wid?: number) =>
  sumOf(movementsOf(pid, spid).filter((one) => !wid || one.wid === wid), units)

/** Units of a spec at each position of the warehouses, without the empty ones. */
export const placesOf = (pid: number, spid: number) => grouped(movementsOf(pid, spid), ({ wid, pos }) => `${wid}/${pos}`)
  .map((moves) => ({ wid: moves[0].wid, pos: moves[0].pos, unit: sumOf(moves, units) })).filter(({ unit }) => unit)

/** Where a box lies: 0 = not yet in stock, 1 = in stock, 2 = out of stock. A box that was opened holds what is left. */
export function stateOfBox({ id, unit }: Box) {
  const moves = ofBox(id)
  const left = sumOf(moves, units)
  if (left <= 0) return { state: moves.length ? 2 as const : 0 as const, unit, wid: 0, pos: '' }
  const { wid, pos } = moves.filter((one) => one.unit > 0).at(-1)!
  return { state: 1 as const, unit: left, wid, pos }
}

const boxWith = books.boxes.index(({ code }) => code)
/** Labels hold the code, people type the serial number. */
export const boxOf = (code = '') => boxWith(code.trim().replace(/^K/, 'S'))[0]

// Postings

export function makeBoxes(lines: (Pick<Box, 'pid' | 'spid' | 'unit'> & { copies?: number; remark?: string })[], about: Partial<Box> = {}): Box[] {
  return lines.flatMap(({ copies = 1, ...line }) => Array.from({ length: copies }, () => books.boxes.add((id) => ({
    number: numbered('K', id, 5), code: numbered('S', id, 5), mnumber: '', snumber: '', oid: 0, cid: 0, cdate: now(), remark: '', ...about, ...line,
  }), about.id)))
}

type Reason = Pick<Movement, 'oper' | 'eid'> & Partial<Movement>

/** Books units in, or out when `unit` is below 0. Nothing leaves that isn't there, unless the warehouse allows it. */
export function move(movement: Reason & Pick<Movement, 'pid' | 'spid' | 'unit' | 'wid'>): Movement {
  const { pid, spid, wid, unit } = movement
  if (unit < 0) checkStock(pid, spid, wid, -unit)
  return books.movements.add({
    price: goodsOf(pid, spid).price, cid: 0, pos: '', note: '', siid: 0, piid: 0, sdiid: 0, blid: 0, kuai: 0, date: now(), ...movement,
  })
}
export function checkStock(pid: number, spid: number, wid: number, unit: number) {
  const stock = stockOf(pid, spid, wid)
  if (stock < unit && !books.warehouses.find(wid)?.negative) refuse(`${warehouseName(wid)}库存不足，当前库存${stock}`)
}
export const undo = ({ id }: Movement) => books.movements.remove(id)
/** After a correction: what came in can't be taken back once it has left. */
export function checkLeft({ pid, spid, wid }: Pick<Movement, 'pid' | 'spid' | 'wid'>) {
  if (stockOf(pid, spid, wid) < 0 && !books.warehouses.find(wid)?.negative) refuse('商品已出库，不能减少入库数量')
}

/** The warehouse that the product belongs in. */
export const homeOf = (pid: number) => Number(books.products.find(pid)?.warehouse) || 1

export function stockIn(box: Box, { again = false, wid, ...reason }: Omit<Reason, 'unit'> & { again?: boolean }): Movement {
  const { state } = stateOfBox(box)
  if (state === 1) refuse(`库存码${box.number}已入库，不能重复入库`)
  if (state === 2 && !again) refuse(`库存码${box.number}已出库`)
  const { id, pid, spid, unit, cid } = box
  return move({ cid, ...reason, pid, spid, unit, wid: wid || homeOf(pid), siid: id })
}
/** Takes a box out, or some units of it: the rest stays on its code. */
export function stockOut(box: Box, { unit = 0, ...reason }: Reason): Movement {
  const { state, unit: left, wid, pos } = stateOfBox(box)
  if (state === 2) refuse(`库存码${box.number}已出库，不能重复出库`)
  if (state === 0) refuse(`库存码${box.number}未入库`)
  const { id, pid, spid, cid } = box
  return move({ cid, ...reason, pid, spid, unit: -Math.min(unit || left, left), wid, pos, siid: id })
}

/** Takes units of a spec out of a warehouse: from the boxes that lie there, then what lies beside them. */
export function takeOut(goods: { pid: number; spid: number; wid: number; unit: number; pos?: string }, reason: Reason) {
  const { pid, spid, wid, pos } = goods
  checkStock(pid, spid, wid, goods.unit)
  let open = goods.unit
  for (const box of boxesOf(`${pid}/${spid}`)) {
    if (open <= 0) return
    const here = stateOfBox(box)
    if (here.state !== 1 || here.wid !== wid || (pos && here.pos !== pos)) continue
    open += stockOut(box, { ...reason, unit: Math.min(open, here.unit) }).unit
  }
  if (open > 0) move({ ...reason, pid, spid, wid, pos: pos ?? placesOf(pid, spid).find((one) => one.wid === wid)?.pos ?? '', unit: -open })
}

/** The figures of one spec. */
export function figures(stock: number, awaiting: number, unsent: number, perPack: number): StockFigures {
  const [here, out, open] = [stock, awaiting, unsent].map((count) => splitUnits(count, perPack)) as [Split, Split, Split]
  return {
    stock, stockAmount: here.packs, stockParts: here.loose,
    needStockOutUnit: awaiting, needStockOutAmount: out.packs, needStockOutParts: out.loose,
    notSendUnit: unsent, notSendAmount: open.packs, notSendParts: open.loose,
  }
}
type Split = ReturnType<typeof splitUnits>
/** The same of a product. Loose pairs of several sizes fill no box. */
export const figureSums = (specs: StockFigures[]): StockFigures => sums(specs, {
  stock: 'stock', stockAmount: 'stockAmount', stockParts: 'stockParts', needStockOutUnit: 'needStockOutUnit', needStockOutAmount: 'needStockOutAmount',
  needStockOutParts: 'needStockOutParts', notSendUnit: 'notSendUnit', notSendAmount: 'notSendAmount', notSendParts: 'notSendParts',
})
