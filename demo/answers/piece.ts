/*
 * Answers the calls around piece work: scanning a bundle's code, booking steps on it, keeping the
 * codes, packing them into boxes and totalling what was booked. A scan takes two calls: look only
 * reads and reports the step that is due, then confirm checks for taken steps and writes the
 * bookings. The tables in books are the shared state, so a booking written by one call shows up in
 * later listings and totals. refuse does not return, so the code after a check can rely on what
 * was checked.
 */
import * as process from '../../src/api/process'
import * as product from '../../src/api/product'
import type { PieceScanAnswer, ProcessScanRecord } from '../../src/api/records/process'
import { badgeOwner, hasRight, type Account } from '../accounts'
import { books } from '../books'
import { today } from '../clock'
import type { Booking } from '../data/pieces'
import { shiftTimes } from '../data/store'
import { checkGoods, checkRouting, goodsOf } from '../goods'
import { among, grouped, has, search, searchRows, sorted, sortedBy, sums } from '../lists'
import { customerNames, employeeName } from '../names'
import {
  book, bookedOn, bookingRow, bundleOf, dueStep, isComplete, isStored, makeBundles, markPrinted, mayBook, openSteps, pieceRow, scrap, unbook,
} from '../pieces'
import { isFinished, planFor } from '../plans'
import { answer, nested, page, parsed, refuse } from '../server'
import { boxOf, homeOf, move, movementsOf, stateOfBox } from '../stock'
import { flag, listed } from '../table'
import { settle, shown } from '../wages'
import { openBill, scanBill, workBillRow } from '../workBills'

// Scanning

const scannedBundle = (code: string | undefined) => bundleOf(code) ?? refuse('计件码不存在')

/**
 * Reads without writing, so a scan can be repeated before it is confirmed. The rights of eid
 * count: the caller's own on a normal scan, the colleague's when scanning for someone else.
 */
function look(code: string | undefined, eid: number): PieceScanAnswer {
  const bundle = scannedBundle(code)
  checkRouting(bundle)
  const open = openSteps(bundle)
  if (!open.length) refuse('该计件码已完成全部工序')
  // due is the step eid may book now. When it is empty, next supplies the name for the refusal,
  // and next! leans on the check above that some step is still open.
  const { due, next } = dueStep(bundle, eid)
  // On a product with scanfree 1 no step is preselected: step stays undefined, processId becomes 0
  // and the prices stay blank. notScanProcess then shows the open steps, with enable set on those
  // eid may book.
  const isFree = books.products.find(bundle.pid)?.scanfree === 1
  if (!isFree && !due) refuse(`当前工序[${next!.name}]没有扫码权限`)
  const step = isFree ? undefined : due
  const { type = 0 } = books.processes.find(step?.prid) ?? {}
  const { pname, pnumber, color, size } = goodsOf(bundle.pid, bundle.spid)
  return {
    siId: bundle.id, pname, pnumber, color, size, unit: bundle.unit, scanFree: flag(isFree),
    notScanProcess: open.map(({ prid: prId, name, roles }) => ({ prId, prName: name, enable: flag(mayBook(eid, roles)) })),
    processId: step?.prid ?? 0, processName: step?.name ?? '', price1: step?.price1 ?? '', price2: step?.price2 ?? '',
    prType: type, checkUnit: type ? bundle.unit : '', autoOut: flag(step?.name === '包装'), remark: bundle.remark, prRemark: step?.remark ?? '',
    cuid: bundle.cuid, ...customerNames(bundle.cuid),
  }
}

interface Confirmed { srId?: string; processId?: string; cuid?: string; checkUnit?: string; outUnit?: string; tprint?: string }
/**
 * Makes one booking for each step in processId, credited to eid. The search for taken steps covers
 * the whole list before the first write, so confirming the same steps twice changes nothing.
 */
function confirm({ srId, processId, cuid, checkUnit, outUnit, tprint }: Confirmed, eid: number) {
  const bundle = books.pieceCodes.find(srId) ?? refuse('计件码不存在')
  const steps = listed(processId).map(Number)
  const taken = bookedOn(bundle.id).find(({ prid }) => steps.includes(prid))
  if (taken) refuse(`工序[${bookingRow(taken).processName}]已由${employeeName(taken.eid)}计件，不能重复扫码`)
  // outUnit comes off the bundle itself, not just off this booking: a bundle of 100 with outUnit 3
  // is stored as 97. A missing or blank outUnit becomes NaN or 0 and skips the edit.
  if (Number(outUnit)) books.pieceCodes.edit(bundle.id, { unit: bundle.unit - Number(outUnit) })
  // A cuid that is missing or 0 falls back to the bundle's customer. Spreading 0 or NaN adds
  // nothing, so without a usable checkUnit the key is absent rather than 0.
  const made = steps.map((prid) => book(bundle, prid, eid, {
    cuid: Number(cuid) || bundle.cuid, needPrint: flag(tprint === '1'), ...(Number(checkUnit) && { checkUnit: Number(checkUnit) }),
  }))
  return { bundle, made }
}

answer(process.scanProductProcess, ({ code }, { account }) => look(code, account.id))
answer(process.scanProductProcessConfirm, (fields, { account }) => {
  // The booking has to come first: planComplete is worked out from the steps still open and would
  // miss the one just booked.
  const { bundle, made } = confirm(fields, account.id)
  const { code, dengji, chandi, caizhi, shiyongshuoming, zhixingbiaozhun, sanbao, zixunrexian, categorys, specs } = books.products.find(bundle.pid)!
  const { pname, pnumber, color, size } = goodsOf(bundle.pid, bundle.spid)
  return {
    planComplete: flag(!openSteps(bundle).length && isFinished(bundle.planId)),
    all: made.map(({ id }) => ({ data: [{ id }] })),
    data: [{
      siid: bundle.id, siNumber: bundle.number, code: bundle.code, qcode: bundle.code, pcode: code, unit: made[0]!.unit, pname, pnumber, color, size,
      dengji, chandi, caizhi, shiyongshuoming, zhixingbiaozhun, sanbao, zixunrexian, cateName: categorys.at(-1) ?? '', srdate: today(),
      colorNote: specs.find(({ id }) => id === bundle.spid)?.colorNote ?? '', remark: bundle.remark, cname: customerNames(made[0]!.cuid).cname,
      ename: employeeName(account.id),
    }],
  }
})

// Scanning for a colleague

answer(process.empQrInfo, ({ qrcode }) => {
  const { id, name } = badgeOwner(qrcode) ?? refuse('员工码不正确')
  return { id, name }
})
// emp takes the place of the caller's id, so the colleague's roles decide which step is due.
answer(process.scanEmpProductProcess, ({ code, emp }) => look(code, Number(emp)))
answer(process.scanEmpProductProcessConfirm, (fields) => {
  const { bundle, made } = confirm(fields, Number(fields.emp))
  const { pname, pnumber, color, size } = goodsOf(bundle.pid, bundle.spid)
  return { data: made.map(({ id }) => ({ id, siid: bundle.id, siNumber: bundle.number, pnumber, pname, color, size })) }
})

// Piece codes

answer(process.listQrCode, (fields) => nested(search(search(books.pieceCodes.rows, { snumber: fields.snumber, code: fields.qrcode }).map(pieceRow), fields, {
  planid: among((row) => row.planId),
  // row.process holds a name while the filter sends ids, so each id is looked up and its name
  // compared.
  currentPrid: (row, sought) => listed(sought).some((id) => books.processes.find(id)?.name === row.process),
  notCompletePrid: (row, sought) => openSteps(row).some(({ prid }) => listed(sought).includes(String(prid))),
  // '1' keeps complete codes, '0' unfinished ones and '-2' those without a process; other text
  // finds no key and keeps the row. It must be ?? and not ||, or a false answer would turn into
  // true.
  complete: (row, sought) => ({ '1': isComplete(row), '0': !isComplete(row), '-2': !row.process }[sought] ?? true),
}), fields))

answer(process.generateQrCode, ({ planId, snumber = '', cid, remark = '', detail }) => makeBundles(
  parsed(detail, []).map(({ pid, spid, unit, copies }) => ({ pid: Number(pid), spid: Number(spid), unit: Number(unit), copies: Number(copies) })),
  { snumber, planId: planFor({ planId, snumber }), cuid: Number(cid) || 0, remark },
).map(pieceRow))
answer(process.editQrCode, ({ id, pid, spid, unit, snumber = '', remark = '' }) => {
  const code = books.pieceCodes.find(id) ?? refuse('计件码不存在')
  // Only goods and quantity are locked once a code is in stock; snumber and remark can still
  // change.
  const isOther = code.pid !== Number(pid) || code.spid !== Number(spid) || code.unit !== Number(unit)
  if (isOther && isStored(code)) refuse('已入库的计件码不能修改商品和数量')
  checkGoods({ pid: Number(pid), spid: Number(spid) })
  // When the new snumber leads to no plan, the code keeps the one it had.
  books.pieceCodes.edit(code.id, {
    pid: Number(pid), spid: Number(spid), unit: Number(unit), snumber, planId: planFor({ snumber }) || code.planId, remark,
  })
})
answer(process.cancelQrCode, ({ id }) => scrap(listed(id)))
answer(process.setPSPrintDate, ({ id }) => markPrinted(listed(id)))
// Replaces several codes by a new one with their summed quantity, so 40 and 60 become a single
// code of 100. They must agree in goods and plan because the new code takes both from the first.
answer(process.combineCode, ({ siid }) => {
  const codes = listed(siid).flatMap((id) => books.pieceCodes.find(id) ?? [])
  const [first] = codes
  if (!first || codes.some(({ pid, spid }) => pid !== first.pid || spid !== first.spid)) refuse('只能合并同一规格的计件码')
  if (codes.some(({ planId }) => planId !== first.planId)) refuse('只能合并同一计划的计件码')
  // Bookings point at a code by its id, and byCode looks that code up without a null check, so a
  // code with bookings must not be removed.
  if (codes.some(({ id }) => bookedOn(id).length)) refuse('已计件的码不能合并')
  if (codes.some(isStored)) refuse('已入库的码不能合并')
  const { snumber, planId, cuid, oid } = first
  const [made] = makeBundles([{ ...first, unit: sums(codes, { unit: 'unit' }).unit }], { snumber, planId, cuid, oid })
  // Removal comes last, after the checks and after the new code is made, so a refusal leaves the
  // old codes in place.
  books.pieceCodes.remove(siid)
  return pieceRow(made!)
})

answer(process.getSnumber, (fields) => page(search(
  [...new Set([...books.pieceCodes.rows, ...books.plateBundles.rows].map(({ snumber }) => snumber))].map((label) => ({ label })), fields,
  { query: has((row) => row.label) },
), fields))

// Packing piece codes into a box

const packedIn = (siid: number, pid: number, spid: number) => sums(movementsOf(pid, spid).filter((one) => one.siid === siid), { unit: 'unit' }).unit
answer(process.mixCodeIsValid, ({ mCode }) => {
  const box = boxOf(mCode) ?? refuse('箱码不存在')
  return { ...goodsOf(box.pid, box.spid), unit: box.unit, packed: packedIn(box.id, box.pid, box.spid), wid: stateOfBox(box).wid }
})
answer(process.processIn, ({ code, wid, mCode }, { account }) => {
  const box = boxOf(mCode) ?? refuse('箱码不存在')
  const bundle = scannedBundle(code)
  const { pid, spid, unit } = bundle
  if (box.pid !== pid || box.spid !== spid) refuse('商品规格与箱码不一致')
  if (isStored(bundle)) refuse('该计件码已装箱')
  // What is packed is added up from stock movements, and the box may be filled exactly: a box of
  // 100 holding 80 takes a bundle of 20 but refuses one of 21.
  if (packedIn(box.id, pid, spid) + unit > box.unit) refuse('超出箱码数量')
  // siid must be the box and piid the bundle. packedIn finds a box's contents by siid, so swapping
  // the two would break the quantity check above.
  move({ pid, spid, unit, wid: Number(wid) || homeOf(pid), oper: '生产入库', eid: account.id, siid: box.id, piid: bundle.id })
  return { unit, ...goodsOf(pid, spid) }
})

// Piece records

/** Workers see their own records only. */
const visible = (account: Account) => {
  // An account without an employee row counts as rank 3 and lands on the restricted side. Ranks
  // below 3 or the right 'onlyAdmin' open the records of others.
  const isAdministrator = (books.employees.find(account.id)?.rank ?? 3) < 3
  const isAll = isAdministrator || hasRight(account, 'onlyAdmin')
  return books.bookings.rows.filter(({ eid }) => isAll || eid === account.id)
}
/**
 * Money is added up as unit times price for each record, and a missing price counts as 0: 10
 * pieces at 0.5 and 4 without a price give a sumPrice of 5.
 */
const wageSums = (rows: ProcessScanRecord[]) => ({
  ...sums(rows, { sumUnit: 'unit', sumPrice: ({ unit, price1 = 0 }) => unit * price1, sumPrice2: ({ unit, price2 = 0 }) => unit * price2, sumFailUnit: 'failUnit' }),
  sumAdvance: 0,
})

/** Work is also looked for by what is done on its code. */
const byCode = {
  complete: ({ siid }: { siid: number }, sought: string) => isComplete(books.pieceCodes.find(siid)!) === (sought === '1'),
  notCompletePrid: ({ siid }: { siid: number }, sought: string) => openSteps(books.pieceCodes.find(siid)!).some(({ prid }) => listed(sought).includes(String(prid))),
}
answer(process.listProcessScanRecord, (fields, { account }) => {
  // visible cuts down the raw bookings before they become records, so the totals below leave out
  // the work of colleagues whom the caller may not see.
  const found = searchRows(shown(visible(account), fields), bookingRow, sortedBy(fields, { amount: 'unit' }), byCode)
  return nested(found, fields, wageSums(found))
})
answer(process.searchProcessScanRecord, ({ code }) => {
  const rows = bookedOn(scannedBundle(code).id).map(bookingRow)
  return { data: rows, total: rows.length, ...wageSums(rows) }
}, { open: true })
answer(process.cancelQrCodeScanRecord, ({ id }) => unbook(listed(id).map(Number)))
const change = (ids: string | undefined, edit: Partial<Booking>) => listed(ids).forEach((id) => books.bookings.edit(id, edit))
// srIds is first tried as a single id in machineWork; only when nothing is found there is it split
// into a list of bookings. Machine work is therefore edited one record at a time.
answer(process.editQrCodeScanRecord, ({ srIds, unit }) =>
  (books.machineWork.find(srIds) ? void books.machineWork.edit(srIds, { unit: Number(unit) }) : change(srIds, { unit: Number(unit) })))
// The checked quantity also replaces unit, so the wage sums follow it: a booking of 100 checked as
// 97 counts as 97.
answer(process.editQrCodeCheckUnit, ({ srid, checkUnit }) => change(srid, { unit: Number(checkUnit), checkUnit: Number(checkUnit) }))
answer(process.setScanRecordConfirm, ({ id, confirm: passed }) => change(id, { confirm: flag(passed === '1') }))
answer(process.setNeedTprint, ({ id }) => change(id, { needPrint: 1 }))
answer(process.setTprint, ({ id }) => change(id, { tprint: 1 }))
// The meaning is turned round: hide '1' clears display, and other values set it.
answer(process.setScanRecordsHide, ({ hide, srid }) => change(srid, { display: flag(hide !== '1') }))
answer(process.setScanRecordsCalculated, ({ calculate, srid }) =>
  settle(books.bookings, listed(srid).flatMap((id) => books.bookings.find(id) ?? []), flag(calculate === '1')))

// Piece work of a day or a shift

const workSums = (rows: ProcessScanRecord[]) =>
  sums(rows, { sumUnit: 'unit', sumPrice1: ({ unit, price1 = 0 }) => unit * price1, sumPrice2: ({ unit, price2 = 0 }) => unit * price2 })
answer(process.listQrCodeScanRecord, (fields) => {
  const found = searchRows(shown(books.bookings.rows, {}), bookingRow, fields)
  return nested(found, fields, workSums(found))
})
answer(process.getQrCodeScanRecordSumGroupByEmp, (fields) => {
  const found = searchRows(shown(books.bookings.rows, {}), bookingRow, fields)
  return {
    sum: workSums(found),
    empSum: Object.fromEntries(grouped(found, ({ eid }) => eid).map((rows) => {
      const { sumUnit, sumPrice1, sumPrice2 } = workSums(rows)
      return [rows[0].eid, { sumEmpUnit: sumUnit, sumPrice1, sumPrice2 }]
    })),
    array: grouped(found, ({ eid, pid, prid }) => `${eid}/${pid}/${prid}`).map((rows) => {
      // Names and prices come from the group's first record, while the sums use each record's own
      // price: 10 pieces at 0.5 followed by 10 at 0.6 show price1 0.5 and sumPrice1 11.
      const { eid, ename, enumber, pname, pnumber, processName: prname, price1 = 0, price2 = 0 } = rows[0]
      const { sumUnit: unitSum, sumPrice1, sumPrice2 } = workSums(rows)
      return { eid, ename, enumber, pname, pnumber, prname, price1, price2, unitSum, sumPrice1, sumPrice2 }
    }),
  }
})
answer(process.getFilterCondition, (fields) => {
  const found = searchRows(shown(books.bookings.rows, {}), bookingRow, fields)
  type Row = typeof found[number]
  // Gives one entry per distinct key, taken from the first record of its group. Employees and
  // steps are keyed by id, so two with the same name stay separate.
  const values = <Value>(key: (row: Row) => string | number, value: (row: Row) => Value) => grouped(found, key).map((rows) => value(rows[0]))
  return {
    color: values(({ color }) => color, ({ color }) => ({ color })), size: values(({ size }) => size, ({ size }) => ({ size })),
    ename: values(({ eid }) => eid, ({ eid, ename }) => ({ eid, ename })), pname: values(({ pname }) => pname, ({ pname }) => ({ pname })),
    pnumber: values(({ pnumber }) => pnumber, ({ pnumber }) => ({ pnumber })),
    processName: values(({ prid }) => prid, ({ prid, processName: prname }) => ({ prid, prname })),
  }
})

// Totals and progress

/** 1 = day shift until noon, 2 = after noon, 3 = night shift. */
function shiftAt(time: string) {
  const { day: [start, end], mid } = shiftTimes
  // The night shift runs over midnight, so it is whatever lies outside the day, hence ||. Times
  // compare as text, which needs zero-padded hours. If the day ran from 08:00 to 20:00 with mid at
  // 12:00, 07:59 would give 3, 08:00 1, 12:00 2 and 20:00 3.
  return time < start || time >= end ? 3 : time < mid ? 1 : 2
}
answer(process.listQrCodeScanRecordGroupBy, (fields) => {
  const one = (id?: string) => (id === '0' ? '' : id)
  // column is blanked because sorting waits for the finished groups; eid and spid of '0' mean no
  // choice and become blank too.
  const found = searchRows(shown(books.bookings.rows, {}), bookingRow, { ...fields, eid: one(fields.eid), spid: one(fields.spid), column: '' }, {
    ...byCode, shift: among(({ date }) => shiftAt(date.slice(11))),
  })
  // A criterion that is off puts the constant false into the key and splits nothing: product 5,
  // step 2 and employee 7, split by employee only, give 5,2,false,7,false. Specs split unless told
  // '0', the other two only on '1'. unsplit repeats these tests and must change with them.
  const groups = grouped(found, ({ pid, prid, spid, eid, snumber }) =>
    [pid, prid, fields.groupBySpec !== '0' && spid, fields.groupByEmp === '1' && eid, fields.groupBySnumber === '1' && snumber].join())
  // A group says nothing about what it was not split by: its first record would speak for all.
  const unsplit = {
    ...fields.groupBySpec === '0' && { spid: 0, color: '', size: '' }, ...fields.groupByEmp !== '1' && { eid: 0, ename: '' },
    ...fields.groupBySnumber !== '1' && { snumber: '' },
  }
  // The order of the spreads matters: the sums and then unsplit must follow the first record's
  // members to override them.
  const rows = groups.map((group) => ({ ...group[0], prname: group[0].processName, price1: group[0].price1 ?? 0, ...workSums(group), ...unsplit }))
  return nested(sorted(rows, fields), fields, workSums(found))
})
// The members gathered in work describe bookings, so they are kept out of the search for codes.
// column and order are held back as well, to sort the finished groups.
answer(process.listMeterQrCodeScanRecordGroup, ({ prid, mid, role, enumber, ename, column, order, ...fields }) => {
  const work = { prid, mid, role, enumber, ename }
  // Without a work filter each code passes; otherwise at least one booking on it must match.
  const isWanted = ({ id }: { id: number }) => !Object.values(work).some(Boolean) || search(bookedOn(id).map(bookingRow), work).length > 0
  const codes = searchRows(books.pieceCodes.rows, pieceRow, fields).filter(isWanted)
  const rows = grouped(codes, ({ pid, spid, snumber }) => [pid, snumber, fields.groupBySpec === '1' && spid].join()).map((group) => {
    const { pid, spid } = group[0]
    const { siTotalUnit } = sums(group, { siTotalUnit: 'unit' })
    // Only the work of the period counts, as in the records that a tap on a step opens.
    const done = search(group.flatMap(({ id }) => bookedOn(id)), { start: fields.start, end: fields.end })
    // A code counts in full once it is complete and its last booking lies in the period. includes
    // compares by identity, so search and bookedOn must hand out the same row objects. With codes
    // of 100 and 50 done and one of 50 open, siUnit is 150 of 200, or 75 percent.
    const { siUnit } = sums(group.filter((code) => isComplete(code) && done.includes(bookedOn(code.id).at(-1)!)), { siUnit: 'unit' })
    const days = done.map(({ date }) => date.slice(0, 10)).sort()
    // date holds the last day and stays blank when the work began and ended on the same day, or
    // when there was none.
    return {
      ...group[0], ...fields.groupBySpec !== '1' && { color: '', size: '' }, siTotalUnit, siUnit, percent: Math.round((siUnit / siTotalUnit) * 100),
      startdate: days[0] ?? '', date: days.at(-1) === days[0] ? '' : days.at(-1) ?? '',
      process: (books.products.find(pid)?.process ?? []).map(({ prid, name: prname }) => {
        // A step is measured against the group's whole quantity: 120 booked of 200 gives 60
        // percent.
        const { sumUnit } = sums(done.filter((one) => one.prid === prid), { sumUnit: 'unit' })
        return { pid, spid, prid, prname, sumUnit, percent: Math.round((sumUnit / siTotalUnit) * 100) }
      }),
    }
  })
  return nested(sorted(rows, sortedBy({ column, order }, { processName: 'nextProcess' })), fields, sums(rows, { sumSiUnit: 'siUnit' }))
})
answer(process.listScanRecordEmp, (fields) => {
  const active = new Set(books.bookings.rows.map(({ eid }) => eid))
  return page(search(books.employees.rows.filter(({ id }) => active.has(id)).map(({
    id, name,
  }) => ({ id, name })), fields, { query: has((row) => row.name) }), fields)
})

// Work bills

answer(product.scanWorkBillCode, ({ code }) => {
  // An unknown code hands undefined to openBill, whose result is read at once, so it has to return
  // a bill or refuse.
  const { id: codeId, pid, spid, prid, price, unit } = openBill(books.workBills.rows.find((one) => one.code === code)?.id)
  const { pname, pnumber, color, size } = goodsOf(pid, spid)
  return { codeId, price, unit, prname: books.processes.find(prid)!.name, pname, pnumber, color, size }
})
answer(product.scanWorkBillCodeConfirm, ({ codeId }, { account }) => ({ id: scanBill(Number(codeId), account.id).id }))
answer(product.listWorkBillRecord, (fields) => {
  const found = search(books.workBillRecords.rows.map(workBillRow), fields, { qrcode: (row, sought) => row.number === sought })
  return nested(found, fields, sums(found, { sumUnit: 'unit', sumPrice: ({ unit, price }) => unit * price }))
})
answer(product.deleteWorkBillRecord, ({ id }) => books.workBillRecords.remove(id))
