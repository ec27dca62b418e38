import type { StockFigures } from '../src/api/records/product'
import { splitUnits } from '../src/plain/quantity'
import { books } from './books'
import { now } from './clock'
import type { Movement } from './data/movements'
import type { Box } from './data/stockCodes'
import { numbered } from './data/seed'
import { checkGoods, goodsOf, type Goods } from './goods'
import { grouped, packed, sumOf, sums } from './lists'
import { checkCustomer } from './money'
import { warehouseName } from './names'
import { refuse } from './server'

const ofSpec = books.movements.index(({ pid, spid }) => `${pid}/${spid}`)
const ofBox = books.movements.index(({ siid }) => siid)
const ofTransfer = books.movements.index(({ transfer }) => transfer)
const units = ({ unit }: { unit: number }) => unit

export const movementsOf = (pid: number, spid: number) => ofSpec(`${pid}/${spid}`)
export const stockOf = (pid: number, spid: number, wid?: number) =>
  sumOf(movementsOf(pid, spid).filter((one) => !wid || one.wid === wid), units)

/** What lies of a spec, and all that came and left. */
export function movedOf({ pid, spid, punit }: Pick<Goods, 'pid' | 'spid' | 'punit'>) {
  const moves = movementsOf(pid, spid)
  const here = packed(sumOf(moves, units), punit)
  const into = packed(sumOf(moves, ({ unit }) => Math.max(0, unit)), punit)
  const out = packed(sumOf(moves, ({ unit }) => Math.max(0, -unit)), punit)
  return { stkAmount: here.amount, stkUnit: here.unit, stkInAmount: into.amount, stkInUnit: into.unit, stkOutAmount: out.amount, stkOutUnit: out.unit }
}
/** The sums of these goods. Each spec counts once, however many customers have it. */
export function stockSums(goods: Parameters<typeof movedOf>[0][]) {
  const specs = grouped(goods, ({ pid, spid }) => `${pid}/${spid}`).map(([spec]) => movedOf(spec))
  return {
    ...sums(specs, { sumStkInAmount: 'stkInAmount', sumStkInUnit: 'stkInUnit', sumStkOutAmount: 'stkOutAmount', sumStkOutUnit: 'stkOutUnit' }),
    ...sums(specs, { sumStkAllInAmount: 'stkInAmount', sumStkAllInUnit: 'stkInUnit', sumStkAllOutAmount: 'stkOutAmount', sumStkAllOutUnit: 'stkOutUnit' }),
  }
}

/** Units of a spec at each position of the warehouses, without the empty ones. */
export const placesOf = (pid: number, spid: number) => grouped(movementsOf(pid, spid), ({ wid, pos }) => `${wid}/${pos}`)
  .map((moves) => ({ wid: moves[0].wid, pos: moves[0].pos, unit: sumOf(moves, units) })).filter(({ unit }) => unit)

/**
 * What lies of a spec in a warehouse, in the order in which it goes: the pairs beside the boxes (`siid` 0), then box by box.
 * What was sent before it came is taken off the first of it, so that boxes never hold more than there is.
 */
export function lotsOf(pid: number, spid: number, wid: number) {
  const lots = grouped(movementsOf(pid, spid).filter((one) => one.wid === wid), ({ siid, pos }) => siid || pos)
    .map((moves) => ({ siid: moves[0].siid, pos: moves.at(-1)!.pos, unit: sumOf(moves, units) }))
    .sort((one, other) => one.siid - other.siid)
  let owed = -sumOf(lots.filter(({ unit }) => unit < 0), units)
  return lots.filter(({ unit }) => unit > 0).map((lot) => {
    const gone = Math.min(owed, lot.unit)
    owed -= gone
    return { ...lot, unit: lot.unit - gone }
  }).filter(units)
}

/** Where a box lies: 0 = not yet in stock, 1 = in stock, 2 = out of stock. A box that was opened holds what is left. */
export function stateOfBox({ id, pid, spid, unit }: Box) {
  const moves = ofBox(id)
  const wid = moves.filter((one) => one.unit > 0).at(-1)?.wid ?? 0
  const lot = sumOf(moves, units) > 0 ? lotsOf(pid, spid, wid).find(({ siid }) => siid === id) : undefined
  if (lot) return { state: 1 as const, unit: lot.unit, wid, pos: lot.pos }
  return { state: moves.length ? 2 as const : 0 as const, unit, wid: 0, pos: '' }
}

const boxWith = books.boxes.index(({ code }) => code)
/** Labels hold the code, people type the serial number. */
export const boxOf = (code = '') => boxWith(code.trim().replace(/^K/, 'S'))[0]

// Postings

export function makeBoxes(lines: (Pick<Box, 'pid' | 'spid' | 'unit'> & { copies?: number; remark?: string })[], about: Partial<Box> = {}): Box[] {
  lines.forEach(checkGoods)
  checkCustomer(about.cid)
  return lines.flatMap(({ copies = 1, ...line }) => Array.from({ length: copies }, () => books.boxes.add((id) => ({
    number: numbered('K', id, 5), code: numbered('S', id, 5), mnumber: '', snumber: '', planId: 0, oid: 0, cid: 0, cdate: now(), remark: '', ...about, ...line,
  }), about.id)))
}

type Reason = Pick<Movement, 'oper' | 'eid'> & Partial<Movement>

/** Books units in, or out when `unit` is below 0. Nothing leaves that isn't there, unless the warehouse allows it. */
export function move(movement: Reason & Pick<Movement, 'pid' | 'spid' | 'unit' | 'wid'>): Movement {
  const { pid, spid, wid, unit } = movement
  checkGoods(movement)
  checkWarehouse(wid)
  if (unit < 0) checkStock(pid, spid, wid, -unit)
  return books.movements.add({
    price: goodsOf(pid, spid).price, cid: 0, pos: '', note: '', siid: 0, piid: 0, sdiid: 0, blid: 0, transfer: 0, kuai: 0, date: now(), ...movement,
  })
}
export function checkWarehouse(wid: number) {
  if (!books.warehouses.find(wid)) refuse('仓库已被删除')
}
export function checkStock(pid: number, spid: number, wid: number, unit: number) {
  const stock = stockOf(pid, spid, wid)
  if (stock < unit && !books.warehouses.find(wid)?.negative) refuse(`${warehouseName(wid)}库存不足，当前库存${stock}`)
}
/** Takes a movement back; of a transfer both what left and what came, or the goods would be nowhere. */
export function undo(movement: Movement) {
  const undone = movement.transfer ? [...ofTransfer(movement.transfer)] : [movement]
  books.movements.remove(undone.map(({ id }) => id).join())
  return undone
}
/** Before it is taken back that a box left: once the box has come in again, its pairs would be in stock twice. */
export function checkBack({ id, siid, unit, transfer: isTransfer }: Movement) {
  if (unit > 0 || !siid || isTransfer) return
  if (ofBox(siid).some((one) => one.id > id && one.unit > 0 && one.oper !== '盘盈')) refuse('库存码已重新入库，不能取消出库')
}
/** After a correction: what came in can't be taken back once it has left. */
export function checkLeft({ pid, spid, wid, siid }: Pick<Movement, 'pid' | 'spid' | 'wid'> & { siid?: number }) {
  const isBoxGone = !!siid && sumOf(ofBox(siid).filter((one) => one.wid === wid), units) < 0
  if (isBoxGone || (stockOf(pid, spid, wid) < 0 && !books.warehouses.find(wid)?.negative)) refuse('商品已出库，不能减少入库数量')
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

interface Wanted { pid: number; spid: number; wid: number; unit: number; pos?: string }
/** Takes units of a spec out of a warehouse: from the position that was named, then from wherever they lie. */
export function takeOut({ pid, spid, wid, unit, pos }: Wanted, reason: Reason): Movement[] {
  checkStock(pid, spid, wid, unit)
  const left: Movement[] = []
  const lots = lotsOf(pid, spid, wid)
  const isNamed = (lot: typeof lots[number]) => lot.pos === pos
  let open = unit
  for (const lot of [...lots.filter(isNamed), ...lots.filter((one) => !isNamed(one))]) {
    const part = Math.min(open, lot.unit)
    if (part) left.push(move({ ...reason, ...lot, pid, spid, wid, unit: -part }))
    open -= part
  }
  // Only where the stock may fall below zero.
  if (open) left.push(move({ ...reason, pid, spid, wid, pos: pos ?? '', unit: -open }))
  return left
}

/** Moves units of a spec to another warehouse. A box goes along with its code, unless some of it stays. */
export function transfer(wanted: Wanted, wid: number, reason: Omit<Reason, 'oper'>) {
  const number = ++lastTransfer
  for (const { pid, spid, siid, unit } of takeOut(wanted, { ...reason, oper: '调拨出库', transfer: number })) {
    const isOpened = sumOf(ofBox(siid), units) > 0
    move({ ...reason, oper: '调拨入库', transfer: number, pid, spid, wid, unit: -unit, siid: isOpened ? 0 : siid })
  }
}
let lastTransfer = 0

/** Corrects how many units a box holds. What lies in stock was counted wrongly, then. */
export function recount(box: Box, unit: number, eid: number) {
  const { state, unit: held, wid, pos } = stateOfBox(box)
  const more = unit - held
  const { id, pid, spid, cid } = box
  if (more && state === 1) move({ pid, spid, wid, pos, siid: id, cid, unit: more, oper: more > 0 ? '盘盈' : '盘亏', eid })
  books.boxes.edit(id, { unit: box.unit + more })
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
