import { dayText, timeText } from '../../src/plain/dates'

/** Chances that fall the same way at every start, so that colleagues and tests meet the same company. */
export function seeded(seed: number) {
  let state = seed
  const next = () => {
    state = (state + 0x6d2b79f5) | 0
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296
  }
  const whole = (from: number, to: number) => from + Math.floor(next() * (to - from + 1))
  return {
    whole,
    pick: <Value>(values: readonly Value[]) => values[whole(0, values.length - 1)]!,
    chance: (share: number) => next() < share,
  }
}

/** Days count back from today, so that "today" and "this month" are never empty. */
function before(days: number, hour = 9, minute = 0) {
  const date = new Date()
  date.setDate(date.getDate() - days)
  date.setHours(hour, minute, 0, 0)
  return date
}
export const dayAgo = (days: number) => dayText(before(days))
export const timeAgo = (days: number, hour?: number, minute?: number) => timeText(before(days, hour, minute))
export const now = () => timeText(new Date())

export const numbered = (prefix: string, count: number, digits = 4) => prefix + String(count).padStart(digits, '0')
