import { $Show, t } from '@/common'
import { journal, notedText, subjectOf, type Sending, type Unanswered } from '@/common/journal'
import { Refused, RequestFailed } from '@/common/request'
import { hideToast } from '@/shell/overlay'
import { findAgain, isRecognised, type NewRecord } from './findAgain'

/**
 * What to do if the last request got no answer, since the server may have carried it out. The app itself never calls such a
 * request done: only the server or the user can tell.
 * - `again`: sends the form once more. For requests that do no harm the second time, such as edits, deletions, and codes that the
 *   server takes only once.
 * - `like`: the request makes a record. The user sees the records that may be it, and decides.
 * - `arrived`: asks the server whether it has happened, such as whether a contract is signed.
 */
export type LostAnswer<Fields, Data, Row, Note> =
  | 'again'
  | NewRecord<Fields, Data, Row, Note>
  | { arrived: (sent: Fields) => Promise<boolean> }

/** `isOpen`: an earlier request got no answer, and may be the reason for the refusal. `refused` says so, too. */
export interface Refusal { refused: string; isOpen: boolean }
/**
 * `isFound`: the answer was lost, and the user has recognised the record. `earlier`: the record comes from this earlier request. The
 * form now holds a different one, which was not sent.
 */
export type Outcome<Data> = { record: Data; isFound?: boolean; earlier?: Unanswered } | Refusal

/**
 * Sends a form. If the last request about the same subject got no answer, it first finds out what became of that request, which
 * may have been sent from another page or before a restart. Rejects with `RequestFailed` if there is no answer, or if the user
 * cancels. `renumber` makes the form anew if that request has not arrived: a colleague may have got the same number since. `first` is
 * called right before the form is sent.
 */
export async function deliver<Fields, Data, Row, Note>(
  form: Sending<Fields, Data, Note>, lost: LostAnswer<Fields, Data, Row, Note>, subject = subjectOf(form.endpoint),
  renumber = () => Promise.resolve(form), first?: (fields: Fields) => unknown,
): Promise<Outcome<Data>> {
  let sending = form
  let isOpen = false
  const last = journal.unanswered(subject) as Unanswered<Fields, Note> | undefined
  if (last) {
    const found = lost === 'again' ? undefined : await findOut(last, lost)
    // If nobody knows, it is only forgotten when this form leaves: `first` may still fail.
    if (found) journal.strike(last)
    if (typeof found === 'object') return isSameForm(last, form.fields) ? { ...found, isFound: true } : { ...found, earlier: last }
    if (found === 'missing') sending = await renumber()
    isOpen = !found
  }
  if (first) await first(sending.fields)
  if (last) journal.strike(last)
  const answer = await journal.send(sending, subject)
  if (answer.code === 1) return { record: answer.data }
  return { refused: isOpen ? t('app.perhapsDone', { reason: answer.msg }).trim() : answer.msg, isOpen }
}

/**
 * Finds out what became of a request without an answer. Returns what it has made, `missing` if it has not arrived, or undefined if nobody
 * knows.
 */
async function findOut<Fields, Data, Row, Note>(
  last: Unanswered<Fields, Note>, lost: Exclude<LostAnswer<Fields, Data, Row, Note>, 'again'>,
): Promise<{ record: Data } | 'missing' | undefined> {
  try {
    if ('arrived' in lost) return await lost.arrived(last.fields) ? { record: undefined as Data } : 'missing'
    const found = await findAgain(last, lost)
    return found && (await isRecognised(last, found.names) ? { record: found.record } : 'missing')
  } catch (error) {
    if (!(error instanceof Refused)) throw error
    // The user has no right to read such records, or there are none to read.
    hideToast()
    if (!await $Show.ask(t('app.sendOnceMore', { reason: error.message }).trim())) throw new RequestFailed()
  }
}

/** Tells whether a form still holds what was sent before. Only the time of sending differs at every try. */
function isSameForm(last: Unanswered, fields: unknown): boolean {
  const isTimeOfSending = (time: string) => [last.at, Date.now()].some((at) => Math.abs(Date.parse(time.replace(' ', 'T')) - at) < 60_000)
  const [before, now] = [last.fields, fields].map((one) =>
    notedText(one).replace(/\d{4}-\d\d-\d\d \d\d:\d\d:\d\d/g, (time) => (isTimeOfSending(time) ? '' : time)))
  return before === now
}

/** Shows why a request was refused. */
export const showRefusal = ({ refused, isOpen }: Refusal) => (isOpen ? void $Show.tell(refused) : $Show.error(refused))

/**
 * Sends a form that is a step on the way to something else, such as the customer of a new order. Resolves with its record. If the
 * server refuses, it shows why and rejects.
 */
export async function make<Fields, Data, Row, Note>(
  form: Sending<Fields, Data, Note>, lost: LostAnswer<Fields, Data, Row, Note>, subject?: string,
): Promise<Data> {
  const outcome = await deliver(form, lost, subject)
  // If the record came from an earlier form, this one is still to be sent.
  if ('record' in outcome) return outcome.earlier ? make(form, lost, subject) : outcome.record
  showRefusal(outcome)
  throw new Refused(outcome.refused)
}
