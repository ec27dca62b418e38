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
  /** Puts the account on the list of those that may return without a password. */
  remember?: boolean
}

interface TokenOptions {
  /** The session came with a link, and never has more rights than these. */
  rights?: readonly string[]
  /** The user signs in again, and may go back to the open pages before the rest of the session has come. */
  isSameUser?: boolean
}

/**
 * From now on every request carries this token. It stands on the device before the rest of the session is asked for, so
 * that one that breaks off is resumed at the next start.
 */
export function keepToken(token: string, cmp: number | string = '', { rights, isSameUser }: TokenOptions = {}) {
  dropRequests()
  visitWith('')
  resuming = undefined
  // Nobody is signed in until the whole session has come, so that no page opens with half of one.
  if (!isSameUser) Object.assign($user, { id: 0, tempcid: 0 })
  leaveLink()
  if (rights) {
    tabStorage.set(linkRightsKey, rights.join())
    storage.remove('owner')
  }
  storage.set('token2', token)
  storage.set('cmp2', cmp)
}

/** Makes the user of a sign-in answer the signed-in one: who it is, what the company has set, how the menu is arranged. */
export async function buildSession(answer: SignInAnswer, { remember }: SessionOptions = {}) {
  missed = undefined
  holdSession(answer)
  const [company, layout, messages] = await Promise.all([
    $api.postForm(getCustomerProduct),
    answer.type === 0 ? $api.postForm(getTableCols, { tableName: 'com_table_h5' }) : undefined,
    // Nobody should have to sign in again for these.
    $api.postForm(getWxMiniMsgSet, { type: answer.type }).catch(() => undefined),
    storage.settled(),
  ])
  // All at once: pages that wait below the sign-in page must not see the user without rights.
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

/** Ends the link's session. When the app is loaded again, this tab has the phone's own. */
export function leaveLink() {
  if (!isFromLink()) return
  for (const key of sessionKeys) storage.remove(key)
  tabStorage.remove(linkRightsKey)
}

/** A session from a link stays as narrow as the link made it, also after a reload. */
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
 * Asks the server whose the stored token is and builds that session; answers the refusal when there is one. Whoever asks
 * meanwhile, such as a second page on its way, gets the same session.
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

/** A page that could not open, since its session did not come: with the reason, unless its request was lost. */
interface Missed { page: Address; msg?: string }
let missed: Missed | undefined

/** For a page that needs a session. Without one the sign-in page goes on from here, and need not ask again. */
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
 * Takes the session that a link brings, with no more than these rights. Settles with whether the server knows it, and rejects
 * when that could not be found out: a page asks for its figures afterwards.
 */
export async function takeLinkSession({ token, cmp }: { token?: string; cmp?: string }, rights: readonly string[]): Promise<boolean> {
  if (!token) return false
  const page = topPage.value
  if ($user.id && page) {
    // The pages below it show somebody else's work: this one starts again without them.
    $user.beginSession()
    void pages.relaunch(page.path, page.query)
    throw new SessionEnded()
  }
  keepToken(token, cmp, { rights })
  const { ok } = await resumeSession()
  return ok
}

/** How this device is set, which counts before anybody signs in. What was never set keeps its value. */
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
/** Whether this user had the last session here, so that the open pages are the user's own. */
export const hadLastSession = (answer: SignInAnswer) => personIn(answer) === sessionOwner()

function holdSession(answer: SignInAnswer) {
  storage.set('cmp2', companyOf(answer))
  const owner = `${personIn(answer)} ${storage.get('token2')}`
  // A link leads to no cart.
  if (!isFromLink()) changeCarts(personIn(answer))
  // Other tabs hear of every write, and need not when the same session is only built again.
  if (storage.get('owner') !== owner) storage.set('owner', owner)
}

/** The cart's place on the device. */
export const cartKey = 'shopingcart2'
/** Whose it is. The session can't tell: over plain http a restart ends that, and leaves the cart. */
const cartOwnerKey = 'cartowner'

/** Each user finds the own cart. The goods of whoever was here before wait for their owner. */
function changeCarts(now: string) {
  const before = storage.get(cartOwnerKey)
  if (before === now) return
  const [present, waiting] = [storage.get(cartKey), storage.get(ownKey(cartKey, now))]
  if (before && present) storage.set(ownKey(cartKey, before), present)
  if (before || waiting) storage.set(cartKey, waiting)
  storage.remove(ownKey(cartKey, now))
  storage.set(cartOwnerKey, now)
}

/** Ends the session on this device. Only the font size outlives it, the accounts that may return, and what waits for its owner. */
export function leaveSession(accounts: RememberedAccount[]) {
  dropRequests()
  changeCarts('')
  const { globalFs } = $user
  storage.clear((key) => key === 'globalFs' || isOwned(key))
  if (accounts.length) storeAccounts(accounts)
  $user.init()
  $user.globalFs = globalFs
}

const personOf = (owner: string) => owner.split(' ')[0]!

/** Who has the session, or had the last one: an empty text when that was nobody. */
export const sessionOwner = () => personOf(storage.get('owner'))

/** The same for what the device holds now, maybe from another tab. */
export const storedOwner = async () => personOf(await storage.stored('owner'))

/** Where something waits on the device for its owner, whoever signs in or out meanwhile. Only persons are written with "/". */
export const ownKey = (name: string, person = sessionOwner()) => `${name}.${person}`
const isOwned = (key: string) => key.includes('/')
