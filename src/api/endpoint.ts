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

/**
 * What an answer looks like, written as one: `{"id":null,"name":"","price":0,"lines":[{"unit":0}],"?":{"remark":""}}`.
 * A text, a number and a list stand for what takes the place of `null`; `null` is a number that may be none, such as an id
 * or a code, and "0" one that is an empty text then. Members under "?" may be missing, "*" is a member of any other name, and `[]`
 * a list of records like the one that it belongs to.
 */
export type Shape = '' | 0 | null | '0' | Shape[] | { [name: string]: Shape }

const shapes: Partial<Record<string, Shape>> = {}

/**
 * An endpoint that takes a form. A flat list answers `Row[]`, with the total in the answer's `count`. Nobody writes
 * `shape`: `plugin.ts` reads it from the types.
 */
/* @__NO_SIDE_EFFECTS__ */
export function post<Fields = NoFields, Data = unknown>(path: string, shape?: Shape): Endpoint<Fields, Data> {
  shapes[path] = shape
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

/** The server's answer, with what its type promises in place of what is `null`, left out, or a number written as text. */
export function readJson(path: string, text: string): { code?: unknown; data?: unknown } | null {
  const answer = JSON.parse(text)
  if (answer?.code === 1) answer.data = fitted(answer.data ?? null, shapes[path] ?? {})
  return answer
}

/**
 * In place of `null`, and of `[]`, as many servers write a record without members: lists and statistics are empty, with sums
 * of 0. A record, which a text or an id of its own tells, has not come.
 */
function nothing(shape: Record<string, Shape>): unknown {
  const members = Object.entries(shape).filter(([name]) => name !== '?' && name !== '*')
  const isRecord = !('total' in shape) && members.some(([, member]) => typeof member === 'string' || member === null)
  return isRecord ? null : Object.fromEntries(members.map(([name, member]) => [name, fitted(null, member)]))
}

/** `around` is the shape of the record that has this value. */
function fitted(value: unknown, shape: Shape, around: Shape = {}): unknown {
  if (Array.isArray(shape)) {
    if (!Array.isArray(value)) return value ?? []
    const [item = around] = shape
    const items = value.map((one) => fitted(one, item))
    // Rows that are null are left out. Texts and numbers keep their places: a second list may belong to them.
    return typeof item === 'object' && item && Object.keys(item).length ? items.filter((one) => one !== null) : items
  }
  if (typeof shape === 'object' && shape) {
    const isNothing = Array.isArray(value) ? !value.length : (value ?? null) === null
    if (isNothing && Object.keys(shape).length) return nothing(shape)
    if (typeof value === 'object' && value && !Array.isArray(value)) fitMembers(value as Record<string, unknown>, shape)
    return value
  }
  if (shape === '') return typeof value === 'number' ? String(value) : value ?? ''
  if (typeof value === 'number') return value
  if ((value ?? '') === '') return shape === '0' ? '' : shape ?? value
  // A number keeps no more than some 16 digits: a longer id would be another's.
  return typeof value === 'string' && Math.abs(Number(value)) <= Number.MAX_SAFE_INTEGER ? Number(value) : value
}

function fitMembers(record: Record<string, unknown>, members: Record<string, Shape>) {
  for (const name in members) {
    if (name === '?') {
      const others = members[name] as Record<string, Shape>
      for (const other in others) {
        if ((record[other] ?? null) !== null) record[other] = fitted(record[other], others[other]!, members)
        if (record[other] === null) delete record[other]
      }
    } else if (name === '*') {
      for (const other in record) record[other] = fitted(record[other], members[name]!)
    } else {
      const value = fitted(record[name], members[name]!, members)
      // What is missing, such as an id, stays so.
      if (value !== record[name]) record[name] = value
    }
  }
}
