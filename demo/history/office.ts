/*
 * Writes the office's part of the demo's past: clock times, requests, wages, small payments and
 * judgements of staff, for the day that the demo clock shows. The day loop decides when a function
 * runs, and random draws decide whom it meets and how much it enters. Paying wages builds on
 * earlier days, since it first settles the piece work still open up to the end of last month.
 * Leave comes out of clocking in, and the gaps that must be there for certain are made after the
 * last day.
 */
import { books } from '../books'
import { dayAfter, now, today } from '../clock'
import type { AttendanceRecord } from '../data/attendance'
import { financeCategories } from '../data/categories'
import { flat } from '../table'
import { enterOtherPay } from '../money'
import { attendanceOf, payslip } from '../payroll'
import { advance, settle } from '../wages'
import { one, random, staff } from './days'

/**
 * Minutes may be negative or above 59, since they are summed before they are split: 8 and -15 make
 * 465 minutes, thus 07:45.
 */
const clock = (hour: number, minute: number) => {
  const time = hour * 60 + minute
  return `${String(Math.floor(time / 60)).padStart(2, '0')}:${String(time % 60).padStart(2, '0')}`
}
const office = ['管理员', '会计', '人事', '业务员', '采购员', '版师']

/** Everybody clocks in and out; some come late, forget it, stay on in the evening or ask for a day off. */
export function clockIn(isLately: boolean) {
  for (const { id: eid, roleNames, valid, induction } of books.employees.rows) {
    // Dates compare as text because the year comes first. Who joins later has no clock times yet.
    if (!valid || induction > today()) continue
    if (random.chance(0.02)) {
      // Who is on leave gets a request for this day but no attendance row.
      requestLeave(eid)
      continue
    }
    // Positive is minutes after eight, negative is minutes before.
    const late = random.chance(0.04) ? random.whole(6, 25) : -random.whole(1, 15)
    const stays = !roleNames.some((role) => office.includes(role)) && random.chance(0.35)
    // The slots are pairs of in and out: morning, afternoon, evening and a spare one. Empty text
    // stands for no clocking, and missClockIn relies on slot 3 being the end of the afternoon.
    const times = [clock(8, late), clock(12, random.whole(0, 9)), clock(13, 30 - random.whole(1, 12)), clock(17, 30 + random.whole(0, 12)),
      stays ? clock(18, 30 - random.whole(0, 5)) : '', stays ? clock(20, 30 + random.whole(0, 20)) : '', '', '']
    // Slots 1 and 2 are the noon ones, so arrival and the end of the afternoon stay known.
    if (random.chance(0.01)) times[random.pick([1, 2])] = ''
    const { id: attid } = books.attendanceDays.add({ eid, day: today(), times })
    if (!times[1] || !times[2] || (isLately && random.chance(0.03))) books.missedClocks.add({
      eid, attid, date: today(), remark: '忘记打卡', state: isLately ? 0 : random.pick([1, 1, 1, 2]),
    })
  }
}

/** The piece worker has yet to ask for a clock-in that she missed, and what a cutter asked for waits for the boss, also after holidays. */
export function missClockIn() {
  const cutter = staff('裁断工')[0]!.id
  // Employee 2 gets the gap without a record, so that she can still ask; the cutter gets both.
  for (const eid of [2, cutter]) {
    const isWhole = ({ id, times }: AttendanceRecord) => times.slice(0, 4).every(Boolean) && !books.missedClocks.rows.some(({ attid }) => attid === id)
    // The search ends yesterday and takes the last day with four full times and no record, however
    // many days off lie between. Both people need such a day, or this throws.
    const { id: attid, day: date, times } = attendanceOf(eid, '', dayAfter(today(), -1)).filter(isWhole).at(-1)!
    books.attendanceDays.edit(attid, { times: times.map((time, at) => (at === 3 ? '' : time)) })
    if (eid === cutter) books.missedClocks.add({ eid, attid, date, remark: '忘记打卡', state: 0 })
  }
}

/**
 * Spread first, so that what follows overrides it. A spread hands on the same two arrays, so
 * replace them rather than push to them.
 */
const none = { num: 0, amount: 0, work: 0 as const, lock: 0 as const, account: '', send: 0 as const, sendEids: [], files: [], cid: 2, fpid: 0, fid: 0 }
const audit = (id: number, apptiname: string, state: 0 | 1, role: string) =>
  ({ id, apptiname, state, ename: staff(role)[0]!.name, date: now(), remark: state ? '同意' : '赶货期间，请改期' })
/**
 * A function, not a constant: date and names must be those of the moment when the request is made.
 */
const passed = () => [audit(1, '主管审批', 1, '生产主管'), audit(2, '行政审批', 1, '人事')]

function requestLeave(eid: number) {
  books.approvals.add({
    ...none, eid, type: random.chance(0.2) ? 4 : 1, matter: random.pick(['回家探亲', '身体不适', '孩子家长会', '办理证件']), cdate: now(),
    start: `${today()} 08:00`, end: `${today()} 17:30`, audits: passed(),
  })
}
/**
 * Lately nobody or just the first of two has answered. Before that, three in four passed both
 * steps and the others were turned down at the first.
 */
const outcome = (isLately: boolean) =>
  random.pick(isLately ? [[], [passed()[0]!]] : [passed(), passed(), passed(), [audit(1, '主管审批', 0, '生产主管')]])
/** Requests of all kinds, as far as they have come: the latest wait for an answer. */
export function request(isLately: boolean, audits = outcome(isLately)) {
  const kinds: [type: number, matter: string, more?: object][] = [
    [2, '赶货加班', { num: 1.5, work: 1 }], [3, '送样到客户', { num: 1, work: 1 }],
    [5, '出差车票报销', { amount: random.whole(5, 60) * 10, fpid: 1, fid: 11, account: '工商银行' }],
    [1, '下周请假半天'],
  ]
  const [type, matter, more] = random.pick(kinds)
  // The order matters: the chosen kind's own fields come after the defaults. Expenses start today
  // and have no end, while the other kinds take tomorrow morning.
  books.approvals.add({
    ...none, eid: random.pick(books.employees.rows.filter(({ valid }) => valid)).id, type, matter, cdate: now(),
    lock: isLately ? 0 : random.pick([0, 1]), start: type === 5 ? today() : `${dayAfter(today(), 1)} 08:00`,
    end: type === 5 ? '' : `${dayAfter(today(), 1)} 12:00`, ...more, audits,
  })
}

/**
 * The name must match a label exactly, or the lookup throws.
 */
const category = (name: string) => flat(financeCategories).find(({ label }) => label === name)!.id
const spend = (name: string, amount: number, remark = '') => enterOtherPay({ type: 3, category: category(name), amount, remark, eid: one('会计') })
export function smallMoney() {
  if (random.chance(0.3)) enterOtherPay({ type: 2, category: category('边角料出售'), amount: random.whole(5, 60) * 20, accountId: 5, eid: one('会计') })
  else spend(random.pick(['办公用品', '运费', '设备维修', '招待费']), random.whole(4, 90) * 10)
}

/** On the tenth the work of last month is settled and its wages are paid. */
export function payWages() {
  // The day before the first of this month: on any day in March it is the last of February.
  const last = dayAfter(`${today().slice(0, 7)}-01`, -1)
  const [year, month] = last.split('-').map(Number) as [number, number]
  for (const table of [books.bookings, books.productions] as const) {
    // Older work left open is taken along, and work since the first waits for next month. The time
    // is cut off because text with a time sorts after the bare day, which would drop the last
    // day's work.
    const work = table.rows.filter(({ calculated, date }) => !calculated && date.slice(0, 10) <= last)
    // The two tables have different row types, which one call cannot satisfy, hence the casts.
    settle<never>(table as never, work as never[])
  }
  // Employees without a payslip for that month drop out here.
  const slips = books.employees.rows.flatMap(({ id }) => payslip(id, year, month) ?? [])
  const sum = slips.reduce((total, { realSalary }) => total + realSalary, 0)
  // Without wages there is no entry, but rent is still due.
  if (sum) spend('工资', Math.round(sum), `${month}月工资`)
  spend('房租水电', 18000 + random.whole(10, 60) * 100, `${month}月`)
}

/** In the middle of the month some ask for money ahead. */
export function payAhead() {
  const month = today().slice(0, 7)
  for (const { id } of [...staff('车工'), ...staff('成型工')].filter(() => random.chance(0.3))) {
    advance(id, random.pick([500, 800, 1000]), { start: `${month}-01`, end: today(), remark: random.pick(['', '', '家里急用']) })
  }
}

/** Who sells or leads gets an amount for the month's performance; whoever works badly gets points. */
export function judge() {
  // The amount counts for last month, though it is entered today.
  const last = dayAfter(`${today().slice(0, 7)}-01`, -1)
  for (const { id } of [...staff('业务员'), ...staff('针车组长'), ...staff('生产主管')]) {
    books.achievements.add({
      eid: id, year: Number(last.slice(0, 4)), month: Number(last.slice(5, 7)), amount: random.whole(2, 30) * 50, date: today(), remark: '',
    })
  }
}
export function findFault() {
  const { id: eid, category: department } = random.pick([...staff('车工'), ...staff('成型工'), ...staff('包装工')])
  // Only items of the person's own department can apply. If the draw picks none, nothing is
  // written.
  const cids = books.penaltyItems.rows.filter((item) => item.category === department && random.chance(0.4)).map(({ id }) => id)
  if (cids.length) books.evaluations.add({ eid, cids, cdate: now(), image: '' })
}
