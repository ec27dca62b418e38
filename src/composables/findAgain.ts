import type { Answer, Endpoint } from '@/api/endpoint'
import { $api, $user } from '@/common'
import type { Unanswered } from '@/common/journal'
import { Refused, RequestFailed } from '@/common/request'
import { isSameTime } from '@/plain/dates'

/**
 * Returns the data of an answer. Throws if the server refused, but does not show it: the caller may be able to do without the
 * data.
 */
export function dataIn<Data>(answer: Answer<Data>): Data {
  if (answer.code === 1) return answer.data
  throw new Refused(answer.msg)
}

type Read = <Fields, Data>(endpoint: Endpoint<Fields, Data>, fields: NoInfer<Fields>) => Promise<Data>
export interface Known { id: number | string }

/** How to find a new record again if the answer to its form was lost. */
export interface NewRecord<Fields, Data, Row extends Known, Note = unknown> {
  /**
   * Lists the records that have the form's values in all fields that the server returns, and that the user made, if they name
   * their maker. The newest come first, and the list is complete. `note` is what the form noted when it was sent.
   */
  like: (sent: Fields, read: Read, note: Note) => Promise<readonly Row[]>
  /** What the user recognises a record by, such as its date, its amount and who entered it. */
  name: (row: Row) => string
  /**
   * Returns what the server would have answered to the form; by default that is the first row. If the form makes several records,
   * it returns undefined while some are missing.
   */
  made?: (rows: readonly Row[], sent: Fields, note: Note) => Data | undefined | Promise<Data | undefined>
  /** Only this form can have made such a record, such as one for a scanned code. The records from before need not be read. */
  isUnique?: boolean
}

/** Reads the records that are like the one in a form. */
const readLike = <Fields, Data, Row extends Known, Note>(
  { like }: NewRecord<Fields, Data, Row, Note>, fields: unknown, note: unknown, post: typeof $api.postForm,
) => like(fields as Fields, async (endpoint, asked) => dataIn(await post(endpoint, asked as never)), note as Note)

/**
 * Returns the ids of the records that are like a new one, read before it is sent. Saving does not wait for them or fail with
 * them.
 */
export async function idsLike<Fields, Data, Row extends Known, Note>(form: { fields: Fields; note?: unknown }, lost: NewRecord<Fields, Data, Row, Note>) {
  if (lost.isUnique) return []
  try {
    return (await readLike(lost, form.fields, form.note, $api.postSilently)).map(({ id }) => id)
  } catch (error) {
    if (!(error instanceof RequestFailed)) throw error
  }
}

/**
 * Looks for the record that a form without an answer has made. `record` is certainly that record, since it was not there before.
 * `alike` may be an older one: only the user can tell.
 */
export async function findMade<Fields, Data, Row extends Known, Note>(
  last: Unanswered, lost: NewRecord<Fields, Data, Row, Note>, post = $api.postForm,
) {
  const rows = await readLike(lost, last.fields, last.note, post)
  const own = lost.isUnique ? rows : rows.filter(({ id }) => last.before?.includes(id) === false)
  const pick = async (among: readonly Row[]) =>
    (lost.made ? lost.made(among, last.fields as Fields, last.note as Note) : among[0] as Data | undefined)
  const record = await pick(own)
  const names = (record === undefined ? rows : own).slice(0, 5).map(lost.name).join('\n')
  return { record, alike: record ?? await pick(rows), names, ids: rows.map(({ id }) => id) }
}

/**
 * Tells whether a record in a list has the values that were sent in these fields. Servers return numbers as texts, round them to
 * cents, write times more precisely, and return an empty value as 0, null or nothing.
 */
export const agrees = <Record, Sent>(record: Record, sent: Sent, ...names: (keyof Record & keyof Sent)[]) =>
  names.every((name) => isSameValue(plainText(record[name]), plainText(sent[name])))
const plainText = (value: unknown) => String(value ?? '').trim()
const isSameValue = (one: string, other: string) =>
  one === other || Math.abs(Number(one) - Number(other)) < 0.006 || (/^\d{4}-\d\d-\d\d/.test(one && other) && isSameTime(one, other))

/** Tells whether the user entered a record, by the name of its maker. A record without a maker counts as the user's own. */
export const isMine = (maker: string | null | undefined) => !maker || maker === $user.name

/** Finds one row for each of the records that a form makes. Returns undefined while some are missing. */
export function oneForEach<Wanted, Row>(wanted: readonly Wanted[], rows: readonly Row[], isOf: (row: Row, one: Wanted) => boolean): Row[] | undefined {
  const left = [...rows]
  const own = wanted.flatMap((one) => {
    const at = left.findIndex((row) => isOf(row, one))
    return at < 0 ? [] : left.splice(at, 1)
  })
  return own.length === wanted.length ? own : undefined
}
