import { getCustomerProduct, getLoginUser, getTableCols, getWxMiniMsgSet } from '@/api/session'
import type { SignInAnswer } from '@/api/records/system'
import { pages, topPage, type Address } from '@/shell/pages'
import { storage, tabStorage } from '@/shell/storage'
import { isFromLink, linkRightsKey, rememberAccount, sessionKeys, storeAccounts, type RememberedAccount } from './accounts'
import type { SavedLayout } from './move'
import { $api, dropRequests, SessionEnded, visitWith } from './request'
import { $ScanEquip } from './scan'
import { picture } from './settings'
import { $user } from './user'

interface SessionOptions {
  /** Remembers the account, so that the user can return without a password. */
  remember?: boolean
}

interface TokenOptions {
  /** For a session that came with a link: it never has more rights than these. */
  rights?: readonly string[]
  /** The same user signs in again, and may return to the open pages before the whole session has loaded. */
  isSameUser?: boolean
}

/**
 * Stores the token for all further requests. It is on the device before the rest of the session is loaded, so that an
 * interrupted sign-in is completed at the next start.
 */
export function keepToken(token: string, cmp: number | string = '', { rights, isSameUser }: TokenOptions = {}) {
  dropRequests()
  visitWith('')
  resuming = undefined
  // No user is signed in until the whole session has loaded, so that no page opens with half of it.
  if (!isSameUser) Object.assign($user, { id: 0, tempcid: 0 })
  leaveLink()
  if (rights) {
    tabStorage.set(linkRightsKey, rights.join())
    storage.remove('owner')
  }
  storage.set('token2', token)
  storage.set('cmp2', cmp)
}

/** Builds the session of the user in a sign-in answer, with the company's settings and the user's menu. */
export async function buildSession(answer: SignInAnswer, { remember }: SessionOptions = {}) {
  missed = undefined
  holdSession(answer)
  const [company, layout, messages] = await Promise.all([
    $api.postForm(getCustomerProduct),
    answer.type === 0 ? $api.postForm(getTableCols, { tableName: 'com_table_h5' }) : undefined,
    // If only these fail, the user is signed in all the same.
    $api.postForm(getWxMiniMsgSet, { type: answer.type }).catch(() => undefined),
    storage.settled(),
  ])
  // No waiting from here on: pages below the sign-in page must not see the user without rights.
  $user.beginSession()
  readPreferences()
  takeIdentity(answer)
  if (company.code === 1) $user.setSystem(company.data)
  const isNarrowed = narrowRights(answer)
  $user.menuLayout = layout?.data?.cols?.[0] as SavedLayout | undefined
  if (messages?.code === 1) {
    $user.bindMiniUser = Number(messages.data.bindMiniUser?.bmId) || 0
    $user.templateList = messages.data.templateList.filter(({ open }) => open === 1).map(({ templateId }) => String(templateId))
  }
  $user.id = answer.id
  if (remember && !isNarrowed) rememberAccount()
}

export const hasHome = () => $user.id > 0 && !isFromLink()

/** Ends the session of a link. After a reload, this tab uses the phone's own session. */
export function leaveLink() {
  if (!isFromLink()) return
  for (const key of sessionKeys) storage.remove(key)
  tabStorage.remove(linkRightsKey)
}

/** Limits the session of a link to the link's rights, also after a reload. Returns false for any other session. */
function narrowRights(answer: SignInAnswer): boolean {
  if (!isFromLink()) return false
  const permissions = answer.type === 0 ? answer.permissions : []
  $user.limits = tabStorage.get(linkRightsKey).split(',').filter((right) => permissions.includes(right))
  $user.rank = 0
  return true
}

interface Resumed { ok: boolean; msg?: string }
let resuming: Promise<Resumed> | undefined

/**
 * Builds the session of the stored token. Resolves with the server's reason if it refuses. Calls at the same time, such as for a
 * second page that is loading, share one request.
 */
export function resumeSession(options?: SessionOptions): Promise<Resumed> {
  const own = resuming ??= resume(options).finally(() => { if (resuming === own) resuming = undefined })
  return own
}

async function resume(options?: SessionOptions): Promise<Resumed> {
  const answer = await $api.postForm(getLoginUser, { platform: 2 })
  if (answer.code !== 1) return { ok: false, msg: answer.msg }
  await buildSession(answer.data, options)
  return { ok: true }
}

/** A page that could not open because its session failed to load. `msg` is the server's reason, if it has answered. */
interface Missed { page: Address; msg?: string }
let missed: Missed | undefined

/** Makes sure that a page has its session, and resolves with false if not: then `takeMissed` tells the sign-in page why. */
export async function findSession(page: Address): Promise<boolean> {
  if (!storage.get('token2')) return false
  if ($user.id) return true
  const { ok, msg } = await resumeSession().catch((): Resumed => ({ ok: false }))
  if (!ok) missed = { page, msg }
  return ok
}

export function takeMissed(): Missed | undefined {
  const last = missed
  missed = undefined
  return last
}

/**
 * Builds the session that a link brings, with no more than these rights. Resolves with whether the server accepts it. Rejects if
 * there was no answer, so that the page does not go on.
 */
export async function takeLinkSession({ token, cmp }: { token?: string; cmp?: string }, rights: readonly string[]): Promise<boolean> {
  if (!token) return false
  const page = topPage.value
  if ($user.id && page) {
    // The pages below belong to the user who was signed in. This page starts again without them.
    $user.beginSession()
    void pages.relaunch(page.path, page.query)
    throw new SessionEnded()
  }
  keepToken(token, cmp, { rights })
  const { ok } = await resumeSession()
  return ok
}

/** Reads this device's settings, which apply even before sign-in. A setting that was never stored keeps its value. */
export function readPreferences() {
  const unitMode = storage.get('hbtype')
  $user.buyType = unitMode === '' ? 1 : parseInt(unitMode) || 0
  const stored = (key: string, take: (value: number) => void) => {
    const text = storage.get(key)
    if (text && text !== '0') take(parseInt(text))
  }
  stored('openAudio', (value) => { $user.openAudio = value })
  stored('openMeterAudio', (value) => { $user.openMeterAudio = value })
  stored('ignoreCheck', (value) => { $user.ignoreCheck = value })
  stored('scanTarget', (value) => { $ScanEquip.scanTarget = value || 0 })
  stored('outerEquip', (value) => { $ScanEquip.outerEquip = value })
  stored('continueScan', (value) => { $user.continueScan = value || 1 })
  stored('globalFs', (value) => { $user.globalFs = value || 28 })
}

const edition = (versionName?: string | null) => (versionName ?? '').split('【')[0]!

function takeIdentity(answer: SignInAnswer) {
  $user.headPic = picture('head.gif')
  if (answer.type === 1) {
    Object.assign($user, {
      name: answer.cname, number: answer.cnumber, userType: 1, company: answer.cmpName,
      headPic: answer.img || $user.headPic, showSend: answer.showSend, versionName: edition(answer.versionName),
      limits: answer.showPrice === 0 ? [] : ['showProductPrice'],
    })
  } else if (answer.type === 3) {
    Object.assign($user, {
      name: answer.name, number: answer.number, userType: 3, company: answer.cpname, showSend: '', limits: ['materialOrder'],
    })
  } else {
    const company = answer.company[0]
    Object.assign($user, {
      name: answer.name, number: answer.number, userType: 0, company: company?.name ?? '',
      headPic: answer.img || $user.headPic, rank: answer.rank, usePos: answer.usePos, versionName: edition(answer.versionName),
      limits: [...answer.permissions], roleIds: [...answer.roleIds],
      roleNames: answer.roleNames.join(','),
    })
  }
}

/** The company that the user is signed in to. */
export const companyOf = (answer: SignInAnswer) => (answer.type === 0 ? answer.company[0]?.id ?? '' : answer.cmp)
const personIn = (answer: SignInAnswer) => `${answer.type}/${answer.id}/${companyOf(answer)}`
/** Whether this user also had the last session on this device, so that the open pages are the user's own. */
export const hadLastSession = (answer: SignInAnswer) => personIn(answer) === sessionOwner()

function holdSession(answer: SignInAnswer) {
  storage.set('cmp2', companyOf(answer))
  const owner = `${personIn(answer)} ${storage.get('token2')}`
  // The session of a link has no cart.
  if (!isFromLink()) changeCarts(personIn(answer))
  // Every write is reported to the other tabs, which is needless if the same session is only loaded again.
  if (storage.get('owner') !== owner) storage.set('owner', owner)
}

/** The key of the cart on the device. */
export const cartKey = 'shopingcart2'
/** The key of the cart's owner. The session can't tell that: over plain http, a restart ends the session and keeps the cart. */
const cartOwnerKey = 'cartowner'

/** Opens the cart of the user who signs in. The previous user's cart is put aside until that user returns. */
function changeCarts(now: string) {
  const before = storage.get(cartOwnerKey)
  if (before === now) return
  const [present, waiting] = [storage.get(cartKey), storage.get(ownKey(cartKey, now))]
  if (before && present) storage.set(ownKey(cartKey, before), present)
  if (before || waiting) storage.set(cartKey, waiting)
  storage.remove(ownKey(cartKey, now))
  storage.set(cartOwnerKey, now)
}

/** Ends the session on this device. Keeps only the font size, the given accounts, and what waits for its owner, such as a cart. */
export function leaveSession(accounts: RememberedAccount[]) {
  dropRequests()
  changeCarts('')
  const { globalFs } = $user
  storage.clear((key) => key === 'globalFs' || isOwned(key))
  if (accounts.length) storeAccounts(accounts)
  $user.init()
  $user.globalFs = globalFs
  $ScanEquip.scanTarget = 0
}

const personOf = (owner: string) => owner.split(' ')[0]!

/** Returns who has the session or had the last one, or an empty text if there was none. */
export const sessionOwner = () => personOf(storage.get('owner'))

/** Does the same for the session on the device, which another tab may have changed. */
export const storedOwner = async () => personOf(await storage.stored('owner'))

/** Returns the key under which something waits on the device for its owner while others use it. Only these keys contain "/". */
export const ownKey = (name: string, person = sessionOwner()) => `${name}.${person}`
const isOwned = (key: string) => key.includes('/')
