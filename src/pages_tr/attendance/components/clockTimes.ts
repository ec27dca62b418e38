import type { AttendanceDay, ClockNumber } from '@/api/records/attendance'
import { t } from '@/common'
import { dayText, timeText } from '@/plain/dates'

/** An employee's clock times in a part of the day, and by how much they were late or left early. */
export interface Shift { label: string; from: string; to: string; late: number; early: number }

/** Returns what is wrong with a shift, or an empty text. */
export function shiftState({ from, to, late, early }: Shift): string {
  if (!from || !to) return t('attendance.lose')
  return [late > 0 && t('attendance.late'), early > 0 && t('attendance.early')].filter(Boolean).join('&')
}

export function shiftsOf(day: AttendanceDay): Shift[] {
  const time = (number: ClockNumber) => {
    const clocked = day[`attTime${number}`]
    return clocked ? timeText(new Date(typeof clocked === 'string' ? clocked.replace(' ', 'T') : clocked)) : ''
  }
  return [
    { label: t('date.morning'), from: time(1), to: time(2), late: day.attMonLate ?? 0, early: day.attMonEarly ?? 0 },
    { label: t('date.nooning'), from: time(3), to: time(4), late: day.attAftLate ?? 0, early: day.attAftEarly ?? 0 },
    { label: t('date.evening'), from: time(5), to: time(6), late: day.attEveLate ?? 0, early: day.attEveEarly ?? 0 },
    { label: t('date.evening'), from: time(7), to: time(8), late: day.attOverLate ?? 0, early: day.attOverEarly ?? 0 },
  ]
}

/** Returns the hours between the clock times, with one decimal. */
export function hoursWorked(day: AttendanceDay): number {
  const seconds = shiftsOf(day).filter(({ from, to }) => from && to)
    .reduce((sum, { from, to }) => sum + (Date.parse(to.replace(' ', 'T')) - Date.parse(from.replace(' ', 'T'))) / 1000, 0)
  return Math.round(seconds / 360) / 10
}

/** The colours for what can be wrong with a day, in the calendar and in its totals. */
export const colours = { early: '#ffba00', illegal: '#6149ff', lose: '#873e90', late: '#ffba00', absenteeism: '#ff4949', leave: '#1890ff' }

/** Counts the days on which an employee left early, was late and so on. Days of leave or absence count only as such. */
export function countDays(days: readonly AttendanceDay[]) {
  const counts = { early: 0, illegal: 0, lose: 0, late: 0, absenteeism: 0, leave: 0 }
  for (const day of days) {
    const shifts = shiftsOf(day)
    if ((day.pId ?? 0) > 0) counts.illegal++
    if ((day.attLeave ?? 0) > 0) counts.leave++
    else if ((day.attAbsenteeism ?? 0) > 0) counts.absenteeism++
    else {
      if (shifts.some(({ early }) => early > 0)) counts.early++
      if (shifts.some(({ late }) => late > 0)) counts.late++
      if (day.leak > 0) counts.lose++
    }
  }
  return counts
}

/**
 * Adds the date to clock times, as the server takes them. They must be in order, and may pass midnight once. Returns `undefined`
 * if they are not.
 */
export function datedTimes(date: string, times: readonly string[]): string[] | undefined {
  const next = new Date(`${date}T00:00`)
  next.setDate(next.getDate() + 1)
  let day = date
  let before = ''
  const dated: string[] = []
  for (const time of times) {
    if (time && time < before) {
      if (day !== date) return
      day = dayText(next)
    }
    before = time || before
    dated.push(time && `${day} ${time}`)
  }
  return dated
}
