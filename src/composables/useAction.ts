import { ref } from 'vue'
import type { Endpoint, Exactly } from '@/api/endpoint'
import { $Show, t } from '@/common'
import { subjectOf } from '@/common/journal'
import { RequestFailed } from '@/common/request'
import type { TextKey } from '@/locale'
import { usePage } from '@/shell/pages'
import { deliver, showRefusal } from './deliver'
import type { NewRecord } from './findAgain'
import { forgetBooked, useScanDesk } from './useScanDesk'

interface Options<Subject, Fields, Data, Sent, Row> {
  /** The question to the user before the request, and the name of the record in question. */
  ask?: TextKey
  name?: (subject: Subject) => string
  endpoint: Endpoint<Fields, Data> | ((subject: Subject) => Endpoint<Fields, Data>)
  fields: (subject: Subject) => Exactly<Sent, Fields>
  /**
   * After a lost answer, asks the server whether the request was carried out. `then` gets no data in that case. Use it for requests
   * that do harm the second time. Use it also to delete rows that only this page has, such as what was booked on this visit: if the
   * server refused to delete a row twice, it would stay there.
   */
  arrived?: (subject: Subject) => Promise<boolean>
  /** For requests that make a record: how to find it again after a lost answer. */
  makes?: NewRecord<Fields, Data, Row, Subject>
  /** What the new record belongs to, if the user may make records of the same kind for something else in between. */
  about?: (subject: Subject) => unknown
  toast?: TextKey
  /** Milliseconds before what follows, so that the user can read the toast. */
  delay?: number
  /**
   * Reads the changed data again. Also called if a request is refused after one without an answer, which may have gone through.
   */
  reread?: () => unknown
  /** Called after a success instead of `reread`. After a lost answer `subject` is the one that was sent with that request. */
  then?: (subject: Subject, data: Data) => void
}

/**
 * Runs an action such as delete, scrap, approve or cancel: question, request, toast, follow-up. Only one runs at a time. If the
 * server refuses, its message is shown.
 */
export function useAction<Subject = void, Fields = unknown, Data = unknown, const Sent extends Fields = Fields, Row = unknown>(
  options: Options<Subject, Fields, Data, Sent, Row>,
) {
  const page = usePage()
  const desk = useScanDesk()
  const isBusy = ref(false)

  async function run(subject: Subject) {
    if (isBusy.value) return
    isBusy.value = true
    try {
      const { ask, name, endpoint, arrived, makes, toast, delay = 0, reread, then = reread } = options
      if (ask && !await $Show.ask(t(ask), name?.(subject))) return
      const fields = options.fields(subject) as Fields
      const path = typeof endpoint === 'function' ? endpoint(subject) : endpoint
      forgetBooked(desk)
      const outcome = await deliver(
        { endpoint: path, fields, note: makes && subject },
        makes ?? (arrived ? { arrived: () => arrived(subject) } : 'again'),
        subjectOf(path, makes ? options.about?.(subject) : JSON.stringify(fields)),
      )
      if ('refused' in outcome) {
        if (outcome.isOpen) page.after(0, () => reread?.())
        return showRefusal(outcome)
      }
      const { record, earlier } = outcome
      if (earlier) await $Show.tell(t('app.otherForm'))
      else if (toast) $Show.success(t(toast))
      // If the user has opened another page, this waits for the return.
      page.after(delay, () => then?.(earlier ? earlier.note as Subject : subject, record))
    } catch (error) {
      if (!(error instanceof RequestFailed)) throw error
    } finally {
      isBusy.value = false
    }
  }
  return Object.assign(run, { isBusy })
}
