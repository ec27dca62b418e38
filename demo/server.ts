import type { IncomingMessage, ServerResponse } from 'node:http'
import type { Endpoint, Json } from '../src/api/endpoint'
import type { Account } from './accounts'

type AnyKey<Fields> = Fields extends unknown ? keyof Fields : never
type AnyValue<Fields, Name> = Fields extends unknown ? Name extends keyof Fields ? Fields[Name] : never : never
/** JSON text still tells what is in it; everything else is just text. */
type Text<Value> = [Structured<Value>] extends [never] ? string : Json<Structured<Value>>
type Structured<Value> = Value extends '' | number ? never : Value extends Json<infer Content> ? unknown extends Content ? never : Content : never
/** Fields as they come out of a form: text, or not there. */
export type Received<Fields> = { [Name in AnyKey<Fields>]?: Text<AnyValue<Fields, Name>> } & { cmp?: string }
export interface Caller {
  /** Undefined for the few paths that need no session. */
  account: Account
  token: string
}
type Handler<Fields, Data> = (fields: Received<Fields>, caller: Caller) => Data | Envelope<Data>
interface Envelope<Data> { envelope: { code: number; msg: string; data?: Data; count?: number } }

const handlers = new Map<string, { handle: Handler<unknown, unknown>; open: boolean }>()

/** Says what the company answers on a path; the path carries the types. */
export function answer<Fields, Data>(path: Endpoint<Fields, Data>, handle: Handler<Fields, NoInfer<Data>>, { open = false } = {}) {
  handlers.set(path, { handle: handle as Handler<unknown, unknown>, open })
}

export const refuse = (msg: string, code = 0): Envelope<never> => ({ envelope: { code, msg } })

/** One page of a flat list, with the total beside it. */
export const page = <Row>(rows: Row[], fields: { page?: string; limit?: string }): Envelope<Row[]> =>
  ({ envelope: { code: 1, msg: '', data: cut(rows, fields), count: rows.length } })

/** One page of a list whose total and sums stand beside the rows. */
export const nested = <Row, Sums extends object>(rows: Row[], fields: { page?: string; limit?: string }, sums: Sums = {} as Sums) =>
  ({ data: cut(rows, fields), total: rows.length, ...sums })

/** One page of a list whose sums stand beside the rows, while the total is the answer's `count`. */
export const summed = <Row, Sums extends object>(rows: Row[], fields: { page?: string; limit?: string }, sums: Sums) =>
  counted({ list: cut(rows, fields), ...sums }, rows.length)

export const counted = <Data>(data: Data, count: number): Envelope<Data> => ({ envelope: { code: 1, msg: '', data, count } })

export function cut<Row>(rows: Row[], { page = '1', limit = '20' }: { page?: string; limit?: string }): Row[] {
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

const sessions = new Map<string, Account>()
export function openSession(account: Account): string {
  const token = `${account.username}-${crypto.randomUUID()}`
  sessions.set(token, account)
  return token
}

/** Lets every n-th request be refused or lost, to see what the app makes of it. Set by "/shoes/demo/trouble". */
const trouble = { every: 0, kind: 'refuse' as 'refuse' | 'drop', delay: 0, asked: 0 }

export async function serve(request: IncomingMessage, response: ServerResponse) {
  const url = new URL(request.url ?? '/', 'http://demo')
  const path = url.pathname
  const body = await read(request)
  const fields = Object.fromEntries([...url.searchParams, ...new URLSearchParams(body)]) as Record<string, string>

  if (path === '/demo/trouble') {
    Object.assign(trouble, { every: Number(fields.every) || 0, kind: fields.kind ?? 'refuse', delay: Number(fields.delay) || 0, asked: 0 })
    return send(response, { code: 1, msg: '' })
  }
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
  const result = known.handle(fields, { account: account!, token })
  const isEnvelope = !!result && typeof result === 'object' && 'envelope' in result
  send(response, isEnvelope ? (result as Envelope<unknown>).envelope : { code: 1, msg: '', data: result ?? null })
}

function send(response: ServerResponse, envelope: object) {
  response.setHeader('Content-Type', 'application/json; charset=utf-8')
  response.end(JSON.stringify(envelope))
}

async function read(request: IncomingMessage): Promise<string> {
  const chunks: Buffer[] = []
  for await (const chunk of request) chunks.push(chunk as Buffer)
  // Uploads are taken as they are: what counts is that they arrived.
  return request.headers['content-type']?.startsWith('multipart/') ? '' : Buffer.concat(chunks).toString()
}
