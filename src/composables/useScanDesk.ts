import { inject, shallowReactive } from 'vue'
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

interface ScanDesk {
  result?: ScanResult
  /** Codes that came when no code was asked for, until they are scanned again. */
  missed: readonly string[]
  /** Other buttons stand in place of the one that scans: something is to be finished first. */
  isClosed?: boolean
  /** Takes a code that nobody asked for. Only pages that scan have it. */
  takeUnasked?: (text: string) => void
}

const desks = new WeakMap<PageEntry, ScanDesk>()

/** What a page's scanners, the input that their codes are typed into and the band of results share. */
export function useScanDesk(): ScanDesk {
  const page = inject(pageKey)!
  const desk = desks.get(page) ?? shallowReactive<ScanDesk>({ missed: [] })
  desks.set(page, desk)
  return desk
}
