import type { Answer, Endpoint } from '@/api/endpoint'
import { $api, $user } from '@/common'
import type { Unanswered } from '@/common/journal'
import { Refused, RequestFailed } from '@/common/request'
import { isSameTime } from '@/plain/dates'

/** What an answer holds. A refusal rejects, and is not shown yet: the caller may be able to do without it. */
export function dataIn<Data>(answer: Answer<Data>): Data {
  if (answer.code === 1) return answer.data
  throw new Refused(answer.msg)
}

type Read = <Fields, Data>(endpoint: Endpoint<Fields, Data>, fields: NoInfer<Fields>) => Promise<Data>
export interface Known { id: number | string }

/** How a new record is found again when the answer to its form was lost. */
export interface NewRecord<Fields, Data, Row extends Known, Note = unknown> {
  /**
   * The records that agree with the form in all that the server gives back of it, and whose maker, if they name one, is the user.
   * The newest come first, from a list that is not cut short. `note` is what the form noted when it was sent.
   */
  like: (sent: Fields, read: Read, note: Note) => Promise<readonly Row[]>
  /** What the user knows a record by, such as its date, its amount and who entered it. */
  name: (row: Row) => string
  /** The server's answer to the form, unless that is the first row. Nothing while some are missing, for a form that makes several records. */
  made?: (rows: readonly Row[], sent: Fields, note: Note) => Data | undefined | Promise<Data | undefined>
  /** Only this form can have made such a record, as of a scanned code: there is no need to look what was there before. */
  isUnique?: boolean
}

/** Reads the records that are like a form's. */
const readLike = <Fields, Data, Row extends Known, Note>(
  { like }: NewRecord<Fields, Data, Row, Note>, fields: unknown, note: unknown, post: typeof $api.postForm,
) => like(fields as Fields, async (endpoint, asked) => dataIn(await post(endpoint, asked as never)), note as Note)

/** The records that are like a new one before it is sent. Saving neither waits for them nor fails with them. */
export async function idsLike<Fields, Data, Row extends Known, Note>(form: { fields: Fields; note?: unknown }, lost: NewRecord<Fields, Data, Row, Note>) {
  if (lost.isUnique) return []
  try {
    return (await readLike(lost, form.fields, form.note, $api.postSilently)).map(({ id }) => id)
  } catch (error) {
    if (!(error instanceof RequestFailed)) throw error
  }
}

/**
 * Looks for what a form without an answer has made. `record` is certainly that: it was not there before. `alike` may also be an
 * older one, so that only the user can tell.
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
 * Whether a listed record says what was sent under these names. Servers write numbers as texts, round them to cents, write times more
 * precisely, and what is none as 0, null or nothing.
 */
export const agrees = <Record, Sent>(record: Record, sent: Sent, ...names: (keyof Record & keyof Sent)[]) =>
  names.every((name) => isSameValue(plainText(record[name]), plainText(sent[name])))
const plainText = (value: unknown) => String(value ?? '').trim()
const isSameValue = (one: string, other: string) =>
  one === other || Math.abs(Number(one) - Number(other)) < 0.006 || (/^\d{4}-\d\d-\d\d/.test(one && other) && isSameTime(one, other))

/** Where a record names who entered it, that is the user. */
export const isMine = (maker: string | null | undefined) => !maker || maker === $user.name

/** Of a form that makes several records: its own, once there is one for each. */
export function oneForEach<Wanted, Row>(wanted: readonly Wanted[], rows: readonly Row[], isOf: (row: Row, one: Wanted) => boolean): Row[] | undefined {
  const left = [...rows]
  const own = wanted.flatMap((one) => {
    const at = left.findIndex((row) => isOf(row, one))
    return at < 0 ? [] : left.splice(at, 1)
  })
  return own.length === wanted.length ? own : undefined
}
