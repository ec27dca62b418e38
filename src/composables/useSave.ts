import { ref, watch, type Ref } from 'vue'
import type { Answer, Endpoint, NoFields } from '@/api/endpoint'
import { $api, $common, $Show, t } from '@/common'
import { RequestFailed } from '@/common/request'
import type { TextKey } from '@/locale'
import { isOpening, useCover, usePage } from '@/shell/pages'
import { dataIn, findAgain, findOut, type Known, type Likeness } from './findAgain'

/** What is sent, and where to. */
export interface Sending<Fields = unknown, Data = unknown> { endpoint: Endpoint<Fields, Data>; fields: Fields }

/** What `send` gives: `to(addRole, { name })`. */
export const to = <Fields, Data>(endpoint: Endpoint<Fields, Data>, fields: NoInfer<Fields>): Sending<Fields, Data> => ({ endpoint, fields })

/**
 * Draws the next free number. After a lost answer the next try goes under the same one, so that nothing is there twice. It is
 * not for the form's own field: a colleague may have drawn it too, and be quicker.
 */
export type Draw = (numbers: Endpoint<NoFields, string>) => Promise<string>

/**
 * What a lost answer means, since the server may have saved the form all the same:
 * - `again`: it is sent once more. For whatever can be stored twice without harm, such as the edits of a record.
 * - `arrived`: a record that nobody else can have made or changed so tells for certain, such as the state of one's own
 *   contract. It is asked first, and given back if it says so. A refused look-up is no "not there": ask with `needed`.
 * - `like`: a new record that would be there twice is looked for first, among those like it.
 * - `reread`: nothing is sent, what is left is read again, and the user decides. It tells whether that came, or that the
 *   user was `told` already what became of the form. For whatever takes from something, such as shipping an order.
 */
type LostAnswer<Fields, Data, Row> = 'again' | { reread: () => Promise<boolean | 'told'> }
  | ({ arrived: (sent: Fields) => Promise<Data | undefined> } | Likeness<Fields, Data, Row>) & {
    /** Where a form without an answer is kept, if it has to outlive a restart or the page compares with it. */
    unanswered?: { value?: Sending }
  }

interface Options<Sent extends Sending, Row> {
  /** false while the record that is edited has not arrived: saving then would wipe it. */
  isReady?: () => boolean
  /** The first thing that is wrong with the form, as a key or a text. */
  checks?: () => string | undefined | false | null
  /** The form as the server takes it. New records may go elsewhere than edited ones. */
  send: (draw: Draw) => Sent | Promise<Sent>
  lost: LostAnswer<Sent['fields'], DataOf<Sent>, Row>
  toast?: TextKey
  /** What must not wait for the toast: the user may leave meanwhile. */
  saved?: (sent: Sent['fields'], record: DataOf<Sent>) => void
  /** Milliseconds between the toast and what follows. */
  delay?: number
  /** The panel that holds the form: it closes, and the form can be saved again when it is next opened. */
  panel?: Ref<boolean>
  /** Reads again what the panel changes, when it is closed after a try that failed: whoever misses his record there enters it twice. */
  recheck?: () => void
  /** The record that the form is about, for `reread`: what became of one says nothing of the next. */
  about?: () => unknown
  /** The form stays open, for the next change. */
  stays?: boolean
  /** What follows a success; without it a page goes back. */
  then?: (record: DataOf<Sent>) => void
}
type DataOf<Sent> = Sent extends Sending<unknown, infer Data> ? Data : never

/** Saves a form once: from the tap until the page or panel is gone, a second tap only hears that the first is at work. */
export function useSave<Sent extends Sending, Row extends Known = Known>(options: Options<Sent, Row>) {
  const { lost, panel, stays, delay = 1000, then } = options
  const page = usePage()
  const isBusy = ref(false)
  const isSending = ref(false)
  // Whoever goes back meanwhile would lose what is then refused.
  useCover(() => isSending.value, () => {})
  const records = lost !== 'again' && 'like' in lost ? findAgain(lost) : undefined
  /** Sent, and nobody knows what became of it. */
  const unanswered: { value?: Sending } = (lost !== 'again' && 'unanswered' in lost && lost.unanswered) || {}
  /** The last try was refused. */
  let isRefused = false
  /** Where the user may not look what became of it, he has decided to send the form again. */
  let decided: Sending | undefined

  /** Saved, and on the way to the next page. */
  let leave: (() => void) | undefined

  /** Saved, and waits for its panel to close, be it by hand: the next opening is none of its business. */
  let close: (() => void) | undefined

  /** The panel was opened again since: for another record, or for the same one anew. */
  let isReopened = false
  let wasTried = false
  if (panel) {
    watch(panel, (shown) => {
      if (!shown) return close ? close() : wasTried && options.recheck?.()
      isBusy.value = false
      isReopened = true
      wasTried = false
      records?.forget()
    })
  }
  if (options.about) watch(options.about, () => { unanswered.value = undefined })

  async function save() {
    // The next page may have failed to come.
    if (leave && !isOpening.value) return leave()
    if (isBusy.value) return $Show.error(t('info.error-tips086'))
    if (options.isReady?.() === false) return
    isBusy.value = true
    isSending.value = true
    let isSaved = false
    try {
      isSaved = await deliver()
    } catch (error) {
      if (!(error instanceof RequestFailed)) throw error
    } finally {
      isSending.value = false
      isBusy.value = isSaved
    }
  }

  /** The number that `send` has drawn. */
  let drawn = ''
  /** The form as it is now: it goes on changing. */
  async function read(): Promise<Sent> {
    if (!unanswered.value) drawn = ''
    const form = await options.send(async (numbers) => drawn ||= await needed($api.postForm(numbers)))
    return JSON.parse(JSON.stringify(form))
  }

  /** Settles with whether the form is saved. */
  async function deliver(): Promise<boolean> {
    if (unanswered.value && lost !== 'again' && 'reread' in lost) {
      const hasCome = await lost.reread()
      if (hasCome) unanswered.value = undefined
      if (hasCome === true) void $Show.tell(t('app.readBeforeSaving'))
      return false
    }
    const wrong = options.checks?.()
    if (wrong) return refuse(t(wrong as TextKey))
    // `send` may save a part of it first.
    wasTried = true

    let form = isReopened && unanswered.value ? await read() : undefined
    if (form && !isSame(form, unanswered.value)) unanswered.value = undefined
    let before = unanswered.value
    const found = before && before !== decided && await findOut(() => find(before!), () => { decided = before })
    // Its number belongs to somebody else's record: the form draws another.
    if (!found && isRefused) before = unanswered.value = undefined
    form ??= await read()
    if (found) {
      finish(before!, found.record, !isSame(form, before))
      return true
    }
    if (!isSame(form, before)) void records?.note(form.fields)
    isReopened = false
    unanswered.value = form
    isRefused = false
    const answer = await $api.postForm(form.endpoint, form.fields as object)
    if (answer.code !== 1) {
      // What was sent before it may still arrive. The user is not asked about it twice.
      unanswered.value = before === decided ? undefined : before
      isRefused = true
      if (!before || (records && before !== decided)) return refuse(answer.msg)
      tellOpen(answer.msg)
      return false
    }
    finish(form, answer.data)
    return true
  }

  function refuse(reason: string) {
    $Show.error(reason)
    return false
  }

  /** What the form without an answer has become; nothing if it is to be sent again. */
  async function find({ fields }: Sending): Promise<{ record: unknown } | undefined> {
    if (records) return records.find(fields)
    const record = lost !== 'again' && 'arrived' in lost ? await lost.arrived(fields) : undefined
    return record === undefined ? undefined : { record }
  }

  function finish(sent: Sending, record: unknown, isOutdated = false) {
    options.saved?.(sent.fields, record as DataOf<Sent>)
    unanswered.value = undefined
    wasTried = false
    const follow = () => (then ? then(record as DataOf<Sent>) : $common.goBack())
    const closeOnce = () => {
      if (close !== closeOnce) return
      close = undefined
      panel!.value = false
      then?.(record as DataOf<Sent>)
    }
    const goOn = () => {
      if (panel) return closeOnce()
      if (stays) isBusy.value = false
      else leave = follow
      if (then || leave) follow()
    }
    if (panel) close = closeOnce
    if (isOutdated) return void $Show.tell(t('app.savedFirst')).then(() => page.after(0, goOn))
    $Show.success(t(options.toast ?? 'info.handle-succ'))
    page.after(panel?.value === false ? 0 : delay, goOn)
  }
  return { save, isBusy }
}

const isSame = (one?: Sending, other?: Sending) => JSON.stringify(one) === JSON.stringify(other)

/** For a refusal after a try without an answer: that one may have gone through, and be the reason. */
export const tellOpen = (reason: string) => void $Show.tell(t('app.perhapsDone', { reason }).trim())

/** What a form needs from the server first, such as the next free number. A refusal is shown and ends the save. */
export async function needed<Data>(asked: Answer<Data> | Promise<Answer<Data>>): Promise<Data> {
  const answer = await asked
  if (answer.code !== 1) $Show.error(answer.msg)
  return dataIn(answer)
}
