/** What a form field can hold. Lists and records are sent as JSON text, see `Json`. */
export type FieldValue = string | number | boolean | null | undefined

/** The JSON text of a `Value`, as `json(value)` writes it. */
export type Json<Value> = string & { readonly [content]?: Value }

/** One id, or several joined by ",". */
export type Ids = number | string

/** One of a fixed set of codes. The search bar returns it as text, while a page that presets it has a number. */
export type Choice<Code extends number> = Code | `${Code}`

declare const fields: unique symbol
declare const data: unique symbol
declare const content: unique symbol

/** A path on the server. It is a plain text that also carries the types of the request's fields and of the answer's data. */
export type Endpoint<Fields, Data> = string & { readonly [fields]?: Fields; readonly [data]?: Data }

/**
 * The type for a callback that returns `Fields`. It rejects members that the endpoint doesn't take. Declare `Sent` as
 * `const Sent extends Fields`: a code such as `state: 5` then keeps its type and does not widen to `number`.
 */
export type Exactly<Sent, Fields> = Sent & { [Name in Exclude<NameOf<Sent>, NameOf<Fields>>]: never }
type NameOf<Fields> = Fields extends unknown ? keyof Fields : never

/** The body of every answer. Only a success always has `data`. */
export type Answer<Data> = Success<Data> | Refusal
export interface Success<Data> { code: 1; msg: string; data: Data; count: number }
/** `code` can be any number except 1. The type names only 0, so that `code === 1` tells TypeScript which of the two it is. */
export interface Refusal { code: 0; msg: string; data?: null; count?: number }

/** The fields that every paged list takes. Pages count from 1, and a limit of -1 asks for all rows. */
export interface Paging { page: number; limit: number }
/** Without a column the list comes in the server's own order. */
export interface Sorting<Column extends string = string> { column?: Column; order?: 'asc' | 'desc' }
/** First and last day with their times, "2026-03-01 00:00:00" to "2026-03-31 23:59:59". `wholeDays` returns them. */
export interface Period { start?: string; end?: string }
/** First and last day for endpoints that take them without times, "2026-03-01". */
export interface Days { start: string; end: string }

/** A list whose rows are in `data`, with the total and the sums beside them. */
export type NestedList<Row, Sums = unknown> = { data: Row[]; total: number } & Sums
/** A list whose rows are in `list`, with the sums beside them. The total is the answer's `count`. */
export type SummedList<Row, Sums = unknown> = { list: Row[] } & Sums

/** For endpoints without fields of their own. The server client adds the company id, `cmp`, to every request that lacks it. */
export interface NoFields { cmp?: number | string }

/**
 * What the data of an answer looks like, such as `{"id":null,"name":"","price":0,"lines":[{"unit":0}],"?":{"remark":""}}`.
 * - `""`, `0` and a list: a text, a number and a list. If the server sends `null` or nothing, they become `""`, 0 and `[]`.
 * - `null`: a number that may be missing, such as an id or a code. It stays missing.
 * - `"0"`: a number that becomes `""` if it is missing.
 * - `[]`: a list of records like the one that has this member.
 * - `"?"` holds the members that may be missing. `"*"` is the shape of members of any name.
 */
export type Shape = '' | 0 | null | '0' | Shape[] | { [name: string]: Shape }

const shapes: Partial<Record<string, Shape>> = {}

/**
 * Declares an endpoint that takes a form. For a flat list, `Data` is `Row[]`, and the total is the answer's `count`. Leave
 * out `shape`: `plugin.ts` adds it from the types when the app is built.
 */
/* @__NO_SIDE_EFFECTS__ */
export function post<Fields = NoFields, Data = unknown>(path: string, shape?: Shape): Endpoint<Fields, Data> {
  shapes[path] = shape
  return path as Endpoint<Fields, Data>
}

/** Declares an endpoint that takes GET requests: call it with `$api.getForm`. */
export const get = post

/* @__NO_SIDE_EFFECTS__ */
export function json<Value>(value: Value): Json<Value> {
  return JSON.stringify(value) as Json<Value>
}

/** Reads what `json` wrote. It throws on an empty text, so check first if the field may be empty. */
export function fromJson<Value>(text: Json<Value>): Value {
  return JSON.parse(text) as Value
}

/** Parses the server's answer and fits its data to the type: it replaces what is `null` or missing, and numbers sent as text. */
export function readJson(path: string, text: string): { code?: unknown; data?: unknown } | null {
  const answer = JSON.parse(text)
  if (answer?.code === 1) answer.data = fitted(answer.data ?? null, shapes[path] ?? {})
  return answer
}

/**
 * Returns what an object becomes if the server sends `null`, or `[]`, as many servers write an empty object. Lists and
 * statistics become empty, with sums of 0. A record, which has a text or an id among its members, becomes `null`.
 */
function nothing(shape: Record<string, Shape>): unknown {
  const members = Object.entries(shape).filter(([name]) => name !== '?' && name !== '*')
  const isRecord = !('total' in shape) && members.some(([, member]) => typeof member === 'string' || member === null)
  return isRecord ? null : Object.fromEntries(members.map(([name, member]) => [name, fitted(null, member)]))
}

/** Fits a value to its shape. `around` is the shape of the record that has this value. */
function fitted(value: unknown, shape: Shape, around: Shape = {}): unknown {
  if (Array.isArray(shape)) {
    if (!Array.isArray(value)) return value ?? []
    const [item = around] = shape
    const items = value.map((one) => fitted(one, item))
    // Drops rows that are null. Texts and numbers keep their positions, because the entries of a second list may belong to them.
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
  // A longer number stays text: it would lose digits, and an id would then name another record.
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
      // A member that stays missing, such as an id, is not added.
      if (value !== record[name]) record[name] = value
    }
  }
}
