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
import { depth, isTyped } from './shell/entries'
import { openPages, pages, startPages, topPage, urlOf, type Address } from './shell/pages'
import { storage, tabStorage } from './shell/storage'

const signIn = '/pages/index/index'
const binding = '/pages/other/bind'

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

/** Whether a page of the app leads to the address. Tabs and typed addresses belong to the user signed in on the phone. */
const isLed = ({ path }: Address) => !optionsOf(path)?.tab && !isTyped()

async function load(address: Address): Promise<Component | string> {
  const { path, query } = address
  // The list of a user's customers opens a statement with a token that is never stored. After a reload it gives a new one.
  if (query.openid && path !== binding && !isVisiting()) {
    return urlOf({ path: binding, query: { openid: query.openid, cmp: query.cmp, p: '1' } }).slice(1)
  }
  if (isFromLink() && !isLed(address)) {
    leaveLink()
    return startAnew(urlOf(address))
  }
  // The gallery shows every shared component.
  if (import.meta.env.DEV && path === '/demo/gallery') return (await import('../demo/gallery/GalleryPage.vue')).default
  if (path === signIn) return SignInPage
  // The app's bare address names no page. It opens the sign-in page, which goes on to the home page if there is a session.
  if (!optionsOf(path)) return signIn
  const [{ pageFiles }, isAllowed] = await Promise.all([import('./pageFiles'), mayOpen(address)])
  if (!isAllowed) {
    // If the session has ended, its pages stay open below the sign-in page.
    if (hasHome()) void pages.push(signIn)
    return signIn
  }
  if (isIncomplete(address)) return (await import('./components/IncompleteLink.vue')).default
  return (await pageFiles[`.${path}.vue`]!()).default
}

/** Whether the query lacks what the page needs. Links that were made without a record may say "undefined". */
const isIncomplete = ({ path, query }: Address) =>
  !!optionsOf(path)?.needs?.some((names) => names.split('|').every((name) => /^(0|null|undefined|NaN)?$/.test(query[name] ?? '')))

async function mayOpen(address: Address): Promise<boolean> {
  const { open } = optionsOf(address.path)!
  if (typeof open === 'string' ? open in address.query : open) return true
  // After a reload, "back" leads from the visitor's page to those of the user who had opened it.
  const isBack = depth() < (topPage.value?.depth ?? 0)
  if (isVisiting() && isLed(address) && !isBack) return true
  // All other pages use the phone's own session, not the token of a link.
  visitWith('')
  return findSession(address)
}

/** Reloads the app, which then uses the session that is stored on the device. */
function startAnew(url: string): Promise<never> {
  history.replaceState(history.state, '', url)
  location.reload()
  return new Promise(() => {})
}

/**
 * Called when another browser tab has changed a secret. If the other tab signed in as the same user, this tab goes on with
 * the new session. If it signed in as another user or signed out, this tab reloads: what was typed here must not be sent in
 * the other user's name.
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

/** Tells the user why this tab was reloaded, as soon as the user looks at it. */
function explainFollowing() {
  if (document.hidden || !tabStorage.get('followed')) return
  tabStorage.remove('followed')
  $Show.error(t('app.otherAccount'), false)
}
