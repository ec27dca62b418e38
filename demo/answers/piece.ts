import * as process from '../../src/api/process'
import * as product from '../../src/api/product'
import type { PieceScanAnswer } from '../../src/api/records/process'
import { badgeOwner } from '../accounts'
import { books } from '../books'
import { productCategories } from '../data/categories'
import type { Booking, Bundle } from '../data/pieces'
import { now, numbered } from '../data/seed'
import { goodsOf } from '../goods'
import { book, bookedOn, bookingRow, customerOf, dueStep, mayBook, openSteps, pieceRow } from '../pieces'
import { answer, nested, page, parsed, refuse } from '../server'
import { among, below, flag, from, has, listed, search, sorted, sumOf, until } from '../table'

// Scanning

const bundleOf = (code = '') => books.pieceCodes.rows.find((one) => one.code === code.trim() || one.number === code.trim())

function look(code: string | undefined, eid: number) {
  const bundle = bundleOf(code)
  if (!bundle) return refuse('计件码不存在')
  if (!openSteps(bundle).length) return refuse('该计件码已完成全部工序')
  const { due, next } = dueStep(bundle, eid)
  const isFree = books.products.find(bundle.pid)?.scanfree === 1
  if (!isFree && !due) return refuse(`当前工序[${next!.name}]没有扫码权限`)
  return found(bundle, isFree ? undefined : due!.prid, eid)
}

function found(bundle: Bundle, prid: number | undefined, eid: number): PieceScanAnswer {
  const { pname, pnumber, color, size } = goodsOf(bundle.pid, bundle.spid)
  const open = openSteps(bundle)
  const step = open.find((one) => one.prid === prid)
  return {
    siId: bundle.id, pname, pnumber, color, size, unit: bundle.unit, scanFree: flag(!prid),
    notScanProcess: open.map(({ prid: prId, name, roles }) => ({ prId, prName: name, enable: flag(mayBook(eid, roles)) })),
    processId: step?.prid ?? 0, processName: step?.name ?? '', price1: step?.price1 ?? '', price2: step?.price2 ?? '',
    prType: books.processes.find(prid)?.type ?? 0, checkUnit: books.processes.find(prid)?.type ? bundle.unit : '',
    autoOut: flag(step?.name === '包装'), remark: bundle.remark, prRemark: step?.remark ?? '', ...customerOf(bundle.cuid),
  }
}

interface Confirmed { srId?: string; processId?: string; cuid?: string; checkUnit?: string; outUnit?: string; tprint?: string }

/** Nobody is paid twice for a step: the second booking is refused, whoever sends it. */
function confirm({ srId, processId, cuid, checkUnit, outUnit, tprint }: Confirmed, eid: number) {
  const bundle = books.pieceCodes.find(srId)
  if (!bundle) return { refused: refuse('计件码不存在') }
  const taken = bookedOn(bundle.id).find(({ prid }) => listed(processId).includes(String(prid)))
  if (taken) {
    const { processName, ename } = bookingRow(taken)
    return { refused: refuse(`工序[${processName}]已由${ename}计件，不能重复扫码`) }
  }
  if (Number(outUnit)) bundle.unit -= Number(outUnit)
  const made = listed(processId).map((prid) => book(bundle, Number(prid), eid, {
    cuid: Number(cuid) || bundle.cuid, checkUnit: Number(checkUnit) || 0, needPrint: flag(tprint === '1'),
  }))
  return { bundle, made }
}

answer(process.scanProductProcess, ({ code }, { account }) => look(code, account.id))
answer(process.scanProductProcessConfirm, (fields, { account }) => {
  const { refused, bundle, made } = confirm(fields, account.id)
  if (refused) return refused
  const { code, dengji, chandi, caizhi, shiyongshuoming, zhixingbiaozhun, sanbao, zixunrexian, categorys, specs } = books.products.find(bundle.pid)!
  const { pname, pnumber, color, size } = goodsOf(bundle.pid, bundle.spid)
  const isDone = books.pieceCodes.rows.filter(({ snumber }) => snumber === bundle.snumber).every((one) => !openSteps(one).length)
  return {
    planComplete: flag(isDone),
    all: made.map(({ id }) => ({ data: [{ id }] })),
    data: [{
      siid: bundle.id, siNumber: bundle.number, code: bundle.code, qcode: bundle.code, pcode: code, unit: bundle.unit, pname,
      pnumber, color, size,
      dengji, chandi, caizhi, shiyongshuoming, zhixingbiaozhun, sanbao, zixunrexian, cateName: categorys.at(-1) ?? '',
      srdate: now().slice(0, 10),
      colorNote: specs.find(({ id }) => id === bundle.spid)?.colorNote ?? '', remark: bundle.remark, cname: customerOf(made[0]!.cuid).cname,
      ename: books.employees.find(account.id)!.name,
    }],
  }
})

// Scanning for a colleague

answer(process.empQrInfo, ({ qrcode }) => {
  const employee = badgeOwner(qrcode)
  return employee ? { id: employee.id, name: employee.name } : refuse('员工码不正确')
})
answer(process.scanEmpProductProcess, ({ code, emp }) => look(code, Number(emp)))
answer(process.scanEmpProductProcessConfirm, (fields) => {
  const { refused, bundle, made } = confirm(fields, Number(fields.emp))
  if (refused) return refused
  const { pname, pnumber, color, size } = goodsOf(bundle.pid, bundle.spid)
  return { data: made.map(({ id }) => ({ id, siid: bundle.id, siNumber: bundle.number, pnumber, pname, color, size })) }
})

// Binding to a machine

answer(process.updateEmpMid, ({ code, mid }, { account }) => {
  const machine = mid === '0' ? undefined : books.machines.rows.find((one) => one.code === code)
  if (!machine && mid !== '0') return refuse('机位不存在')
  books.employees.edit(account.id, { mid: machine?.id ?? 0 })
  return { mid: machine?.id ?? 0, mname: machine?.name ?? '' }
})

// Piece codes

answer(process.listQrCode, (fields) => nested(search(books.pieceCodes.rows, fields, {
  number: has((row) => row.number),
  qrcode: (row, sought) => row.code === sought,
  snumber: has((row) => row.snumber),
  onumber: has((row) => row.onumber),
  remark: has((row) => row.remark),
  pid: among((row) => row.pid),
  cname: has((row) => customerOf(row.cuid).cname),
  cnumber: has((row) => customerOf(row.cuid).cnumber),
  color: has((row) => goodsOf(row.pid, row.spid).color),
  size: among((row) => goodsOf(row.pid, row.spid).size),
  category: below(() => productCategories, (row) => books.products.find(row.pid)?.category),
  notCompletePrid: among((row) => openSteps(row).map(({ prid }) => prid)),
  state: among((row) => row.state),
  complete: (row, sought) => {
    const open = openSteps(row).length
    return { '1': !open, '0': open > 0, '-2': !bookedOn(row.id).length }[sought] ?? true
  },
  start: from((row) => row.date),
  end: until((row) => row.date),
}).map(pieceRow), fields))

answer(process.generateQrCode, ({ snumber = '', cid, remark = '', detail }) => parsed(detail, []).flatMap(({ pid, spid, unit, copies }) =>
  Array.from({ length: Number(copies) }, () => {
    const bundle = books.pieceCodes.add({
      number: '', code: '', pid: Number(pid), spid: Number(spid), unit: Number(unit), snumber, cuid: Number(cid) || 0,
      onumber: '', date: now(), state: 0, remark,
    })
    return pieceRow(Object.assign(bundle, { number: numbered('J', bundle.id, 5), code: numbered('P', bundle.id, 5) }))
  })))
answer(process.editQrCode, ({ id, pid, spid, unit, snumber = '', remark = '' }) =>
  void books.pieceCodes.edit(id, { pid: Number(pid), spid: Number(spid), unit: Number(unit), snumber, remark }))
answer(process.cancelQrCode, ({ id }) =>
  (listed(id).some((one) => bookedOn(Number(one)).length) ? refuse('已计件的码不能作废') : books.pieceCodes.remove(id)))
answer(process.setPSPrintDate, () => undefined)

answer(process.getSnumber, (fields) => page(search(
  [...new Set(books.pieceCodes.rows.map(({ snumber }) => snumber))].map((label) => ({ label })), fields, { query: has((row) => row.label) },
), fields))

// Piece records

const rules = {
  number: has<Booking>((row) => books.pieceCodes.find(row.siid)?.number),
  pnumber: has<Booking>((row) => bookingRow(row).pnumber),
  pname: has<Booking>((row) => bookingRow(row).pname),
  color: has<Booking>((row) => bookingRow(row).color),
  size: among<Booking>((row) => bookingRow(row).size),
  ename: has<Booking>((row) => bookingRow(row).ename),
  enumber: has<Booking>((row) => bookingRow(row).enumber),
  snumber: has<Booking>((row) => books.pieceCodes.find(row.siid)?.snumber),
  pid: among<Booking>((row) => books.pieceCodes.find(row.siid)?.pid),
  eid: among<Booking>((row) => row.eid),
  prid: among<Booking>((row) => row.prid),
  start: from<Booking>((row) => row.date),
  end: until<Booking>((row) => row.date),
}
const onlyOwn = (eid: number) => {
  const employee = books.employees.find(eid)
  return (row: Booking) => !employee || employee.rank < 3 || row.eid === eid
}

answer(process.listProcessScanRecord, (fields, { account }) => {
  const found = sorted(search(books.bookings.rows.filter(onlyOwn(account.id)), fields, {
    ...rules,
    cname: has((row) => customerOf(row.cuid).cname),
    cnumber: has((row) => customerOf(row.cuid).cnumber),
    role: among((row) => books.employees.find(row.eid)?.roleIds),
    category: below(() => productCategories, (row) => books.products.find(books.pieceCodes.find(row.siid)?.pid)?.category),
    calculated: among((row) => row.calculated),
    confirm: among((row) => row.confirm),
  }), fields)
  const { data, total } = nested(found, fields)
  return { data: data.map(bookingRow), total, ...sums(found) }
})
const sums = (rows: Booking[]) => ({
  sumUnit: sumOf(rows, ({ unit }) => unit), sumPrice: sumOf(rows, ({ unit, price1 }) => unit * price1),
  sumPrice2: sumOf(rows, ({ unit, price2 }) => unit * price2), sumAdvance: 0, sumFailUnit: sumOf(rows, (row) => bookingRow(row).failUnit),
})
answer(process.searchProcessScanRecord, ({ code }) => {
  const bundle = bundleOf(code)
  if (!bundle) return refuse('计件码不存在')
  const rows = bookedOn(bundle.id)
  return { data: rows.map(bookingRow), total: rows.length, ...sums(rows) }
}, { open: true })
answer(process.cancelQrCodeScanRecord, ({ id }) => {
  const chosen = books.bookings.rows.filter((row) => listed(id).includes(String(row.id)))
  if (chosen.some(({ calculated }) => calculated)) return refuse('已结算的记录不能删除')
  // What was booked later on the same code goes too.
  const gone = chosen.flatMap(({ siid, id: first }) => bookedOn(siid).filter((row) => row.id >= first))
  books.bookings.remove(gone.map((row) => row.id).join())
})
const change = (ids: string | undefined, edit: Partial<Booking>) => listed(ids).forEach((id) => books.bookings.edit(id, edit))
answer(process.editQrCodeScanRecord, ({ srIds, unit }) => change(srIds, { unit: Number(unit) }))
answer(process.editQrCodeCheckUnit, ({ srid, checkUnit }) => change(srid, { checkUnit: Number(checkUnit) }))
answer(process.setScanRecordConfirm, ({ id, confirm: passed }) => change(id, { confirm: flag(passed === '1') }))
answer(process.setNeedTprint, ({ id }) => change(id, { needPrint: 1 }))
answer(process.setTprint, ({ id }) => change(id, { tprint: 1 }))

answer(process.listQrCodeScanRecordGroupBy, (fields) => {
  const groups = new Map<string, Booking[]>()
  const found = search(books.bookings.rows, fields, { ...rules, spid: among((row) => books.pieceCodes.find(row.siid)?.spid) })
  for (const row of found) {
    const { pid, spid, snumber } = books.pieceCodes.find(row.siid)!
    const bySpec = fields.groupBySpec !== '0'
    const key = [pid, row.prid, bySpec && spid, fields.groupByEmp === '1' && row.eid, fields.groupBySnumber === '1' && snumber].join()
    groups.set(key, [...groups.get(key) ?? [], row])
  }
  return nested([...groups.values()].map((rows) => {
    const first = rows[0]!
    const { pid, spid } = books.pieceCodes.find(first.siid)!
    const { pname, pnumber, color, size, punit, processName: prname, ename, snumber, eid } = { ...bookingRow(first), eid: first.eid }
    return {
      pid, spid, eid, ename, snumber, pname, pnumber, color, size, punit, prname, sumUnit: sumOf(rows, ({ unit }) => unit),
      price1: first.price1,
      sumPrice1: sumOf(rows, ({ unit, price1 }) => unit * price1),
    }
  }), fields, { sumUnit: sumOf(found, ({ unit }) => unit), sumPrice1: sumOf(found, ({ unit, price1 }) => unit * price1) })
})
answer(process.listScanRecordEmp, (fields) => page(search(
  books.employees.rows.filter(({ id }) => books.bookings.rows.some(({ eid }) => eid === id)).map(({ id, name }) => ({ id, name })), fields,
  { query: has((row) => row.name) },
), fields))

// Work bills

const bookedBills: { id: number; bill: number; eid: number; date: string }[] = []
const billRow = ({ id, bill, eid, date }: (typeof bookedBills)[number]) => {
  const { pid, spid, prid, unit, price, code, wbnumber } = books.workBills.find(bill)!
  const { pname, pnumber, color, size } = goodsOf(pid, spid)
  const { name: ename, number: enumber } = books.employees.find(eid)!
  const prname = books.processes.find(prid)!.name
  return { id, enumber, ename, pname, pnumber, color, size, prname, unit, price, number: code, wbnumber, date, show: 0, display: 1 }
}
answer(product.scanWorkBillCode, ({ code }) => {
  const bill = books.workBills.rows.find((one) => one.code === code)
  if (!bill) return refuse('商品生产码不存在')
  const taken = bookedBills.find((one) => one.bill === bill.id)
  if (taken) return refuse(`该码已由${billRow(taken).ename}扫码`)
  const { pname, pnumber, color, size } = goodsOf(bill.pid, bill.spid)
  return { codeId: bill.id, price: bill.price, unit: bill.unit, prname: books.processes.find(bill.prid)!.name, pname, pnumber, color, size }
})
answer(product.scanWorkBillCodeConfirm, ({ codeId }, { account }) => {
  if (!books.workBills.find(codeId)) return refuse('商品生产码不存在')
  if (bookedBills.some(({ bill }) => bill === Number(codeId))) return refuse('该码已扫码，不能重复计件')
  const id = (bookedBills[0]?.id ?? 0) + 1
  bookedBills.unshift({ id, bill: Number(codeId), eid: account.id, date: now() })
  return { id }
})
answer(product.listWorkBillRecord, (fields) => {
  const found = search(bookedBills.map(billRow), fields, {
    qrcode: (row, sought) => row.number === sought, pnumber: has((row) => row.pnumber), pname: has((row) => row.pname),
    ename: has((row) => row.ename),
    enumber: has((row) => row.enumber), number: has((row) => row.number), wbnumber: has((row) => row.wbnumber),
    prname: has((row) => row.prname),
    color: has((row) => row.color), size: among((row) => row.size), start: from((row) => row.date), end: until((row) => row.date),
  })
  return nested(found, fields, { sumUnit: sumOf(found, ({ unit }) => unit), sumPrice: sumOf(found, ({ unit, price }) => unit * price) })
})
answer(product.deleteWorkBillRecord, ({ id }) => void bookedBills.splice(bookedBills.findIndex((one) => one.id === Number(id)), 1))
