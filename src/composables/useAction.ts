import { ref } from 'vue'
import type { Answer, Endpoint, Exactly, Paging } from '@/api/endpoint'
import { $api, $Show, t } from '@/common'
import { RequestFailed } from '@/common/request'
import type { TextKey } from '@/locale'
import { sameId } from '@/plain/records'
import { usePage } from '@/shell/pages'
import { findAgain, findOut, type Known, type Likeness } from './findAgain'
import { recordsIn } from './usePagedList'
import { needed, tellOpen } from './useSave'

interface Options<Subject, Fields, Data, Sent, Row> {
  /** The question before it, and the record that it names. */
  ask?: TextKey
  name?: (subject: Subject) => string
  endpoint: Endpoint<Fields, Data> | ((subject: Subject) => Endpoint<Fields, Data>)
  /** `wasLost`: the last try got no answer. A second one finds only what was sent in the same words, such as the day of the first. */
  fields: (subject: Subject, wasLost: boolean) => Exactly<Sent, Fields>
  /**
   * For what is refused or harmful the second time: whether it was done all the same, asked before it is repeated after a
   * lost answer. `then` gets no data in that case.
   */
  arrived?: (subject: Subject) => Promise<boolean>
  /** For what makes a record: how it is found again after a lost answer. */
  makes?: Likeness<Fields, Data, Row>
  toast?: TextKey
  /** Milliseconds until what follows, so that the toast can be read. */
  delay?: number
  /** Reads again what it has changed; also when a try is refused after one without an answer, which may have gone through. */
  reread?: () => unknown
  /** What follows a success instead. */
  then?: (subject: Subject, answer: Answer<Data> & { code: 1 }) => void
}

/** Delete, scrap, pass, cancel: question, request, toast, follow-up. One at a time; a refusal shows the server's word. */
export function useAction<Subject = void, Fields = unknown, Data = unknown, const Sent extends Fields = Fields, Row extends Known = Known>(
  options: Options<Subject, Fields, Data, Sent, Row>,
) {
  const page = usePage()
  const isBusy = ref(false)
  /** What was sent, as text, as long as it is open what became of it. */
  const unanswered = new Set<string>()
  /** The last try got no answer, whatever it was about. */
  let isLost = false
  const records = options.makes && findAgain(options.makes)

  /** What it has done, though its answer was lost; nothing if it is to be sent again. */
  async function find(subject: Subject, fields: Fields) {
    if (await options.arrived?.(subject)) return { record: undefined }
    return records?.find(fields)
  }

  async function run(subject: Subject) {
    if (isBusy.value) return
    isBusy.value = true
    try {
      const { ask, name, endpoint, arrived, toast, delay = 0, reread, then = reread } = options
      if (ask && !await $Show.ask(t(ask), name?.(subject))) return
      const path = typeof endpoint === 'function' ? endpoint(subject) : endpoint
      const fields = options.fields(subject, isLost) as Fields & { cmp?: number }
      const sent = JSON.stringify([path, fields])
      const found = unanswered.has(sent) && await findOut(() => find(subject, fields), () => unanswered.delete(sent), name?.(subject))
      const isRepeated = unanswered.has(sent)
      if (!isRepeated) void records?.note(fields)
      unanswered.add(sent)
      const answer = found ? { code: 1, msg: '', data: found.record } as Answer<Data> : await $api.postForm(path, fields)
      // The first one may have been slower than the look-up, and the reason why the second is refused.
      if (answer.code === 1 || !isRepeated) unanswered.delete(sent)
      const wasLost = isLost
      isLost = false
      if (answer.code !== 1) {
        // What the user would be asked to check, the look-up has just done.
        if (!wasLost || !reread || (isRepeated && arrived)) return $Show.error(answer.msg)
        tellOpen(answer.msg)
        return page.after(0, reread)
      }
      if (toast) $Show.success(t(toast))
      // Whoever has left meanwhile would be led on from another page.
      page.after(delay, () => then?.(subject, answer as Answer<Data> & { code: 1 }))
    } catch (error) {
      if (!(error instanceof RequestFailed)) throw error
      isLost = true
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
