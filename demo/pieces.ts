import type { PieceCode, ProcessScanRecord } from '../src/api/records/process'
import { books } from './books'
import { now, today } from './clock'
import type { Booking, Bundle } from './data/pieces'
import { numbered } from './data/seed'
import { checkGoods, goodsOf, routingOf } from './goods'
import { sumOf } from './lists'
import { checkCustomer } from './money'
import { customerNames, employeeName, employeeNames, processName } from './names'
import { refuse } from './server'
import { checkLeft, homeOf, move, undo } from './stock'
import { flag } from './table'

export const bookedOn = books.bookings.index(({ siid }) => siid)
const bundleWith = books.pieceCodes.index(({ code }) => code)
/** Labels hold the code, people type the serial number. */
export const bundleOf = (code = '') => bundleWith(code.trim().replace(/^J/, 'P'))[0]
export const bundlesFor = books.pieceCodes.index(({ planId }) => planId)
const movementsWith = books.movements.index(({ piid }) => piid)
/** Its pairs came into stock, packed in a box or by themselves. */
export const isStored = ({ id }: Bundle) => movementsWith(id).length > 0

/** The steps that nobody booked on the bundle yet, in their order. */
export function openSteps({ id, pid, spid }: Bundle) {
  const done = new Set(bookedOn(id).map(({ prid }) => prid))
  return routingOf(pid, spid).filter(({ prid }) => !done.has(prid))
}

/** Goods without a routing are never finished. */
export const isComplete = (bundle: Bundle) => bookedOn(bundle.id).length > 0 && !openSteps(bundle).length

export function mayBook(eid: number, roles: number[]) {
  const employee = books.employees.find(eid)
  return !!employee && (employee.rank < 3 || employee.roleIds.some((role) => roles.includes(Number(role))))
}

/** The step that is due: what may be skipped doesn't hold up the ones behind it. */
export function dueStep(bundle: Bundle, eid: number) {
  const open = openSteps(bundle)
  const reachable = open.slice(0, open.findIndex(({ jump }) => !jump) + 1 || undefined)
  return { due: reachable.find(({ roles }) => mayBook(eid, roles)), next: reachable[0] }
}

// Rows

export function pieceRow(bundle: Bundle): PieceCode & Bundle {
  const { pname, pnumber, color, size, basePack } = goodsOf(bundle.pid, bundle.spid)
  const open = openSteps(bundle)
  const routing = routingOf(bundle.pid, bundle.spid)
  const moves = movementsWith(bundle.id)
  const { cnumber, cname } = customerNames(bundle.cuid)
  return {
    pname, pnumber, color, size, basePack, cnumber, cname, onumber: books.orders.find(bundle.oid)?.number ?? '',
    process: routing.filter((step) => !open.includes(step)).at(-1)?.name ?? '', nextProcess: open[0]?.name ?? '',
    state: sumOf(moves, ({ unit }) => unit) > 0 ? 1 : moves.length ? 2 : 0,
    pcode: books.products.find(bundle.pid)!.code, qcode: bundle.code, pdprocess: routing.map(({ name }) => ({ name })), ...bundle,
  }
}

export function bookingRow(booking: Booking): ProcessScanRecord & { eid: number; prid: number; pid: number; spid: number; prName: string } {
  const bundle = books.pieceCodes.find(booking.siid)!
  const { pid, spid, pname, pnumber, color, size, basePack, punit } = goodsOf(bundle.pid, bundle.spid)
  const { open = 0, open2 = 0, type = 0 } = books.processes.find(booking.prid) ?? {}
  const prName = processName(booking.prid)
  const { cnumber, cname } = customerNames(booking.cuid)
  const { enumber, ename } = employeeNames(booking.eid)
  const { number, snumber, code: qcode } = bundle
  return {
    cnumber, cname, number, snumber, qcode, processName: prName, prName, pid, spid, pname, pnumber, color, size, basePack, punit, open, open2,
    prType: type, failUnit: failedOf(booking), mname: books.machines.find(booking.mid)?.name ?? '', enumber, ename,
    ...booking,
  }
}
/** Units that did not pass a quality check. */
export const failedOf = ({ prid, checkUnit, held }: Booking) => (books.processes.find(prid)?.type ? held - checkUnit : 0)

// Postings

export function makeBundles(lines: { pid: number; spid: number; unit: number; copies?: number }[], about: Partial<Bundle> = {}): Bundle[] {
  lines.forEach(checkGoods)
  checkCustomer(about.cuid)
  return lines.flatMap(({ pid, spid, unit, copies = 1 }) => Array.from({ length: copies }, () => books.pieceCodes.add((id) => ({
    number: numbered('J', id, 5), code: numbered('P', id, 5), snumber: '', planId: 0, cuid: 0, oid: 0, date: now(), remark: '', ...about, pid, spid, unit,
  }), about.id)))
}

/** Who prints the label of a code that was made on an earlier day, or has work on it, replaces the first one. */
export function markPrinted(ids: readonly string[]) {
  for (const { id, date } of ids.flatMap((one) => books.pieceCodes.find(one) ?? [])) {
    if (date < today() || bookedOn(id).length) books.labelEvents.add({ date: now(), what: 'replaced' })
  }
}
export function scrap(ids: readonly string[]) {
  const codes = ids.flatMap((id) => books.pieceCodes.find(id) ?? [])
  if (codes.some(({ id }) => bookedOn(id).length)) refuse('已计件的码不能作废')
  if (codes.some(isStored)) refuse('已入库的码不能作废')
  codes.forEach(() => books.labelEvents.add({ date: now(), what: 'scrapped' }))
  books.pieceCodes.remove(ids.join())
}

/** Books a step on a bundle. Nobody is paid twice for a step: the second booking is refused, whoever sends it. */
export function book(bundle: Bundle, prid: number, eid: number, more: Partial<Booking> = {}): Booking {
  const taken = bookedOn(bundle.id).find((one) => one.prid === prid)
  if (taken) refuse(`工序[${processName(prid)}]已由${employeeName(taken.eid)}计件，不能重复扫码`)
  const { price1 = 0, price2 = 0 } = routingOf(bundle.pid, bundle.spid).find((step) => step.prid === prid) ?? refuse('该商品没有此工序')
  const { needConfirm = 0, type = 0 } = books.processes.find(prid) ?? {}
  const booking = books.bookings.add({
    siid: bundle.id, prid, eid, unit: more.checkUnit ?? bundle.unit, checkUnit: type ? bundle.unit : 0, held: bundle.unit, price1, price2, cuid: bundle.cuid, date: now(),
    confirm: flag(!needConfirm), calculated: 0, display: 1, needPrint: 0, tprint: 0, mid: books.employees.find(eid)?.mid ?? 0, ...more,
  })
  if (books.products.find(bundle.pid)?.autoStockin && !openSteps(bundle).length && !isStored(bundle)) {
    move({ pid: bundle.pid, spid: bundle.spid, unit: bundle.unit, wid: homeOf(bundle.pid), oper: '生产入库', eid, cid: bundle.cuid, piid: bundle.id })
  }
  return booking
}

/** What was booked later on the same code goes too, and so do the pairs that came into stock when it was finished. */
export function unbook(ids: number[]) {
  const chosen = ids.flatMap((id) => books.bookings.find(id) ?? [])
  const gone = chosen.flatMap(({ siid, id: first }) => bookedOn(siid).filter(({ id }) => id >= first))
  if (gone.some(({ calculated }) => calculated)) refuse('已结算的记录不能删除')
  books.bookings.remove(gone.map(({ id }) => id).join())
  for (const { siid } of chosen) {
    if (!openSteps(books.pieceCodes.find(siid)!).length) continue
    // What was packed in a box by hand stays there.
    for (const arrival of movementsWith(siid).filter((one) => !one.siid)) {
      undo(arrival)
      checkLeft(arrival)
    }
  }
}
