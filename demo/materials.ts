import type {
  MaterialCode, MaterialOrder, MaterialOrderLine, MaterialOrderState, MaterialRecord,
} from '../src/api/records/material'
import { round } from '../src/plain/money'
import { books } from './books'
import { now, today } from './clock'
import type { MaterialLabel, MaterialMove, MaterialSlip, SlipLine } from './data/materialMoves'
import type { DeliveryNote, Purchase, PurchaseLine } from './data/purchases'
import { numbered } from './data/seed'
import { sumOf } from './lists'
import { customerNames, employeeName, materialWarehouseName, supplierNames } from './names'
import { refuse } from './server'
import { flag } from './table'

const movesOf = books.materialMoves.index(({ msid }) => msid)
const receivedOn = books.materialMoves.index(({ modid }) => modid)
const movesOfSlip = books.materialMoves.index(({ slipId }) => slipId)
const movesOfCode = books.materialMoves.index(({ codeId }) => codeId)
export const purchaseLinesOf = books.purchaseLines.index(({ moid }) => moid)
export const paysOf = books.supplierPays.index(({ moid }) => moid)
export const notesOf = books.deliveryNotes.index(({ moid }) => moid)
const amount = (row: { amount: number }) => row.amount

/** What can be bought and taken of a material: whole pieces, or two decimals of what is measured. */
export const portionOf = (mid: number, count: number) => (books.materials.find(mid)!.inter ? Math.ceil(count) : round(count))

/** To the cent, as it is paid. */
export const costOf = (count: number, price: number) => round(count * price)

export const materialStockOf = (msid: number, wid?: number) => sumOf(movesOf(msid).filter((one) => !wid || one.wid === wid), amount)

/** What was received of a purchase line, and what is on its way: what the supplier has told of, and has not come yet. */
export const receivedOf = ({ id }: PurchaseLine) => Math.max(0, sumOf(receivedOn(id), amount))
/** What came by a line cost this, each time at its own price; what went back is below 0. */
export const worthOfMoves = ({ id }: PurchaseLine) => sumOf(receivedOn(id), (move) => costOf(move.amount, move.price))
/** Cash unit price of what came, on average; until then the agreed one. */
export function cashPriceOf(line: PurchaseLine) {
  const received = receivedOf(line)
  return received ? sumOf(receivedOn(line.id), (move) => (move.amount / received) * move.price) : line.present
}
export const comingOf = ({ id, moid }: PurchaseLine) => Math.max(0, round(toldOf(moid, id) - cameOf(id), 4))
const toldOf = (moid: number, modid: number, before = Infinity) =>
  sumOf(notesOf(moid).filter(({ id }) => id < before).flatMap(({ lines }) => lines).filter((line) => line.modid === modid), amount)
const cameOf = (modid: number) => sumOf(receivedOn(modid), ({ told }) => told)
/** 0 = nothing of a note is in stock yet, and its supplier may change it. What he told of first comes first. */
export const stateOfNote = ({ id, moid, lines }: DeliveryNote) =>
  flag(lines.some((line) => line.amount && cameOf(line.modid) > toldOf(moid, line.modid, id)))

/** 0 = not approved, 1 = waiting for review, 2 = approved, 3 = partly received, 4 = received, 5 = locked. */
export function stateOfPurchase({ id, decided }: Purchase): MaterialOrderState {
  if (decided !== 2) return decided
  const lines = purchaseLinesOf(id)
  if (lines.length && lines.every((line) => receivedOf(line) >= line.amount)) return 4
  return lines.some(receivedOf) ? 3 : 2
}
const stateNames = ['未通过', '待审核', '审核通过', '部分入库', '已入库', '已锁定']

// Rows

/** What all lines say of their material. */
export function materialOf(mid: number, msid: number) {
  const { number, name, packing, inter, specs, img, supply } = books.materials.find(mid)!
  const { spec1 = '', spec2 = '' } = specs.find(({ id }) => id === msid) ?? {}
  return { mid, msid, mnumber: number, mname: name, mspec1: spec1, mspec2: spec2, mspec: `${spec1} ${spec2}`, packing, inter, img, supply }
}
export function purchaseLineRow(line: PurchaseLine): Required<Omit<MaterialOrderLine, 'img'>> & { price: number } {
  const complete = receivedOf(line)
  const { price } = line
  return {
    ...materialOf(line.mid, line.msid), ...line, complete, money: costOf(line.amount, price), lastPrice: price, present: cashPriceOf(line),
    presentMoney: worthOfMoves(line),
  }
}
export function purchaseRow(purchase: Purchase): MaterialOrder {
  const state = stateOfPurchase(purchase)
  const detail = purchaseLinesOf(purchase.id).map(purchaseLineRow)
  return {
    ...purchase, state, stateName: stateNames[state]!, ...supplierNames(purchase.supply), cname: customerNames(Math.max(0, purchase.cid)).cname,
    pname: books.products.find(purchase.pid)?.name ?? '', ename: employeeName(purchase.eid), money: sumOf(detail, ({ money }) => money), detail,
  }
}
export function materialMoveRow(move: MaterialMove): MaterialRecord & { mspec: string; eid: number; wid: number } {
  const { supply, mnumber, mname, mspec1, mspec2, mspec, packing, inter } = materialOf(move.mid, move.msid)
  const order = books.purchases.find(books.purchaseLines.find(move.modid)?.moid)
  return {
    mnumber, mname, mspec1, mspec2, mspec, packing, inter, ware: materialWarehouseName(move.wid),
    supplyName: supplierNames(order?.supply ?? Number(supply)).supplyName,
    ename: employeeName(move.eid),
    qrNumber: books.materialCodes.find(move.codeId)?.number ?? '', money: costOf(move.amount, move.price), ...move,
  }
}
export function materialCodeRow(code: MaterialLabel): MaterialCode {
  const { mspec1: spec1, mspec2: spec2, mnumber, mname, packing, supply } = materialOf(code.mid, code.msid)
  const moves = movesOfCode(code.id)
  const isIn = sumOf(moves, amount) > 0
  return {
    ...code, mnumber, mname, spec1, spec2, packing, monumber: books.purchases.find(code.moid)?.number ?? '', ...supplierNames(Number(supply)),
    wName: isIn ? materialWarehouseName(moves.at(-1)!.wid) : '', state: isIn ? 1 : moves.length ? 2 : 0,
  }
}

// Postings

/** Refuses material that was deleted while a page that names it stood open: lists can't be read with it. */
export function checkMaterial({ mid, msid }: { mid: number | ''; msid: number | '' }) {
  if (!books.materials.find(mid)?.specs.some(({ id }) => id === msid)) refuse('原材料已被删除')
}

/** The same for suppliers: nobody would see what they are owed. Some material has none. */
export function checkSupplier(supply = 0) {
  if (supply && !books.suppliers.find(supply)) refuse('供应商已被删除')
}

type Moving = Pick<MaterialMove, 'mid' | 'msid' | 'wid' | 'amount' | 'oper' | 'eid'> & Partial<MaterialMove>
/** Books material in, or out when `amount` is below 0: then it has to be there. */
export function moveMaterial(move: Moving): MaterialMove {
  const { mid, msid, wid } = move
  checkMaterial(move)
  if (!books.materialWarehouses.find(wid)) refuse('仓库已被删除')
  const stock = materialStockOf(msid, wid)
  if (move.amount < 0 && stock < -move.amount) refuse(`${books.materials.find(mid)?.name}库存不足，当前库存${stock}`)
  const price = books.materials.find(mid)?.specs.find(({ id }) => id === msid)?.price ?? 0
  return books.materialMoves.add({ price, date: today(), cdate: now(), remark: '', onumber: '', modid: 0, slipId: 0, told: 0, codeId: 0, ...move })
}
/** Corrects movements, or takes them back: what came in can't go once it was used. */
function correct(moves: readonly MaterialMove[], act: () => void) {
  const before = moves.map((move) => ({ ...move }))
  act()
  for (const { mid, msid, wid } of [...before, ...moves]) {
    const stock = materialStockOf(msid, wid)
    if (stock < 0) refuse(`${books.materials.find(mid)?.name}库存不足，还差${-stock}`)
  }
}
const isReturned = ({ oper }: MaterialMove) => oper === '退货出库'
/** Corrects the journal, and the return that it speaks of. */
export function correctMove(id: number, change: Partial<MaterialMove> & Pick<MaterialMove, 'amount' | 'price'>) {
  const move = books.materialMoves.find(id) ?? refuse('记录不存在')
  if (isReturned(move)) books.purchaseLines.edit(move.modid, { amount: -change.amount, price: change.price })
  correct([move], () => books.materialMoves.edit(id, change))
}
export function cancelMove(id: number) {
  const move = books.materialMoves.find(id) ?? refuse('记录不存在')
  if (isReturned(move)) removePurchaseLine(books.purchaseLines.find(move.modid)!)
  else correct([move], () => books.materialMoves.remove(id))
}

type NewPurchaseLine = Pick<PurchaseLine, 'mid' | 'msid' | 'amount'> & Partial<PurchaseLine>
/** A purchase order, or with `type` 2 a return, which leaves the stock at once. */
export function purchase(head: Partial<Purchase> & Pick<Purchase, 'supply' | 'eid'>, lines: NewPurchaseLine[]): Purchase {
  if (!lines.length) refuse('请选择原材料')
  checkSupplier(head.supply)
  const made = books.purchases.add((id) => ({
    type: 1, date: now(), decided: 1, wid: 1, remark: '', premark: '先货后款', cid: -1, pid: -1, planId: 0, ...head,
    number: head.number || numbered(head.type === 2 ? 'CT' : 'CG', id, 5),
  }), head.id)
  for (const line of lines) addPurchaseLine(made, line)
  return made
}
export function addPurchaseLine({ id: moid, type, number, date, wid, eid }: Purchase, { id: _id, ...line }: NewPurchaseLine): PurchaseLine {
  checkMaterial(line)
  const price = line.price ?? books.materials.find(line.mid)?.specs.find(({ id }) => id === line.msid)?.price ?? 0
  const added = books.purchaseLines.add({ present: price, remark: '', ...line, price, moid })
  if (type === 2) moveMaterial({
    mid: line.mid, msid: line.msid, wid, amount: -line.amount, price, date: date.slice(0, 10), oper: '退货出库', eid, onumber: number, modid: added.id,
  })
  return added
}
/** Changes a line of an order, or of a return, and what came or went by it. */
export function changePurchaseLine(id: number, change: Partial<PurchaseLine>) {
  const line = books.purchaseLines.find(id) ?? refuse('明细不存在')
  const { type, wid } = books.purchases.find(line.moid)!
  const { mid, msid, amount: count, price, present } = { ...line, ...change }
  checkMaterial({ mid, msid })
  const moves = receivedOn(id)
  const isRepriced = change.present !== undefined && present !== cashPriceOf(line)
  correct(moves, () => moves.forEach((move) =>
    books.materialMoves.edit(move.id, { mid, msid, ...(type === 2 ? { wid, amount: -count, price } : isRepriced && { price: present }) })))
  // The cash price was agreed for the old one.
  books.purchaseLines.edit(id, { ...(price !== line.price && { present: price }), ...change })
}
export function removePurchaseLine(line: PurchaseLine) {
  if (receivedOf(line)) refuse('已入库的明细不能删除')
  books.materialMoves.remove(receivedOn(line.id).map(({ id }) => id).join())
  books.purchaseLines.remove(line.id)
}
/** Deletes an order or a return with its lines; a return's material is back in stock then. */
export function cancelPurchase(id: number) {
  const gone = books.purchases.find(id) ?? refuse('采购单不存在')
  if (gone.type === 1 && purchaseLinesOf(id).some(receivedOf)) refuse('该采购单已有入库，不能删除')
  purchaseLinesOf(id).flatMap((line) => receivedOn(line.id)).slice().forEach((move) => books.materialMoves.remove(move.id))
  books.purchaseLines.remove(purchaseLinesOf(id).map((line) => line.id).join())
  books.supplierPays.remove(paysOf(id).map((pay) => pay.id).join())
  books.purchases.remove(id)
}

/** Puts what came of a purchase order into stock. */
export function receiveMaterial(moid: number, lines: { id: number; amount: number; present?: number }[], {
  eid, wid, date = today(),
}: { eid: number; wid?: number; date?: string }) {
  const order = books.purchases.find(moid) ?? refuse('采购单不存在')
  if (order.decided !== 2) refuse('采购单未审核，不能入库')
  for (const { id, amount: count, present } of lines) {
    const line = books.purchaseLines.find(id)
    if (!line || !count) continue
    moveMaterial({
      mid: line.mid, msid: line.msid, wid: wid || order.wid, amount: count, price: present ?? line.present, oper: '采购单入库', eid, date,
      onumber: order.number, modid: id, told: Math.min(count, comingOf(line)),
    })
  }
}
/** A supplier tells what is on the way. */
export function announce(moid: number, lines: DeliveryNote['lines'], note: Partial<DeliveryNote> = {}): DeliveryNote {
  const wanted = lines.filter((line) => line.amount > 0)
  if (!wanted.length) refuse('请填写送货数量')
  return books.deliveryNotes.add((id) => ({ number: numbered('SH', id, 5), moid, date: today(), remark: '', ...note, lines: wanted }))
}
export const paySupplier = (moid: number, money: number, accountId: number, type: 1 | 2 = 1) =>
  books.supplierPays.add({ moid, type, accountId, money, date: now() })

type NewSlip = Partial<MaterialSlip> & Pick<MaterialSlip, 'type' | 'eid' | 'lines'>
export const linesOfSlip = ({ id, type, lines }: MaterialSlip) => (type === 1 ? movesOfSlip(id) : lines.map((line, at) => ({ ...line, id: line.id || at + 1 })))

/** An in-record moves its material at once, a requisition waits until somebody picks it. */
export function writeSlip({ lines, ...slip }: NewSlip): MaterialSlip {
  if (!lines.length) refuse('请选择原材料')
  lines.forEach(checkMaterial)
  const made = books.materialSlips.add((id) => ({
    cdate: now(), wid: 1, picked: '', remark: '', planId: 0, ...slip, lines: slip.type === 1 ? [] : lines,
    number: slip.number || numbered(slip.type === 1 ? 'RK' : 'LL', id, 5),
  }))
  if (made.type === 1) lines.forEach((line) => bringIn(made, line))
  return made
}
const bringIn = ({ id: slipId, number: onumber, cdate, wid, eid }: MaterialSlip, { mid, msid, amount: count, price, remark }: SlipLine) =>
  moveMaterial({ mid, msid, wid, amount: count, price, remark, date: cdate.slice(0, 10), oper: '材料入库', eid, onumber, slipId })
export function pick(id: number, eid: number) {
  const slip = books.materialSlips.find(id)
  if (slip?.type !== 2) return refuse('领料单不存在')
  if (slip.picked) refuse('该领料单已出库，不能重复领料')
  const wanted = (msid: number) => sumOf(slip.lines.filter((line) => line.msid === msid), amount)
  const lacking = slip.lines.find(({ msid }) => materialStockOf(msid, slip.wid) < wanted(msid))
  if (lacking) refuse(`${books.materials.find(lacking.mid)?.name}库存不足，当前库存${materialStockOf(lacking.msid, slip.wid)}`)
  for (const { mid, msid, amount: count, price, remark } of slip.lines) {
    moveMaterial({ mid, msid, wid: slip.wid, amount: -count, price, oper: '领料出库', eid, onumber: slip.number, slipId: id, remark })
  }
  books.materialSlips.edit(id, { picked: now(), eid })
}
/** Lines with an id replace the stored ones; those that are missing go. */
export function rewriteSlip(id: number, { lines, ...head }: Partial<MaterialSlip> & Pick<MaterialSlip, 'lines'>) {
  const slip = books.materialSlips.find(id) ?? refuse('单据不存在')
  if (slip.picked) refuse('已领料的单据不能修改')
  lines.forEach(checkMaterial)
  books.materialSlips.edit(id, head)
  if (slip.type === 2) {
    const last = Math.max(0, ...linesOfSlip(slip).map((line) => line.id))
    return void books.materialSlips.edit(id, { lines: lines.map((line, at) => ({ ...line, id: line.id || last + at + 1 })) })
  }
  const moves = movesOfSlip(id)
  correct(moves, () => books.materialMoves.replace(moves, lines.map((line) => ({ ...line, wid: slip.wid })), (line) => bringIn(slip, line)))
}
export function cancelSlip(id: number) {
  if (!books.materialSlips.find(id)) refuse('单据不存在')
  const moves = movesOfSlip(id)
  correct(moves, () => books.materialMoves.remove(moves.map((move) => move.id).join()))
  books.materialSlips.remove(id)
}

export function makeMaterialCodes(lines: (Pick<MaterialLabel, 'mid' | 'msid' | 'amount'> & { copies?: number; note?: string; moid?: number })[]): MaterialLabel[] {
  lines.forEach(checkMaterial)
  return lines.flatMap(({ copies = 1, ...line }) => Array.from({ length: copies }, () => books.materialCodes.add((id) =>
    ({ number: numbered('Y', id, 5), code: numbered('W', id, 5), moid: 0, note: '', cdate: now(), ...line }))))
}
