import { getCustomerProduct, getLoginUser, getTableCols, getWxMiniMsgSet } from '@/api/system'
import type { SignInAnswer } from '@/api/records/system'
import { storage } from '@/shell/storage'
import { rememberAccount } from './accounts'
import { $move, type SavedLayout } from './move'
import { $api, dropRequests } from './request'
import { $ScanEquip } from './scan'
import { picture } from './settings'
import { $user } from './user'

interface SessionOptions {
  /** The web build keeps the font size that it has. */
  keepFontSize?: boolean
  /** Puts the account on the list of those that may return without a password. */
  remember?: boolean
}

/**
 * Makes the user of a sign-in answer the signed-in one: who it is, what the company has set, how the menu is arranged.
 * The token stands in device storage before this begins, so that a session that breaks off is resumed at the next start.
 */
export async function buildSession(answer: SignInAnswer, options: SessionOptions = {}) {
  dropRequests()
  $user.beginSession()
  readPreferences(options.keepFontSize)
  takeIdentity(answer)

  const company = await $api.postForm(getCustomerProduct)
  if (company.code === 1) $user.setSystem(company.data)

  $move.initCols($user.userType === 0 ? await savedMenu() : undefined)

  const messages = await $api.postForm(getWxMiniMsgSet, { type: $user.userType })
  if (messages.code === 1) {
    $user.bindMiniUser = Number(messages.data.bindMiniUser?.bmId) || 0
    $user.templateList = (messages.data.templateList ?? [])
      .filter(({ open }) => Number(open) === 1).map(({ templateId }) => String(templateId))
  }
  // Last: until then nobody is signed in, and no page opens with half of a session.
  $user.id = Number(answer.id)
  if (options.remember) rememberAccount()
}

/** Asks the server whose the stored token is and builds that session; answers the refusal when there is one. */
export async function resumeSession(options?: SessionOptions): Promise<{ ok: boolean; msg?: string }> {
  const answer = await $api.postForm(getLoginUser, { platform: 2 })
  if (answer.code !== 1) return { ok: false, msg: answer.msg }
  await buildSession(answer.data, options)
  return { ok: true }
}

async function savedMenu(): Promise<SavedLayout | undefined> {
  const answer = await $api.postForm(getTableCols, { tableName: 'com_table_h5' })
  return answer.data?.cols?.[0] as SavedLayout | undefined
}

/** How this device is set, which counts before anybody signs in. What was never set keeps its value. */
export function readPreferences(keepFontSize = false) {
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
  if (!keepFontSize) stored('globalFs', (value) => { $user.globalFs = value || 28 })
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
    storage.set('cmp2', answer.cmp)
  } else if (answer.type === 3) {
    Object.assign($user, {
      name: answer.name, number: answer.number, userType: 3, company: answer.cpname, showSend: '', limits: ['materialOrder'],
    })
    storage.set('cmp2', answer.cmp)
  } else {
    const company = answer.company[0]
    Object.assign($user, {
      name: answer.name, number: answer.number, userType: 0, company: company?.name ?? '',
      headPic: answer.img || $user.headPic, rank: answer.rank, usePos: answer.usePos, versionName: edition(answer.versionName),
      limits: [...answer.permissions ?? []], roleIds: (answer.roleIds ?? []).map((id) => parseInt(String(id))),
      roleNames: (answer.roleNames ?? []).join(','),
    })
    storage.set('cmp2', company?.id ?? '')
  }
  // Other tabs hear of every write, and need not when the same session is only built again.
  const owner = `${answer.type}/${answer.id}/${storage.get('cmp2')} ${storage.get('token2')}`
  if (storage.get('owner') !== owner) storage.set('owner', owner)
}

/** Whether the session that the device holds now is the same person's, in the same company. */
export async function isSameOwner(): Promise<boolean> {
  const [own, stored] = [storage.get('owner'), await storage.stored('owner')].map((owner) => owner.split(' ')[0])
  return own === stored
}
