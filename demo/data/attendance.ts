/*
 * Sets up the attendance and salary side of the books, where some tables begin filled, such as
 * holidays and contracts, and others begin empty. Dates are worked out when the module loads, from
 * the current year or as a distance from today, so the seeded rows don't age between starts. The
 * salary rule passes its nested parts through json, workTimes among them, so workTimes has to be
 * declared before it. Penalty points are repeated for each department without children and then
 * numbered through.
 */
import { json } from '../../src/api/endpoint'
import type {
  AchieveRecord, AttendanceApply, Contract, Holiday, PenaltyItem, SalaryTemplate, WorkTimeEntry,
} from '../../src/api/records/attendance'
import { dayAgo } from '../clock'
import { flat, Table } from '../table'
import { departments } from './categories'

/** When somebody clocked in and out on a day: morning, afternoon, evening, overtime, as "HH:mm"; empty when they did not. */
export interface AttendanceRecord { id: number; eid: number; day: string; times: string[] }
export const attendanceDays = new Table<AttendanceRecord>()

/** Requests to mend a forgotten clock-in; `attid` is the day's record. */
export const missedClocks = new Table<Omit<AttendanceApply, 'ename'> & { attid: number }>()

/**
 * Read once at loading, so a process that runs past New Year keeps the holidays of the year it
 * started in.
 */
const year = new Date().getFullYear()
/**
 * Takes month and day only and adds the year. Without an end the holiday lasts one day, so 元旦
 * starts and ends on 01-01.
 */
const rest = (id: number, title: string, start: string, end = start): Holiday =>
  ({ id, title, start: `${year}-${start}`, end: `${year}-${end}`, type: 0, festival: 0, remark: '', rest: '' })
/**
 * Ids run down from 8 to 1 while the dates go up. The last entry spreads the result of rest first,
 * so that its own type and remark replace the defaults.
 */
export const holidays = new Table<Holiday>([
  rest(8, '元旦', '01-01'), rest(7, '春节', '02-16', '02-23'), rest(6, '清明节', '04-04', '04-06'), rest(5, '劳动节', '05-01', '05-05'),
  rest(4, '端午节', '06-19', '06-21'), rest(3, '中秋节', '09-25', '09-27'), rest(2, '国庆节', '10-01', '10-07'),
  { ...rest(1, '停电调休', '11-12'), from: `${year}-11-15`, type: 1, remark: '周日补班' },
])

/**
 * Each part of the day is a pair of start and end as "HH:mm". Morning and afternoon together make
 * eight hours.
 */
export const workTimes: Required<Pick<WorkTimeEntry, 'date' | 'morning' | 'afternoon' | 'evening' | 'over'>>[] = [
  { date: '01-01', morning: ['08:00', '12:00'], afternoon: ['13:30', '17:30'], evening: ['18:30', '20:30'], over: ['21:00', '23:00'] },
]

/** The company's attendance and salary rule, as far as it is set. */
export const salaryRule = {
  sstitle: '计件工资制', rest: 1, newWorkTime: json(workTimes) as SalaryTemplate['newWorkTime'], socialType: 0, social: 380, fundType: 0, fund: 150,
  overType: 0, over: 0, overtimeWork: 100, overtimeRest: 100, overtimeFestival: 100, overhour: 300, overhourSet: 10, overduration: 0, overdurationSet: 0, dinnerSubsidy: 0, dinnerSet: 0,
  late: json({ type: 1, set: [{ start: 0, end: 10, value: 5 }, { start: 10, end: 0, value: 20 }] }),
  allowLate: 1, allowLateTime: 5, allowLateNumber: 3, leak: json({ type: 2, amount: 20 }), leavedaySet: 1, leavedays: 26, daytimeType: 0, daytime: 8,
  leaveSet: json([]), zeroLeave: 0, dedset: 1, dednumber: 200, full: 100, fullMonth: 0, fullType: 0, fullValue: 0, ondutyType: 0, onduty: json({}),
  annual: json([{ year: 1, day: 5 }, { year: 10, day: 10 }]), seniority: json([{ year: 1, award: 50 }, { year: 3, award: 150 }]),
  monthSubsidy: json({ 7: 200, 8: 200 }), mealSubsidy: 200, houseSubsidy: 100, trafficSubsidy: 0, newsletterSubsidy: 0, other: 0,
  sort: json({}), hour: json([]), settlement: 0,
} satisfies SalaryTemplate

export const achievements = new Table<Omit<AchieveRecord, 'enumber' | 'ename'>>()

export interface KnownContract extends Contract { eid: number; type: 0 | 1; img: string; pdf: string }
/**
 * A negative count lies ahead: dayAgo(-9) is nine days from now. So contract 2 is close to its end
 * on whatever day the demo starts, and contract 3 begins ten days later and is not signed yet.
 */
export const contracts = new Table<KnownContract>([
  { id: 4, eid: 2, title: '劳动合同（补充条款）', date: dayAgo(12), start: dayAgo(12), end: dayAgo(-353), pop: 0, sign: 0, remark: '阅读后确认', type: 0, img: '', pdf: '' },
  { id: 3, eid: 9, title: '劳动合同（续签）', date: dayAgo(2), start: dayAgo(-10), end: dayAgo(-1105), pop: 1, sign: 0, remark: '请在到期前签署', type: 1, img: '', pdf: '' },
  { id: 2, eid: 2, title: '劳动合同', date: dayAgo(1090), start: dayAgo(1085), end: dayAgo(-9), pop: 1, sign: 1, type: 0, img: '', pdf: '' },
  { id: 1, eid: 3, title: '仓库保管协议', date: dayAgo(300), start: dayAgo(300), end: dayAgo(-65), pop: 1, sign: 1, type: 0, img: '', pdf: '' },
])

/** Penalty points by employee category. */
export const penaltyItems = new Table<{ id: number; name: string; score: number; category: number }>(
  flat(departments).filter(({ children }) => !children.length).flatMap(({ id: category }) =>
    ([['线头未清', 1], ['胶水外溢', 2], ['尺码混装', 5], ['未戴工牌', 1]] as const).map(([name, score]) => ({ name, score, category })))
    .map((item, index) => ({ ...item, id: index + 1 })))
/**
 * The type of cids follows the cid of PenaltyItem, so a change there reaches these rows.
 */
export const evaluations = new Table<{ id: number; eid: number; cids: PenaltyItem['cid'][]; cdate: string; image: string }>()
