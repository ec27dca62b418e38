/** The day that all tests play on, whenever they run: on others, some would find nothing to work with in the demo company. */
export const testDay = '2027-01-14T15:00'

/** Sets the clock ahead by so many milliseconds, or back, in this process or in a page. */
export function shiftClock(ahead: number) {
  globalThis.Date = new Proxy(Date, {
    construct: (Present, given, target) => Reflect.construct(Present, given.length ? given : [Present.now() + ahead], target) as Date,
    get: (Present, name) => (name === 'now' ? () => Present.now() + ahead : Reflect.get(Present, name) as unknown),
  })
}
