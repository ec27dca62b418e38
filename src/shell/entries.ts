import { tabStorage } from './storage'

/**
 * The state of an entry in the browser's history, which is the page stack. It survives a reload, and only this file writes it.
 * An entry without a state has just been typed or linked, and lies on top of the previous one.
 */
interface EntryState {
  /** How many of the app's entries lie below it. -1 is the ground entry, which has no page: see `layGround`. */
  depth: number
  /** Its address was typed or linked, not opened by a page of the app. */
  isTyped?: boolean
  /** Set on the bottom entry if the ground entry lies below it. */
  hasGround?: boolean
}
const state = () => history.state as EntryState | null

/** The depth of the entry that the browser was on last. */
let last = -1
/** The depth of the entry that the browser is on. Its page may still be loading, or may have failed to load. */
export const depth = () => state()?.depth ?? last + 1
export const isTyped = () => !!state()?.isTyped

/** The depth of the lowest entry that still exists: browsers keep fifty and drop the oldest. */
export let lowest = Number(tabStorage.get('lowest'))

function write(how: 'pushState' | 'replaceState', entry: EntryState, url?: string) {
  history[how](entry, '', url)
  last = entry.depth
  lowest = Math.min(last, Math.max(lowest, last - history.length + 1))
  tabStorage.set('lowest', String(lowest))
}

/** Adds an entry above the current one, for a page that is about to show or that a reload of the app will open. */
export async function addEntry(url: string) {
  // A new entry would cancel a move that is still under way, and `journey` would never end.
  if (journey) await arrive(journey.to)
  write('pushState', { depth: depth() + 1 }, url)
}

/** Changes the address of the current entry. */
export const keepEntry = (url: string, at = depth()) => write('replaceState', { ...state(), depth: at, isTyped: false }, url)

/** Goes back to the lowest entry and gives it this address, so that nothing lies below it. */
export async function keepOnly(url: string) {
  if (depth() > lowest) await arrive(lowest)
  keepEntry(url, 0)
}

/** Set while the browser moves to another entry. The entries that it passes are not shown. */
export let journey: { to: number; then: () => void } | undefined

export function travel(to: number, then: () => void) {
  const isMoving = !!journey
  journey = { to, then }
  if (!isMoving) goOn()
}

const arrive = (to: number) => new Promise<void>((resolve) => { travel(to, resolve) })

function goOn() {
  const { to, then } = journey!
  if (depth() !== to) return history.go(to - depth())
  journey = undefined
  then()
}

/**
 * Puts an entry without a page below the bottom page. Without it, the back key would leave the app instead of closing what lies
 * over the page. Call it after a tap: browsers skip entries that were made before the user's first one.
 */
export function layGround() {
  const bottom = state()
  if (bottom?.depth !== 0 || bottom.hasGround) return
  history.replaceState({ depth: -1 }, '')
  write('pushState', { ...bottom, hasGround: true })
}

/** Leaves the app from the ground entry, which gets the page's address: the user finds the page there when coming back. */
export function leaveApp(url?: string) {
  write('replaceState', { depth: 0 }, url)
  history.back()
}

/** Calls `typed` for each typed or linked address, including the first one, and `moved` when the user has gone to another entry. */
export function followEntries<Result>(typed: () => Result, moved: () => void): Result {
  function takeTyped() {
    if (state()) return false
    journey = undefined
    // Written at once: even if the page fails to open, "back" passes its entry.
    write('replaceState', { depth: depth(), isTyped: true })
    return true
  }
  addEventListener('popstate', () => {
    if (takeTyped()) return void typed()
    last = depth()
    if (journey) goOn()
    else moved()
  })
  takeTyped()
  last = depth()
  return typed()
}
