import { $Show, t } from '@/common'
import { journal, notedText, subjectOf, type Sending, type Unanswered } from '@/common/journal'
import { Refused, RequestFailed } from '@/common/request'
import { chooseOption, hideToast } from '@/shell/overlay'
import { findMade, idsLike, type Known, type NewRecord } from './findAgain'

/**
 * What to do if the last request got no answer, since the server may have carried it out:
 * - `again`: sends the form once more. For requests that do no harm the second time, such as the edits of a record.
 * - `like`: the request makes a record, which is looked for first.
 * - `arrived`: the request changes something that the server can be asked about first, such as whether a contract is signed.
 * - `ask`: no record shows whether the request arrived. The user decides, and sees the text that this returns, such as the
 *   scanned code.
 * - `reread`: sends nothing. Reads the present data again, and the user decides. Resolves with whether the data was read. For
 *   requests that take something away, such as shipping an order.
 */
export type LostAnswer<Fields, Data, Row extends Known, Note = unknown> =
  | 'again'
  | { ask: (sent: Fields) => string }
  | { reread: () => Promise<boolean> }
  | { arrived: (sent: Fields, note: Note) => Promise<boolean> }
  | NewRecord<Fields, Data, Row, Note>

export type Outcome<Data> =
  | { state: 'saved'; record: Data }
  /** An earlier request had arrived, so nothing was sent this time. `isOutdated`: the form has changed since that request. */
  | { state: 'found'; record: Data; last: Unanswered; names: string; isOutdated: boolean }
  /** `isOpen`: an earlier request got no answer. The server may have carried it out, and refuse for that reason. */
  | { state: 'refused'; reason: string; isOpen: boolean }
  /** Nothing was sent: the user first looks at the data that was read again. */
  | { state: 'reread' }

/** Returns a form as text, without its times: they differ at every try. */
const textOf = (fields: unknown) => notedText(fields).replace(/\d{4}-\d\d-\d\d \d\d:\d\d(:\d\d)?/g, '')

/**
 * Sends a form. If the last request about the same subject got no answer, it first finds out what became of that request, which
 * may have been sent from another page or before a restart. Rejects with `RequestFailed` if there is no answer, or if the user
 * has to look at the records first.
 */
export async function deliver<Fields, Data, Row extends Known, Note>(
  form: Sending<Fields, Data> & { note?: Note }, lost: LostAnswer<Fields, Data, Row, Note>, subject = subjectOf(form.endpoint),
): Promise<Outcome<Data>> {
  const last = journal.unanswered(subject)
  const isOutdated = !!last && textOf(last.fields) !== textOf(form.fields)
  let isOpen = false
  let before: Promise<Known['id'][] | undefined> | undefined
  if (last) {
    if (typeof lost === 'object' && 'reread' in lost) {
      if (!await lost.reread()) throw new RequestFailed()
      journal.about(subject).forEach(journal.strike)
      return { state: 'reread' }
    }
    const found = lost === 'again' ? 'unknown' : await findOut(last, lost, isOutdated)
    journal.strike(last)
    if (found === 'unknown') isOpen = true
    else if ('record' in found) return { state: 'found', last, isOutdated, ...found }
    else if (!isOutdated) before = Promise.resolve(found.others)
  }
  if (typeof lost === 'object' && 'like' in lost) before ??= idsLike(form, lost)
  const answer = await journal.send(form, subject, before)
  return answer.code === 1 ? { state: 'saved', record: answer.data } : { state: 'refused', reason: answer.msg, isOpen }
}

/**
 * Finds out what became of a request without an answer. Returns the record that it made, or the ids of `others` that are like it
 * if it made none. Returns `unknown` if no record shows what happened and the user wants to send the form again.
 */
async function findOut<Fields, Data, Row extends Known, Note>(
  last: Unanswered, lost: Exclude<LostAnswer<Fields, Data, Row, Note>, 'again' | { reread: unknown }>, isOutdated: boolean,
): Promise<{ record: Data; names: string } | { others: Known['id'][] } | 'unknown'> {
  const [sent, note] = [last.fields as Fields, last.note as Note]
  try {
    if ('ask' in lost) throw new Refused()
    if ('arrived' in lost) return await lost.arrived(sent, note) ? { record: undefined as Data, names: '' } : { others: [] }
    const { record, alike, names, ids: others } = await findMade(last, lost)
    if (alike === undefined) return { others }
    if (record !== undefined) return { record, names }
    if (isOutdated) {
      // The form holds a different record, which stays in it.
      journal.strike(last)
      void $Show.tell(`${t('app.alikeThere')}\n\n${names}`)
      throw new RequestFailed()
    }
    const choice = await chooseOption([t('app.thatIsIt'), t('app.sendAgain')], t('system.cancel'), `${t('app.alikeThere')}\n\n${names}`)
    if (choice === undefined) throw new RequestFailed()
    return choice === 0 ? { record: alike, names } : { others }
  } catch (error) {
    if (!(error instanceof Refused)) throw error
    // The user has no right to read such records, or there are none to read.
    hideToast()
    const name = 'ask' in lost ? lost.ask(sent) : undefined
    if (!await $Show.ask(t('app.sendOnceMore', { reason: error.message }).trim(), name)) throw new RequestFailed()
    return 'unknown'
  }
}

/**
 * Sends a form that is a step on the way to something else, such as the customer of a new order. Resolves with its record. If the
 * server refuses, it shows why and rejects.
 */
export async function make<Fields, Data, Row extends Known, Note>(
  form: Sending<Fields, Data> & { note?: Note }, lost: LostAnswer<Fields, Data, Row, Note>, subject?: string,
): Promise<Data> {
  const outcome = await deliver(form, lost, subject)
  if ('record' in outcome) return outcome.record
  const reason = outcome.state === 'refused' ? outcome.reason : ''
  $Show.error(reason)
  throw new Refused(reason)
}
