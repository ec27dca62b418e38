import { computed, inject, onScopeDispose, shallowReactive, shallowRef, type InjectionKey, type ShallowRef } from 'vue'
import {
  createRouter, createWebHashHistory, START_LOCATION, type RouteLocationNormalizedLoaded, type Router, type RouteRecordRaw,
} from 'vue-router'

/** One open page: its place in the browser's history, and the address it was opened with. */
export interface PageEntry {
  id: number
  depth: number
  route: RouteLocationNormalizedLoaded
  /** A function, so that a title follows the language. */
  title: ShallowRef<() => string>
}

export type Query = Record<string, string | number | boolean | null | undefined>

interface Options {
  routes: RouteRecordRaw[]
  /** The paths of the tab pages, which stay alive and stand below every other page. */
  tabs: string[]
  title: (route: RouteLocationNormalizedLoaded) => string
  /** Runs before a page opens; answers another path to open instead. */
  before: (to: RouteLocationNormalizedLoaded) => Promise<string | undefined>
}

const tabs = shallowReactive<PageEntry[]>([])
const stack = shallowReactive<PageEntry[]>([])
export const topPage = shallowRef<PageEntry>()
/** Every page that stays alive: the tabs that were visited, and the stack above them. */
export const openPages = computed(() => [...tabs, ...stack])
/** A page is being fetched or its session built. */
export const isOpening = shallowRef(false)

export const pages = {
  router: undefined as unknown as Router,
  push: (address: string, query?: Query) => pages.router.push({ ...locate(address, query), force: true }),
  replace,
  /** Stops at the bottom of the stack: going back never leaves the app. */
  back(count = 1) {
    const steps = Math.min(count, depth())
    if (steps > 0) pages.router.go(-steps)
  },
  /** Closes every page above the tabs and shows a tab, which keeps its state. */
  switchTab: replaceAll,
  /** Closes every page, tabs included. */
  relaunch(address: string, query?: Query) {
    tabs.length = 0
    return replaceAll(address, query)
  },
}

let nextId = 1
let replacing = false
/** On the way to the bottom: pages passed there must not show. */
let passing = false
/**
 * How many of the app's entries lie below this one in the browser's history. The entry itself carries the number, so it
 * survives a reload; one without a number was typed or linked, and lies on top of the last.
 */
const depth = () => (history.state?.depth as number | undefined) ?? 0

export function createPages(options: Options): Router {
  let last = -1
  const router = createRouter({ history: createWebHashHistory(), routes: options.routes, parseQuery, stringifyQuery })
  router.beforeEach(async (to, from) => {
    if (passing) return
    isOpening.value = true
    const instead = await options.before(to)
    if (!instead || instead === to.path) return
    if (from === START_LOCATION) return { path: instead, replace: true }
    void pages.relaunch(instead)
    return false
  })
  router.afterEach((to, _from, failure) => {
    isOpening.value = false
    if (!failure && !passing) settle(to)
  })
  router.onError(() => { isOpening.value = false })
  pages.router = router
  return router

  function settle(to: RouteLocationNormalizedLoaded) {
    if (history.state?.depth === undefined) history.replaceState({ ...history.state, depth: last + 1 }, '')
    const at = last = depth()
    while (stack.length && (stack.at(-1)!.depth > at || (replacing && stack.at(-1)!.depth === at))) stack.pop()
    replacing = false
    const open = (): PageEntry => {
      const route = { ...to }
      return { id: nextId++, depth: at, route, title: shallowRef(() => options.title(route)) }
    }
    if (options.tabs.includes(to.path)) {
      stack.length = 0
      if (!tabs.some((tab) => tab.route.path === to.path)) tabs.push(open())
      topPage.value = tabs.find((tab) => tab.route.path === to.path)
    } else {
      if (stack.at(-1)?.depth !== at) stack.push(open())
      topPage.value = stack.at(-1)
    }
  }
}

async function replace(address: string, query?: Query) {
  replacing = true
  await pages.router.replace({ ...locate(address, query), force: true })
}

async function replaceAll(address: string, query?: Query) {
  const steps = depth()
  if (steps > 0) {
    passing = true
    await new Promise<void>((arrived) => {
      const stop = pages.router.afterEach(() => {
        stop()
        arrived()
      })
      pages.router.go(-steps)
    })
    passing = false
  }
  await replace(address, query)
}

/** An address may come with a query of its own: from the menu, from a notice, from outside. */
function locate(address: string, query: Query = {}) {
  const [path = '', ownQuery = ''] = split(address, '?')
  const given = Object.entries(query).filter(([, value]) => value !== undefined && value !== null)
  return { path, query: { ...parseQuery(ownQuery), ...Object.fromEntries(given.map(([key, value]) => [key, String(value)])) } }
}

function parseQuery(text: string): Record<string, string> {
  const parts = text.replace(/^\?/, '').split('&').filter(Boolean)
  return Object.fromEntries(parts.map((part) => split(part, '=').map(decode)))
}

function stringifyQuery(query: object = {}): string {
  return Object.entries(query).map(([key, value]) => `${encodeURIComponent(key)}=${encodeURIComponent(String(value))}`).join('&')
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

/** The page that a component belongs to: its own query and title, and timers that end when it is left. */
export function usePage() {
  const page = inject(pageKey)!
  const timers = new Set<ReturnType<typeof setTimeout>>()
  onScopeDispose(() => timers.forEach(clearTimeout))
  return {
    /** Every value as text, an absent one is undefined. */
    query: page.route.query as Partial<Record<string, string>>,
    path: page.route.path,
    setTitle: (title: () => string) => { page.title.value = title },
    isOnTop: () => topPage.value === page,
    /** Runs only while the page is the one that the user sees. */
    after(ms: number, then: () => void) {
      timers.add(setTimeout(() => { if (topPage.value === page) then() }, ms))
    },
  }
}
export type Page = ReturnType<typeof usePage>
