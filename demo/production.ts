/*
 * Makes codes for bundles, books units of a step on them and reads back how far they are. produce
 * adds one record per booking and leaves the bundle untouched; stepOf sums those records, and
 * isMade, the rows of bundles and the limits in produce rest on its result. A plate is a record of
 * its own that its bundles point to, so plateRow gathers its content from them.
 */
import type { ManufactureCode, ManufactureScanRecord, MixCode, ScannedProcess } from '../src/api/records/process'
import { books } from './books'
import { now } from './clock'
import { plateIds, type Plate, type PlateBundle, type Production } from './data/plates'
import { numbered } from './data/seed'
import { checkGoods, goodsOf, routingOf } from './goods'
import { sumOf } from './lists'
import { checkCustomer } from './money'
import { customerNames, employeeNames, processName } from './names'
import { mayBook } from './pieces'
import { refuse } from './server'
import { flag } from './table'

export const madeOn = books.productions.index(({ siid }) => siid)
export const bundlesOn = books.plateBundles.index(({ plate }) => plate)
export const plateBundlesFor = books.plateBundles.index(({ planId }) => planId)

/** How far a step is on a bundle. What was scrapped has to be made again. */
export function stepOf({ id, unit: maxUnit }: PlateBundle, prid: number): ScannedProcess {
  // unit counts what was ever made, including what was scrapped later. On a bundle of 50, 50 made
  // and 3 scrapped leave 47, so the step is open again; 3 more give 53 less 3, which completes it.
  const made = madeOn(id).filter((one) => one.prid === prid)
  const [unit, failUnit] = [sumOf(made, (one) => one.unit), sumOf(made, (one) => one.failUnit)]
  return { process: prid, processName: processName(prid), maxUnit, unit, failUnit, complete: flag(unit - failUnit >= maxUnit) }
}
/**
 * The test for records is needed because every is true for an empty routing: goods without steps
 * would otherwise count as made from the start.
 */
export const isMade = (bundle: PlateBundle) =>
  madeOn(bundle.id).length > 0 && routingOf(bundle.pid, bundle.spid).every(({ prid }) => stepOf(bundle, prid).complete)

// Rows

export function plateBundleRow(bundle: PlateBundle): ManufactureCode & Pick<PlateBundle, 'pid' | 'planId'> {
  const { pname, pnumber, color, size, basePack } = goodsOf(bundle.pid, bundle.spid)
  const made = madeOn(bundle.id)
  const steps = routingOf(bundle.pid, bundle.spid)
  return {
    ...bundle, pname, pnumber, color, size, basePack, ...customerNames(bundle.cid), mixNumber: books.plates.find(bundle.plate)?.number ?? '',
    onumber: books.orders.find(bundle.oid)?.number ?? '', allProcesses: steps.map(({ name }) => name).join(),
    pdprocess: steps.map(({ name }) => ({ name })),
    processItem: steps.filter(({ prid }) => made.some((one) => one.prid === prid)).map(({ prid, name }) => {
      const { unit, failUnit } = stepOf(bundle, prid)
      return { prname: name, amount: unit, failAmount: failUnit }
    }),
  }
}
/** A whole plate in the form of its bundles. */
export function plateRow(plate: Plate): MixCode & Pick<PlateBundle, 'pid' | 'planId'> {
  const data = bundlesOn(plate.id).map(plateBundleRow)
  const all = (value: (row: ManufactureCode) => string) => [...new Set(data.map(value))].join()
  // Later entries win: the first bundle lends fields the plate lacks, such as pid, the plate's own
  // replace the rest, and the values gathered from data come last. Sizes 38, 39 and 38 show as
  // 38,39.
  return {
    ...data[0]!, ...plate, mixNumber: plate.number, pack: '', mixSiCount: data.length, unit: sumOf(data, ({ unit }) => unit),
    color: all(({ color }) => color), size: all(({ size }) => size), data,
  }
}

export function productionRow(made: Production): ManufactureScanRecord & { eid: number; prid: number; pid: number; spid: number; mixNumber: string; prName: string } {
  const bundle = books.plateBundles.find(made.siid)!
  const { pid, spid, pname, pnumber, color, size, img } = goodsOf(bundle.pid, bundle.spid)
  const { number, snumber, pack, oid, plate } = bundle
  const { enumber, ename } = employeeNames(made.eid)
  return {
    number, snumber, pack, onumber: books.orders.find(oid)?.number ?? '', mixNumber: books.plates.find(plate)?.number ?? '', pid, spid, pname,
    pnumber, color, size, img, processName: processName(made.prid), prName: processName(made.prid), enumber, ename, failunit: made.failUnit, ...made,
  }
}

// Postings

type NewBundle = Pick<PlateBundle, 'pid' | 'spid' | 'unit'> & Partial<PlateBundle>
export function makePlateBundles(lines: NewBundle[], about: Partial<PlateBundle> = {}): PlateBundle[] {
  lines.forEach(checkGoods)
  checkCustomer(about.cid)
  // The values of a line beat those in about, and both beat the defaults. Numbers and codes are
  // built from the id that add hands in.
  return lines.map((line) => books.plateBundles.add((id) => ({
    number: numbered('C', id, 5), code: numbered('B', id, 5), pack: '', snumber: '', planId: 0, date: now(), print: 0, printdate: '', plate: 0, cid: 0,
    oid: 0,
    ...about, ...line,
  })))
}
/** One code over several bundles. */
export function makePlate(bundles: NewBundle[], about: Partial<Plate> & { oid?: number } = {}): Plate {
  const { snumber = '', planId = 0, cid = 0, remark = '', oid = 0 } = about
  // Plate ids carry the offset plateIds, which is taken off again: id plateIds + 7 gets a number
  // built from 7.
  const plate = books.plates.add((id) =>
    ({ number: numbered('M', id - plateIds, 5), code: numbered('M', id - plateIds, 5), snumber, planId, cid, remark, date: now(), print: 0, printdate: '' }))
  // The plate has to be added first because the bundles store its id. A refused line thus comes
  // after that write and relies on the undo described at refuse. The oid goes to the bundles, not
  // to the plate.
  makePlateBundles(bundles, { snumber, planId, cid, oid, plate: plate.id })
  return plate
}

/** Books units of a step on a bundle as made, or as scrapped. */
export function produce(bundle: PlateBundle, prid: number, eid: number, units: number, isScrap = false): Production {
  const { price1 = 0, price2 = 0, roles } = routingOf(bundle.pid, bundle.spid).find((step) => step.prid === prid) ?? refuse('该商品没有此工序')
  if (!mayBook(eid, roles)) refuse(`当前工序[${processName(prid)}]没有扫码权限`)
  const { maxUnit, unit, failUnit } = stepOf(bundle, prid)
  const done = unit - failUnit
  // With 30 made and 2 scrapped on a bundle of 50, done is 28: up to 22 may be made or up to 28
  // scrapped, and 0 is refused.
  if (units <= 0 || units > (isScrap ? done : maxUnit - done)) refuse(`[${bundle.number}]${processName(prid)}数量超出`)
  // The prices are copied into the record, so a later change of the routing leaves this booking as
  // it was.
  return books.productions.add({
    siid: bundle.id, prid, eid, unit: isScrap ? 0 : units, failUnit: isScrap ? units : 0, price1, price2, date: now(), display: 1, calculated: 0,
  })
}
