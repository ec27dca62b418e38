import { readJson, type Answer, type Endpoint, type FieldValue } from '@/api/endpoint'
import { t } from '@/locale/translate'
import { fetchFile, http, TransportError, type HttpRequest } from '@/shell/http'
import { showMask } from '@/shell/overlay'
import { pages, topPage } from '@/shell/pages'
import { pickPicture } from '@/shell/pictures'
import { storage } from '@/shell/storage'
import { isFromLink } from './accounts'
import { settings } from './settings'
import { $Show } from './show'
import { $user } from './user'

/** Nothing comes of it, for the reason that the message gives, and the user was told: without one, he gave up himself. Whoever waited only clears up. */
export class RequestFailed extends Error {}
/** The server answered, and said no. */
export class Refused extends RequestFailed {}
/** The session that the request belonged to is over, which the sign-in page says by itself. */
export class SessionEnded extends RequestFailed {}

interface Call {
  method: 'GET' | 'POST'
  fields?: object
  headers?: Record<string, string>
  quiet?: boolean
  /** Not even its failure is shown. */
  silent?: boolean
  /** Called when the server itself has answered, also after the session has ended, when nothing else follows from it. */
  answered?: () => void
}
export interface BatchEntry<Fields = never, Data = never> {
  str: Endpoint<Fields, Data>
  data?: NoInfer<Fields>
  func?: (answer: Answer<Data>) => void
}

const timeouts: Record<string, number> = {
  '/emp/home/getMonthData': 600_000,
  // Every start waits for this one, and the sign-in form for its end.
  '/mobile/login/getLoginUser': 15_000,
}
/** By their names: the user may leave the page that waits for one of them. */
const onlyReads = /\/(get|newGet|list|search|sum)\w*$|\/(?!add|edit|delete|set)\w*(Detail|Data|Info)$/
/** By their names: each answers a single record. */
const readsRecord = /\/(?!add|edit|delete|get|list)\w*Detail$/
const signIn = '/pages/index/index'
const formContent = 'application/x-www-form-urlencoded'

/** `at`: when the answer to a save was lost. What was read before may be outdated. */
export const lastLoss = { at: 0 }

async function request<Data>(path: string, call: Call): Promise<Answer<Data>> {
  const asker = topPage.value
  const unmask = call.quiet ? undefined : showMask(t('info.request'), onlyReads.test(path))
  const fields = formText({ ...call.fields, cmp: (call.fields as { cmp?: FieldValue })?.cmp || storage.get('cmp2') })
  const sent: HttpRequest = {
    method: call.method,
    headers: {
      'Content-Type': call.method === 'GET' ? 'application/json' : formContent,
      ...call.headers, 'X-Token': call.headers?.['X-Token'] || (visitor?.token ?? storage.get('token2')), agent: 'APP2.0',
    },
    timeout: timeouts[path] ?? 40_000,
  }
  const address = settings.server + path
  try {
    const reply = call.method === 'GET' ? http(`${address}?${fields}`, sent) : http(address, { ...sent, body: fields })
    void reply.then(({ text }) => { if (codeIn(text) !== undefined) call.answered?.() }, () => {})
    const { text } = await whileSignedIn(reply)
    return readAnswer<Data>(path, text)
  } catch (error) {
    if (error instanceof TransportError && !onlyReads.test(path)) lastLoss.at = Date.now()
    throw call.silent ? new RequestFailed() : told(error, !call.quiet && topPage.value === asker)
  } finally {
    unmask?.()
  }
}

/** Ends the waiting for each request that is on its way. */
const waiting = new Set<() => void>()

function whileSignedIn<Result>(work: Promise<Result>): Promise<Result> {
  return new Promise((resolve, reject) => {
    const end = () => reject(new SessionEnded())
    waiting.add(end)
    void work.then(resolve, reject).finally(() => waiting.delete(end))
  })
}

/**
 * Whoever still waits for an answer belongs to the session before: nothing may follow from it in the next one, be it a
 * second request in somebody else's name or the end of that session.
 */
export function dropRequests() {
  for (const end of waiting) end()
  waiting.clear()
}

let visitor: { token: string; ended: () => void } | undefined

/**
 * Sends this token with every request until it is replaced by an empty text. It is never stored: see `useVisitor`. `ended` is
 * called when the server no longer knows it.
 */
export function visitWith(token: string, ended = () => {}) {
  visitor = token ? { token, ended } : undefined
}
/** The proof also opens the pages that its page leads to, and no others. */
export const isVisiting = () => !!visitor

function endSession(): never {
  dropRequests()
  if (visitor) {
    // There is no account to sign in with: the page asks for another proof, and the old one is sent no more.
    visitor.token = ''
    visitor.ended()
  } else {
    endOwnSession()
  }
  throw new SessionEnded()
}

function endOwnSession() {
  const page = topPage.value
  const hadToken = !!storage.get('token2')
  storage.remove('token2')
  storage.remove('cmp2')
  if (page?.path === signIn) return
  if (!page) return void pages.relaunch(signIn)
  // The page was opened by a link and needs no session. It starts again without the old one that lay on the device.
  if (hadToken && !$user.id && !isFromLink()) return void pages.relaunch(page.path, page.query)
  // Over the pages, which keep what was typed for the user who comes back.
  void pages.push(signIn)
}

/**
 * Only the ERP's own answer tells what became of a request, whatever its HTTP status. The error page of a gateway in
 * between, or of the server's own software, leaves that as open as no answer.
 */
function readAnswer<Data>(path: string, text: string): Answer<Data> {
  let answer: { code?: unknown; data?: unknown } | null = null
  try {
    answer = readJson(path, text)
  } catch { /* not JSON */ }
  const code = answer?.code ?? (path === uploadPolicy && answer ? 1 : undefined)
  if (typeof code !== 'number') throw new TransportError()
  if (code >= 300 && code <= 399) endSession()
  // Some servers refuse a record that is gone, others send nothing in its place. Here both are refusals.
  if (code === 1 && answer!.data === null && readsRecord.test(path)) return { code: 0, msg: t('info.error-tips047') }
  return answer as Answer<Data>
}

/** What waiting ends with when there is no answer, once the user knows. What loads in the background stops nobody. */
function told(error: unknown, mask = true): RequestFailed {
  if (error instanceof RequestFailed) return error
  const reason = error instanceof TransportError ? t('info.error-tips102') : String(error)
  $Show.error(reason, mask)
  return new RequestFailed(reason)
}

function codeIn(text: string): number | undefined {
  try {
    const { code } = JSON.parse(text) as { code?: unknown }
    return typeof code === 'number' ? code : undefined
  } catch {
    return undefined
  }
}

/** The only place where values become form text: what is not there is left out, and null is an empty text. */
function formText(fields: object): string {
  const entries = Object.entries(fields).filter(([, value]) => value !== undefined)
  return new URLSearchParams(entries.map(([name, value]) => [name, value === null ? '' : String(value)])).toString()
}

type WithCompany<Fields> = NoInfer<Fields> & { cmp?: number | string }

/** With the loading mask. */
function postForm<Fields, Data>(path: Endpoint<Fields, Data>, data?: WithCompany<Fields>, answered?: Call['answered']) {
  return request<Data>(path, { method: 'POST', fields: data, answered })
}

/** For what loads in the background. */
function postUnshown<Fields, Data>(path: Endpoint<Fields, Data>, data?: WithCompany<Fields>) {
  return request<Data>(path, { method: 'POST', fields: data, quiet: true })
}

/** For what the user has not asked for and can do without. */
function postSilently<Fields, Data>(path: Endpoint<Fields, Data>, data?: WithCompany<Fields>) {
  return request<Data>(path, { method: 'POST', fields: data, quiet: true, silent: true })
}

/** With a token of the caller's: from a link, or of a remembered account. */
function postShareForm<Fields, Data>(path: Endpoint<Fields, Data>, data: WithCompany<Fields>, headers: Record<string, string>) {
  return request<Data>(path, { method: 'POST', fields: data, headers })
}

function getForm<Fields, Data>(path: Endpoint<Fields, Data>, data?: WithCompany<Fields>) {
  return request<Data>(path, { method: 'GET', fields: data })
}

/** Asks everything at once and applies the answers in the order of the list, when all have come. */
async function mutiPostForm(list: BatchEntry[], done?: () => void, quiet = false) {
  const unmask = quiet ? undefined : showMask(t('info.request'), list.every(({ str }) => onlyReads.test(str)))
  try {
    const answers = await Promise.all(list.map(({ str, data }) => postUnshown(str, data)))
    list.forEach(({ func }, index) => func?.(answers[index]!))
  } finally {
    unmask?.()
  }
  done?.()
}

/**
 * Sends several forms to one path at once, and settles when nothing is on its way any more. A lost one is `undefined`: the
 * user was told, and nobody knows what became of it.
 */
async function postAll<Fields, Data>(path: Endpoint<Fields, Data>, forms: WithCompany<Fields>[]): Promise<(Answer<Data> | undefined)[]> {
  const unmask = showMask(t('info.request'))
  try {
    return await Promise.all(forms.map((form) => postUnshown(path, form).catch((error: unknown) => {
      if (error instanceof SessionEnded) throw error
      return undefined
    })))
  } finally {
    unmask()
  }
}

/** One entry of `mutiPostForm`, its answer typed by its path. */
export function entry<Fields, Data>(
  str: Endpoint<Fields, Data>, data?: WithCompany<Fields>, func?: (answer: Answer<Data>) => void,
): BatchEntry {
  return { str, data, func } as unknown as BatchEntry
}

async function uploadImage<Data>(
  path: string, file: Blob, headers: Record<string, string>, callback: (answer: Answer<Data>) => void, fields: object = {},
) {
  const unmask = showMask(t('info.upload'))
  const body = new FormData()
  body.append('file', file)
  for (const [name, value] of Object.entries(fields)) body.append(name, String(value))
  try {
    const { text } = await whileSignedIn(http(settings.server + path, { method: 'POST', headers, body, timeout: 240_000 }))
    callback(readAnswer<Data>(path, text))
  } catch (error) {
    told(error)
  } finally {
    unmask()
  }
}

/** A document of the server's, by its path; its page may be left meanwhile. */
async function downloadFile(path: string): Promise<Blob> {
  const asker = topPage.value
  const unmask = showMask(t('info.download'), true)
  try {
    return await whileSignedIn(fetchFile(settings.server + path, { timeout: 240_000 }))
  } catch (error) {
    throw told(error, topPage.value === asker)
  } finally {
    unmask()
  }
}

const takeUploaded = <Data>(callback: (data: Data) => void) => (answer: Answer<Data>) => {
  if (answer.code === 1) callback(answer.data)
  else $Show.error(answer.msg)
}
const uploadHeaders = () => ({ agent: 'APP2.0', 'X-Token': storage.get('token2') })

async function updateImageByCom<Data>(path: Endpoint<unknown, Data>, callback: (data: Data) => void) {
  const file = await pickPicture()
  if (file) await uploadImage<Data>(path, file, uploadHeaders(), takeUploaded(callback))
}

/** A picture for a record, such as its signature: that record's fields go with it. Without a file the user picks one. */
async function updateImageOf<Fields, Data>(
  path: Endpoint<Fields, Data>, fields: NoInfer<Fields>, callback: (data: Data) => void, file?: Blob,
) {
  const picked = file ?? await pickPicture()
  if (picked) await uploadImage<Data>(path, picked, uploadHeaders(), takeUploaded(callback), { ...fields, cmp: storage.get('cmp2') })
}

async function updateImageByOss(callback: (address: string) => void) {
  const file = await pickPicture()
  if (file) await updateImgNow(file, callback)
}

/** The one answer that comes without a code, unless it is a refusal. */
const uploadPolicy = '/oss/getPolicy'
interface UploadPolicy {
  bucket: string; endpoint: string; dir: string; signature: string; accessid: string; policy: string; host: string
}

async function updateImgNow(file: Blob, callback: (address: string) => void) {
  const answer = await request(uploadPolicy, { method: 'GET' })
  if (answer.code === 0) return $Show.error(answer.msg)
  const policy = answer as unknown as UploadPolicy
  const key = `${policy.dir}${randomName()}${Date.now() % 1000}.png`
  const body = new FormData()
  const fields = { signature: policy.signature, ossAccessKeyId: policy.accessid, policy: policy.policy, key }
  for (const [name, value] of Object.entries(fields)) body.append(name, value)
  body.append('file', file)
  const unmask = showMask(t('info.upload'))
  try {
    const { status } = await whileSignedIn(http(storageAddress(policy), { method: 'POST', body }))
    if (status === 204) callback(`${policy.host}/${key}`)
    else $Show.error(t('info.error-tips102'))
  } catch (error) {
    told(error)
  } finally {
    unmask()
  }
}

/** Pictures leave the company over https only; a storage on this app's own server, as in the demo, is no other place. */
const storageAddress = ({ host, bucket, endpoint }: UploadPolicy) =>
  (host.startsWith(`${location.origin}/`) ? host : `https://${bucket}.${endpoint}`)

const nameLetters = 'ABCDEFGHJKMNPQRSTWXYZabcdefhijkmnprstwxyz'
/** 32 letters, each as likely as the others: bytes above the last full round are drawn again. */
function randomName(): string {
  const fullRounds = 256 - (256 % nameLetters.length)
  let name = ''
  while (name.length < 32) {
    for (const byte of crypto.getRandomValues(new Uint8Array(32))) {
      if (byte < fullRounds && name.length < 32) name += nameLetters[byte % nameLetters.length]
    }
  }
  return name
}

/** The one road to the ERP server. */
export const $api = {
  BASEURL: settings.server,
  postForm, postUnshown, postSilently, postShareForm, getForm, mutiPostForm, postAll,
  downloadFile, uploadImage, updateImageByCom, updateImageOf, updateImageByOss, updateImgNow,
}
