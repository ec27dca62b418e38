/*
 * Reports stock by product, by spec or by position, and what customers have taken. `figures` works
 * out one row from the movements, order lines and piece codes of a spec, `details` calls it for
 * the specs or positions wanted, and the two product answers page or add up those rows. Units
 * awaiting shipment are gathered once for a request and handed down as a map, so they are not
 * counted again for each spec.
 */
import type { StockReportDetailRow } from '../../src/api/records/stock'
import * as stock from '../../src/api/stock'
import { books } from '../books'
import { goodsOf } from '../goods'
import { grouped, inPacks, packed, search, sorted, sortedBy, sumOf, sums } from '../lists'
import { customerNames, warehouseName } from '../names'
import { progressOf, unsentOf } from '../orders'
import { isComplete } from '../pieces'
import { answer, nested, page, type Received } from '../server'
import { awaitingUnits } from '../shipping'
import { movementsOf, stockOf, stockSums } from '../stock'
import { listed } from '../table'

/**
 * Lookups in both indexes have to build the key in this same form, with 0 as the spec of a product
 * that has none.
 */
const linesOf = books.orderLines.index(({ pid, spid }): string => `${pid}/${spid}`)
const codesOf = books.pieceCodes.index(({ pid, spid }): string => `${pid}/${spid}`)

/** Everything that the report tells of a spec; of one position of it when `wid` and `pos` are given. */
function figures(pid: number, spid: number, awaiting: Map<string, number>, {
  confirmed, cid, wid,
}: Received<stock.StockReportSearch>, place?: { wid: number; pos: string }): StockReportDetailRow {
  const { color, size, punit, price } = goodsOf(pid, spid)
  // With a `place` the `wid` filter is ignored, so the caller has to apply it. `cid` narrows the
  // order figures below but not these movements.
  const moves = movementsOf(pid, spid).filter((one) =>
    (place ? one.wid === place.wid && one.pos === place.pos : !wid || listed(wid).includes(String(one.wid))))
  const units = (wanted: (move: typeof moves[number]) => boolean) => sumOf(moves.filter(wanted), ({ unit }) => Math.abs(unit))
  // Orders that nobody passed yet are reckoned with only when they are asked for.
  const lines = linesOf(`${pid}/${spid}`).filter(({ oid, valid }) => {
    const { type, decided, cid: buyer } = books.orders.find(oid)!
    return valid && type && (confirmed === '0' ? decided === 0 : decided > 0) && (!Number(cid) || buyer === Number(cid))
  })
  // Orders with `decided` 5 still count as ordered and sent, but nothing of them is open.
  const open = sumOf(lines.filter(({ oid }) => books.orders.find(oid)!.decided !== 5), unsentOf)
  const ordered = sumOf(lines, ({ unit }) => unit)
  const { sended, cancelUnit } = sums(lines.map(progressOf), { sended: 'sended', cancelUnit: 'cancelUnit' })
  const here = sumOf(moves, ({ unit }) => unit)
  const waits = awaiting.get(`${pid}/${spid}`) ?? 0
  // The list and the names on the left go by position. Quantities out are positive through
  // `Math.abs`, and the last entry is a fixed 0, so the `backOut` columns stay at zero.
  const [stocked, into, out, back, backOut] = [here, units(({ unit }) => unit > 0), units(({ unit }) => unit < 0), units(({ blid }) => blid > 0), 0]
    .map((count) => packed(count, punit)) as [Packed, Packed, Packed, Packed, Packed]
  // Order, shipment and plan figures cover the whole spec even when a `place` is given, so they
  // must not be added up over positions. With 100 in stock, 30 awaiting shipment and 50 open,
  // `astk` is 70 and `toOrder` 20; a shortage makes them negative.
  return {
    color, size, punit, sprice: price, sumPrice: (here * price).toFixed(2), ...(place && { wname: warehouseName(place.wid), pos: place.pos }),
    stockAmount: stocked.amount, stockParts: stocked.parts, stock: here, inStockAmount: into.amount, inStockParts: into.parts, inStock: into.unit,
    outStockAmount: out.amount, outStockParts: out.parts, outStock: out.unit, backInStockAmount: back.amount, backInStockParts: back.parts,
    backInStock: back.unit,
    backOutStockAmount: backOut.amount, backOutStockParts: backOut.parts, backOutStock: backOut.unit, ...inPacks('cancel', cancelUnit, punit),
    ...inPacks('od', ordered, punit),
    ...inPacks('sended', sended, punit), ...inPacks('notSend', open, punit), ...inPacks('needStockOut', waits, punit),
    ...inPacks('plan', sumOf(codesOf(`${pid}/${spid}`).filter((code) => !isComplete(code)), ({ unit }) => unit), punit),
    ...inPacks('astk', here - waits, punit), ...inPacks('toOrder', here - waits - open, punit),
  }
}
type Packed = ReturnType<typeof packed>

const details = (fields: Received<stock.StockReportSearch>, pid: number, awaiting: Map<string, number>) => {
  const { specs } = books.products.find(pid)!
  // A product without specs is treated as having one with id 0, so it still gets a row unless a
  // colour or size is sought.
  return (specs.length ? specs : [{ id: 0, color: '', size: '' }]).filter((spec) => search([spec], {
    color: fields.color, size: fields.size,
  }).length).flatMap(({ id }) => {
    if (fields.group !== '1') return [figures(pid, id, awaiting, fields)]
    // Positions come from the movements, so a spec that never moved has no row here. The warehouse
    // filter is applied at this point because `figures` skips it for a `place`.
    return grouped(movementsOf(pid, id), ({ wid, pos }) => `${wid}/${pos}`).filter(([{ wid }]) => !fields.wid || listed(fields.wid).includes(String(wid)))
      .map(([place]) => figures(pid, id, awaiting, fields, place))
  })
}
answer(stock.getProductStock, (fields) => {
  const { pid: ids, pnumber: number, pname: name, category: below, label: tag } = fields
  const awaiting = awaitingUnits()
  const products = search(books.products.rows.map(({ id, number, name, label }) => ({ id, pid: id, pnumber: number, pname: name, label })), {
    pid: ids, pnumber: number, pname: name, category: below, label: tag,
  })
  const found = products.flatMap(({ pid, pnumber, pname }) => {
    // Forces one row for each spec: grouped by position, the order figures would be added once for
    // each position.
    const rows = details({ ...fields, group: '0' }, pid, awaiting)
    return rows.length ? {
      pid, pnumber, pname, sumPrice: sumOf(rows, ({ sumPrice }) => Number(sumPrice)).toFixed(2), ...sums(rows, {
        stockAmount: 'stockAmount', stockParts: 'stockParts', stock: 'stock', inStockAmount: 'inStockAmount', inStockParts: 'inStockParts',
        inStock: 'inStock', notSendAmount: 'notSendAmount', notSendParts: 'notSendParts', notSendUnit: 'notSendUnit',
      }),
    } : []
  }).filter((row) => (fields.hide !== '1' || row.stock) && (fields.send !== '-1' || row.notSendUnit))
  return nested(sorted(found, sortedBy(fields, { sumAmount: 'stock' })), fields)
})
answer(stock.getProductStockDetail, (fields) => {
  const awaiting = awaitingUnits()
  return page(listed(fields.pid).flatMap((pid) => details(fields, Number(pid), awaiting)), fields)
})

answer(stock.getCustomerStockOutProduct, (fields) => {
  const out = search(books.movements.rows.filter(({ unit, cid }) => unit < 0 && cid).map((move) => ({
    ...customerNames(move.cid), ...goodsOf(move.pid, move.spid), ...move,
  })), fields)
  const found = grouped(out, ({ cid, pid, spid }) => `${cid}/${pid}/${spid}`).map((rows) => {
    const { pid, spid, punit } = rows[0]
    // Units out are negative, so the sum is turned round: -5 and -7 give 12. The stock belongs to
    // the spec, so it repeats on the row of each customer who took it.
    const [left, here] = [packed(-sumOf(rows, ({ unit }) => unit), punit), packed(stockOf(pid, spid), punit)]
    return { ...rows[0], stkOutAmount: left.amount, stkOutUnit: left.unit, stkAmount: here.amount, stkUnit: here.unit }
  })
  const { sumStkOutAmount, sumStkOutUnit } = sums(found, { sumStkOutAmount: 'stkOutAmount', sumStkOutUnit: 'stkOutUnit' })
  return nested(found, fields, { sumData: { ...stockSums(found), sumStkOutAmount, sumStkOutUnit } })
})
