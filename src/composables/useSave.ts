import { computed, ref, watch, type Ref } from 'vue'
import type { Answer, Endpoint, NoFields } from '@/api/endpoint'
import { $api, $common, $Show, t } from '@/common'
import { journal, subjectOf, type Sending, type Unanswered } from '@/common/journal'
import { RequestFailed } from '@/common/request'
import type { TextKey } from '@/locale'
import { isOpening, useCover, usePage } from '@/shell/pages'
import { deliver, type LostAnswer, type Outcome } from './deliver'
import { dataIn, findMade, type Known, type NewRecord } from './findAgain'

export type { Sending }
type Sent<Fields, Data, Note> = Sending<Fields, Data> & { note?: Note }

/** Makes the result of `send`: `to(addRole, { name })`. */
export const to = <Fields, Data, Note = undefined>(endpoint: Endpoint<Fields, Data>, fields: NoInfer<Fields>, note?: Note): Sent<Fields, Data, Note> =>
  ({ endpoint, fields, note })

/**
 * Draws the next free number from the server. After a lost answer the next try uses the same number, so that nothing is saved
 * twice. Do not use it for a number field in the form: a colleague may have drawn the same number and save first.
 */
export type Draw = (numbers: Endpoint<NoFields, string>) => Promise<string>

type DataOf<Form> = Form extends Sending<unknown, infer Data> ? Data : never
type NoteOf<Form> = Form extends { note?: infer Note } ? Note : never

interface Added<New, Made, Row extends Known, Note> extends NewRecord<New, Made, Row, Note> {
  /** Where new records are sent. What the form sends elsewhere are edits, which can be sent again. */
  adds: Endpoint<New, Made> | readonly Endpoint<New, Made>[]
}

interface Options<Form extends Sending, Row extends Known, New, Made> {
  /** false until the edited record has loaded: saving before would wipe it. */
  isReady?: () => boolean
  /** Returns the first mistake in the form, as a text or its key. */
  checks?: () => string | undefined | false | null
  /**
   * Stops the save with `expectSame` if a colleague has changed the record since the user saw it. Called before the first try only:
   * after a lost answer, the record may contain the user's own change.
   */
  compare?: () => unknown
  /** Returns the form as the server takes it. New records may go to another endpoint than edited ones. */
  send: (draw: Draw) => Form | Promise<Form>
  lost: Exclude<LostAnswer<Form['fields'], DataOf<Form>, Row, NoteOf<Form>>, { like: unknown }> | Added<New, Made, Row, NoteOf<Form>>
  /**
   * What the form changes, such as its plan. After a lost answer the next form about the same thing first finds out what became
   * of the last one. By default this is the id of the edited record, and the same for all new records of a kind.
   */
  about?: (sent: Form['fields']) => unknown
  toast?: TextKey
  /** Called at once after a success, for what cannot wait for the toast: the user may leave meanwhile. */
  saved?: (sent: Form['fields'], record: DataOf<Form>, note: NoteOf<Form>) => void
  /**
   * Called if a record whose answer was lost turns out to be saved, while the form is empty or holds a different record. May
   * return what else the user has to know.
   */
  wasSaved?: (sent: New, record: Made, note: NoteOf<Form>) => TextKey | void
  /** Milliseconds between the toast and what follows. */
  delay?: number
  /** The panel that holds the form. It closes after a success, and the form can be saved again when the panel next opens. */
  panel?: Ref<boolean>
  /** Reads again what the panel changes. Called when the panel closes after a failed try. */
  recheck?: () => void
  /** The form stays open for the next change. */
  stays?: boolean
  /** Called after a success. By default the page goes back. */
  then?: (record: DataOf<Form>) => void
}

/** `saved`: the toast is shown. `left`: what follows has begun. */
type State = 'open' | 'sending' | 'saved' | 'left'

/** Saves a form once. From the tap until the page or panel is closed, a second tap only shows that the first is being handled. */
export function useSave<Form extends Sending, Row extends Known = Known, New = Form['fields'], Made = DataOf<Form>>(options: Options<Form, Row, New, Made>) {
  const { lost, panel, stays, delay = 1000, then } = options
  const added = typeof lost === 'object' && 'adds' in lost ? lost : undefined
  const isNew = (endpoint: string) => [added?.adds ?? []].flat().some((one) => one === endpoint)
  const page = usePage()
  const state = ref<State>('open')
  /** Runs what follows the last success. */
  let follow = () => {}
  /** The number that `send` has drawn, kept until the server answers. */
  let drawn = ''
  /** The last try may have changed something on the server. */
  let isUnsure = false
  /** The form was sent since it was opened. */
  let isTried = false
  // Blocks the back key while the form is being sent: if the server then refuses, the input would be lost.
  useCover(() => state.value === 'sending', () => {})
  if (panel) {
    watch(panel, (isShown) => {
      if (isShown) {
        state.value = 'open'
        isUnsure = isTried = false
        void tellLast()
      } else if (state.value === 'saved') {
        goOn()
      } else if (isUnsure) {
        options.recheck?.()
      }
    })
  } else {
    void tellLast()
  }

  /** Tells the user if the last new record was saved although its answer was lost, so that it is not entered twice. */
  async function tellLast() {
    const last = journal.list().filter(({ subject }) => isNew(subject)).at(-1)
    if (!added || !last) return
    const found = await findMade(last, added, $api.postSilently).catch((error: unknown) => {
      if (!(error instanceof RequestFailed)) throw error
    })
    // A record that is not found yet is looked for again when the form is sent. That may also have told the user already.
    if (found?.alike === undefined || state.value !== 'open' || !journal.list().some(({ key }) => key === last.key)) return
    journal.strike(last)
    if (found.record !== undefined) tellSaved(last, found.record, found.names)
    else void $Show.tell(`${t('app.alikeThere')}\n\n${found.names}`)
  }
  function tellSaved(last: Unanswered, record: Made, names: string) {
    const more = options.wasSaved?.(last.fields as New, record, last.note as NoteOf<Form>)
    void $Show.tell([t('app.savedBefore'), names, more && t(more)].filter(Boolean).join('\n\n'))
  }

  async function save() {
    // The next page may have failed to open.
    if (state.value === 'left' && !panel && !isOpening.value) return follow()
    if (state.value !== 'open') return $Show.error(t('info.error-tips086'))
    if (options.isReady?.() === false) return
    const wrong = options.checks?.()
    if (wrong) return $Show.error(t(wrong as TextKey))
    state.value = 'sending'
    isUnsure = true
    try {
      if (!isTried) await options.compare?.()
      isTried = true
      const form = await options.send(async (numbers) => drawn ||= await needed($api.postForm(numbers)))
      const sent = JSON.parse(JSON.stringify(form)) as Form
      const isEdit = added && !isNew(sent.endpoint)
      show(sent, await deliver(sent, (isEdit ? 'again' : lost) as LostAnswer<Form['fields'], DataOf<Form>, Row>, subjectOf(sent.endpoint, aboutOf(sent.fields))) as Outcome<DataOf<Form>>)
      drawn = ''
    } catch (error) {
      if (!(error instanceof RequestFailed)) throw error
    } finally {
      if (state.value === 'sending') state.value = 'open'
    }
  }

  const aboutOf = (sent: Form['fields']) => {
    const { id, ids } = sent as { id?: unknown; ids?: unknown }
    return options.about ? options.about(sent) : id || ids || ''
  }

  function show({ fields, note }: Form, outcome: Outcome<DataOf<Form>>) {
    if (outcome.state === 'refused') return outcome.isOpen ? tellOpen(outcome.reason) : $Show.error(outcome.reason)
    if (outcome.state === 'reread') {
      // The choices in the panel belong to the old data.
      if (panel) panel.value = false
      return void $Show.tell(t('app.readBeforeSaving'))
    }
    // The form may hold a different record. It stays open, and the user decides.
    if (outcome.state === 'found' && outcome.isOutdated) return tellSaved(outcome.last, outcome.record as unknown as Made, outcome.names)
    state.value = 'saved'
    isUnsure = false
    options.saved?.(fields, outcome.record, note as NoteOf<Form>)
    follow = () => {
      if (then) then(outcome.record)
      else if (!panel && !stays) $common.goBack()
    }
    $Show.success(t(options.toast ?? 'info.handle-succ'))
    page.after(panel?.value === false ? 0 : delay, goOn)
  }

  /** Runs what follows: after the toast, or as soon as the user closes the panel. */
  function goOn() {
    if (state.value !== 'saved') return
    state.value = stays ? 'open' : 'left'
    if (panel) panel.value = false
    follow()
  }
  return { save, isBusy: computed(() => state.value !== 'open') }
}

/** Shows a refusal that follows a request without an answer: that request may have gone through, and be the reason. */
export const tellOpen = (reason: string) => void $Show.tell(t('app.perhapsDone', { reason }).trim())

/**
 * Returns what a form needs from the server before it is sent, such as the next free number. If the server refuses, it shows why
 * and ends the save.
 */
export async function needed<Data>(asked: Answer<Data> | Promise<Answer<Data>>): Promise<Data> {
  const answer = await asked
  if (answer.code !== 1) $Show.error(answer.msg)
  return dataIn(answer)
}
