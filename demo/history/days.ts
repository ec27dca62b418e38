import { books } from '../books'
import { dayAgo, liveAt, now } from '../clock'
import { seeded } from '../data/seed'
import { holidayOn } from '../payroll'

export const random = seeded(2027)

let day = ''
let isToday = false
const present = new Date()
const secondsNow = (present.getHours() * 60 + present.getMinutes()) * 60 + present.getSeconds()

/** Goes on to another day of the company's history. */
export function begin(ago: number) {
  day = dayAgo(ago)
  isToday = ago === 0
}
/** Goes on to a time of that day. All of today lies behind the present, however early it is. */
export function at(hour: number, minute = 0) {
  const time = hour * 60 + minute
  const second = time * 60 + (time * 7) % 60
  const moment = isToday ? Math.floor((second / 86_400) * secondsNow) : second
  liveAt(`${day} ${new Date(moment * 1000).toISOString().slice(11, 19)}`)
}
/** Today is always a working day. */
export const isFree = () => !isToday && (new Date(`${day}T00:00`).getDay() === 0 || !!holidayOn(day))

/** What is to happen some days later. */
const coming = new Map<number, (() => void)[]>()
let count = 0
export const later = (days: number, what: () => void) => void coming.set(count + days + 1, [...coming.get(count + days + 1) ?? [], what])
export function happen() {
  count += 1
  coming.get(count)?.forEach((what) => what())
  coming.delete(count)
}

export const staff = (role: string) => books.employees.rows.filter(({ roleNames, valid }) => valid && roleNames.includes(role))
export const one = (role: string) => random.pick(staff(role)).id
export const daysSince = (date: string) => Math.round((Date.parse(now().slice(0, 10)) - Date.parse(date.slice(0, 10))) / 86_400_000)
