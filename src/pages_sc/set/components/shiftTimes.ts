import type { ShiftTimes } from '@/api/records/system'

/** Start and end of the day shift, start and end of the night shift, and noon: "07:00:00" each. */
export type Times = [dayStart: string, dayEnd: string, nightStart: string, nightEnd: string, noon: string]

/** Returns the company's times, with the usual ones for those that it has not set. */
export function timesOf({ day, night, mid }: ShiftTimes): Times {
  const pair = (times: string[] | undefined, start: string, end: string) =>
    (times && times.length >= 2 ? [times[0] || start, times[1] || end] as const : [start, end] as const)
  return [...pair(day, '07:00:00', '19:00:00'), ...pair(night, '19:00:00', '07:00:00'), mid || '11:00:00']
}

/** Returns the message for the first mistake. Times in this form can be compared as texts. The night may end on the next day. */
export function wrongTimes([dayStart, dayEnd, nightStart, , noon]: Times) {
  if (dayStart > noon || noon > dayEnd) return 'info.error-tips070'
  if (dayEnd > nightStart) return 'info.error-tips071'
}
