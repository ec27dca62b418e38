/** "07", as the parts of dates and times are written. */
export const twoDigits = (part: number) => String(part).padStart(2, '0')

/** "2026-03-05" */
export const dayText = (date: Date) => `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`

/** "2026-03-05 09:04:07", the form in which dates travel. */
export const timeText = (date: Date) =>
  `${dayText(date)} ${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}:${twoDigits(date.getSeconds())}`

/** One may be written more precisely than the other, as where a server adds the seconds. */
export const isSameTime = (one: string, other: string) => one.startsWith(other) || other.startsWith(one)
