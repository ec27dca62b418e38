import type { ShiftTimes } from '@/api/records/system'
import { dayText } from '@/plain/dates'
import { wholeDays, type DayRange } from '@/plain/periods'

/** When the shifts begin and end, "HH:MM:SS". The day shift has two halves. */
export interface Shifts { day: readonly [string, string]; mid: string; night: readonly [string, string] }

const usual: Shifts = { day: ['07:00:00', '19:00:00'], mid: '11:00:00', night: ['19:00:00', '07:00:00'] }

/** Returns the company's shift times, with the usual ones for those that it has not set. */
export function shiftsOf({ day, mid, night }: ShiftTimes = {}): Shifts {
  const pair = ([first, last]: readonly string[] = [], [start, end]: Shifts['day']): Shifts['day'] =>
    (last === undefined ? [start, end] : [first || start, last || end])
  return { day: pair(day, usual.day), mid: mid || usual.mid, night: pair(night, usual.night) }
}

export function daysAfter(day: string, count: number): string {
  const [year, month, date] = day.split('-').map(Number) as [number, number, number]
  return dayText(new Date(year, month - 1, date + count))
}

/** 0 the whole day, 1 and 2 the halves of its day shift, 3 the night shift that begins on it. */
export const shiftNumbers = [0, 1, 2, 3] as const
export type Shift = typeof shiftNumbers[number]

export function shiftPeriod(day: string, shift: Shift, { day: [start, end], mid, night: [dusk, dawn] }: Shifts): DayRange {
  switch (shift) {
    case 0: return wholeDays({ start: day, end: day })
    case 1: return { start: `${day} ${start}`, end: `${day} ${mid}` }
    case 2: return { start: `${day} ${mid}`, end: `${day} ${end}` }
    case 3: return { start: `${day} ${dusk}`, end: `${dusk > dawn ? daysAfter(day, 1) : day} ${dawn}` }
  }
}

/** Returns the shift that a period matches, or `undefined` if the user has chosen other days or times. */
export const shiftIn = ({ start, end }: DayRange, shifts: Shifts) => shiftNumbers.find((shift) => {
  const period = shiftPeriod(start.slice(0, 10), shift, shifts)
  return period.start === start && period.end === end
})
