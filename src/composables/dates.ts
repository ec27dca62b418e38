const two = (part: number) => String(part).padStart(2, '0')

/** "2026-03-05" */
export const dayText = (date: Date) => `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`

/** "2026-03-05 09:04:07", the form in which dates travel. */
export const timeText = (date: Date) =>
  `${dayText(date)} ${two(date.getHours())}:${two(date.getMinutes())}:${two(date.getSeconds())}`

export interface DayRange { start: string; end: string }

/**
 * The days that a list opens with. 0 today, 1 this month, 2 to 11 as many months ending with this one, 12 this year,
 * -12 one year back to today; a text is the first and the last day joined by "~".
 */
export function presetRange(preset: number | string | undefined, today = new Date()): DayRange | undefined {
  if (preset === undefined || preset === '') return
  if (typeof preset === 'string' && preset.includes('~')) {
    const [start = '', end = ''] = preset.split('~')
    return start && end ? { start, end } : undefined
  }
  const count = Number(preset)
  const year = today.getFullYear()
  const month = today.getMonth()
  const range = (start: Date, end: Date) => ({ start: dayText(start), end: dayText(end) })
  if (count === 0) return range(today, today)
  if (count === 12) return range(new Date(year, 0, 1), new Date(year, 11, 31))
  if (count === -12) return range(new Date(year - 1, month, Math.min(today.getDate(), daysIn(year - 1, month))), today)
  if (count >= 1 && count <= 11) return range(new Date(year, month - count + 1, 1), new Date(year, month + 1, 0))
}

const daysIn = (year: number, month: number) => new Date(year, month + 1, 0).getDate()

/** A day range as the server takes it: from the first second to the last. */
export const wholeDays = ({ start, end }: DayRange) => ({ start: `${start} 00:00:00`, end: `${end} 23:59:59` })
