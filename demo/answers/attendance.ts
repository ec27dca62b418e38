/*
 * Answers the attendance questions from rows held in the demo's books: approvals, holidays,
 * performance amounts, clocking in, payslips, contracts and quality evaluations. Fields arrive as
 * strings, so small converters turn a form into a stored row, and other helpers turn a stored row
 * into what a page shows. Lists mostly go one way: derive the columns, search them, then wrap the
 * result with nested or page. Where a row must exist, the handlers fall back to refuse and carry
 * on as if it never returns, so it has to end the request. Approval requests, clock applications
 * and contracts are tied to the signed-in account.
 */
import * as attendance from '../../src/api/attendance'
import type { AchieveForm, ApprovalForm, ClockRecord, HolidayForm, SalaryAccounting } from '../../src/api/records/attendance'
import { badgeOwner, hasRight, type Account } from '../accounts'
import { approvalRow, audit } from '../approvals'
import { books } from '../books'
import { now } from '../clock'
import { approvalSteps, attachments, feeItems, type ApprovalRequest } from '../data/approvals'
import { salaryRule, workTimes, type AttendanceRecord, type KnownContract } from '../data/attendance'
import { keepAsDocument } from '../files'
import { grouped, search, sumOf } from '../lists'
import { employeeName, employeeNames } from '../names'
import { attendanceOf, calendarDay, daysBetween, deductionFor, figuresOf, leaveOn, missedClockCost, payslip, totalsOf } from '../payroll'
import { answer, nested, page, parsed, refuse, type Received } from '../server'
import { flag, listed } from '../table'

/** Whoever may pass a step sees the requests that come to it. */
const isSuperior = ({ type, id }: Account) =>
  type === 0 && approvalSteps.some(({ rid }) => listed(String(rid)).some((role) => books.employees.find(id)?.roleIds.includes(Number(role))))

// Approvals

answer(attendance.getApproveModelList, (fields) => nested(search(books.approvalTemplates.rows, fields), fields))
// The eid is taken out so that nested does not get it; whoever is asked about, the answer is the
// templates without a business.
answer(attendance.getEmpApproveModelList, ({ eid: _eid, ...fields }) => nested(books.approvalTemplates.rows.filter(({ business }) => !business), fields))
answer(attendance.getApproveFeeList, () => ({ data: feeItems }))

/**
 * Turns the form's strings into the fields of a stored request, for creating and editing alike.
 * With an id, which means an edit, the attachments are read from addattach, otherwise from
 * attachid. A missing or non-numeric amount, cid, appfpid or appfid becomes 0.
 */
const typed = ({
  type, start = '', end = '', account = '', amount, matter = '', send, sendEid, cid, appfpid, appfid, attachid, addattach, id,
}: Received<ApprovalForm>) => ({
  type: Number(type), start, end, account, amount: Number(amount) || 0, matter, send: flag(send === '1'), sendEids: listed(sendEid).map(Number),
  cid: Number(cid) || 0,
  fpid: Number(appfpid) || 0, fid: Number(appfid) || 0, files: listed(id ? addattach : attachid).map(Number),
})
// Rows pass through approvalRow before the search, so that the columns it adds can be searched
// too. Somebody who may pass no step is left with their own requests.
answer(attendance.getApproveList, (fields, { account }) =>
  nested(search(books.approvals.rows.map(approvalRow).filter(({ eid }) => isSuperior(account) || eid === account.id), fields), fields))
const request = (id: string | undefined) => books.approvals.find(id) ?? refuse('审批不存在')
/**
 * Going through request first refuses an unknown id before anything is written; void keeps the
 * edited row out of the answer.
 */
const change = (id: string | undefined, edit: Partial<ApprovalRequest>) => void books.approvals.edit(request(id).id, edit)
answer(attendance.getApproveDetail, ({ id }) => approvalRow(request(id)))
// The number comes from the chosen template and the owner from the account, not from the form. A
// new request starts unlocked and with no audits.
answer(attendance.createApprove, (fields, { account }) => {
  const { num } = books.approvalTemplates.find(fields.type) ?? refuse('请选择审批类型')
  books.approvals.add({ ...typed(fields), eid: account.id, num, work: 0, lock: 0, cdate: now(), audits: [] })
})
answer(attendance.editApprove, (fields) => {
  const { audits } = request(fields.id)
  // A request may be edited while nobody has judged it, or once some audit has a falsy state. The
  // length has to be tested as well, because every is true for an empty list and would block
  // untouched requests.
  if (audits.length && audits.every(({ state }) => state)) refuse('审批中的申请不能修改')
  // Emptying the audits sends the edited request through its steps from the beginning.
  change(fields.id, { ...typed(fields), audits: [] })
})
answer(attendance.deleteApprove, ({ ids }) => (request(ids).lock ? refuse('审批已锁定') : books.approvals.remove(ids)))
answer(attendance.changeApproveLock, ({ ids, lock }) => change(ids, { lock: flag(lock === '1') }))
answer(attendance.newCancelApprove, ({ ids }) => change(ids, { audits: [] }))
answer(attendance.passApprove, ({ ids, pass, reply, number, work }, { account }) =>
  audit(Number(ids), account.id, pass === '1', reply, { num: Number(number) || 0, work: flag(work === '1') }))
answer(attendance.uploadImg, (_fields, { file }) => [attachments.add({ name: `${file.split('/').at(-1)}.png`, path: file })])

// Holidays

answer(attendance.getHolidayList, (fields) => nested(search(books.holidays.rows, fields, {
  // Finds holidays that overlap the sought period, not just those inside it: one from the 1st to
  // the 7th matches a search from the 5th to the 10th, since 7 >= 5 and 1 <= 10. The strings
  // compare correctly because year, month and day stand in that order.
  start: (row, sought) => row.end >= sought.slice(0, 10), end: (row, sought) => row.start <= sought.slice(0, 10),
}), fields))
/**
 * Both adding and editing build the row here, so a title or remark left out of an edit is written
 * as ''. A rest of '0' is a filled string and becomes the number 0, while a missing or empty one
 * stays ''.
 */
const holiday = ({ title = '', start = '', end = '', from, type, festival, remark = '', rest }: Received<HolidayForm>) => ({
  title, start, end, ...(from && { from }), type: flag(type === '1'), festival: flag(festival === '1'), remark,
  rest: rest ? Number(rest) as 0 | 1 | 2 : '' as const,
})
answer(attendance.addHoliday, (fields) => void books.holidays.add(holiday(fields)))
answer(attendance.editHoliday, (fields) => void (books.holidays.edit(fields.id, holiday(fields)) ?? refuse('节假日不存在')))
// The days come as one JSON text. Their own ids are dropped before they are added, and Number
// comes before flag because the string '0' would count as true.
answer(attendance.restAddHoliday, ({ data }) => parsed(data, []).forEach(({ type, festival, id: _id, ...one }) =>
  books.holidays.add({ ...one, type: flag(Number(type)), festival: flag(Number(festival)) })))
// The one day in `to` becomes both start and end, and type is forced to '1' whatever the form
// says.
answer(attendance.addHolidayChange, ({ to = '', ...fields }) => void books.holidays.add(holiday({ ...fields, start: to, end: to, type: '1' })))
answer(attendance.deleteHoliday, ({ ids }) => books.holidays.remove(ids))

// Performance amounts

answer(attendance.getAchieveList, (fields) =>
  nested(search(books.achievements.rows.map((row) => ({ ...row, ...employeeNames(row.eid), eids: row.eid })), fields), fields))
const achievement = ({ eid, year, month, amount, date = '', remark = '' }: Received<AchieveForm>) =>
  ({ eid: Number(eid), year: Number(year), month: Number(month), amount: Number(amount), date, remark })
answer(attendance.addAchieve, (fields) => void books.achievements.add(achievement(fields)))
answer(attendance.editAchieve, (fields) => void (books.achievements.edit(fields.id, achievement(fields)) ?? refuse('绩效不存在')))
answer(attendance.deleteAchieve, ({ ids }) => books.achievements.remove(ids))

// Clocking in

const span = ({ start = '', end = '' }: { start?: string; end?: string }) => [start.slice(0, 10), end.slice(0, 10)] as const
// The answer is an object with the day as key. The employee is called eid here but eId in the
// statistics below, as the callers send it.
answer(attendance.newGetAttendanceCalendar, ({ eid, ...fields }) =>
  Object.fromEntries(daysBetween(...span(fields)).map((day) => [day, calendarDay(Number(eid), day)])))
answer(attendance.newGetAttendanceStatistics, ({ eId, ...fields }) => ({ data: [totalsOf(Number(eId), ...span(fields))] }))

/**
 * Shows a stored day as the eight separate times that the page expects; newMakeUpCard does the
 * reverse.
 */
const clocked = ({ id, eid, day, times }: AttendanceRecord): ClockRecord => {
  // A time that was not clocked gives '' and not a day with a broken time behind it.
  const time = (at: number) => (times[at] ? `${day} ${times[at]}:00` : '')
  const { morning, afternoon, evening, over } = workTimes[0]!
  // The pay shown is the employee's salary divided by 26 and rounded, so 5200 gives 200; an
  // unknown employee gives 0.
  return {
    id, cardDate: day, ename: employeeName(eid), salary: Math.round(Number(books.employees.find(eid)?.salary ?? 0) / 26),
    workset: { morning, afternoon, evening, over },
    time1: time(0), time2: time(1), time3: time(2), time4: time(3), time5: time(4), time6: time(5), time7: time(6), time8: time(7),
  }
}
answer(attendance.newGetAttendanceByDay, ({ eid, date = '' }) => {
  const day = date.slice(0, 10)
  // A day without a record still gets an answer: id 0 and no times, which clocked turns into eight
  // empty strings.
  return clocked(attendanceOf(Number(eid), day, day)[0] ?? { id: 0, eid: Number(eid), day, times: [] })
})
answer(attendance.newMakeUpCard, (fields) => {
  const { time1, time2, time3, time4, time5, time6, time7, time8 } = fields
  // Counting from the end takes hours and minutes with or without a day in front: a text ending in
  // 08:05:00 gives 08:05. The position in the list says which clocking it is, so empty ones must
  // stay in place.
  const times = [time1, time2, time3, time4, time5, time6, time7, time8].map((time = '') => time.slice(-8, -3))
  // An existing day is overwritten and that is all. If edit finds none, a new day is added for the
  // first employee with the given name.
  if (books.attendanceDays.edit(fields.id, { times })) return
  const { id: eid } = books.employees.rows.find(({ name }) => name === fields.name) ?? refuse('员工不存在')
  books.attendanceDays.add({ eid, day: (fields.date ?? '').slice(0, 10), times })
})
answer(attendance.getRewardList, ({ eids, ...fields }) => nested(attendanceOf(Number(eids), ...span(fields)).map((record) => {
  // The three figures are taken by position, so figuresOf must keep this order.
  const [mon, aft, eve] = figuresOf(record)
  // The 10 in total is given when the first two parts of the day were worked with neither lateness
  // nor early leaving; the evening has no influence.
  const isFull = [mon!, aft!].every(({ worked, late, early }) => worked && !late && !early)
  return {
    ...clocked(record), monEarly: mon!.early, monLate: mon!.late, aftEarly: aft!.early, aftLate: aft!.late, eveEarly: eve!.early, eveLate: eve!.late,
    total: isFull ? 10 : 0,
  }
}), fields))

// The state is taken out of the search because '-1' stands for any state there. '0' is a filled
// string, so it does filter.
answer(attendance.getAttApplyList, ({ state, ...fields }, { account }) => {
  const isAll = hasRight(account, 'attendanceAuditApply')
  const rows = books.missedClocks.rows.filter(({ eid }) => isAll || eid === account.id).map((row) => ({ ...row, ename: employeeName(row.eid) }))
  return nested(search(rows, fields).filter((row) => !state || state === '-1' || row.state === Number(state)), fields)
})
answer(attendance.newApplyLeak, ({ date = '', attid, remark = '' }, { account }) =>
  void books.missedClocks.add({ eid: account.id, attid: Number(attid), date, remark, state: 0 }))
// Moves an application on from the 0 it was added with: '1' gives 1, anything else 2.
answer(attendance.auditAttApply, ({ ids, pass }) => void books.missedClocks.edit(ids, { state: pass === '1' ? 1 : 2 }))

// Salaries

const monthly = (eid: number, year: number) => Array.from({ length: 12 }, (_, month) => payslip(eid, year, month + 1)).flatMap((slip) => slip ?? [])
answer(attendance.getempsalary, () => salaryRule)
answer(attendance.getCurrentAccounting, ({ eid, year, month }) => payslip(Number(eid), Number(year), Number(month)) ?? {})
// Without an eid this computes twelve months for each employee; months for which payslip gives
// nothing are left out by monthly.
answer(attendance.getAccountingByYear, ({ eid, year }) =>
  ({ data: (eid ? [Number(eid)] : books.employees.rows.map(({ id }) => id)).flatMap((id) => monthly(id, Number(year))) }))
answer(attendance.sumAccountingByMonth, ({ eid, startMonth = '', endMonth = '' }) => {
  // The Set keeps the year once when both months lie in it; otherwise its slips would be added
  // twice.
  const years = [...new Set([startMonth, endMonth].map((month) => Number(month.slice(0, 4))))]
  const slips = years.flatMap((year) => monthly(Number(eid), year)).filter(({ end }) => end.slice(0, 7) >= startMonth && end.slice(0, 7) <= endMonth)
  const [first] = slips
  if (!first) return { data: {} }
  // Adds up the numeric columns and takes the others from the first slip: salaries of 5000, 5200
  // and 5100 give 15300. The eid is a number too, but adding it would name another employee.
  const figures = Object.entries(first).map(([name, value]) =>
    [name, typeof value === 'number' && name !== 'eid' ? sumOf(slips, (slip) => Number(slip[name as keyof SalaryAccounting])) : value])
  // The end is set after the spread, so that the last slip's date replaces the first one's.
  return { data: { ...Object.fromEntries(figures) as SalaryAccounting, end: slips.at(-1)!.end } }
})

/** The days behind a deduction. */
const lost = (cost: (record: AttendanceRecord) => number) => ({ eid, start, end }: { eid?: string; start?: string; end?: string }) =>
  attendanceOf(Number(eid), ...span({ start, end })).map((record) => ({ date: record.day, total: cost(record) })).filter(({ total }) => total)
// The deduction is worked out for each part of the day and then added, not from the day's total
// lateness. Days that cost nothing are dropped by lost.
answer(attendance.newGetLateCalendar, lost((record) => sumOf(figuresOf(record), ({ late }) => deductionFor(late))))
answer(attendance.newGetEarlyCalendar, lost((record) => sumOf(figuresOf(record), ({ early }) => deductionFor(early))))
answer(attendance.newGetLeakCalendar, lost((record) => sumOf(figuresOf(record), ({ missing }) => missing * missedClockCost)))
// Leave costs 0, and lost would filter such days out, so this one builds its list itself.
answer(attendance.newGetLeaveCalendar, ({ eid, ...fields }) =>
  daysBetween(...span(fields)).filter((day) => leaveOn(Number(eid), day)).map((date) => ({ date, total: 0 })))

// Contracts

const mine = (eid: number) => books.contracts.rows.filter((row) => row.eid === eid)
/**
 * Until a signature image is stored, signUrl shows the same picture as url.
 */
const paper = ({ id, img, pdf }: KnownContract) => ({ url: `/upload/contract/${id}.svg`, signUrl: img || `/upload/contract/${id}.svg`, signPdf: pdf })
answer(attendance.getEmpContract, (fields, { account }) => page(search(mine(account.id), fields).map((row) => ({ ...row, ...paper(row) })), fields))
answer(attendance.getEmpContractDetail, ({ id }, { account }) => {
  // Looking among the account's own contracts refuses somebody else's id just like an unknown one.
  const found = mine(account.id).find((row) => row.id === Number(id)) ?? refuse('合同不存在')
  return { ...found, ...paper(found) }
})
answer<object, { path: string }[]>('/emp/employee/downloadContract', (_fields, { file }) => [{ path: keepAsDocument(file) }, { path: file }])
answer(attendance.empSign, ({ id, img, pdf }, { account }) => {
  const found = mine(account.id).find((row) => row.id === Number(id)) ?? refuse('合同不存在')
  if (found.sign) return refuse('合同已签署')
  // A contract is signed once. Without an img neither img nor pdf is written, so paper keeps what
  // it showed before.
  books.contracts.edit(id, { sign: 1, ...(img && { img, pdf }) })
})

// Quality evaluations

const itemsOf = (category: number) => books.penaltyItems.rows.filter((item) => item.category === category)
/**
 * Adds the employee's names and category and the penalty items behind the stored cids. Items that
 * were deleted since drop out, and a removed employee gives category 0 with an empty name.
 */
const evaluationRow = (row: typeof books.evaluations.rows[number]) => {
  const { category: categoryId = 0, categoryName: cname = '' } = books.employees.find(row.eid) ?? {}
  return { ...row, ...employeeNames(row.eid), name: employeeName(row.eid), categoryId: Number(categoryId), cname, date: row.cdate,
    penalties: row.cids.flatMap((id) => books.penaltyItems.find(id) ?? []).map(({ id, name, score }) => ({ cid: id, name, score })) }
}
answer(attendance.getPerformanceList, (fields) => nested(search(books.evaluations.rows.map(evaluationRow), fields), fields))
answer(attendance.codePerformance, ({ code }) => {
  // The badge decides the employee, and the employee's category decides which penalty items are
  // offered.
  const { id: eid, category } = badgeOwner(code) ?? refuse('员工码不正确')
  return { eid, ...employeeNames(eid), category: Number(category), penalties: itemsOf(Number(category)).map(({ id, name, score }) => ({ cid: id, name, score })) }
})
answer(attendance.addEmployeePerformance, ({ eid, cids, image = '' }) =>
  void books.evaluations.add({ eid: Number(eid), cids: listed(cids).map(Number), cdate: now(), image }))
answer(attendance.editEmployeePerformance, ({ id, cids, image = '' }) => void books.evaluations.edit(id, { cids: listed(cids).map(Number), image }))
answer(attendance.deleteEmployeePerformance, ({ ids }) => books.evaluations.remove(ids))
answer(attendance.getPerformanceDetail, ({ id }) => evaluationRow(books.evaluations.find(id) ?? refuse('评价不存在')))
answer(attendance.getPerformanceStatistics, ({ penalty, ...fields }) => {
  // One matching penalty keeps the whole evaluation, so its other penalties still count in the sum
  // below.
  const found = search(books.evaluations.rows.map(evaluationRow), fields).filter(({ penalties }) => !penalty || penalties.some(({ name }) => name.includes(penalty)))
  // One line per employee: evaluations with scores 2 and 3, and 1, give count 2 and sum 6. The
  // remaining columns are those of the employee's first evaluation.
  return nested(grouped(found, ({ eid }) => eid).map((rows) =>
    ({ ...rows[0], count: rows.length, sum: sumOf(rows.flatMap(({ penalties }) => penalties), ({ score }) => score) })), fields)
})
answer(attendance.addEmpPerformanceType, ({ name = '', score, parent }) => books.penaltyItems.add({ name, score: Number(score), category: Number(parent) }).id)
answer(attendance.getPerformanceClassifyList, ({ id }) => itemsOf(Number(id)).map(({ id: item, name: label, score }) => ({ id: item, label, score })))
