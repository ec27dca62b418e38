import type { Answer, Endpoint } from '@/api/endpoint'
import { $api, $user, t } from '@/common'
import type { Unanswered } from '@/common/journal'
import { Refused, RequestFailed } from '@/common/request'
import { isSameTime, momentText, searchTime } from '@/plain/dates'
import { chooseOption } from '@/shell/overlay'
import { recordsIn, type RowOf } from './usePagedList'

/**
 * Returns the data of an answer. Throws if the server refused, but does not show it: the caller may be able to do without the
 * data.
 */
export function dataIn<Data>(answer: Answer<Data>): Data {
  if (answer.code === 1) return answer.data
  throw new Refused(answer.msg)
}

type Read = <Fields, Data>(endpoint: Endpoint<Fields, Data>, fields: NoInfer<Fields>) => Promise<Data>

/**
 * How to find a new record again if the answer to its form was lost. The user decides whether it is that record. A colleague may have
 * corrected it since, so look for what stays: its number, or else who entered it and what for.
 */
export interface NewRecord<Fields, Data, Row, Note = unknown> {
  /** Lists the records that may have come from the form. `note` is what the form noted when it was sent. */
  like: (sent: Fields, read: Read, note: Note) => Promise<readonly Row[]>
  /** What tells the record from others, as the user typed it: name, amount, remark. */
  name: (row: Row, sent: Fields, note: Note) => string
  /** When the server noted the record, if it tells. Records from before the request are left out. */
  entered?: (row: Row) => string | undefined
  /** How many records the form makes, if it may be several. The user is asked even if some are missing. */
  count?: (sent: Fields) => number
  /** Returns what the server would have answered to the form, by default the first row. If it returns nothing, no record was found. */
  made?: (rows: readonly Row[], sent: Fields, note: Note) => Data | undefined | Promise<Data | undefined>
}

/** Puts the newest first, since the server counts its ids up. */
const byAge = (one: unknown, other: unknown) => idOf(other) - idOf(one)
const idOf = (row: unknown) => Number((row as { id?: unknown }).id) || 0

/** Looks for the record that a request without an answer may have made. `names` describes what the user has to recognise. */
export async function findAgain<Fields, Data, Row, Note>(
  { fields: sent, note, at }: Unanswered<Fields, Note>, { like, name, entered, count, made }: NewRecord<Fields, Data, Row, Note>, post = $api.postForm,
) {
  const since = searchTime(at)
  const isSince = (time?: string) => !time || time >= since.slice(0, time.length)
  const listed = await like(sent, async (endpoint, fields) => dataIn(await post(endpoint, fields as never)), note)
  const wanted = count?.(sent)
  const rows = listed.filter((row) => isSince(entered?.(row))).sort(byAge).slice(0, wanted)
  const record = made ? await made(rows, sent, note) : rows[0] as Data | undefined
  if (record === undefined) return
  const each = rows.map((row) => `${name(row, sent, note)} ${entered?.(row)?.slice(5, 16) ?? ''}`.replace(/\s+/g, ' ').trim())
  // Equal ones, such as thirty codes for the same goods, share a line that says how many they are.
  const names = [...new Set(each)].slice(0, 5).map((one) => {
    const count = each.filter((other) => other === one).length
    return count > 1 ? `${one} (${count})` : one
  })
  if (wanted && rows.length < wanted) names.push('', t('app.someMissing', { sent: wanted, found: rows.length }))
  return { record, names: names.join('\n') }
}

/** Asks the user whether the record of a request without an answer is among these. Rejects with `RequestFailed` if the user cancels. */
export async function isRecognised({ at }: Unanswered, names: string): Promise<boolean> {
  const choice = await chooseOption([t('app.isSaved'), t('app.isNotSaved')], t('system.cancel'), `${t('app.alikeThere', { time: momentText(at) })}\n\n${names}`)
  if (choice === undefined) throw new RequestFailed()
  return choice === 0
}

/** Tells whether a record in a list has the values that were sent in these fields. */
export const agrees = <Record, Sent>(record: Record, sent: Sent, ...names: (keyof Record & keyof Sent)[]) =>
  names.every((name) => isAsSent(record[name], sent[name]))

/** For `like`: returns the rows of a list that have the values that were sent in these fields. */
export const alike = async <Data, Sent>(list: Promise<Data>, sent: Sent, ...names: (keyof RowOf<Data> & keyof Sent)[]): Promise<RowOf<Data>[]> =>
  recordsIn(await list).filter((row) => agrees(row, sent, ...names))

const lettersIn = (text: string) => text.replace(/&#?\w+;|[^\p{L}\p{N}]/gu, '')
/**
 * Tells whether a value in a list is the one that was sent. Servers return numbers as texts, round them to cents, write times more
 * precisely, return an empty value as 0, null or nothing, and change the signs and line breaks of texts.
 */
export function isAsSent(listed: unknown, sent: unknown): boolean {
  const [one, other] = [String(listed ?? '').trim(), String(sent ?? '').trim()]
  const difference = Math.abs(Number(one) - Number(other))
  if (!isNaN(difference)) return difference < 0.006
  return lettersIn(one) === lettersIn(other) || (/^\d{4}-\d\d-\d\d/.test(one && other) && isSameTime(one, other))
}

/** Tells whether the user entered a record, by the name of its maker. A record without a maker counts as the user's own. */
export const isMine = (maker: string | null | undefined) => !maker || maker === $user.name
