import { $Show, t } from '@/common'
import { journal, notedText, subjectOf, type Sending, type Unanswered } from '@/common/journal'
import { Refused, RequestFailed } from '@/common/request'
import { chooseOption, hideToast } from '@/shell/overlay'
import { findMade, idsLike, type Known, type NewRecord } from './findAgain'

/**
 * What a lost answer means, since the server may have done what was sent:
 * - `again`: it is sent once more. For whatever can be done twice without harm, such as the edits of a record.
 * - `like`: it has made a record, which is looked for first.
 * - `arrived`: it changed something that can be asked for first, such as whether a contract is signed.
 * - `ask`: no record tells. The user decides, and sees what this gives, such as the scanned code.
 * - `reread`: nothing is sent. What is left is read again, and the user decides. Settles with whether that came. For
 *   whatever takes from something, such as shipping an order.
 */
export type LostAnswer<Fields, Data, Row extends Known, Note = unknown> =
  | 'again'
  | { ask: (sent: Fields) => string }
  | { reread: () => Promise<boolean> }
  | { arrived: (sent: Fields, note: Note) => Promise<boolean> }
  | NewRecord<Fields, Data, Row, Note>

export type Outcome<Data> =
  | { state: 'saved'; record: Data }
  /** An earlier request had arrived, and nothing was sent now. `isOutdated`: the form was changed since. */
  | { state: 'found'; record: Data; last: Unanswered; names: string; isOutdated: boolean }
  /** `isOpen`: perhaps because an earlier request has arrived, which could not be found out. */
  | { state: 'refused'; reason: string; isOpen: boolean }
  /** Nothing was sent: the user looks at what is left. */
  | { state: 'reread' }

/** A form as text, without the moment that another try carries. */
const textOf = (fields: unknown) => notedText(fields).replace(/\d{4}-\d\d-\d\d \d\d:\d\d(:\d\d)?/g, '')

/**
 * Sends a form. If the last request about the same subject has no answer, it finds out first what became of that one, which may
 * have been sent from another page or before a restart. Rejects with `RequestFailed` when there is no answer, and when the user
 * wants to look first.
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
 * What came of a request without an answer: its record, or `others` that are like it, while its own is not there. `unknown`: nothing
 * tells, and the user wants to send the form again.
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
      // The form holds another record by now, which stays there.
      journal.strike(last)
      void $Show.tell(`${t('app.alikeThere')}\n\n${names}`)
      throw new RequestFailed()
    }
    const choice = await chooseOption([t('app.thatIsIt'), t('app.sendAgain')], t('system.cancel'), `${t('app.alikeThere')}\n\n${names}`)
    if (choice === undefined) throw new RequestFailed()
    return choice === 0 ? { record: alike, names } : { others }
  } catch (error) {
    if (!(error instanceof Refused)) throw error
    // The user may not read such records, or there are none.
    hideToast()
    const name = 'ask' in lost ? lost.ask(sent) : undefined
    if (!await $Show.ask(t('app.sendOnceMore', { reason: error.message }).trim(), name)) throw new RequestFailed()
    return 'unknown'
  }
}

/** For a step on the way to something else, such as its customer: settles with its record. A refusal is shown and rejects. */
export async function make<Fields, Data, Row extends Known, Note>(
  form: Sending<Fields, Data> & { note?: Note }, lost: LostAnswer<Fields, Data, Row, Note>, subject?: string,
): Promise<Data> {
  const outcome = await deliver(form, lost, subject)
  if ('record' in outcome) return outcome.record
  const reason = outcome.state === 'refused' ? outcome.reason : ''
  $Show.error(reason)
  throw new Refused(reason)
}
