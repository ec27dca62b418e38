/*
 * Makes production codes, books the work scanned on them and reports how far it has come. Bundles
 * are the unit of work and may lie together on a plate, so a scan is first resolved to one bundle
 * or to all of a plate. The scan answer offers the steps of the routing, and the confirmation
 * passes the chosen step to produce for each bundle. Records and progress are then read back from
 * the productions kept for those bundles. Codes with productions can't be cancelled, and neither
 * can records that are settled.
 */
import * as process from '../../src/api/process'
import type { ScannedBundle } from '../../src/api/records/process'
import { books } from '../books'
import { now, today } from '../clock'
import type { PlateBundle } from '../data/plates'
import { checkGoods, checkRouting, goodsOf, routingOf } from '../goods'
import { grouped, search, searchRows, sumOf, sums } from '../lists'
import { customerNames, employeeName } from '../names'
import { mayBook } from '../pieces'
import { planFor } from '../plans'
import { bundlesOn, isMade, madeOn, makePlate, makePlateBundles, plateBundleRow, plateRow, produce, productionRow, stepOf } from '../production'
import { answer, nested, parsed, refuse } from '../server'
import { flag, listed } from '../table'
import { settle, shown } from '../wages'

// Production codes

answer(process.mListQrCode, ({ mix, planid, msnumber, logoCode: _logoCode, ...fields }) => {
  // A mix of '1' lists plates, anything else single bundles. Both kinds of row go through the same
  // filter below.
  const rows = mix === '1' ? books.plates.rows.map(plateRow) : books.plateBundles.rows.map(plateBundleRow)
  // The plan and the plate number are compared here by hand, because the rows call them planId and
  // mixNumber while the request says planid and msnumber.
  return nested(search(rows, fields).filter((row) => (!planid || row.planId === Number(planid)) && (!msnumber || row.mixNumber === msnumber)), fields)
})
type CodeLine = { pid: number; spid: number | ''; unit: number; copies: number; pack?: string }
/**
 * Each copy becomes a bundle of its own: a line with unit 20 and copies 3 gives three bundles of
 * 20, not one of 60. An empty spid becomes 0.
 */
const bundles = (lines: CodeLine[]) => lines.flatMap(({ pid, spid, unit, copies, pack = '' }) =>
  Array.from({ length: Number(copies) }, () => ({ pid: Number(pid), spid: Number(spid) || 0, unit: Number(unit), pack })))
answer(process.mGenerateQrCode, ({ planId, snumber = '', cid, detail }) => makePlateBundles(
  bundles(parsed(detail, [])), { snumber, planId: planFor({ planId, snumber }), cid: Number(cid) || 0 },
).map(plateBundleRow))
// The customer comes from the order and not from the request; if the order isn't found, cid is 0.
answer(process.mGenerateQrCodeByOrder, ({ oid, snumber = '', detail }) => makePlateBundles(
  bundles(parsed(detail, [])), { snumber, planId: planFor({ snumber }), oid: Number(oid), cid: books.orders.find(oid)?.cid ?? 0 },
).map(plateBundleRow))
// Each entry of the detail becomes one plate. Its data are the bundles on that plate, so they all
// share the pid of the entry; sid is their spec and punit their unit.
answer(process.mGenerateQrMultiCode, ({ planId, snumber = '', cid, remark = '', detail }) => ({
  data: parsed(detail, []).map(({ pid, data }) => plateRow(makePlate(
    data.map(({ sid, punit, pack }) => ({ pid: Number(pid), spid: Number(sid), unit: Number(punit), pack })),
    { snumber, planId: planFor({ planId, snumber }), cid: Number(cid) || 0, remark },
  ))),
}))
answer(process.mEditQrCode, ({ id, spid, unit }) => {
  const { pid } = books.plateBundles.find(id) ?? refuse('生产码不存在')
  // The product of a bundle can't be changed, so the new spec is checked against the stored pid,
  // and before the edit, so that a refused spec is never written.
  checkGoods({ pid, spid: Number(spid) })
  books.plateBundles.edit(id, { spid: Number(spid), unit: Number(unit) })
})
answer(process.mCancelQrCode, ({ id }) => {
  // The ids may name plates or single bundles. A plate is replaced by the ids of its bundles, and
  // an id that names no plate is taken for a bundle.
  const bundles = listed(id).flatMap((one) => (books.plates.find(one) ? bundlesOn(Number(one)).map((bundle) => bundle.id) : Number(one)))
  // One bundle with a production on it stops the whole cancellation, before either table is
  // touched.
  if (bundles.some((one) => madeOn(one).length)) return refuse('已生产的码不能作废')
  // Takes the ids as they came, since the plates among them are no longer in the list of bundles.
  // That list goes to the second remove, joined by commas.
  books.plates.remove(id)
  books.plateBundles.remove(bundles.join())
})
/** Labels are printed of codes, and of bookings on them. */
answer(process.setPrintDate, ({ id }) => listed(id).forEach((one) => {
  // An id is tried as a plate, then as a bundle and last as a production, which leads to its
  // bundle through siid. An id that matches none of these is passed over.
  const table = books.plates.find(one) ? books.plates : books.plateBundles
  const code = table.find(one) ?? table.find(books.productions.find(one)?.siid)
  if (code) table.edit(code.id, { print: code.print + 1, printdate: now() })
}))

// Scanning

/** "M00003" names a whole plate; a bundle's own code brings the plate that it lies on. */
function scanned(code = '') {
  const text = code.trim()
  // The code of a plate is tried first, and the bundles are searched only if that fails. A bundle
  // also answers to its number.
  const plate = books.plates.rows.find((one) => one.code === text)
  const own = plate ? undefined : books.plateBundles.rows.find((one) => one.code === text || one.number === text)
  const all = plate ? bundlesOn(plate.id) : own?.plate ? bundlesOn(own.plate) : own ? [own] : refuse('生产码不存在')
  // With a plate of four bundles, scanning one of them gives four in all but just that one in
  // named. Scanning the plate's code gives four in both, and own stays undefined, so first falls
  // back to the first bundle on the plate.
  return { plate: plate ?? books.plates.find(own?.plate), own, first: own ?? all[0]!, all, named: own ? [own] : all }
}
/**
 * Lists the steps of a bundle's routing as this employee sees them: enable depends on the employee
 * and on the roles of the step. The name shown with a step belongs to whoever has the first
 * booking found for it on this bundle.
 */
function scannedBundle(bundle: PlateBundle, eid: number): ScannedBundle {
  const { id: siid, number, pack, pid, spid } = bundle
  const { pname, pnumber, color, size } = goodsOf(pid, spid)
  const steps = routingOf(pid, spid)
  return {
    siid, number, pack, pname, pnumber, color, size, prids: steps.map(({ prid }) => prid),
    processes: steps.map(({ prid, price1 = 0, price2 = 0, remark, roles }) => ({
      ...stepOf(bundle, prid), enable: flag(mayBook(eid, roles)), price1: Number(price1), price2: Number(price2), prRemark: remark ?? '',
      ename: employeeName(madeOn(siid).find((one) => one.prid === prid)?.eid ?? 0),
    })),
  }
}
answer(process.scanQrCode, ({ code }, { account }) => {
  const { plate, own, first, all } = scanned(code)
  // Runs before the steps are collected, so that goods that fail the check aren't answered as a
  // scan with nothing to do.
  checkRouting(first)
  const data = all.map((bundle) => scannedBundle(bundle, account.id))
  // A scanSiid of 0 tells the page that the plate itself was scanned. The same step on several
  // bundles is merged into one: a maxUnit of 20 and one of 30 show as 50, and the step is complete
  // only if it is so on every bundle. Steps that the employee may not book are dropped before the
  // merging.
  return {
    siid: first.id, scanSiid: own?.id ?? 0, ...(plate ? { msnumber: plate.number } : { number: first.number }), data,
    processes: grouped(data.flatMap(({ processes }) => processes.filter(({ enable }) => enable)), (step) => step.process).map((steps) => ({
      ...steps[0], ...sums(steps, { maxUnit: 'maxUnit', unit: 'unit', failUnit: 'failUnit' }),
      complete: flag(steps.every(({ complete }) => complete)),
    })),
  }
})
answer(process.scanQrCodeConfirm, ({ process: step, fail, data }, { account }) => ({
  data: parsed(data, []).map(({ siid, unit }) => {
    const bundle = books.plateBundles.find(siid) ?? refuse('生产码不存在')
    // The booking comes before the label is put together, because the label carries the id of the
    // new production.
    const { id } = produce(bundle, Number(step), account.id, Number(unit), fail === '1')
    const { code, dengji, chandi, caizhi, shiyongshuoming, zhixingbiaozhun, sanbao, zixunrexian, categorys } = books.products.find(bundle.pid)!
    const { pname, pnumber, color, size } = goodsOf(bundle.pid, bundle.spid)
    return {
      id, siid, siNumber: bundle.number, code: bundle.code, qcode: bundle.code, pcode: code, unit: Number(unit), pname, pnumber, color, size, dengji,
      chandi, caizhi,
      shiyongshuoming, zhixingbiaozhun, sanbao, zixunrexian, cateName: categorys.at(-1) ?? '', srdate: today(),
      cname: customerNames(bundle.cid).cname,
      ename: employeeName(account.id),
    }
  }),
}))

// Records

answer(process.listScanRecord, ({ code, ...fields }) => {
  // A plate's code keeps the records of all its bundles, while a bundle's code keeps its own
  // alone, hence named and not all.
  const found = searchRows(shown(books.productions.rows, fields), productionRow, fields).filter((row) => !code || scanned(code).named.some(({ number }) => number === row.number))
  // The sums cover everything found and not just the page that is sent.
  return nested(found, fields, sums(found, {
    sumUnit: 'unit', sumFailUnit: 'failunit', sumPrice1: ({ unit, price1 }) => unit * price1, sumPrice2: ({ unit, price2 }) => unit * price2,
  }))
})
/**
 * Ids without a production are left out silently, since flatMap drops the empty list.
 */
const chosen = (ids: string | undefined) => listed(ids).flatMap((id) => books.productions.find(id) ?? [])
// The new amount goes to failUnit for a scrap record and to unit otherwise. A record without
// isScrap is judged by its failUnit, and the result is stored with it: when 3 failed units are
// corrected to 0, the record still counts as scrap and a later edit goes to the same field.
answer(process.editScanRecord, ({ srid, unit }) => chosen(srid).forEach(({ id, failUnit, isScrap = failUnit > 0 }) => {
  books.productions.edit(id, { isScrap, [isScrap ? 'failUnit' : 'unit']: Number(unit) })
}))
// A single settled record among those chosen keeps them all from being removed.
answer(process.cancelScanRecord, ({ srid }) =>
  (chosen(srid).some(({ calculated }) => calculated) ? refuse('已结算的记录不能删除') : books.productions.remove(srid)))
answer(process.setQrCodeScanRecordHide, ({ hide, srid }) => listed(srid).forEach((id) => books.productions.edit(id, { display: flag(hide !== '1') })))
answer(process.setQrCodeScanRecordCalculated, ({ calculate, srid }) => settle(books.productions, chosen(srid), flag(calculate === '1')))

// Progress

answer(process.listQrCodeScanRecordGroup, (fields) => {
  const codes = search(books.plateBundles.rows.map((bundle) => ({ ...plateBundleRow(bundle), img: goodsOf(bundle.pid, bundle.spid).img })), fields, {
    role: (row, role) => search(madeOn(row.id), { role }).length > 0,
  })
  // Unless specs are to be kept apart, the last part of the key is the word false for every
  // bundle, so that all specs of a product with the same snumber fall into one group.
  return nested(grouped(codes, ({ pid, spid, snumber }) => [pid, snumber, fields.groupBySpec === '1' && spid].join()).map((group) => {
    const { siTotalUnit } = sums(group, { siTotalUnit: 'unit' })
    const made = group.flatMap(({ id }) => madeOn(id))
    const days = made.map(({ date }) => date.slice(0, 10)).sort()
    // The routing of the first bundle stands for the whole group, also where the group mixes
    // specs.
    const steps = routingOf(group[0].pid, group[0].spid).map(({ prid, name: prname }) => {
      // Failed units don't count as progress: 50 made with 5 failed add 45, which is 75 percent of
      // a total of 60.
      const sumUnit = sumOf(made.filter((one) => one.prid === prid), ({ unit, failUnit }) => unit - failUnit)
      return { prid, prname, sumUnit, percent: Math.round((sumUnit / siTotalUnit) * 100) }
    })
    // Each step is capped at 100 before the average, so that surplus in one can't hide a lack in
    // another: 75, 120 and 0 give 175 / 3, floored to 58. The end date stays empty while all work
    // falls on one day or none is done.
    return {
      ...group[0], siTotalUnit, percent: Math.floor(sumOf(steps, (step) => Math.min(step.percent, 100)) / steps.length), startdate: days[0] ?? '',
      date: days.at(-1) === days[0] ? '' : days.at(-1) ?? '',
      process: steps,
    }
  }), fields)
})
answer(process.getScanCodeData, ({ start, end }) => {
  const cut = search(books.plateBundles.rows, { start, end })
  const { siUnit } = sums(cut, { siUnit: 'unit' })
  // A bundle counts with all its units or not at all. With 100 units cut and finished bundles of
  // 40, 60 are still needed, even if some of these have been begun.
  const { completeUnit } = sums(cut.filter(isMade), { completeUnit: 'unit' })
  return { pNumberCount: new Set(cut.map(({ pid }) => pid)).size, siUnit, completeUnit, needCompleteUnit: siUnit - completeUnit }
})
