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

/**
 * The request failed, and the user has been told why. `message` is empty if the user cancelled or need not know. Catch it only
 * to clean up.
 */
export class RequestFailed extends Error {}
/** The server refused the request. */
export class Refused extends RequestFailed {}
/** The session of the request has ended. The sign-in page tells the user. */
export class SessionEnded extends RequestFailed {}

interface Call {
  method: 'GET' | 'POST'
  fields?: object
  headers?: Record<string, string>
  quiet?: boolean
  /** Does not show a failure either. */
  silent?: boolean
  /** Called when the server has answered, even if the session has ended meanwhile and the answer is dropped. */
  answered?: () => void
}
export interface BatchEntry<Fields = never, Data = never> {
  str: Endpoint<Fields, Data>
  data?: NoInfer<Fields>
  func?: (answer: Answer<Data>) => void
}

const timeouts: Record<string, number> = {
  '/emp/home/getMonthData': 600_000,
  // Every start waits for this request, and the sign-in form shows only after it.
  '/mobile/login/getLoginUser': 15_000,
}
/** Matches paths that only read data, by their names. The user may leave a page that waits for one of them. */
const onlyReads = /\/(get|newGet|list|search|sum)\w*$|\/(?!add|edit|delete|set)\w*(Detail|Data|Info)$/
/** Matches paths that return a single record, by their names. */
const readsRecord = /\/(?!add|edit|delete|get|list)\w*Detail$/
const signIn = '/pages/index/index'
const formContent = 'application/x-www-form-urlencoded'

/** `at`: when the answer to a save was last lost. Data that was read before may be outdated. */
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

/** For each request under way, a function that stops waiting for it. */
const waiting = new Set<() => void>()

function whileSignedIn<Result>(work: Promise<Result>): Promise<Result> {
  return new Promise((resolve, reject) => {
    const end = () => reject(new SessionEnded())
    waiting.add(end)
    void work.then(resolve, reject).finally(() => waiting.delete(end))
  })
}

/**
 * Rejects all requests that are under way. They belong to the previous session: their answers must not cause further requests in
 * the next user's name, or end the next session.
 */
export function dropRequests() {
  for (const end of waiting) end()
  waiting.clear()
}

let visitor: { token: string; ended: () => void } | undefined

/**
 * Sends this token with every request until it is replaced by an empty text. It is never stored: see `useVisitor`. `ended` is
 * called when the server no longer accepts it.
 */
export function visitWith(token: string, ended = () => {}) {
  visitor = token ? { token, ended } : undefined
}
/** Whether a visitor's token is in use. It opens the visitor's page and the pages that this one leads to, and no others. */
export const isVisiting = () => !!visitor

function endSession(): never {
  dropRequests()
  if (visitor) {
    // A visitor has no account to sign in with: the page asks for a new proof, and the old token is no longer sent.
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
  // The page was opened by a link and needs no session. It starts again without the old session that was on the device.
  if (hadToken && !$user.id && !isFromLink()) return void pages.relaunch(page.path, page.query)
  // Opens above the other pages, which keep what the user has typed.
  void pages.push(signIn)
}

/**
 * Reads the ERP's answer, whatever its HTTP status. Any other text counts as no answer: the error page of a gateway or a web
 * server does not tell whether the ERP has carried out the request.
 */
function readAnswer<Data>(path: string, text: string): Answer<Data> {
  let answer: { code?: unknown; data?: unknown } | null = null
  try {
    answer = readJson(path, text)
  } catch { /* not JSON */ }
  const code = answer?.code ?? (path === uploadPolicy && answer ? 1 : undefined)
  if (typeof code !== 'number') throw new TransportError()
  if (code >= 300 && code <= 399) endSession()
  // Some servers refuse to return a deleted record, others return null. Both become refusals here.
  if (code === 1 && answer!.data === null && readsRecord.test(path)) return { code: 0, msg: t('info.error-tips047') }
  return answer as Answer<Data>
}

/** Shows an error to the user and returns it as a `RequestFailed`. Without `mask`, the user can go on at once. */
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

/** Turns fields into form text. Leaves out `undefined`, and sends `null` as an empty text. */
function formText(fields: object): string {
  const entries = Object.entries(fields).filter(([, value]) => value !== undefined)
  return new URLSearchParams(entries.map(([name, value]) => [name, value === null ? '' : String(value)])).toString()
}

type WithCompany<Fields> = NoInfer<Fields> & { cmp?: number | string }

/** Sends a form and shows the loading mask. */
function postForm<Fields, Data>(path: Endpoint<Fields, Data>, data?: WithCompany<Fields>, answered?: Call['answered']) {
  return request<Data>(path, { method: 'POST', fields: data, answered })
}

/** Sends a form without a mask, for data that loads in the background. */
function postUnshown<Fields, Data>(path: Endpoint<Fields, Data>, data?: WithCompany<Fields>) {
  return request<Data>(path, { method: 'POST', fields: data, quiet: true })
}

/** Sends a form without showing a mask or a failure, for data that the user has not asked for and can do without. */
function postSilently<Fields, Data>(path: Endpoint<Fields, Data>, data?: WithCompany<Fields>) {
  return request<Data>(path, { method: 'POST', fields: data, quiet: true, silent: true })
}

/** Sends a form with the caller's own token: that of a link or of a remembered account. */
function postShareForm<Fields, Data>(path: Endpoint<Fields, Data>, data: WithCompany<Fields>, headers: Record<string, string>) {
  return request<Data>(path, { method: 'POST', fields: data, headers })
}

function getForm<Fields, Data>(path: Endpoint<Fields, Data>, data?: WithCompany<Fields>) {
  return request<Data>(path, { method: 'GET', fields: data })
}

/** Sends all requests at the same time. When all answers are there, hands them over in the order of the list. */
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
 * Sends several forms to one path at the same time, and resolves when all requests have ended. A lost answer is `undefined`: the
 * user has been told, and the form may or may not have arrived.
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

/** Makes an entry for `mutiPostForm`, whose answer has the type that its path says. */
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

/** Downloads a document from the server. The user may leave the page meanwhile. */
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

/** Uploads a picture for a record, such as a signature, with the record's fields. Without `file`, the user chooses one. */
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

/** The only path whose answer has no code, unless it is a refusal. */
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

/** Returns the address of the picture storage: always https, unless it is on this app's own server, as in the demo. */
const storageAddress = ({ host, bucket, endpoint }: UploadPolicy) =>
  (host.startsWith(`${location.origin}/`) ? host : `https://${bucket}.${endpoint}`)

const nameLetters = 'ABCDEFGHJKMNPQRSTWXYZabcdefhijkmnprstwxyz'
/** Returns 32 random letters. Skips bytes above the last full round, so that each letter is equally likely. */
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

/** All requests to the ERP server go through this client. */
export const $api = {
  BASEURL: settings.server,
  postForm, postUnshown, postSilently, postShareForm, getForm, mutiPostForm, postAll,
  downloadFile, uploadImage, updateImageByCom, updateImageOf, updateImageByOss, updateImgNow,
}
