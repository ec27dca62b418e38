/*
 * Answers the requests of employees who work at machines, from signing in to the work booked. An
 * employee is tied to a machine by code, a scan then names the step that is due on a bundle, and
 * the confirmation books it with the bundle's id from that scan. Scanning depends on a shift,
 * which shiftOf finds by the account, so it is refused before signing in. Whether a code is
 * complete isn't read from a stored field here but worked out from its steps.
 */
import * as process from '../../src/api/process'
import { books } from '../books'
import { goodsOf } from '../goods'
import { has, search, sortedBy, sums } from '../lists'
import {
  bookAtMachine, dueMachineStep, machineBundleOf, machineCodeRow, machineWorkRow, makeMachineCodes, openMachineSteps, shiftOf, workOn,
} from '../machines'
import { customerNames, employeeName, employeeNames } from '../names'
import { answer, nested, parsed, refuse, type Received } from '../server'
import { listed } from '../table'

// Binding to a machine, and the shift at it

answer(process.listMachine, (fields) => nested(books.machines.rows, fields))
answer(process.updateEmpMid, ({ code, mid }, { account }) => {
  // A mid of '0' unbinds: no machine is looked up, and the employee gets mid 0. Otherwise the code
  // picks the machine, and the mid that was sent isn't used further.
  const machine = mid === '0' ? undefined : books.machines.rows.find((one) => one.code === code) ?? refuse('机位不存在')
  books.employees.edit(account.id, { mid: machine?.id ?? 0 })
  return { mid: machine?.id ?? 0, mname: machine?.name ?? '' }
})
answer(process.signInfo, (_fields, { account }) => {
  const shift = shiftOf(account.id)
  // Without a shift the answer keeps its shape, with 0, empty text and an empty list.
  return {
    msid: shift?.id ?? 0, mname: books.machines.find(shift?.mid)?.name ?? '', sname: shift?.name ?? '', date: shift?.date ?? '',
    machineSchedules: (shift?.jobs ?? []).map(({ job, eids }) => ({ job, emps: eids.map((eid) => ({ name: employeeName(eid) })) })),
  }
})
answer(process.deleteScheduleEmp, (_fields, { account }) => {
  const shift = shiftOf(account.id) ?? refuse('没有签到机位')
  // Takes the employee out of every job of the shift. The jobs stay even when nobody is left in
  // them, so they can still be offered at a scan.
  books.shifts.edit(shift.id, { jobs: shift.jobs.map(({ job, eids }) => ({ job, eids: eids.filter((eid) => eid !== account.id) })) })
})

// Scanning

answer(process.scanCodeProcess, ({ code }, { account }) => {
  const bundle = machineBundleOf(code) ?? refuse('机位码不存在')
  const step = dueMachineStep(bundle)
  // The jobs offered below come from this shift, so nothing can be answered without one.
  const shift = shiftOf(account.id) ?? refuse('请先签到机位')
  const { pname, pnumber, color, size } = goodsOf(bundle.pid, bundle.spid)
  // A missing price goes out as empty text, whereas a price of 0 stays 0, since ?? replaces null
  // and undefined alone.
  return {
    siId: bundle.id, pname, pnumber, color, size, unit: bundle.unit, scanFree: 0 as const, notScanProcess: [], processId: step.prid,
    processName: step.name,
    jobs: shift.jobs.map(({ job }) => job), price1: step.price1 ?? '' as const, price2: step.price2 ?? '' as const, prType: 0 as const,
    checkUnit: '' as const, autoOut: 0 as const, remark: '', prRemark: '',
    cuid: bundle.cuid, ...customerNames(bundle.cuid),
  }
})
answer(process.scanCodeProcessConfirm, ({ siId, job, msid }) => void bookAtMachine(Number(siId), Number(msid), listed(job)))
answer(process.machineListQrCodeScanRecord, ({ code, ...fields }) => {
  // The code is held back from the search because it must first be resolved to a bundle, whose
  // number is then compared with that of the rows.
  const found = search(books.machineWork.rows.map(machineWorkRow), sortedBy(fields, { amount: 'unit' }), {
    ename: has((row) => row.emps.map(({ ename }) => ename)),
    enumber: has((row) => row.eid.map((id) => employeeNames(id).enumber)),
    // The left side is true when no step is open. A sought '1' therefore keeps finished bundles,
    // and another value keeps those with steps left.
    complete: (row, sought) => !openMachineSteps(machineBundleOf(row.number)!).length === (sought === '1'),
  })
    .filter((row) => !code || row.number === machineBundleOf(code)?.number)
  const { sumUnit, sumPrice } = sums(found, { sumUnit: 'unit', sumPrice: ({ unit, price1 = 0 }) => unit * price1 })
  // Pay is split evenly among the employees of a row: 30 units at 0.5 make 15, which is 5 for each
  // of three. Math.max keeps a row without employees from dividing by zero.
  return nested(found, fields, { sumUnit, sumPrice, ...sums(found, { sumEmpPrice: ({ unit, price1 = 0, emps }) => (unit * price1) / Math.max(1, emps.length) }) })
})
answer(process.machineCancelQrCodeScanRecord, ({ id }) => books.machineWork.remove(id))

// Codes

answer(process.listMachineQrCode, (fields) => nested(search(books.machineCodes.rows.map(machineCodeRow), fields, {
  // The row carries the name of its process and not the id, so the sought ids are turned into
  // names first.
  currentPrid: (row, sought) => listed(sought).some((id) => books.processes.find(id)?.name === row.process),
  notCompletePrid: (row, sought) => openMachineSteps(row).some(({ prid }) => listed(sought).includes(String(prid))),
  // A code on which nothing has been done has no process yet. It counts as incomplete, although it
  // may lack a next process too.
  complete: (row, sought) => (!!row.process && !row.nextProcess) === (sought === '1'),
}), fields))
/**
 * Serves both ways of making codes. Without an order, oid and cuid become 0, and a line without a
 * spec gets spid 0. A missing detail is read as an empty list.
 */
const made = ({ snumber = '', oid, detail }: Received<process.MachineCodesForm & { oid: number | '' }>) => makeMachineCodes(
  parsed(detail, []).map(({ pid, spid, unit, copies }) => ({ pid: Number(pid), spid: Number(spid) || 0, unit: Number(unit), copies: Number(copies) })),
  { snumber, oid: Number(oid) || 0, cuid: books.orders.find(oid)?.cid ?? 0 },
).map(machineCodeRow)
answer(process.generateMachineQrCode, made)
answer(process.generateMachineQrCodeByOrder, made)
// The whole list is checked before anything is removed, so one code with work on it keeps the
// others as well.
answer(process.cancelMachineQrCode, ({ id }) =>
  (listed(id).some((one) => workOn(Number(one)).length) ? refuse('已计件的码不能作废') : books.machineCodes.remove(id)))
