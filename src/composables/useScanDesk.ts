import { inject, shallowReactive } from 'vue'
import type { TextKey } from '@/locale'
import { openPages, pageKey, type PageEntry } from '@/shell/pages'

/** What became of a scanned code. */
export interface ScanResult {
  /** The text on the label. */
  name: string
  text: string
  isDone: boolean
  /** The code was scanned twice, and counted once. */
  isDouble?: boolean
  /** The next code is being handled. */
  isPast?: boolean
}

/** Tells whether the page can scan at the moment. A text key says what the user has to do first. */
export type CanScan = () => boolean | TextKey

interface ScanDesk {
  result?: ScanResult
  /** Codes that arrived when none was asked for, until they are scanned again. */
  missed: readonly string[]
  /** When each code was booked. A code that arrives again soon after was read twice. */
  bookedAt: Map<string, number>
  /** The user types the codes, and the scanner stays closed. */
  byHand: boolean
  /** See `useScan`. */
  canScan?: CanScan
  /** Takes a code that arrives when none was asked for. Only pages that scan have it. */
  takeUnasked?: (text: string) => void
}

const desks = new WeakMap<PageEntry, ScanDesk>()

/** Returns the state that a page's scanners, its field for typed codes and its result band share. */
export function useScanDesk(): ScanDesk {
  const page = inject(pageKey)!
  const desk = desks.get(page) ?? shallowReactive<ScanDesk>({ missed: [], bookedAt: new Map(), byHand: false })
  desks.set(page, desk)
  return desk
}

/**
 * Forgets a code that was not counted, once it is read again, on whichever page. Users often scan on the home tab first, and then open the
 * page for it: if the tab went on telling them to scan the code again, they would book the next process.
 */
export function forgetMissed(desk: ScanDesk, name: string) {
  const others = openPages.value.flatMap((page) => desks.get(page) ?? [])
  for (const one of [desk, ...others]) one.missed = one.missed.filter((missed) => missed !== name)
}

/**
 * Forgets the page's bookings and their result. They may have been cancelled, so the next scan of such a code is not a double
 * one.
 */
export function forgetBooked(desk: ScanDesk) {
  desk.bookedAt.clear()
  if (desk.result?.isDone) desk.result = undefined
}
