import {
  computed, inject, onScopeDispose, shallowReactive, shallowRef, watch, type Component, type InjectionKey, type ShallowRef,
} from 'vue'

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
}

interface Options {
  /** The paths of the tab pages, which stay alive and stand below every other page. */
  tabs: string[]
  title: (path: string) => string
  /** Fetches a page, or answers the path of another one to open instead. */
  load: (address: Address) => Promise<Component | string>
  /** A page could not be fetched; `url` is its part of the address bar. */
  onLost: (url: string) => void
}

const tabs = shallowReactive<PageEntry[]>([])
const stack = shallowReactive<PageEntry[]>([])
export const topPage = shallowRef<PageEntry>()
/** Every page that stays alive: the tabs that were visited, and the stack above them. */
export const openPages = computed(() => [...tabs, ...stack])
/** A page is being fetched or its session built. */
export const isOpening = shallowRef(false)

export const pages = {
  /** Opens a page above this one. */
  push: (address: string, query?: Query) =>
    open(locate(address, query), (url) => history.pushState({ depth: depth() + 1 }, '', url)),
  /** Opens a page in place of this one. */
  replace: (address: string, query?: Query) =>
    open(locate(address, query), (url) => history.replaceState({ depth: depth() }, '', url)),
  /** Stops at the bottom of the stack: going back never leaves the app. */
  back(count = 1) {
    const steps = Math.min(count, depth())
    if (steps <= 0) return
    isLeaving = true
    history.go(-steps)
  },
  /** Closes every page above the tabs and shows a tab, which keeps its state. */
  switchTab: (address: string, query?: Query) => open(locate(address, query), replaceAll),
  /** Closes every page, tabs included. */
  relaunch: (address: string, query?: Query) => open(locate(address, query), async (url) => {
    await replaceAll(url)
    tabs.length = 0
  }),
}

let options: Options
let nextId = 1
let newest = 0
/** The depth of the page that was shown last. */
let last = -1
/** On the way to another entry: called on arrival, and no page passed there shows. */
let arrived: (() => void) | undefined
/** The app itself goes back, not the user's back key. */
let isLeaving = false
/** The back key finds an entry below the bottom page. Else it would leave the app, and not close what lies over the page. */
let hasGround = false
/** What lies over pages, such as an open picker. */
const covers: { page?: PageEntry; close: () => void }[] = []

/**
 * The browser's entry itself carries its depth, so it survives a reload; one without was typed or linked, and lies on
 * top of the last.
 */
const depth = () => (history.state?.depth as number | undefined) ?? 0

/** Settles when the first page can be shown. */
export function startPages(given: Options) {
  options = given
  addEventListener('popstate', () => {
    if (arrived) return arrived()
    const cover = [...covers].reverse().find(({ page }) => !page || page === topPage.value)
    const isBackKey = !isLeaving && history.state?.depth < last
    isLeaving = false
    if (cover && isBackKey) {
      arrived = () => { arrived = undefined }
      history.go(last - depth())
      return cover.close()
    }
    if (depth() < 0) {
      hasGround = false
      history.replaceState({ depth: 0 }, '', topPage.value && urlOf(topPage.value))
      return history.back()
    }
    const alive = stack.find((entry) => entry.depth === depth() && urlOf(entry) === location.hash)
    if (!alive || history.state?.depth === undefined) return open(locate(location.hash.slice(1)), keepEntry)
    newest += 1
    isOpening.value = false
    show(alive)
  })
  return open(locate(location.hash.slice(1)), keepEntry)
}

/**
 * Fetches a page, then enters it into the browser's history. The newest of several wins: a second tap while a page is on
 * its way opens one page.
 */
async function open(address: Address, enter: (url: string) => unknown): Promise<void> {
  const own = ++newest
  isOpening.value = true
  try {
    const component = await options.load(address)
    if (own !== newest) return
    if (typeof component === 'string') return await pages.relaunch(component)
    await enter(urlOf(address))
    show({ ...address, id: nextId++, depth: depth(), component, title: shallowRef(() => options.title(address.path)) })
  } catch {
    if (own === newest) options.onLost(urlOf(address))
  } finally {
    if (own === newest) isOpening.value = false
  }
}

/** Whatever lay above it, or in its place, is gone. */
function show(entry: PageEntry) {
  last = entry.depth
  while (stack.length && stack.at(-1) !== entry && stack.at(-1)!.depth >= last) stack.pop()
  if (options.tabs.includes(entry.path)) {
    stack.length = 0
    const tab = tabs.find(({ path }) => path === entry.path)
    if (!tab) tabs.push(entry)
    topPage.value = tab ?? entry
  } else {
    if (!stack.includes(entry)) stack.push(entry)
    topPage.value = entry
  }
}

function keepEntry(url: string) {
  history.replaceState({ depth: history.state?.depth ?? last + 1 }, '', url)
}

async function replaceAll(url: string) {
  if (depth() > 0) {
    await new Promise<void>((resolve) => {
      arrived = resolve
      history.go(-depth())
    })
    arrived = undefined
  }
  history.replaceState({ depth: 0 }, '', url)
}

/** An address may come with a query of its own: from the menu, from a notice, from outside. */
function locate(address: string, query: Query = {}): Address {
  const [path, ownQuery] = split(address, '?')
  const given = Object.entries(query).filter(([, value]) => value !== undefined && value !== null)
  const own = ownQuery.split('&').filter(Boolean).map((part) => split(part, '=').map(decode))
  return { path, query: Object.fromEntries([...own, ...given.map(([name, value]) => [name, String(value)])]) }
}

function urlOf({ path, query }: Address): string {
  const fields = Object.entries(query).map(([name, value]) => `${encodeURIComponent(name)}=${encodeURIComponent(value ?? '')}`)
  return `#${path}${fields.length ? `?${fields.join('&')}` : ''}`
}

/** Addresses from outside carry raw text, such as a lone "%". */
function decode(text: string): string {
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

/** Until the returned function is called, the phone's back key closes what lies over the page, and not the page. */
export function coverPage(close: () => void, page = topPage.value) {
  const cover = { page, close }
  covers.push(cover)
  if (!hasGround && history.state?.depth === 0) {
    hasGround = true
    history.replaceState({ depth: -1 }, '')
    history.pushState({ depth: 0 }, '')
  }
  return () => {
    const at = covers.indexOf(cover)
    if (at >= 0) covers.splice(at, 1)
  }
}

/** The same for a component, whenever it is open. */
export function useCover(isOpen: () => boolean, close: () => void) {
  const page = inject(pageKey, undefined)
  let uncover: (() => void) | undefined
  watch(isOpen, (shown) => {
    uncover?.()
    uncover = shown ? coverPage(close, page) : undefined
  }, { immediate: true })
  onScopeDispose(() => uncover?.())
}

/** The page that a component belongs to: its own query and title, and timers that end when it is left. */
export function usePage() {
  const page = inject(pageKey)!
  const timers = new Set<ReturnType<typeof setTimeout>>()
  onScopeDispose(() => timers.forEach(clearTimeout))
  return {
    query: page.query,
    path: page.path,
    setTitle: (title: () => string) => { page.title.value = title },
    isOnTop: () => topPage.value === page,
    /** Runs only while the page is the one that the user sees. */
    after(ms: number, then: () => void) {
      timers.add(setTimeout(() => { if (topPage.value === page) then() }, ms))
    },
  }
}
export type Page = ReturnType<typeof usePage>
