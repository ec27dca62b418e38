import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Endpoint, Json } from '../src/api/endpoint'
import type { Account } from './accounts'
import { fileAt, keep, share, uploadPolicy } from './files'
import { wholly } from './table'

type AnyKey<Fields> = Fields extends unknown ? keyof Fields : never
type AnyValue<Fields, Name> = Fields extends unknown ? Name extends keyof Fields ? Fields[Name] : never : never
/** JSON text still tells what is in it; everything else is just text. */
type Text<Value> = [Structured<Value>] extends [never] ? string : Json<Structured<Value>>
type Structured<Value> = Value extends '' | number ? never
  : Value extends Json<infer Content> ? unknown extends Content ? never : Content : never
/** Fields as they come out of a form: text, or not there. */
export type Received<Fields> = { [Name in AnyKey<Fields>]?: Text<AnyValue<Fields, Name>> } & { cmp?: string }

export interface Caller {
  /** Missing on the few paths that need no session, when there is none. */
  account: Account
  token: string
  /** Path of the file that came along, or empty. */
  file: string
}
type Handler<Fields, Data> = (fields: Received<Fields>, caller: Caller) => Data | Envelope<Data>
interface Envelope<Data> { envelope: { code: number; msg: string; data?: Data; count?: number } }

const handlers = new Map<string, { handle: Handler<unknown, unknown>; open: boolean }>()

/** Says what the company answers on a path; the path carries the types. */
export function answer<Fields, Data>(path: Endpoint<Fields, Data>, handle: Handler<Fields, NoInfer<Data>>, { open = false } = {}) {
  if (handlers.has(path)) throw new Error(`The demo company answers ${path} twice`)
  handlers.set(path, { handle: handle as Handler<unknown, unknown>, open })
}

/** Ends an answer with a refusal, however deep in a posting it is found out, and takes back what it had changed. */
export function refuse(msg: string): never {
  throw new Refusal(msg)
}
class Refusal extends Error {}

interface Cut { page?: string; limit?: string }

/** One page of a flat list, with the total beside it. */
export const page = <Row>(rows: Row[], fields: Cut): Envelope<Row[]> => counted(cut(rows, fields), rows.length)

/** One page of a list whose total and sums stand beside the rows. */
export const nested = <Row, Sums extends object>(rows: Row[], fields: Cut, sums: Sums = {} as Sums) =>
  ({ data: cut(rows, fields), total: rows.length, ...sums })

/** One page of a list whose sums stand beside the rows, while the total is the answer's `count`. */
export const summed = <Row, Sums extends object>(rows: Row[], fields: Cut, sums: Sums) =>
  counted({ list: cut(rows, fields), ...sums }, rows.length)

export const counted = <Data>(data: Data, count: number): Envelope<Data> => ({ envelope: { code: 1, msg: '', data, count } })

export function cut<Row>(rows: Row[], { page = '1', limit = '20' }: Cut): Row[] {
  const size = Number(limit)
  return size < 0 ? rows : rows.slice((Number(page) - 1) * size, Number(page) * size)
}

export function parsed<Value>(text: Json<Value> | undefined, otherwise: NoInfer<Value>): Value {
  try {
    return text ? JSON.parse(text) as Value : otherwise
  } catch {
    return otherwise
  }
}

/** An edit of the demo company loads it anew; whoever is signed in stays so. */
const server = globalThis as { demoSessions?: Map<string, Account> }
const sessions = (server.demoSessions ??= new Map<string, Account>())

export function openSession(account: Account): string {
  const token = `${account.username}-${crypto.randomUUID()}`
  sessions.set(token, account)
  return token
}
export const closeSession = (token: string) => void sessions.delete(token)

type Draw = (fields: Partial<Record<string, string>>) => string
const documents = new Map<string, { draw: Draw; type: string }>()
/** A page that the server makes for printing, or a picture. */
export const document = (path: string, draw: Draw, type = 'text/html; charset=utf-8') => void documents.set(path, { draw, type })

/** Lets every n-th request be refused or lost, to see what the app makes of it. Set by "/shoes/demo/trouble". */
const trouble = { every: 0, kind: 'refuse' as 'refuse' | 'drop', delay: 0, asked: 0 }

export async function serve(request: IncomingMessage, response: ServerResponse) {
  const url = new URL(request.url ?? '/', 'http://demo')
  const path = url.pathname
  const { file, ...body } = await read(request)
  const fields: Partial<Record<string, string>> = { ...Object.fromEntries(url.searchParams), ...body }

  if (path === '/demo/trouble') {
    Object.assign(trouble, { every: Number(fields.every) || 0, kind: fields.kind ?? 'refuse', delay: Number(fields.delay) || 0, asked: 0 })
    return send(response, { code: 1, msg: '' })
  }
  const stored = fileAt(path)
  if (stored) return sendText(response, stored.content, stored.type)
  if (path === '/oss/getPolicy') return send(response, uploadPolicy(request.headers.host))
  if (path === '/upload' && file) {
    share(file, fields.key ?? '')
    response.writeHead(204, { 'Access-Control-Allow-Origin': '*' })
    return void response.end()
  }
  const drawn = documents.get(path)
  if (drawn) return sendText(response, drawn.draw(fields), drawn.type)

  if (trouble.delay) await new Promise((resolve) => setTimeout(resolve, trouble.delay))
  trouble.asked += 1
  const inTrouble = trouble.every > 0 && trouble.asked % trouble.every === 0
  if (inTrouble && trouble.kind === 'drop') return void request.socket.destroy()
  if (inTrouble) return send(response, { code: 0, msg: '服务器繁忙，请稍后再试' })

  const known = handlers.get(path)
  if (!known) {
    console.warn(`The demo company has no answer for ${path}`)
    return send(response, { code: 0, msg: `演示公司暂无此功能 ${path}` })
  }
  const token = String(request.headers['x-token'] ?? '')
  const account = sessions.get(token)
  if (!account && !known.open) return send(response, { code: 301, msg: '登录已失效，请重新登录' })
  send(response, run(known.handle, fields, { account: account!, token, file: file ?? '' }))
}

function run(handle: Handler<unknown, unknown>, fields: object, caller: Caller) {
  try {
    const result = wholly(() => handle(fields, caller))
    const isEnvelope = !!result && typeof result === 'object' && 'envelope' in result
    return isEnvelope ? (result as Envelope<unknown>).envelope : { code: 1, msg: '', data: result ?? null }
  } catch (error) {
    if (error instanceof Refusal) return { code: 0, msg: error.message }
    console.error(error)
    return { code: 500, msg: '服务器内部错误' }
  }
}

const send = (response: ServerResponse, envelope: object) =>
  sendText(response, JSON.stringify(envelope), 'application/json; charset=utf-8')

function sendText(response: ServerResponse, content: string | Buffer, type: string) {
  response.setHeader('Content-Type', type)
  response.end(content)
}

/** The form's fields, with the path under which an uploaded file is kept as `file`. */
async function read(request: IncomingMessage): Promise<Partial<Record<string, string>>> {
  const chunks: Buffer[] = []
  for await (const chunk of request) chunks.push(chunk as Buffer)
  const body = Buffer.concat(chunks)
  const type = request.headers['content-type'] ?? ''
  if (!type.startsWith('multipart/')) return Object.fromEntries(new URLSearchParams(body.toString()))
  const form = await new Response(body, { headers: { 'Content-Type': type } }).formData()
  const fields = await Promise.all([...form].map(async ([name, value]) => [name, typeof value === 'string' ? value : await keep(value)]))
  return Object.fromEntries(fields) as Partial<Record<string, string>>
}
