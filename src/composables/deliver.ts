import { $Show, t } from '@/common'
import { journal, subjectOf, type Sending } from '@/common/journal'
import { Refused, RequestFailed } from '@/common/request'
import { hideToast } from '@/shell/overlay'
import { createLookup, type Arrival, type Found, type Known, type Likeness } from './findAgain'

/**
 * What a lost answer means, since the server may have done all the same what was sent:
 * - `again`: it is sent once more. For whatever can be done twice without harm, such as the edits of a record.
 * - `arrived`, `like`: what it has made is looked for first.
 * - `ask`: no record tells. The user decides, and sees what it gives, such as the scanned code.
 * - `reread`: nothing is sent. What is left is read again, and the user decides. Settles with whether that came. For
 *   whatever takes from something, such as shipping an order.
 */
export type LostAnswer<Fields, Data, Row, Note = unknown> =
  'again' | { ask: (sent: Fields) => string } | { reread: () => Promise<boolean> } | Arrival<Fields, Data, Note> | Likeness<Fields, Data, Row, Note>

/** What came of a form. */
export type Outcome<Fields, Data, Note = unknown> =
  | { state: 'saved' } & Found<Fields, Data, Note>
  /** An earlier request had arrived, and nothing was sent now. */
  | { state: 'found' } & Found<Fields, Data, Note>
  /** `isOpen`: perhaps because an earlier request has arrived, which could not be found out. */
  | { state: 'refused'; reason: string; isOpen: boolean }
  /** Nothing was sent: the user looks at what is left. */
  | { state: 'reread' }

const refusal = (error: unknown): Refused => {
  if (error instanceof Refused) return error
  throw error
}

/**
 * Sends the forms of one page or panel. If the last request about the same subject has no answer, it finds out first what became
 * of that one, which may have been sent from another page or before a restart.
 */
export function createDelivery<Row extends Known = Known>() {
  const lookup = createLookup<Row>()

  /** Rejects with `RequestFailed` when there is no answer, and when the user wants to look first. */
  async function deliver<Fields, Data, Note>(
    form: Sending<Fields, Data> & { note?: Note }, lost: LostAnswer<Fields, Data, Row, Note>, subject = subjectOf(form.endpoint),
  ): Promise<Outcome<Fields, Data, Note>> {
    const last = journal.unanswered(subject)
    let isOpen = !!last && lost === 'again'
    if (last && lost !== 'again') {
      if ('reread' in lost) {
        if (!await lost.reread()) throw new RequestFailed()
        journal.strike(subject)
        return { state: 'reread' }
      }
      const found = 'ask' in lost ? new Refused() : await lookup.find(last, form, lost).catch(refusal)
      if (found instanceof Refused) {
        // No record tells, or none that the user may see.
        hideToast()
        const name = 'ask' in lost ? lost.ask(last.fields as Fields) : undefined
        if (!await $Show.ask(t('app.sendOnceMore', { reason: found.message }).trim(), name)) throw new RequestFailed()
        journal.strike(subject)
        isOpen = true
      } else if (found) {
        journal.strike(subject)
        lookup.settle(last)
        return { state: 'found', ...found }
      }
    }
    void lookup.note(form, typeof lost === 'object' && 'like' in lost ? lost : undefined)
    const answer = await journal.send(form, subject)
    if (answer.code === 1 || !last) lookup.settle(form)
    if (answer.code === 1) return { state: 'saved', sent: form.fields, note: form.note as Note, record: answer.data }
    if (isOpen) journal.strike(subject)
    return { state: 'refused', reason: answer.msg, isOpen }
  }

  /** For a step on the way to something else, such as its customer: settles with its record. A refusal is shown and rejects. */
  async function make<Fields, Data, Note>(
    form: Sending<Fields, Data> & { note?: Note }, lost: LostAnswer<Fields, Data, Row, Note>, subject?: string,
  ): Promise<Data> {
    const outcome = await deliver(form, lost, subject)
    if ('record' in outcome) return outcome.record
    const reason = outcome.state === 'refused' ? outcome.reason : ''
    $Show.error(reason)
    throw new Refused(reason)
  }
  return { deliver, make, forget: lookup.forget }
}
