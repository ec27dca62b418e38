import { tabStorage } from './storage'

/**
 * The browser's history is the page stack. Each of its entries carries this, also over a reload, and only this file writes
 * it. An entry without it was just typed or linked, and lies on top of the one before.
 */
interface EntryState {
  /** How many of the app's entries lie below it. -1 is the ground: it has no page, see `layGround`. */
  depth: number
  /** Its address came from outside, and from no page of the app. */
  isTyped?: boolean
  /** Of the bottom entry: the ground lies below it. */
  hasGround?: boolean
}
const state = () => history.state as EntryState | null

/** The depth of the entry that the browser was on last. */
let last = -1
/** The depth of the entry that the browser is on. Its page may still be on its way, or lost. */
export const depth = () => state()?.depth ?? last + 1
export const isTyped = () => !!state()?.isTyped

/** The depth of the lowest entry that is left: browsers keep fifty, and forget the oldest. */
export let lowest = Number(tabStorage.get('lowest'))

function write(how: 'pushState' | 'replaceState', entry: EntryState, url?: string) {
  history[how](entry, '', url)
  last = entry.depth
  lowest = Math.min(last, Math.max(lowest, last - history.length + 1))
  tabStorage.set('lowest', String(lowest))
}

/** Enters an address above the present one, for a page that comes, or that a reload of the app will open. */
export async function addEntry(url: string) {
  // Browsers would give up a step that is still on its way, and nobody would ever arrive.
  if (journey) await arrive(journey.to)
  write('pushState', { depth: depth() + 1 }, url)
}

/** Gives the present entry to the page of this address. */
export const keepEntry = (url: string, at = depth()) => write('replaceState', { ...state(), depth: at, isTyped: false }, url)

/** Makes an address the only entry, as far as the app goes back. */
export async function keepOnly(url: string) {
  if (depth() > lowest) await arrive(lowest)
  keepEntry(url, 0)
}

/** On the way to another entry. What is passed there does not show. */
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
 * Below the bottom page lies an entry for the back key to find: else it would leave the app, and not close what lies over
 * the page. Browsers skip entries that were made before the user's first tap.
 */
export function layGround() {
  const bottom = state()
  if (bottom?.depth !== 0 || bottom.hasGround) return
  history.replaceState({ depth: -1 }, '')
  write('pushState', { ...bottom, hasGround: true })
}

/** From the ground: who comes back to the app finds the page there. */
export function leaveApp(url?: string) {
  write('replaceState', { depth: 0 }, url)
  history.back()
}

/** `typed` hears of addresses from outside, the first one too, and `moved` when the user has gone to an entry of the app. */
export function followEntries<Result>(typed: () => Result, moved: () => void): Result {
  function takeTyped() {
    if (state()) return false
    journey = undefined
    // The page may never open, but the way back leads over its entry.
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
