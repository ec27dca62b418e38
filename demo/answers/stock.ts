/*
 * Answers the requests about warehouses, stock codes, scans and hand-typed movements, and lists or
 * sums the movements booked. Handlers turn form text into numbers and leave the booking itself to
 * the stock, shipping and order modules. A movement's `unit` is signed, positive for goods coming
 * in and negative for goods going out, and the reports split on that sign. What a box holds is
 * asked from `stateOfBox`, which has to be called again after a booking because the earlier answer
 * is out of date by then.
 */
import type { Json } from '../../src/api/endpoint'
import * as product from '../../src/api/product'
import type { StockBookingLine } from '../../src/api/records/product'
import type { BookedStockOut, StockCode, StockRecord } from '../../src/api/records/stock'
import * as stock from '../../src/api/stock'
import { books } from '../books'
import { now } from '../clock'
import type { Movement } from '../data/movements'
import type { Box } from '../data/stockCodes'
import { checkGoods, goodsOf, priceFor } from '../goods'
import { among, from, grouped, inPacks, packed, search, searchRows, sorted, sortedBy, sumOf, sums, until } from '../lists'
import { checkCustomer } from '../money'
import { customerNames, employeeName, warehouseName } from '../names'
import { linesOf, openOrders, takeOrder, unsentOf, validLines } from '../orders'
import { planFor } from '../plans'
import { answer, counted, nested, page, parsed, refuse, summed, type Received } from '../server'
import { awaitingOf, linesIn, orderLineOf, ship, shipBox, unship } from '../shipping'
import { boxOf, checkBack, checkLeft, checkWarehouse, homeOf, makeBoxes, move, recount, stateOfBox, stockIn, stockOf, stockOut, takeOut, transfer, undo } from '../stock'
import { flag, listed } from '../table'

// Warehouses with their areas and positions

answer(stock.listWarehouse, (fields) => page(search(books.warehouses.rows, fields)
  .map(({ id, name, negative }) => ({ id, name, negative })), fields))
answer(stock.listWarehousePosition, ({ wid }) => ({
  data: (books.warehouses.find(wid)?.directory ?? []).map(({ name, detail }) => ({ name, pos: detail })),
}))
answer(stock.listWareD, (fields) => {
  const found = search(books.warehouses.rows, fields)
  return counted({ data: found }, found.length)
})
answer(stock.wareDDetail, ({ id }) => {
  const warehouse = books.warehouses.find(id) ?? refuse('仓库不存在')
  return { ...warehouse, emps: warehouse.eids.map((eid) => ({ id: eid, name: employeeName(eid) })) }
})
/**
 * The flags are on only for the text '1'. A priority that is missing, unreadable or 0 becomes 10.
 */
const warehouse = ({ name = '', wauth, emps, negative, priority, remark = '', directory }: Received<stock.WarehouseForm>) => ({
  name, wauth: flag(wauth === '1'), eids: listed(emps).map(Number), negative: flag(negative === '1'), priority: Number(priority) || 10, remark,
  directory: parsed(directory, []),
})
answer(stock.addWareD, (fields) => void books.warehouses.add(warehouse(fields)))
answer(stock.editWareD, (fields) => void books.warehouses.edit(fields.id, warehouse(fields)))
answer(stock.deleteWare, ({ deleteId }) => {
  // Sums are taken for each product and spec, because a grand total could hide stock: +5 of one
  // spec and -5 of another make 0, yet neither is settled. Movements that cancel out within a spec
  // do not block the removal.
  const left = grouped(books.movements.rows.filter(({ wid }) => wid === Number(deleteId)), ({ pid, spid }) => `${pid}/${spid}`)
  if (left.some((moves) => sumOf(moves, ({ unit }) => unit))) refuse('仓库还有库存，不能删除')
  if (books.products.rows.some(({ id }) => homeOf(id) === Number(deleteId))) refuse('仓库是商品的默认仓库，不能删除')
  books.warehouses.remove(deleteId)
})
answer(stock.setChangeNegative, ({ id, negative }) => void books.warehouses.edit(id, { negative: flag(negative === '1') }))

// Scanning goods in and out

const scanned = (code: string | undefined) => boxOf(code) ?? refuse('库存码不存在')
/**
 * Outgoing movements are stored as negative, so -12 is answered as 12.
 */
const booked = ({ id, pid, spid, unit, date }: Movement): BookedStockOut => {
  const { pnumber, pname, color, size, punit } = goodsOf(pid, spid)
  return { id, pnumber, pname, color, size, unit: Math.abs(unit), punit, date }
}
const putIn = (box: Box, { wid, cid, pos = '', a, remark = '' }: Received<Partial<stock.ScanIn>>, eid: number) =>
  stockIn(box, { oper: '生产入库', again: a === '1', wid: Number(wid) || 0, cid: Number(cid) || box.cid, pos, note: remark, eid })

answer(stock.scanInRecord, ({ code, ...place }, { account }) => [booked(putIn(scanned(code), place, account.id))])
answer(stock.scanInSpRecord, ({ siid, ...place }, { account }) =>
  listed(siid).forEach((id) => putIn(books.boxes.find(id) ?? refuse('库存码不存在'), place, account.id)))

/** A sale goes against a shipment that waits, or against the customer's open orders. */
function sell(box: Box, unit: number, { sdid, cid, strict }: { sdid?: string; cid?: string; strict?: string }, eid: number): Movement {
  // Another spec of the same product is accepted only with `strict` '0' and without a shipment; a
  // shipment line has to match the spec exactly.
  const fits = ({ pid, spid }: { pid: number; spid: number }) => pid === box.pid && (spid === box.spid || (strict === '0' && !sdid))
  if (sdid) {
    // A box is not split over lines: 10 units are refused if two matching lines await 6 each. The
    // `sdiid` stored below ties the movement to its line, which is how `cancelScanRecord` knows to
    // call `unship`.
    const line = linesIn(Number(sdid)).find((one) => fits(orderLineOf(one)) && awaitingOf(one) >= unit) ?? refuse('发货单没有此商品，或数量超出')
    return stockOut(box, { oper: '扫码出库', eid, unit, cid: books.shipments.find(sdid)!.cid, sdiid: line.id })
  }
  // The customer named in the scan comes first, then the one on the box; 0 counts as none in both
  // places.
  const buyer = Number(cid) || box.cid || refuse('请选择客户')
  const open = openOrders().filter((one) => one.cid === buyer).flatMap(({ id }) => validLines(id))
  // As with shipments, one order line has to have room for the whole quantity.
  const wanted = open.filter((one) => fits(one) && unsentOf(one) >= unit)
  // Another size of the product does only where this one was not ordered.
  const line = wanted.find(({ spid }) => spid === box.spid) ?? wanted[0] ?? refuse('该客户没有此商品的未发货订单')
  return shipBox(box, unit, line, eid)
}
answer(stock.scanOutRecord, ({ code, cid, remark = '', outUnit, send, autoIn, sdid, strict }, { account }) => {
  const box = scanned(code)
  const eid = account.id
  // Books in a box of state 0 first when `autoIn` asks for it. The state is read again afterwards,
  // because the choice between sale and plain removal depends on the new one.
  if (stateOfBox(box).state === 0 && autoIn === '1') stockIn(box, { oper: '其他入库', eid })
  const { state, unit: left } = stateOfBox(box)
  // Blank or 0 means everything left, and more than that is cut down: with 30 left, 12 gives 12,
  // while 50 or blank gives 30.
  const unit = Math.min(Number(outUnit) || left, left)
  // A shipment id makes this a sale even without `send`.
  if (state === 1 && (send === '1' || sdid)) return [booked(sell(box, unit, { sdid, cid, strict }, eid))]
  return [booked(stockOut(box, { oper: '其他出库', eid, unit, cid: Number(cid) || box.cid, note: remark }))]
})
answer(stock.scanOutSpRecord, ({ siid, cid, send, a, wid, pos = '' }, { account }) => {
  // `map` looks up the whole list before the loop begins, so an unknown id is refused before a box
  // of this request is booked.
  for (const box of listed(siid).map((id) => books.boxes.find(id) ?? refuse('库存码不存在'))) {
    if (a === '1' && stateOfBox(box).state === 0) stockIn(box, { oper: '其他入库', eid: account.id, wid: Number(wid) || 0, pos })
    // Sells all that the box holds, read after the possible booking in above. `strict` is not
    // passed on, so the spec has to match exactly.
    if (send === '1') sell(box, stateOfBox(box).unit, { cid }, account.id)
    else stockOut(box, { oper: '其他出库', eid: account.id, cid: Number(cid) || box.cid })
  }
})

const movement = (id: string | undefined) => books.movements.find(id) ?? refuse('记录不存在')
answer(stock.cancelScanRecord, ({ srid }) => {
  const found = movement(srid)
  checkBack(found)
  // A movement with `sdiid` belongs to a shipment line, so it goes back through `unship`. For the
  // others `checkLeft` looks at each movement that `undo` returns, after the change, when the
  // stock without them is known.
  if (found.sdiid) unship(found)
  else undo(found).forEach(checkLeft)
})
answer(stock.editScanRecord, ({ srid, pid, spid, srUnit, price, note = '', pos = '', wid }) => {
  const found = movement(srid)
  // Only 0 is refused here; 1, for a record with a stock code, and 2 both pass.
  if (!editableOf(found)) refuse('该记录不能修改')
  if (!(Number(srUnit) > 0)) refuse('请填写数量')
  checkGoods({ pid: Number(pid), spid: Number(spid) })
  if (Number(wid)) checkWarehouse(Number(wid))
  // The edit may move the record to other goods or another warehouse, so a copy of the old values
  // is kept and `checkLeft` runs for both the place it left and the place it now has. The form
  // gives a positive quantity and the sign stays: -5 edited to 8 becomes -8.
  const before = { ...found }
  books.movements.edit(found.id, {
    pid: Number(pid), spid: Number(spid), unit: Math.sign(found.unit) * Number(srUnit), price: Number(price), note, pos,
    wid: Number(wid) || found.wid,
  })
  for (const one of [before, found]) checkLeft(one)
})

// Records of all movements

/** Half of a transfer would no longer agree with the other one, nor a shipment or a return with its lines. */
const editableOf = ({ sdiid, blid, transfer, siid }: Movement) => (sdiid || blid || transfer ? 0 : siid ? 1 : 2)

const record = (one: Movement): StockRecord & { eid: number; sdid: number; punit: number; price: number } => {
  const { pnumber, pname, color, size, punit } = goodsOf(one.pid, one.spid)
  const { srAmount, srParts, srUnit: srunit } = inPacks('sr', one.unit, punit)
  const { cnumber, cname } = customerNames(one.cid)
  // The order of the spreads matters. `...one` brings in the movement's own fields, and the last
  // entry then replaces its `unit` with `punit`, so the quantity has to be read from `srunit`.
  // `out` stays negative: a movement of -12 gives `in` 0 and `out` -12.
  return {
    cnumber, cname, pnumber, pname, color, size, punit, srAmount, srParts, srunit,
    in: Math.max(one.unit, 0), out: Math.min(one.unit, 0), srStateAmount: srAmount, srStateParts: srParts, srstateunit: srunit,
    ename: employeeName(one.eid), wname: warehouseName(one.wid), sinumber: books.boxes.find(one.siid)?.number ?? '',
    editable: editableOf(one), sdid: books.sendLines.find(one.sdiid)?.sdid ?? 0, ...one, unit: punit,
  }
}
const worth = ({ srunit, price }: ReturnType<typeof record>) => srunit * price
answer(stock.getCollectionDetails, (fields) => {
  // `type` looks for the 盘 prefix before the sign, so those rows come under '3' whichever way they
  // went. `toKuaiIn` matches incoming rows only: '2' if marked `kuai`, '1' if not.
  const found = searchRows(books.movements.rows, record, sortedBy(fields, { p_number: 'pnumber' }), {
    type: (row, sought) => sought === (row.oper.startsWith('盘') ? '3' : row.srunit > 0 ? '1' : '2'),
    toKuaiIn: (row, sought) => row.srunit > 0 && sought === (books.movements.find(row.id)?.kuai ? '2' : '1'),
  })
  // Outgoing rows keep their sign, so the `out...` totals, the money included, are zero or
  // negative.
  const [came, left] = [found.filter(({ srunit }) => srunit > 0), found.filter(({ srunit }) => srunit < 0)]
  return summed(found, fields, {
    total: {
      ...sums(came, { inamountsum: 'srAmount', inpartssum: 'srParts', inunitsum: 'srunit', insumprice: worth }),
      ...sums(left, { outamountsum: 'srAmount', outpartssum: 'srParts', outunitsum: 'srunit', outsumprice: worth }),
    },
  })
})
answer(stock.sumRecord, (fields) => {
  // Makes one row for each product, spec and warehouse, valued at the price from `goodsOf` and not
  // at those of the movements. `editamount` is the net of the 盘 rows, which are also part of `in`
  // and `out`: +24 and a 盘 row of -6 give `in` 24, `out` -6 and `editamount` -6.
  const found = grouped(searchRows(books.movements.rows, record, fields), ({ pid, spid, wid }) => `${pid}/${spid}/${wid}`).map((rows) => {
    const { price, punit } = goodsOf(rows[0].pid, rows[0].spid ?? 0)
    const { came, left } = sums(rows, { came: 'in', left: 'out' })
    const [into, out] = [packed(came, punit), packed(left, punit)]
    const editamount = sumOf(rows.filter(({ oper }) => oper.startsWith('盘')), ({ srunit }) => srunit)
    return { ...rows[0], price, in: came, inamount: into.amount, inparts: into.parts, out: left, outamount: out.amount, outparts: out.parts, editamount }
  })
  return summed(sorted(found, fields), fields, {
    sum: sums(found, {
      sumin: 'in', suminamount: 'inamount', suminparts: 'inparts', sumpricein: (row) => row.in * row.price,
      sumout: 'out', sumoutamount: 'outamount', sumoutparts: 'outparts', sumpriceout: (row) => row.out * row.price,
    }),
  })
})

// Movements typed by hand

const typed = (lines: Json<StockBookingLine[]> | undefined) =>
  parsed(lines, []).map(({ pid, spid, wid, remark, amount }) => ({ pid: Number(pid), spid: Number(spid), wid: Number(wid), note: remark, unit: Number(amount) }))
answer(product.addInboundRecord, ({ date, detail, oper = '', cid }, { account }) =>
  typed(detail).forEach((line) => move({ ...line, oper, eid: account.id, cid: Number(cid) || 0, date: date || now() })))
answer(product.addOutboundRecord, ({ detail, oper = '', generateSend, pass, ...fields }, { account }) => {
  const [lines, cid, eid, date] = [typed(detail), Number(fields.cid) || 0, account.id, fields.date || now()]
  if (generateSend !== '1') return lines.forEach(({ note, ...goods }) => takeOut(goods, { oper, eid, cid, note, date }))
  // Who sells without an order writes it now, and ships it whole.
  const { id } = takeOrder({ cid, date, decided: 1 }, lines.map(({ pid, spid, unit, note }) => ({ pid, spid, unit, price: priceFor(cid, pid, spid), remark: note })))
  // The warehouse is taken from the typed line at the same position, so `linesOf` has to give the
  // order's lines in the order in which `takeOrder` received them.
  ship({ cid, eid, date }, linesOf(id).map((line, at) => ({ odid: line.id, unit: line.unit, wid: lines[at]!.wid })))
  // The order is taken with `decided` 1 and gets the value that follows from `pass` only once the
  // goods are shipped.
  books.orders.edit(id, { decided: flag(pass === '1') })
})
answer(product.stockTransfer, ({ date: sent, data }, { account }) => {
  // Settled once, so that all lines of the request carry the same time.
  const date = sent || now()
  for (const { pid, spid, outware, inware, remark: note, unit } of parsed(data, [])) {
    transfer({ pid, spid, wid: outware, unit }, inware, { eid: account.id, note, date })
  }
})
answer(stock.getSpecStock, ({ pid, spid }) =>
  books.warehouses.rows.map(({ id, name, negative }) => ({ id, name, negative, stock: stockOf(Number(pid), Number(spid), id) })))

// Stock codes

const boxRow = (box: Box): StockCode & Pick<Box, 'planId'> => {
  const { pnumber, pname, color, size, basePack } = goodsOf(box.pid, box.spid)
  // `place` is spread after `box` below, so the `unit` answered is what the box holds now. `wid`
  // is taken out because the row shows the warehouse by name.
  const { wid, ...place } = stateOfBox(box)
  const { cnumber, cname } = customerNames(box.cid)
  return {
    pnumber, pname, color, size, basePack, cnumber, cname, wname: warehouseName(wid), onumber: books.orders.find(box.oid)?.number ?? '',
    pcode: books.products.find(box.pid)!.code, ...box, ...place,
  }
}
answer(stock.getStockQrCode, (fields) => nested(search(books.boxes.rows.map(boxRow), fields, {
  planid: among((row) => row.planId), cstart: from((row) => row.cdate), cend: until((row) => row.cdate),
  state: among((row) => row.state),
}), fields))
// One code with a state other than 0 blocks the whole list, so nothing is removed in part.
answer(stock.validCode, ({ ids }) =>
  (listed(ids).some((id) => stateOfBox(books.boxes.find(id) ?? refuse('库存码不存在')).state) ? refuse('只能作废未入库的库存码') : books.boxes.remove(ids)))
answer(stock.editScanItem, ({ id, cid, spid, unit, remark = '' }, { account }) => {
  const box = books.boxes.find(id) ?? refuse('库存码不存在')
  if (!(Number(unit) > 0)) refuse('请填写数量')
  // Movements carry a `spid` of their own, so changing the spec of a box already booked would make
  // the two disagree.
  if (box.spid !== (Number(spid) || 0) && stateOfBox(box).state) refuse('已入库的库存码不能修改规格')
  checkGoods({ pid: box.pid, spid: Number(spid) || 0 })
  if (Number(cid) !== box.cid) checkCustomer(Number(cid))
  // Comes after the checks, so a refused form changes nothing. The quantity goes through
  // `recount`, and the edit below stores the rest.
  recount(box, Number(unit), account.id)
  books.boxes.edit(id, { cid: Number(cid) || 0, spid: Number(spid) || 0, remark })
})

interface CodeForm { planId?: string; oid?: string; snumber?: string; mnumber?: string; cid?: string }
interface CodeLine { pid: number; spid: number | ''; amount: number | string; copies: number | string; remark?: string }
const generate = ({ planId, oid, snumber = '', mnumber = '', cid }: CodeForm, lines: CodeLine[]) => makeBoxes(
  lines.map(({ pid, spid, amount, copies, remark = '' }) => ({ pid: Number(pid), spid: Number(spid), unit: Number(amount), copies: Number(copies), remark })),
  { snumber, planId: planFor({ planId, snumber }), mnumber, oid: Number(oid) || 0, cid: Number(cid) || 0 },
).map(boxRow)
answer(stock.generateSingleCode, ({ data, ...form }) => generate(form, parsed(data as Json<CodeLine[]>, [])))
answer(stock.generateMixCodeByOrder, ({ data, ...form }) => generate(form, parsed(data, [])))
answer(stock.getNotGeneratedStockItem, ({ oid }) => ({
  data: validLines(Number(oid)).map(({ id: odid, pid, spid, price, unit, remark }) => {
    const { pnumber, pname, color, size, punit } = goodsOf(pid, spid)
    // Counts the units already in boxes for this order, product and spec. Of 100 ordered with 60
    // coded, 40 remain; with 120 coded the result is held at 0 and the line is left out.
    const coded = sumOf(books.boxes.rows.filter((box) => box.oid === Number(oid) && box.pid === pid && box.spid === spid), (box) => box.unit)
    return { pid, odid, spid, pnumber, pname, color, size, price, punit, totalUnit: Math.max(0, unit - coded), remark }
  }).filter(({ totalUnit }) => totalUnit),
}))

// KuaiMai, an outside warehouse service

answer(stock.kuaiListWarehouse, () => [{ name: '快麦主仓', externalCode: 'KM01' }, { name: '快麦电商仓', externalCode: 'KM02' }, { name: '快麦停用仓' }])
answer(stock.kuaiStockIn, ({ srid }) => {
  if (movement(srid).kuai) refuse('该记录已经入库快麦')
  // This mark stops a second booking and is what the `toKuaiIn` filter reads.
  books.movements.edit(srid, { kuai: 1 })
})
