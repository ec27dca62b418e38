/** What a form field can carry. Structured values travel as JSON text, see `Json`. */
export type FieldValue = string | number | boolean | null | undefined

/** JSON text of a value: `json(lines)` makes one, and the field's type says what must be in it. */
export type Json<Value> = string & { readonly [content]?: Value }

/** One id, or several joined by ",". */
export type Ids = number | string

/** A code of a fixed set: the search bar reports it as text, a page that presets it has a number. */
export type Choice<Code extends number> = Code | `${Code}`

declare const fields: unique symbol
declare const data: unique symbol
declare const content: unique symbol

/** A path of the server, a plain text, that carries the types of what it takes and of what it answers. */
export type Endpoint<Fields, Data> = string & { readonly [fields]?: Fields; readonly [data]?: Data }

/**
 * What a callback returns as `Fields`: nothing that the endpoint doesn't take. With `const Sent extends Fields` beside
 * it, a code such as `state: 5` stays a code and does not widen to `number`.
 */
export type Exactly<Sent, Fields> = Sent & { [Name in Exclude<NameOf<Sent>, NameOf<Fields>>]: never }
type NameOf<Fields> = Fields extends unknown ? keyof Fields : never

/** Every body that the server sends. Only a success promises its `data`. */
export type Answer<Data> = Success<Data> | Refusal
export interface Success<Data> { code: 1; msg: string; data: Data; count: number }
/** `code` is any number but 1; 0 stands for all of them, so that `code === 1` tells the two apart. */
export interface Refusal { code: 0; msg: string; data?: null; count?: number }

/** The fields that every paged list takes: pages count from 1, and a limit of -1 asks for all rows. */
export interface Paging { page: number; limit: number }
/** Without a column the list comes in the server's own order. */
export interface Sorting<Column extends string = string> { column?: Column; order?: 'asc' | 'desc' }
/** First and last day with their times, "2026-03-01 00:00:00" to "2026-03-31 23:59:59": `wholeDays` makes them. */
export interface Period { start?: string; end?: string }
/** First and last day for endpoints that take them bare, "2026-03-01". */
export interface Days { start: string; end: string }

/** A list whose total and sums stand beside the rows. */
export type NestedList<Row, Sums = unknown> = { data: Row[]; total: number } & Sums
/** A list whose sums stand beside the rows, while the total is the answer's `count`. */
export type SummedList<Row, Sums = unknown> = { list: Row[] } & Sums

/** The company id: the server client adds it to every request that does not name one itself. */
export interface NoFields { cmp?: number | string }

/** By path, the names of the lists and texts in its answer; see `promises`. */
const promised: Partial<Record<string, string>> = {}

/**
 * An endpoint that takes a form. A flat list answers `Row[]`, with the total in the answer's `count`. Nobody writes
 * `promises`: `plugin.ts` reads them from the types.
 */
/* @__NO_SIDE_EFFECTS__ */
export function post<Fields = NoFields, Data = unknown>(path: string, promises?: string): Endpoint<Fields, Data> {
  promised[path] = promises
  return path as Endpoint<Fields, Data>
}

/** An endpoint that is asked with GET. */
export const get = post

/* @__NO_SIDE_EFFECTS__ */
export function json<Value>(value: Value): Json<Value> {
  return JSON.stringify(value) as Json<Value>
}

/** The counterpart of `json`. An empty text is no JSON: whoever may get one checks first. */
export function fromJson<Value>(text: Json<Value>): Value {
  return JSON.parse(text) as Value
}

/**
 * The server's answer, with `null` replaced by what its types promise: an empty list or text, 0, or nothing at all. It works
 * on the text, which costs a long list next to nothing; a quote within a value is escaped and never taken for a name.
 */
export function readJson(path: string, text: string): { code?: unknown; data?: unknown } | null {
  const [lists, texts, numbers, missing, own, nothing] = (promised[path] ?? '/////').split('/')
  const values = new Map([[lists, '[]'], [texts, '""'], [numbers, '0'], [missing, '']].flatMap(([names, value]) => names!.split(',').map((name) => [name, value])))
  const fillIn = (member: string, later?: string, first?: string) => {
    const value = values.get(later ?? first!)
    return value === '' ? '' : member.replace('null', value ?? 'null')
  }
  // Without a record, `data` is the answer's own, and not the list that many records call so.
  const hasRecord = text.indexOf('{') !== text.lastIndexOf('{')
  const answer = JSON.parse(hasRecord ? text.replace(/,\s*"(\w+)"\s*:\s*null|"(\w+)"\s*:\s*null\s*,?/g, fillIn) : text)
  if (answer?.code !== 1) return answer
  answer.data ??= JSON.parse(nothing || 'null')
  // Some servers leave an empty list out.
  if (own && answer.data && !Array.isArray(answer.data)) for (const name of own.split(',')) answer.data[name] ??= []
  return answer
}
