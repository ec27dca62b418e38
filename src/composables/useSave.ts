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

/** What `send` gives: `to(addRole, { name })`. */
export const to = <Fields, Data, Note = undefined>(endpoint: Endpoint<Fields, Data>, fields: NoInfer<Fields>, note?: Note): Sent<Fields, Data, Note> =>
  ({ endpoint, fields, note })

/**
 * Draws the next free number. After a lost answer the next try goes under the same one, so that nothing is there twice. It is
 * not for the form's own field: a colleague may have drawn it too, and be quicker.
 */
export type Draw = (numbers: Endpoint<NoFields, string>) => Promise<string>

type DataOf<Form> = Form extends Sending<unknown, infer Data> ? Data : never
type NoteOf<Form> = Form extends { note?: infer Note } ? Note : never

interface Added<New, Made, Row extends Known, Note> extends NewRecord<New, Made, Row, Note> {
  /** Where new records are sent. What the form sends elsewhere are edits, which can be sent again. */
  adds: Endpoint<New, Made> | readonly Endpoint<New, Made>[]
}

interface Options<Form extends Sending, Row extends Known, New, Made> {
  /** false while the record that is edited has not arrived: saving then would wipe it. */
  isReady?: () => boolean
  /** The first thing that is wrong with the form, as a key or a text. */
  checks?: () => string | undefined | false | null
  /** The form as the server takes it. New records may go elsewhere than edited ones. */
  send: (draw: Draw) => Form | Promise<Form>
  lost: Exclude<LostAnswer<Form['fields'], DataOf<Form>, Row, NoteOf<Form>>, { like: unknown }> | Added<New, Made, Row, NoteOf<Form>>
  /**
   * What the form changes, such as its plan: a lost answer concerns the next form about the same. Unless given, that is the
   * record that is edited, and of new records each of the same kind.
   */
  about?: (sent: Form['fields']) => unknown
  toast?: TextKey
  /** What must not wait for the toast: the user may leave meanwhile. */
  saved?: (sent: Form['fields'], record: DataOf<Form>, note: NoteOf<Form>) => void
  /**
   * A record whose answer was lost turned out to be saved, while the form holds another one by now, or none. May return what else the
   * user has to know.
   */
  wasSaved?: (sent: New, record: Made, note: NoteOf<Form>) => TextKey | void
  /** Milliseconds between the toast and what follows. */
  delay?: number
  /** The panel that holds the form: it closes, and the form can be saved again when it is next opened. */
  panel?: Ref<boolean>
  /** Reads again what the panel changes, when it is closed after a try that failed. */
  recheck?: () => void
  /** The form stays open, for the next change. */
  stays?: boolean
  /** What follows a success; without it a page goes back. */
  then?: (record: DataOf<Form>) => void
}

/** `saved`: the toast is shown. `left`: what follows has begun. */
type State = 'open' | 'sending' | 'saved' | 'left'

/** Saves a form once: from the tap until the page or panel is gone, a second tap only hears that the first is at work. */
export function useSave<Form extends Sending, Row extends Known = Known, New = Form['fields'], Made = DataOf<Form>>(options: Options<Form, Row, New, Made>) {
  const { lost, panel, stays, delay = 1000, then } = options
  const added = typeof lost === 'object' && 'adds' in lost ? lost : undefined
  const isNew = (endpoint: string) => [added?.adds ?? []].flat().some((one) => one === endpoint)
  const page = usePage()
  const state = ref<State>('open')
  /** What follows the last success. */
  let follow = () => {}
  /** The number that `send` has drawn, until the server has answered. */
  let drawn = ''
  /** The last try may have changed something. */
  let isUnsure = false
  // Going back meanwhile would lose what is then refused.
  useCover(() => state.value === 'sending', () => {})
  if (panel) {
    watch(panel, (isShown) => {
      if (isShown) {
        state.value = 'open'
        isUnsure = false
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

  /** Before a record is entered once more: the last one may be there, though its answer was lost. */
  async function tellLast() {
    const last = journal.list().filter(({ subject }) => isNew(subject)).at(-1)
    if (!added || !last) return
    const found = await findMade(last, added, $api.postSilently).catch((error: unknown) => {
      if (!(error instanceof RequestFailed)) throw error
    })
    // What is not there, or not yet, is looked for again when the form is sent. That may have told the user meanwhile.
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
    // The next page may have failed to come.
    if (state.value === 'left' && !panel && !isOpening.value) return follow()
    if (state.value !== 'open') return $Show.error(t('info.error-tips086'))
    if (options.isReady?.() === false) return
    const wrong = options.checks?.()
    if (wrong) return $Show.error(t(wrong as TextKey))
    state.value = 'sending'
    isUnsure = true
    try {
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
      // Its choices belong to what was there before.
      if (panel) panel.value = false
      return void $Show.tell(t('app.readBeforeSaving'))
    }
    // What the form holds now may be another record: it stays for the user to decide.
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

  /** When the toast was read, or as soon as the user closes the panel. */
  function goOn() {
    if (state.value !== 'saved') return
    state.value = stays ? 'open' : 'left'
    if (panel) panel.value = false
    follow()
  }
  return { save, isBusy: computed(() => state.value !== 'open') }
}

/** For a refusal after a try without an answer: that one may have gone through, and be the reason. */
export const tellOpen = (reason: string) => void $Show.tell(t('app.perhapsDone', { reason }).trim())

/** What a form needs from the server first, such as the next free number. A refusal is shown and ends the save. */
export async function needed<Data>(asked: Answer<Data> | Promise<Answer<Data>>): Promise<Data> {
  const answer = await asked
  if (answer.code !== 1) $Show.error(answer.msg)
  return dataIn(answer)
}
