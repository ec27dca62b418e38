import type { Component } from 'vue'
import { isFromLink, sessionKeys } from './common/accounts'
import { tellFailure } from './common/failure'
import { isVisiting, visitWith } from './common/request'
import { findSession, hasHome, leaveLink, readPreferences, sessionOwner, storedOwner } from './common/session'
import { $Show } from './common/show'
import { $user } from './common/user'
import { t } from './locale/translate'
import SignInPage from './pages/index/index.vue'
import { pageTable, titleOf } from './pageTable'
import { isTyped } from './shell/entries'
import { openPages, pages, startPages, topPage, urlOf, type Address } from './shell/pages'
import { storage, tabStorage } from './shell/storage'

const signIn = '/pages/index/index'

const optionsOf = (path: string) => pageTable[path.slice(1)]

export function startNavigation() {
  readPreferences()
  explainFollowing()
  addEventListener('visibilitychange', explainFollowing)
  return startPages({
    tabs: Object.keys(pageTable).filter((path) => pageTable[path]!.tab).map((path) => `/${path}`),
    title: (path) => t(titleOf(path.slice(1))),
    load,
    onLost: tellFailure,
    home: () => (hasHome() ? '/pages/home/home' : undefined),
  })
}

/** A page of the app leads there. Tabs and typed addresses are for the phone's own user. */
const isLed = ({ path }: Address) => !optionsOf(path)?.tab && !isTyped()

async function load(address: Address): Promise<Component | string> {
  const { path } = address
  if (isFromLink() && !isLed(address)) {
    leaveLink()
    return startAnew(urlOf(address))
  }
  // Shows every shared component, to look at and to try.
  if (import.meta.env.DEV && path === '/demo/gallery') return (await import('../demo/gallery/GalleryPage.vue')).default
  if (path === signIn) return SignInPage
  // The app's own address names no page. The sign-in page leads on from there, also with a session.
  if (!optionsOf(path)) return signIn
  const [{ pageFiles }, isAllowed] = await Promise.all([import('./pageFiles'), mayOpen(address)])
  if (!isAllowed) {
    // A session that has ended leaves its pages as they are, below the sign-in page.
    if (hasHome()) void pages.push(signIn)
    return signIn
  }
  if (isIncomplete(address)) return (await import('./components/IncompleteLink.vue')).default
  return (await pageFiles[`.${path}.vue`]!()).default
}

/** Whoever made a link without its record may also have written "undefined". */
const isIncomplete = ({ path, query }: Address) =>
  !!optionsOf(path)?.needs?.some((names) => names.split('|').every((name) => /^(0|null|undefined|NaN)?$/.test(query[name] ?? '')))

async function mayOpen(address: Address): Promise<boolean> {
  const { open } = optionsOf(address.path)!
  if (typeof open === 'string' ? open in address.query : open) return true
  if (isVisiting() && isLed(address)) return true
  // Any other page belongs to the phone's own session, and speaks in its name.
  visitWith('')
  return findSession(address)
}

/** Loads the app again, with the session that the device holds now. */
function startAnew(url: string): Promise<never> {
  history.replaceState(history.state, '', url)
  location.reload()
  return new Promise(() => {})
}

/**
 * Tabs share the device, but each works in the name that it shows. When another one signs in, this one goes on with the
 * new session if it is the same person's. Else it starts anew, and nothing of the work before can reach the server.
 */
export async function followOtherTab(key: string) {
  if (!sessionKeys.includes(key)) return storage.recall(key)
  if (key !== 'owner' || isFromLink()) return
  const isWaiting = topPage.value?.path === signIn
  const own = sessionOwner()
  const hasPages = !isWaiting || ($user.id > 0 && openPages.value.length > 1)
  const goesOn = hasPages && (!own || own === await storedOwner())
  if (goesOn) {
    for (const part of sessionKeys) await storage.recall(part)
    if (isWaiting) pages.back()
  } else {
    if (!isWaiting) tabStorage.set('followed', '1')
    await startAnew(`#${signIn}`)
  }
}

/** Says why, when the user looks at this tab again. */
function explainFollowing() {
  if (document.hidden || !tabStorage.get('followed')) return
  tabStorage.remove('followed')
  $Show.error(t('app.otherAccount'), false)
}
