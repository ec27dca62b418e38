import type { Json } from '../../src/api/endpoint'
import * as product from '../../src/api/product'
import type { StockBookingLine } from '../../src/api/records/product'
import type { BookedStockOut, StockCode, StockRecord } from '../../src/api/records/stock'
import * as stock from '../../src/api/stock'
import { splitUnits } from '../../src/plain/quantity'
import { books } from '../books'
import { productCategories } from '../data/categories'
import type { Movement } from '../data/movements'
import { now, numbered } from '../data/seed'
import type { Box } from '../data/stockCodes'
import { goodsOf } from '../goods'
import { customerOf } from '../pieces'
import { answer, counted, nested, page, parsed, refuse, summed, type Received } from '../server'
import { move, shortage, stockOf, undo } from '../stock'
import { among, below, flag, from, has, listed, search, sorted, sumOf, until } from '../table'

// Warehouses with their areas and positions

answer(stock.listWarehouse, (fields) => page(search(books.warehouses.rows, fields, { name: has((row) => row.name) })
  .map(({ id, name, negative }) => ({ id, name, negative })), fields))
answer(stock.listWarehousePosition, ({ wid }) => ({
  data: (books.warehouses.find(wid)?.directory ?? []).map(({ name, detail }) => ({ name, pos: detail })),
}))
answer(stock.listWareD, (fields) => {
  const found = search(books.warehouses.rows, fields, { name: has((row) => row.name) })
  return counted({ data: found }, found.length)
})
answer(stock.wareDDetail, ({ id }) => {
  const warehouse = books.warehouses.find(id)
  return warehouse ? { ...warehouse, emps: warehouse.wauth ? [{ id: 3, name: '王建国' }] : [] } : refuse('仓库不存在')
})
const warehouse = ({ name = '', wauth, negative, priority, remark = '', directory }: Received<stock.WarehouseForm>) => ({
  name, wauth: flag(wauth === '1'), negative: flag(negative === '1'), priority: Number(priority) || 10, remark,
  directory: parsed(directory, []),
})
answer(stock.addWareD, (fields) => void books.warehouses.add(warehouse(fields)))
answer(stock.editWareD, (fields) => void books.warehouses.edit(fields.id, warehouse(fields)))
answer(stock.deleteWare, ({ deleteId }) => {
  const isUsed = books.products.rows.some(({ id, specs }) =>
    [0, ...specs.map((spec) => spec.id)].some((spid) => stockOf(id, spid, Number(deleteId))))
  return isUsed ? refuse('仓库还有库存，不能删除') : books.warehouses.remove(deleteId)
})
answer(stock.setChangeNegative, ({ id, negative }) => void books.warehouses.edit(id, { negative: flag(negative === '1') }))

// Scanning goods in and out

const boxOf = (code = '') => books.boxes.rows.find((one) => one.code === code.trim() || one.number === code.trim())
const booked = ({ id, pid, spid, unit, date }: Movement): BookedStockOut => {
  const { pnumber, pname, color, size, punit } = goodsOf(pid, spid)
  return { id, pnumber, pname, color, size, unit: Math.abs(unit), punit, date }
}

answer(stock.scanInRecord, ({ code, wid, cid, pos = '', a, remark = '' }, { account }) => {
  const box = boxOf(code)
  if (!box) return refuse('库存码不存在')
  if (box.state === 1) return refuse(`库存码${box.number}已入库，不能重复入库`)
  if (box.state === 2 && a !== '1') return refuse(`库存码${box.number}已出库`)
  const { pid, spid, unit } = box
  const target = Number(wid) || Number(books.products.find(pid)!.warehouse)
  Object.assign(box, { state: 1, wid: target, pos, cid: Number(cid) || box.cid })
  const { price } = goodsOf(pid, spid)
  return [booked(move({ pid, spid, unit, price, oper: '生产入库', eid: account.id, cid: box.cid, wid: target, pos, note: remark, siid: box.id }))]
})

answer(stock.scanOutRecord, ({ code, cid, remark = '', outUnit, send, autoIn }, { account }) => {
  const box = boxOf(code)
  if (!box) return refuse('库存码不存在')
  if (box.state === 2) return refuse(`库存码${box.number}已出库，不能重复出库`)
  if (box.state === 0 && autoIn !== '1') return refuse(`库存码${box.number}未入库`)
  const { pid, spid } = box
  const wid = box.wid || Number(books.products.find(pid)!.warehouse)
  const from = { pid, spid, price: goodsOf(pid, spid).price, eid: account.id, wid, pos: box.pos, siid: box.id }
  if (box.state === 0) move({ ...from, unit: box.unit, oper: '其他入库', cid: 0, note: '' })
  const unit = Math.min(Number(outUnit) || box.unit, box.unit)
  const lacking = shortage(pid, spid, from.wid, unit)
  if (lacking) return refuse(lacking)
  // What is left of a split pack stays on its code.
  if (unit < box.unit) Object.assign(box, { unit: box.unit - unit, state: 1, wid: from.wid })
  else Object.assign(box, { state: 2, wid: 0 })
  return [booked(move({ ...from, unit: -unit, oper: send ? '扫码出库' : '其他出库', cid: Number(cid) || box.cid, note: remark }))]
})

answer(stock.cancelScanRecord, ({ srid }) => {
  const movement = books.movements.find(srid)
  if (!movement) return refuse('记录不存在')
  const box = books.boxes.find(movement.siid)
  if (box) Object.assign(box, movement.unit > 0 ? { state: 0, wid: 0, pos: '' } : { state: 1, wid: movement.wid, pos: movement.pos })
  undo(movement)
})
answer(stock.editScanRecord, ({ srid, pid, spid, srUnit, price, note = '', pos = '', wid }) => {
  const before = books.movements.find(srid)
  if (!before) return refuse('记录不存在')
  undo(before)
  move({
    ...before, pid: Number(pid), spid: Number(spid), unit: Math.sign(before.unit) * Number(srUnit), price: Number(price),
    note, pos, wid: Number(wid),
  })
})

// Records of all movements

function record(movement: Movement): StockRecord {
  const { pid, spid, pnumber, pname, color, size, punit } = goodsOf(movement.pid, movement.spid)
  const { unit, wid, siid } = movement
  const { packs, loose } = splitUnits(unit, punit)
  return {
    ...movement, ...customerOf(movement.cid), pid, spid, pnumber, pname, color, size, unit: punit, punit, srAmount: packs,
    srParts: loose, srunit: unit,
    in: Math.max(unit, 0), out: Math.min(unit, 0), srStateAmount: packs, srStateParts: loose, srstateunit: unit,
    ename: books.employees.find(movement.eid)?.name ?? '', wname: books.warehouses.find(wid)?.name ?? '',
    sinumber: books.boxes.find(siid)?.number ?? '',
    editable: siid ? 1 : 2,
  }
}
answer(stock.getCollectionDetails, (fields) => {
  const found = sorted(search(books.movements.rows.map(record), fields, {
    pnumber: has((row) => row.pnumber),
    pname: has((row) => row.pname),
    cnumber: has((row) => row.cnumber),
    cname: has((row) => row.cname),
    ename: has((row) => row.ename),
    note: has((row) => row.note),
    sinumber: has((row) => row.sinumber),
    category: below(() => productCategories, (row) => books.products.find(row.pid)?.category),
    eid: (row, sought) => listed(sought).includes(String(books.movements.find(row.id)?.eid)),
    color: has((row) => row.color),
    size: among((row) => row.size),
    type: (row, sought) => sought === (row.oper.startsWith('盘') ? '3' : row.srunit > 0 ? '1' : '2'),
    oper: among((row) => row.oper),
    wid: among((row) => row.wid),
    toKuaiIn: (row, sought) => sought === (books.movements.find(row.id)?.kuai ? '2' : '1'),
    start: from((row) => row.date),
    end: until((row) => row.date),
  }), fields)
  const sums = (rows: StockRecord[]) => [
    sumOf(rows, (row) => row.srAmount), sumOf(rows, (row) => row.srParts), sumOf(rows, (row) => row.srunit),
    sumOf(rows, (row) => row.srunit * row.price),
  ] as const
  const [inamountsum, inpartssum, inunitsum, insumprice] = sums(found.filter(({ srunit }) => srunit > 0))
  const [outamountsum, outpartssum, outunitsum, outsumprice] = sums(found.filter(({ srunit }) => srunit < 0))
  return summed(found, fields, {
    total: { inamountsum, inpartssum, inunitsum, insumprice, outamountsum, outpartssum, outunitsum, outsumprice },
  })
})

// Movements typed by hand

const typed = (lines: Json<StockBookingLine[]> | undefined, sign: 1 | -1, rest: { oper: string; eid: number; cid: number }) =>
  parsed(lines, []).forEach(({ pid, spid, wid, remark, amount }) => move({
    pid, spid, wid, unit: sign * amount, price: goodsOf(pid, spid).price, pos: '', note: remark, siid: 0, ...rest,
  }))
answer(product.addInboundRecord, ({ detail, oper = '', cid }, { account }) => typed(detail, 1, { oper, eid: account.id, cid: Number(cid) || 0 }))
answer(product.addOutboundRecord, ({ detail, oper = '', cid }, { account }) => {
  const lacking = parsed(detail, []).map(({ pid, spid, wid, amount }) => shortage(pid, spid, wid, amount)).find(Boolean)
  return lacking ? refuse(lacking) : typed(detail, -1, { oper, eid: account.id, cid: Number(cid) || 0 })
})
answer(product.stockTransfer, ({ data }, { account }) => {
  const lines = parsed(data, [])
  const lacking = lines.map(({ pid, spid, outware, unit }) => shortage(pid, spid, outware, unit)).find(Boolean)
  if (lacking) return refuse(lacking)
  for (const { pid, spid, outware, inware, remark, unit } of lines) {
    const both = { pid, spid, price: goodsOf(pid, spid).price, eid: account.id, cid: 0, pos: '', note: remark, siid: 0 }
    move({ ...both, wid: outware, unit: -unit, oper: '调拨出库' })
    move({ ...both, wid: inware, unit, oper: '调拨入库' })
  }
})
answer(stock.getSpecStock, ({ pid, spid }) =>
  books.warehouses.rows.map(({ id, name, negative }) => ({ id, name, negative, stock: stockOf(Number(pid), Number(spid), id) })))

// Stock codes

function boxRow(box: Box): StockCode {
  const { pnumber, pname, color, size, basePack } = goodsOf(box.pid, box.spid)
  const { cnumber, cname } = customerOf(box.cid)
  return {
    ...box, pnumber, pname, color, size, basePack, cnumber, cname, wname: books.warehouses.find(box.wid)?.name ?? '',
    pcode: books.products.find(box.pid)!.code,
  }
}
answer(stock.getStockQrCode, (fields) => nested(search(books.boxes.rows.map(boxRow), fields, {
  number: has((row) => row.number),
  onumber: has((row) => row.onumber),
  snumber: has((row) => row.snumber),
  pnumber: has((row) => row.pnumber),
  pname: has((row) => row.pname),
  color: has((row) => row.color),
  size: among((row) => row.size),
  remark: has((row) => row.remark),
  pos: has((row) => row.pos),
  category: below(() => productCategories, (row) => books.products.find(row.pid)?.category),
  state: among((row) => row.state),
  cstart: from((row) => row.cdate),
  cend: until((row) => row.cdate),
}), fields))
answer(stock.validCode, ({ ids }) =>
  (listed(ids).some((id) => books.boxes.find(id)?.state) ? refuse('只能作废未入库的库存码') : books.boxes.remove(ids)))
answer(stock.editScanItem, ({ id, cid, spid, unit, remark = '' }) =>
  void books.boxes.edit(id, { cid: Number(cid) || 0, spid: Number(spid) || 0, unit: Number(unit), remark }))

interface CodeForm { oid?: string; snumber?: string; mnumber?: string; cid?: string }
interface CodeLine { pid: number; spid: number | ''; amount: number | string; copies: number | string; remark?: string }
const generate = ({ oid, snumber = '', mnumber = '', cid }: CodeForm, lines: CodeLine[]) =>
  lines.flatMap(({ pid, spid, amount, copies, remark = '' }) => Array.from({ length: Number(copies) }, () => {
    const box = books.boxes.add({
      number: '', code: '', state: 0, pid: Number(pid), spid: Number(spid), unit: Number(amount), wid: 0, pos: '', snumber, mnumber, remark,
      onumber: books.orders.find(oid)?.number ?? '', cid: Number(cid) || 0, cdate: now(),
    })
    return boxRow(Object.assign(box, { number: numbered('K', box.id, 5), code: numbered('S', box.id, 5) }))
  }))
answer(stock.generateSingleCode, ({ data, ...form }) => generate(form, parsed(data as Json<CodeLine[]>, [])))
answer(stock.generateMixCodeByOrder, ({ data, ...form }) => generate(form, parsed(data, [])))
answer(stock.getNotGeneratedStockItem, ({ oid }) => ({
  data: (books.orders.find(oid)?.lines ?? []).filter(({ valid }) => valid).map(({ id: odid, pid, spid, price, unit, remark }) => {
    const { pnumber, pname, color, size, punit } = goodsOf(pid, spid)
    return { pid, odid, spid, pnumber, pname, color, size, price, punit, totalUnit: unit, remark }
  }),
}))

// KuaiMai, an outside warehouse service

answer(stock.kuaiListWarehouse, () => [{ name: '快麦主仓', externalCode: 'KM01' }, { name: '快麦电商仓', externalCode: 'KM02' }, { name: '快麦停用仓' }])
answer(stock.kuaiStockIn, ({ srid }) => {
  const movement = books.movements.find(srid)
  if (!movement) return refuse('入库记录不存在')
  if (movement.kuai) return refuse('该记录已经入库快麦')
  movement.kuai = flag(true)
})
