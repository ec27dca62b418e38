import { ref } from 'vue'
import type { Endpoint, Exactly, Paging } from '@/api/endpoint'
import { $api, $Show, t } from '@/common'
import { subjectOf } from '@/common/journal'
import { RequestFailed } from '@/common/request'
import type { TextKey } from '@/locale'
import { sameId } from '@/plain/records'
import { usePage } from '@/shell/pages'
import { deliver } from './deliver'
import type { Known, NewRecord } from './findAgain'
import { recordsIn } from './usePagedList'
import { needed, tellOpen } from './useSave'
import { forgetBooked, useScanDesk } from './useScanDesk'

interface Options<Subject, Fields, Data, Sent, Row extends Known> {
  /** The question before it, and the record that it names. */
  ask?: TextKey
  name?: (subject: Subject) => string
  endpoint: Endpoint<Fields, Data> | ((subject: Subject) => Endpoint<Fields, Data>)
  fields: (subject: Subject) => Exactly<Sent, Fields>
  /**
   * For what is refused or harmful the second time: whether it was done all the same, asked before it is repeated after a
   * lost answer. `then` gets no data in that case.
   */
  arrived?: (subject: Subject) => Promise<boolean>
  /** For what makes a record: how it is found again after a lost answer. */
  makes?: NewRecord<Fields, Data, Row, Subject>
  /** What it is about, if a record of the same kind may be made for something else meanwhile. */
  about?: (subject: Subject) => unknown
  toast?: TextKey
  /** Milliseconds until what follows, so that the toast can be read. */
  delay?: number
  /** Reads again what it has changed; also when a try is refused after one without an answer, which may have gone through. */
  reread?: () => unknown
  /** What follows a success instead. After a lost answer `subject` is what was sent then. */
  then?: (subject: Subject, answer: { data: Data }) => void
}

/** Delete, scrap, pass, cancel: question, request, toast, follow-up. One at a time; a refusal shows the server's word. */
export function useAction<Subject = void, Fields = unknown, Data = unknown, const Sent extends Fields = Fields, Row extends Known = Known>(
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
      if (outcome.state === 'refused') {
        if (!outcome.isOpen || !reread) return $Show.error(outcome.reason)
        tellOpen(outcome.reason)
        return page.after(0, reread)
      }
      if (outcome.state === 'reread') return
      const before = outcome.state === 'found' && outcome.isOutdated ? outcome : undefined
      if (before) await $Show.tell(`${t('app.savedBefore')}\n\n${before.names}`.trim())
      else if (toast) $Show.success(t(toast))
      // Not from another page, if the user has left meanwhile.
      page.after(delay, () => then?.(makes && before ? before.last.note as Subject : subject, { data: outcome.record }))
    } catch (error) {
      if (!(error instanceof RequestFailed)) throw error
    } finally {
      isBusy.value = false
    }
  }
  return Object.assign(run, { isBusy })
}

/** For the `arrived` of a deletion. No list is cut short: a record that stands further down is still there. */
export async function isGone<Fields extends Partial<Paging>, Data>(list: Endpoint<Fields, Data>, fields: Omit<NoInfer<Fields>, keyof Paging>, id: number | string) {
  const data = await needed($api.postForm(list, { ...fields, page: 1, limit: -1 } as never))
  return !recordsIn(data).some((row) => sameId((row as { id: number | string }).id, id))
}
