import type { PieceCode, ProcessScanRecord } from '../src/api/records/process'
import { books } from './books'
import type { Booking, Bundle } from './data/pieces'
import { now } from './data/seed'
import { goodsOf, routingOf } from './goods'
import { flag } from './table'

export const bookedOn = (siid: number) => books.bookings.rows.filter((booking) => booking.siid === siid)

/** The steps that nobody booked on the bundle yet, in their order. */
export function openSteps({ id, pid, spid }: Bundle) {
  const done = new Set(bookedOn(id).map(({ prid }) => prid))
  return routingOf(pid, spid).filter(({ prid }) => !done.has(prid))
}

export function mayBook(eid: number, roles: number[]) {
  const employee = books.employees.find(eid)
  return !!employee && (employee.rank < 3 || employee.roleIds.some((role) => roles.includes(role)))
}

/** The step that is due: what may be skipped doesn't hold up the ones behind it. */
export function dueStep(bundle: Bundle, eid: number) {
  const open = openSteps(bundle)
  const reachable = open.slice(0, open.findIndex(({ jump }) => !jump) + 1 || undefined)
  return { due: reachable.find(({ roles }) => mayBook(eid, roles)), next: reachable[0] }
}

export const customerOf = (cuid: number) => {
  const customer = books.customers.find(cuid)
  return { cuid, cnumber: customer?.cnumber ?? '', cname: customer?.cname ?? '' }
}

export function pieceRow(bundle: Bundle): PieceCode {
  const { pname, pnumber, color, size, basePack } = goodsOf(bundle.pid, bundle.spid)
  const product = books.products.find(bundle.pid)!
  const open = openSteps(bundle)
  const routing = routingOf(bundle.pid, bundle.spid)
  const last = routing.filter((step) => !open.includes(step)).at(-1)
  return {
    ...bundle, pname, pnumber, color, size, basePack, ...customerOf(bundle.cuid), process: last?.name ?? '',
    nextProcess: open[0]?.name ?? '',
    pcode: product.code, qcode: bundle.code, pdprocess: routing.map(({ name }) => ({ name })),
  }
}

export function book(bundle: Bundle, prid: number, eid: number, more: Partial<Booking> = {}): Booking {
  const { price1 = 0, price2 = 0 } = routingOf(bundle.pid, bundle.spid).find((step) => step.prid === prid)!
  return books.bookings.add({
    siid: bundle.id, prid, eid, unit: bundle.unit, checkUnit: 0, price1, price2, cuid: bundle.cuid, date: now(),
    confirm: flag(!books.processes.find(prid)?.needConfirm), calculated: 0, display: 1, needPrint: 0, tprint: 0, mid: 0, ...more,
  })
}

export function bookingRow(booking: Booking): ProcessScanRecord {
  const bundle = books.pieceCodes.find(booking.siid)!
  const { pname, pnumber, color, size, basePack, punit } = goodsOf(bundle.pid, bundle.spid)
  const { name, open, open2, type } = books.processes.find(booking.prid)!
  const { name: ename, number: enumber } = books.employees.find(booking.eid) ?? { name: '已离职', number: '' }
  return {
    ...booking, ...customerOf(booking.cuid), number: bundle.number, processName: name, pname, pnumber, color, size, basePack,
    punit, open, open2,
    prType: type, failUnit: type ? booking.unit - booking.checkUnit : 0, mname: books.machines.find(booking.mid)?.name ?? '',
    snumber: bundle.snumber, enumber, ename, qcode: bundle.code,
  }
}
