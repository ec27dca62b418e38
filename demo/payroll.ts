/*
 * Works out calendar days, totals for a period and a month's wage from clock-in records. Each
 * record holds its clock times as text, which figuresOf turns into minutes for the four parts of a
 * day; the calendar, the totals and the payslip all build on these. Days are compared as text, so
 * they must share one zero-padded format with the year first. Nothing is written to the books
 * here: results are worked out anew on each call.
 */
import type { AttendanceDay, AttendanceTotals, DeductionBand, SalaryAccounting, SalaryItem } from '../src/api/records/attendance'
import { fromJson } from '../src/api/endpoint'
import { dayText, twoDigits } from '../src/plain/dates'
import { daysIn } from '../src/plain/periods'
import { books } from './books'
import { now } from './clock'
import { salaryRule, workTimes, type AttendanceRecord } from './data/attendance'
import { salaryOn } from './data/staff'
import { sumOf } from './lists'
import { flag } from './table'
import { wageOf } from './wages'

const daysOf = books.attendanceDays.index(({ eid }) => eid)
/**
 * Both ends count, so a period of one day has the same start and end.
 */
export const attendanceOf = (eid: number, start: string, end: string) => daysOf(eid).filter(({ day }) => day >= start && day <= end)

/**
 * Reads fixed positions, so the hour needs two digits: 08:30 gives 510.
 */
const minutes = (time: string) => Number(time.slice(0, 2)) * 60 + Number(time.slice(3, 5))
/**
 * The order is that of the clock times: the part at index n owns times 2n and 2n + 1. The last two
 * parts count as overtime.
 */
const parts = ['morning', 'afternoon', 'evening', 'over'] as const

/** Minutes worked, late and early in each part of a day. Who works past midnight clocks out on the day after. */
export function figuresOf({ times }: AttendanceRecord) {
  return parts.map((part, at) => {
    const [start = '', end = ''] = workTimes[0]![part]
    const [came = '', went = ''] = times.slice(at * 2, at * 2 + 2)
    // One clock time without its partner counts as one missing and gives no work. If both are
    // absent, the part was simply not worked.
    if (!came || !went) return { worked: 0, late: 0, early: 0, missing: came || went ? 1 : 0 }
    const worked = minutes(went) - minutes(came)
    const isOvertime = at > 1
    // A negative span has crossed midnight and gets a day added: 22:00 to 01:00 is 60 - 1320 =
    // -1260, so 180 minutes. Overtime parts have no late or early minutes.
    return {
      worked: worked < 0 ? worked + 1440 : worked, late: isOvertime ? 0 : Math.max(0, minutes(came) - minutes(start)),
      early: isOvertime ? 0 : Math.max(0, minutes(end) - minutes(went)), missing: 0,
    }
  })
}

const leaves = books.approvals.index(({ eid }) => eid)
/**
 * Leave counts once at least one audit has a state set. Times are cut off both ends, so leave for
 * a few hours covers the whole day.
 */
export const leaveOn = (eid: number, day: string) => leaves(eid).find(({ type, start, end, audits }) =>
  [1, 4].includes(type) && start.slice(0, 10) <= day && end.slice(0, 10) >= day && audits.some(({ state }) => state))
export const holidayOn = (day: string) => books.holidays.rows.find(({ start, end, type }) => !type && start <= day && end >= day)
/**
 * The time without a zone makes the date local, as getDay is. A bare date would be read as UTC and
 * could fall on the day before.
 */
const isSunday = (day: string) => new Date(`${day}T00:00`).getDay() === 0

const requested = books.missedClocks.index(({ eid }) => eid)

/** A day of the clock-in calendar. */
export function calendarDay(eid: number, day: string): AttendanceDay {
  const record = daysOf(eid).find((one) => one.day === day)
  // New employees were not absent before their first day.
  const hasBegun = daysOf(eid).some((one) => one.day < day)
  const leave = leaveOn(eid, day)
  const holiday = holidayOn(day)
  const isRest = isSunday(day) || !!holiday
  const [mon, aft, eve, over] = record ? figuresOf(record) : []
  const time = (at: number) => (record?.times[at] ? `${day} ${record.times[at]}:00` : '')
  // Absence is only charged for a workday that is over, without a record or leave, and after an
  // earlier record exists.
  return {
    attId: record?.id ?? 0, attwork: isRest ? 0 : 1, leak: record ? sumOf(figuresOf(record), ({ missing }) => missing) : 0,
    attTime1: time(0), attTime2: time(1), attTime3: time(2), attTime4: time(3), attTime5: time(4), attTime6: time(5), attTime7: time(6),
    attTime8: time(7),
    attMonLate: mon?.late ?? 0, attMonEarly: mon?.early ?? 0, attAftLate: aft?.late ?? 0, attAftEarly: aft?.early ?? 0,
    attEveLate: eve?.late ?? 0, attEveEarly: eve?.early ?? 0, attOverLate: over?.late ?? 0, attOverEarly: over?.early ?? 0,
    attLeave: leave ? 1 : 0, attAbsenteeism: hasBegun && !record && !leave && !isRest && day < now().slice(0, 10) ? 1 : 0, hTitle: holiday?.title ?? '',
    supplement: flag(requested(eid).some((one) => one.date.slice(0, 10) === day)),
    ...(leave && { apptName: books.approvalTemplates.find(leave.type)?.name ?? '', appMatter: leave.matter, appiNumber: leave.num, appWork: leave.work }),
  }
}
export function daysBetween(start: string, end: string): string[] {
  const days: string[] = []
  // The date is moved on in place, and setDate rolls over into the next month. A start after the
  // end gives an empty list.
  for (const date = new Date(`${start}T00:00`); dayText(date) <= end; date.setDate(date.getDate() + 1)) days.push(dayText(date))
  return days
}

/** Minutes of a period: what was worked in the day, and overtime on workdays, rest days and holidays. */
export function totalsOf(eid: number, start: string, end: string): AttendanceTotals {
  const totals = { worktime: 0, wovertime: 0, rovertime: 0, fovertime: 0, appworktime: 0 }
  for (const record of attendanceOf(eid, start, end)) {
    const [mon, aft, eve, over] = figuresOf(record).map(({ worked }) => worked) as [number, number, number, number]
    // Holidays are tested first, so a holiday on a Sunday is counted once, as a holiday. On both
    // kinds of day the regular hours are overtime too.
    if (holidayOn(record.day)) totals.fovertime += mon + aft + eve + over
    else if (isSunday(record.day)) totals.rovertime += mon + aft + eve + over
    else Object.assign(totals, { worktime: totals.worktime + mon + aft, wovertime: totals.wovertime + eve + over })
  }
  return totals
}

/**
 * A band excludes its start and includes its end; without an end it is open upwards. Minutes that
 * no band covers cost nothing.
 */
const bands = fromJson(salaryRule.late) as { set: DeductionBand[] }
/** What a day of coming late or leaving early costs. */
export const deductionFor = (late: number) =>
  (late > salaryRule.allowLateTime ? bands.set.find(({ start, end }) => late > start && (!end || late <= end))?.value ?? 0 : 0)
export const missedClockCost = 20

/** An employee's wage for a month: by the hours clocked, and by the work booked. */
export function payslip(eid: number, year: number, month: number): SalaryAccounting | undefined {
  // The month counts from 1, but daysIn is given it counted from 0.
  const [start, end] = [1, daysIn(year, month - 1)].map((day) => `${year}-${twoDigits(month)}-${twoDigits(day)}`) as [string, string]
  const employee = books.employees.find(eid)
  const records = attendanceOf(eid, start, end)
  const pieceWage = wageOf(eid, start, end)
  // Piecework alone is enough for a payslip, even if the employee never clocked in. Callers must
  // expect undefined otherwise.
  if (!employee || (!records.length && !pieceWage)) return
  const { salary, postSalary } = salaryOn(employee, end)
  const performance = books.achievements.rows.filter((one) => one.eid === eid && one.year === year && one.month === month)
  const figures = records.map((record) => figuresOf(record))
  const over = totalsOf(eid, start, end)
  const required = daysBetween(start, end).filter((day) => !isSunday(day) && !holidayOn(day)).length
  // The cap keeps records on rest days from raising the salary above its full amount: 27 records
  // with 26 required count as 26.
  const worked = Math.min(required, records.length)
  // The deduction is looked up for each part of a day and then added up, so a late morning and a
  // late afternoon are not merged into one longer delay.
  const lost = { late: sumOf(figures.flat(), ({ late }) => deductionFor(late)), early: sumOf(figures.flat(), ({ early }) => deductionFor(early)) }
  const missing = sumOf(figures.flat(), ({ missing: count }) => count)
  const years = (new Date(end).getTime() - new Date(employee.induction).getTime()) / 31_557_600_000
  const isFull = worked >= required && !lost.late && !lost.early && !missing
  // The salary is paid pro rata: 5200 with 13 of 26 days gives 2600. Overtime is in minutes, hence
  // the limit times 60.
  const earned: Partial<Record<SalaryItem, number>> = {
    sumsalary: Math.round((salary * worked) / required), post: postSalary,
    oversalary: pieceWage + sumOf(performance, ({ amount }) => amount),
    fullMonth: isFull ? salaryRule.full : 0, seniorityAward: years >= 3 ? 150 : years >= 1 ? 50 : 0,
    mealSubsidy: salaryRule.mealSubsidy, houseSubsidy: salaryRule.houseSubsidy, subsidy: month === 7 || month === 8 ? 200 : 0,
    overhourVal: over.wovertime + over.rovertime + over.fovertime > salaryRule.overhourSet * 60 ? salaryRule.overhour : 0,
  }
  // These amounts stay positive in the row and are negated only for realSalary, which never drops
  // below 0.
  const withheld: Partial<Record<SalaryItem, number>> = {
    social: salaryRule.social, fund: salaryRule.fund, lateamount: lost.late, earlyamount: lost.early, leak: missing * missedClockCost,
  }
  // The zeros are spread first, so that the computed items replace them and the rest stay 0.
  const none = Object.fromEntries(items.map((item) => [item, 0])) as Record<SalaryItem, number>
  return {
    ...none, ...earned, ...withheld, eid, ename: employee.name, start, end,
    realSalary: Math.max(0, sumOf([...Object.values(earned), ...Object.values(withheld).map((money) => -money)], Number)),
  }
}
/**
 * An item left out here would be absent from the payslip instead of 0 unless it is computed, and
 * the cast above would hide that.
 */
const items: SalaryItem[] = [
  'sumsalary', 'post', 'oversalary', 'social', 'fund', 'lateamount', 'earlyamount', 'leave', 'absenteeism', 'leak', 'water', 'electricity', 'rent',
  'otherDeduction', 'fullMonth', 'monthTopAmount', 'monthLastAmount', 'seniorityAward', 'subsidy', 'dinner', 'overhourVal', 'overdurationVal',
  'houseSubsidy', 'trafficSubsidy', 'newsletterSubsidy', 'mealSubsidy', 'travelExpenses', 'other', 'otherBonus', 'salesCommission',
  'developCommission',
  'renewCommission', 'documentaryCommission',
]
