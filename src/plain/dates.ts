/** "07", as the parts of dates and times are written. */
export const twoDigits = (part: number) => String(part).padStart(2, '0')

/** "2026-03-05" */
export const dayText = (date: Date) => `${date.getFullYear()}-${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())}`

/** "2026-03-05 09:04:07", as the server sends and takes dates. */
export const timeText = (date: Date) =>
  `${dayText(date)} ${twoDigits(date.getHours())}:${twoDigits(date.getMinutes())}:${twoDigits(date.getSeconds())}`

/** "03-05 09:04", for messages. */
export const momentText = (at: number) => timeText(new Date(at)).slice(5, 16)

/** Returns the time from which to look for what a request has made: an hour earlier, since the server's clock may differ. */
export const searchTime = (sentAt: number) => timeText(new Date(sentAt - 60 * 60_000))

/** Compares two times. One may be more precise than the other, since some servers add the seconds. */
export const isSameTime = (one: string, other: string) => one.startsWith(other) || other.startsWith(one)
