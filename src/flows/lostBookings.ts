import { Refused } from '@/common/request'
import { ownKey } from '@/common/session'
import { findOut } from '@/composables/findAgain'
import { storage } from '@/shell/storage'

interface LostBooking {
  /** The names of what was booked on the code, where it has several steps. */
  steps: string[]
  /** What the code stands for, where people may type its number instead. */
  bundle?: string
  /** It had arrived, and the user knows. */
  isTold?: boolean
}
type Note = LostBooking & { until: number }

const day = 24 * 60 * 60_000
const place = () => ownKey('lostbookings')
const read = () => storage.read<Record<string, Note>>(place(), {})
function change(code: string, note?: Note) {
  const kept = Object.entries(read()).filter(([other, { until }]) => other !== code && Date.now() < until)
  if (note) kept.push([code, note])
  storage.set(place(), JSON.stringify(Object.fromEntries(kept)))
}

/**
 * Scanned codes whose booking has no answer. They lie on the device, each user's own: whoever scans the code again may have
 * restarted the phone, or lent it to a colleague. Note a booking before it is sent, and forget it when an answer has come.
 */
export const lostBookings = {
  get(code: string): LostBooking | undefined {
    const note = read()[code]
    return note && Date.now() < note.until ? note : undefined
  },
  /** The code, or the number, under which a bundle's booking is noted. */
  codeOf: (bundle: string) => Object.keys(read()).find((code) => lostBookings.get(code)?.bundle === bundle),
  note: (code: string, booking: Partial<LostBooking> = {}, ms = day) =>
    change(code, { steps: [], ...booking, until: Date.now() + ms }),
  forget: (code: string) => change(code),
  /**
   * To be asked before a code is booked once more: what became of its lost booking, as `look` finds out, or nothing if it may
   * be booked. Where no record tells, the user decides.
   */
  async settle<Found>(code: string, look: (lost: LostBooking) => Promise<Found> = () => Promise.reject(new Refused()), name = code) {
    const lost = lostBookings.get(code)
    return lost && findOut(() => look(lost), () => lostBookings.forget(code), name)
  },
}
