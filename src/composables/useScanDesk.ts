import { inject, shallowReactive } from 'vue'
import type { TextKey } from '@/locale'
import { pageKey, type PageEntry } from '@/shell/pages'

/** What became of a scanned code. */
export interface ScanResult {
  /** The text on the label. */
  name: string
  text: string
  isDone: boolean
  /** It was scanned twice, and counted once. */
  isDouble?: boolean
  /** The next code has its turn. */
  isPast?: boolean
}

/** Whether the page has a button that scans now, or else what has to be done first. */
export type CanScan = () => boolean | TextKey

interface ScanDesk {
  result?: ScanResult
  /** Codes that came when no code was asked for, until they are scanned again. */
  missed: readonly string[]
  /** When codes were booked: one that comes again soon was read twice. */
  bookedAt: Map<string, number>
  /** Codes are typed by hand, and the scanner stays closed. */
  byHand: boolean
  /** See `useScan`. */
  canScan?: CanScan
  /** Takes a code that nobody asked for. Only pages that scan have it. */
  takeUnasked?: (text: string) => void
}

const desks = new WeakMap<PageEntry, ScanDesk>()

/** What a page's scanners, the input that their codes are typed into and the band of results share. */
export function useScanDesk(): ScanDesk {
  const page = inject(pageKey)!
  const desk = desks.get(page) ?? shallowReactive<ScanDesk>({ missed: [], bookedAt: new Map(), byHand: false })
  desks.set(page, desk)
  return desk
}

/** Takes back what the page said of its bookings. They may have been cancelled: the next scan of such a code is no double. */
export function forgetBooked(desk: ScanDesk) {
  desk.bookedAt.clear()
  if (desk.result?.isDone) desk.result = undefined
}
