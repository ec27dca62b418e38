import {
  computed, inject, nextTick, onActivated, onDeactivated, onScopeDispose, shallowReactive, shallowRef, watch,
  type Component, type InjectionKey, type ShallowRef,
} from 'vue'
import { addEntry, depth, followEntries, journey, keepEntry, keepOnly, layGround, leaveApp, lowest, travel } from './entries'

export interface Address { path: string; query: Partial<Record<string, string>> }
export type Query = Record<string, string | number | boolean | null | undefined>

/** One open page: its place in the browser's history, and the address it was opened with. */
export interface PageEntry extends Address {
  id: number
  /** How many of the app's entries lie below it. */
  depth: number
  component: Component
  /** A function, so that a title follows the language. */
  title: ShallowRef<() => string>
  /** The result for the page that opened this one with `ask`. */
  answer?: unknown
  /** Called with the result when the page is closed. */
  left?: (answer?: unknown) => void
}

interface Options {
  /** The paths of the tab pages, which stay alive and lie below every other page. */
  tabs: string[]
  title: (path: string) => string
  /** Loads a page, or returns the path of another one to open instead. */
  load: (address: Address) => Promise<Component | string>
  /** Called if a page could not be loaded. `url` is its address from the "#" on. */
  onLost: (reason: unknown, url: string) => void
  /** Where "back" leads from a page that a link opened, with nothing below it. */
  home: () => string | undefined
}

const tabs = shallowReactive<PageEntry[]>([])
const stack = shallowReactive<PageEntry[]>([])
export const topPage = shallowRef<PageEntry>()
/** Every page that stays alive: the tabs that were visited, and the stack above them. */
export const openPages = computed(() => [...tabs, ...stack])
/** True while a page is loading or its session is being built. */
export const isOpening = shallowRef(false)

export const pages = {
  /** Opens a page above this one. */
  push: (address: string, query?: Query) => open(locate(address, query), addEntry),
  /** Opens a page above this one. Resolves with its result when it is closed. */
  ask: (address: string, query?: Query) =>
    new Promise((left) => { void open(locate(address, query), addEntry, left) }),
  /** Opens a page in place of this one. */
  replace: (address: string, query?: Query) => open(locate(address, query), keepEntry),
  /** Goes back, but never out of the app. A second call is ignored until the first has arrived. */
  back(count = 1) {
    const from = shownDepth()
    if (journey && journey.to < from) return
    if (from > lowest) return travel(Math.max(lowest, from - count), showEntry)
    const home = options.home()
    if (home && !tabs.includes(topPage.value!)) void pages.switchTab(home)
  },
  /** For the arrow in a title bar. Like the phone's back key, it first closes what lies over the page. */
  stepBack() {
    const cover = topCover()
    if (cover) cover.close()
    else pages.back()
  },
  /** Closes every page above the tabs and shows a tab, which keeps its state. */
  switchTab: (address: string, query?: Query) => open(locate(address, query), keepOnly),
  /** Opens a page with nothing but that tab below it. */
  pushOnTab: (tab: string, address: string, query?: Query) => open(locate(address, query), async (url) => {
    await keepOnly(`#${tab}`)
    await addEntry(url)
  }),
  /** Closes every page, tabs included. */
  relaunch: (address: string, query?: Query) => open(locate(address, query), async (url) => {
    await keepOnly(url)
    tabs.length = 0
  }),
}

let options: Options
/** Counts the pages that were opened. Each takes its number as its id, and only the newest one shows. */
let newest = 0
/** When the top page came into sight. Earlier taps were meant for the page before: a busy phone delivers them late. */
let seenAt = 0
/** True for a moment after "back". The user has not seen the page yet, so another press of the back key is not meant for it. */
let isReturning = false
/** What lies over pages, such as an open picker. */
const covers: { page?: PageEntry; close: () => void }[] = []
/** How many things lie over pages. */
export const coverCount = () => covers.length
const topCover = () => [...covers].reverse().find(({ page }) => !page || page === topPage.value)
/** The depth of the page on screen. The browser may be on another entry, whose page is loading or failed to load. */
const shownDepth = () => topPage.value?.depth ?? -1

/** Whether nothing is left to see of an element. Closed panels only hide. */
const isGone = (one: Element) => !one.getClientRects().length || getComputedStyle(one).visibility === 'hidden'
/** The last tap, what it hit, and what was open before it. */
let last: { tap: MouseEvent; hit?: Element; open: unknown[] } | undefined
/**
 * Whether a tap is the second half of a double tap that has closed what it hit, such as a dialog, or opened something, such as a picker
 * or a page. It would press the button below, which may order or ship, or close the picker again.
 */
function isSecondHalf(tap: PointerEvent) {
  if (!last || Math.hypot(tap.clientX - last.tap.clientX, tap.clientY - last.tap.clientY) > 30) return false
  // Browsers only count the clicks of a mouse.
  const isDouble = tap.pointerType === 'mouse' ? tap.detail > 1 : tap.timeStamp - last.tap.timeStamp < 300
  return isDouble && (!last.open.includes(topCover() ?? topPage.value) || (!!last.hit && isGone(last.hit)))
}
/** Call it for a tap that only hit the loading mask or a toast: the user repeats it on the button below. */
export function tapInVain() {
  if (last) last.hit = undefined
}

/** Resolves when the first page can be shown. */
export function startPages(given: Options) {
  options = given
  addEventListener('click', (event) => {
    if (event.timeStamp >= seenAt && !isSecondHalf(event)) {
      if (event.detail) last = { tap: event, hit: event.target as Element, open: [topPage.value, ...covers] }
      return layGround()
    }
    // Impatient users tap three times or more.
    if (last) last.tap = event
    event.preventDefault()
    event.stopImmediatePropagation()
  }, { capture: true })
  // The keypad acts as soon as a finger touches it.
  addEventListener('pointerdown', (event) => { if (isSecondHalf(event)) event.stopImmediatePropagation() }, { capture: true })
  // On keyboards, Escape closes what lies over the page.
  addEventListener('keydown', ({ key, isComposing }) => { if (key === 'Escape' && !isComposing) topCover()?.close() })
  return followEntries(openEntry, followUser)
}

const openEntry = () => open(locate(location.hash.slice(1)), keepEntry)

/** Follows the user to another entry, usually by the back key: one step, however often it was pressed while the phone was busy. */
function followUser() {
  if (depth() >= shownDepth()) return showEntry()
  const cover = topCover()
  travel(shownDepth() - (cover || isReturning ? 0 : 1), showEntry)
  if (!isReturning) cover?.close()
}

/** Shows the page of the entry that the browser has gone to. */
function showEntry() {
  if (depth() < 0) return leaveApp(topPage.value && urlOf(topPage.value))
  const alive = openPages.value.find((entry) => entry.depth === depth() && urlOf(entry) === location.hash)
  if (!alive) return void openEntry()
  newest += 1
  isOpening.value = false
  isReturning = true
  requestAnimationFrame(() => setTimeout(() => { isReturning = false }, 100))
  show(alive)
}

/**
 * Loads a page, then adds it to the browser's history. Only the newest call shows its page, so that a second tap while a page
 * is loading does not open two.
 */
async function open(address: Address, enter: (url: string) => unknown, left?: PageEntry['left']): Promise<void> {
  const own = ++newest
  isOpening.value = true
  try {
    const component = await options.load(address)
    if (own !== newest || typeof component === 'string') {
      left?.()
      return own === newest ? await pages.relaunch(component as string) : undefined
    }
    await enter(urlOf(address))
    const title = shallowRef(() => options.title(address.path))
    show({ ...address, id: own, depth: depth(), component, title, left })
  } catch (error) {
    left?.()
    if (own === newest) options.onLost(error, urlOf(address))
    if (!topPage.value) throw error
  } finally {
    if (own === newest) isOpening.value = false
  }
}

/** Shows a page. Closes the pages that lay above it or in its place, and those that "back" no longer reaches. */
function show(entry: PageEntry) {
  const isTab = options.tabs.includes(entry.path)
  const shown = (isTab && tabs.find(({ path }) => path === entry.path)) || entry
  shown.depth = entry.depth
  const gone = stack.filter((page) => page !== shown && (isTab || page.depth >= shown.depth || page.depth < lowest))
  if (!openPages.value.includes(shown)) (isTab ? tabs : stack).push(shown)
  for (const page of gone) stack.splice(stack.indexOf(page), 1)
  if (topPage.value !== shown) {
    seenAt = Infinity
    requestAnimationFrame(() => { seenAt = performance.now() })
  }
  topPage.value = shown
  for (const page of gone) page.left?.(page.answer)
}

/** Splits an address into path and query. Addresses from the menu, a notice or a link may bring a query of their own. */
function locate(address: string, query: Query = {}): Address {
  const [path, ownQuery] = split(address, '?')
  const given = Object.entries(query).filter(([, value]) => value !== undefined && value !== null)
  const own = ownQuery.split('&').filter(Boolean).map((part) => split(part, '=').map(decode))
  return { path, query: Object.fromEntries([...own, ...given.map(([name, value]) => [name, String(value)])]) }
}

/** Returns a page's address from the "#" on. */
export function urlOf({ path, query }: Address): string {
  const fields = Object.entries(query).map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(value ?? '')}`)
  return `#${path}${fields.length ? `?${fields.join('&')}` : ''}`
}

/** Decodes a text from an address. Returns it as it is if it was not encoded, such as a lone "%". */
export function decode(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    return text
  }
}

function split(text: string, mark: string): [string, string] {
  const at = text.indexOf(mark)
  return at < 0 ? [text, ''] : [text.slice(0, at), text.slice(at + 1)]
}

export const pageKey: InjectionKey<PageEntry> = Symbol('page')
/** What opens over a page: the element that holds it, and the numbers of the open layers. */
export const overKey: InjectionKey<{ place?: HTMLElement; layers: Set<number> }> = Symbol('over the page')
/** The element that scrolls a page's content. */
export const bodyKey: InjectionKey<Readonly<ShallowRef<HTMLElement | null>>> = Symbol('body of the page')

/** Makes the phone's back key call `close` instead of leaving the page, until the returned function is called. */
export function coverPage(close: () => void, page = topPage.value) {
  const cover = { page, close }
  covers.push(cover)
  layGround()
  return () => {
    const at = covers.indexOf(cover)
    if (at >= 0) covers.splice(at, 1)
  }
}

/** Does the same for a component, while `isOpen` returns true. */
export function useCover(isOpen: () => boolean, close: () => void) {
  const page = inject(pageKey, undefined)
  let uncover: (() => void) | undefined
  watch(isOpen, (shown) => {
    uncover?.()
    uncover = shown ? coverPage(close, page) : undefined
  }, { immediate: true })
  onScopeDispose(() => uncover?.())
}

/**
 * Does the same for a view that takes the place of the page's content. The view starts at its top. When it closes, the content is
 * scrolled as before.
 */
export function useInnerView(isOpen: () => boolean, close: () => void) {
  useCover(isOpen, close)
  const body = inject(bodyKey, undefined)
  let scrolled = 0
  watch(isOpen, async (shown) => {
    const top = shown ? 0 : scrolled
    scrolled = body?.value?.scrollTop ?? 0
    await nextTick()
    body?.value?.scrollTo({ top })
  })
}

/** Shows the page from its top after another tab was chosen: the user may have read the last one to its end. */
export function useTabTop(tab: () => unknown) {
  const body = inject(bodyKey, undefined)
  watch(tab, () => body?.value?.scrollTo({ top: 0 }), { flush: 'post' })
}

/** Calls `then` whenever the user returns to a component's page, but not when it opens. */
export function onReturn(then: () => void) {
  let wasAway = false
  onDeactivated(() => { wasAway = true })
  onActivated(() => { if (wasAway) then() })
}

/** Returns the page that a component belongs to: its query, its title, and timers that end when the page is closed. */
export function usePage() {
  const page = inject(pageKey)!
  const timers = new Set<ReturnType<typeof setTimeout>>()
  const due: (() => void)[] = []
  onActivated(() => { for (const then of due.splice(0)) then() })
  onScopeDispose(() => timers.forEach(clearTimeout))
  return {
    query: page.query,
    path: page.path,
    setTitle: (title: () => string) => { page.title.value = title },
    isOnTop: () => topPage.value === page,
    /** Removes a value from the page's address and returns it: a reload or "forward" must not repeat what is done with it. */
    takeOut(name: string) {
      const value = page.query[name]
      delete page.query[name]
      keepEntry(urlOf(page))
      return value
    },
    /** Calls `then` after `ms` milliseconds. If another page is on top by then, it waits until the user comes back. */
    after(ms: number, then: () => void) {
      timers.add(setTimeout(() => { if (topPage.value === page) then(); else due.push(then) }, ms))
    },
    /** Sets the result for the page that opened this one with `ask`. */
    answer(value: unknown) { page.answer = value },
  }
}
export type Page = ReturnType<typeof usePage>
