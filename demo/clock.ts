import { dayText, timeText } from '../src/plain/dates'

let moment = ''
/** The company's time: the present, or the moment that its history has come to. */
export const now = () => moment || timeText(new Date())
export const today = () => now().slice(0, 10)
/** What follows happens at that moment; without one the present goes on. */
export const liveAt = (time = '') => { moment = time }

/** Days count back from today, so that "today" and "this month" are never empty. */
function before(days: number, hour = 9, minute = 0) {
  const date = new Date()
  date.setDate(date.getDate() - days)
  date.setHours(hour, minute, 0, 0)
  return date
}
export const dayAgo = (days: number) => dayText(before(days))
/** Never later than the present, however early it is. */
export const timeAgo = (days: number, hour?: number, minute?: number) => [timeText(before(days, hour, minute)), now()].sort()[0]!

/** "2026-03-01" and -1 make "2026-02-28". */
export function dayAfter(day: string, days: number) {
  const date = new Date(`${day.slice(0, 10)}T00:00:00`)
  date.setDate(date.getDate() + days)
  return dayText(date)
}
