/*
 * Tracks bundles of goods through their machine steps by scanned code. Nothing stores a bundle's
 * progress: it is worked out each time by comparing the first three steps of its routing with the
 * work booked on its id. A booking needs an existing code and shift, takes the first step still
 * open and adds a work record, which moves the bundle on. The row functions join these records
 * with goods, shifts and names for display.
 */
import type { MachineCode, MachineScanRecord } from '../src/api/records/process'
import { books } from './books'
import { now } from './clock'
import type { MachineBundle, MachineWork } from './data/machineWork'
import { numbered } from './data/seed'
import { checkGoods, checkRouting, goodsOf, routingOf } from './goods'
import { customerNames, employeeName, processName } from './names'
import { refuse } from './server'

export const workOn = books.machineWork.index(({ siid }) => siid)
const codeWith = books.machineCodes.index(({ code }) => code)
/**
 * Spaces around a scanned code are ignored; without a match the result is undefined.
 */
export const machineBundleOf = (code = '') => codeWith(code.trim())[0]

/** Machines do the first steps: what is neither sewn nor lasted. */
const steps = ({ pid, spid }: MachineBundle) => routingOf(pid, spid).slice(0, 3)
/**
 * One work record closes a step whatever its `unit`, as quantities aren't compared.
 */
export const openMachineSteps = (bundle: MachineBundle) => steps(bundle).filter(({ prid }) => !workOn(bundle.id).some((one) => one.prid === prid))
/** The step that a scan books. */
export function dueMachineStep(bundle: MachineBundle) {
  checkRouting(bundle)
  return openMachineSteps(bundle)[0] ?? refuse('该码已完成全部工序')
}

/** The employee's shift on the newest day with shifts. After midnight, that is still yesterday. */
export const shiftOf = (eid: number) =>
  books.shifts.rows.find(({ date, jobs }) => date === books.shifts.rows[0]!.date && jobs.some(({ eids }) => eids.includes(eid)))

export function machineCodeRow(bundle: MachineBundle): MachineCode & MachineBundle {
  const { pname, pnumber, color, size, basePack } = goodsOf(bundle.pid, bundle.spid)
  // `includes` below compares step objects by identity, so `routingOf` has to hand out the same
  // objects on each call. `process` is the furthest step done in routing order: with steps 1 and 3
  // booked it names 3, while `nextProcess` names 2.
  const open = openMachineSteps(bundle)
  return {
    ...bundle, pname, pnumber, color, size, basePack, ...customerNames(bundle.cuid),
    process: steps(bundle).filter((step) => !open.includes(step)).at(-1)?.name ?? '',
    nextProcess: open[0]?.name ?? '', onumber: books.orders.find(bundle.oid)?.number ?? '', pcode: books.products.find(bundle.pid)!.code,
    qcode: bundle.code,
  }
}
export function machineWorkRow(work: MachineWork): MachineScanRecord & { pid: number; eid: number[]; mid: number; prid: number } {
  // Work can only be shown while its code and its shift exist; a machine that is gone just leaves
  // `mname` empty.
  const { pid, spid, number } = books.machineCodes.find(work.siid)!
  const { pname, pnumber, color, size, punit } = goodsOf(pid, spid)
  const { mid, date: msDate } = books.shifts.find(work.msid)!
  return {
    ...work, pid, eid: work.eids, mid, number, pname, pnumber, color, size, punit, processName: processName(work.prid), open: 1, msDate,
    mname: books.machines.find(mid)?.name ?? '', emps: work.eids.map((eid) => ({ ename: employeeName(eid) })),
  }
}

// Postings

export function makeMachineCodes(lines: { pid: number; spid: number; unit: number; copies?: number }[], about: Partial<MachineBundle> = {}) {
  lines.forEach(checkGoods)
  // `about` may replace the defaults, but not `pid`, `spid` or `unit`, which come after it. A line
  // with `copies` 3 adds three records, each with its own id.
  return lines.flatMap(({ pid, spid, unit, copies = 1 }) => Array.from({ length: copies }, () => books.machineCodes.add((id) => ({
    number: numbered('D', id, 5), code: numbered('D', id, 5), snumber: '', oid: 0, cuid: 0, date: now(), ...about, pid, spid, unit,
  }))))
}

/** Books the next step of a code for everybody who does one of the jobs on the shift. */
export function bookAtMachine(siid: number, msid: number, jobs: string[] = []): MachineWork {
  const bundle = books.machineCodes.find(siid) ?? refuse('机位码不存在')
  const shift = books.shifts.find(msid) ?? refuse('请先签到机位')
  const step = dueMachineStep(bundle)
  // Without `jobs`, everybody on the shift is booked.
  const eids = shift.jobs.filter(({ job }) => !jobs.length || jobs.includes(job)).flatMap((one) => one.eids)
  return books.machineWork.add({ siid, prid: step.prid, msid, eids, unit: bundle.unit, price1: step.price1 ?? 0, date: now() })
}
