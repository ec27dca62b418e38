import { computed, nextTick, ref, toValue, watch, type Ref } from 'vue'
import type { Answer, Endpoint, NoFields } from '@/api/endpoint'
import { $api, $common, $Show, t } from '@/common'
import { journal, subjectOf, type Sending, type Unanswered } from '@/common/journal'
import { RequestFailed } from '@/common/request'
import type { TextKey } from '@/locale'
import { momentText } from '@/plain/dates'
import { coverCount, isOpening, useCover, usePage } from '@/shell/pages'
import { deliver, showRefusal, type LostAnswer, type Outcome } from './deliver'
import { dataIn, findAgain, isRecognised, type NewRecord } from './findAgain'

export type { Sending }

/** Makes the result of `send`: `to(addRole, { name })`. */
export const to = <Fields, Data, Note = undefined>(endpoint: Endpoint<Fields, Data>, fields: NoInfer<Fields>, note?: Note): Sending<Fields, Data, Note> =>
  ({ endpoint, fields, note })

/**
 * Draws the next free number from the server. After a lost answer the next try uses the same number, so that nothing is saved
 * twice. Do not use it for a number field in the form: a colleague may have drawn the same number and save first.
 */
export type Draw = (numbers: Endpoint<NoFields, string>) => Promise<string>

type DataOf<Form> = Form extends Sending<unknown, infer Data> ? Data : never
type NoteOf<Form> = Form extends { note?: infer Note } ? Note : never
type Sent<Form extends Sending> = Sending<Form['fields'], DataOf<Form>, NoteOf<Form>>
type Lost<Form extends Sending, Row> = LostAnswer<Form['fields'], DataOf<Form>, Row, NoteOf<Form>>

interface Added<New, Made, Row, Note> extends NewRecord<New, Made, Row, Note> {
  /** Where new records are sent. What the form sends elsewhere are edits, which can be sent again. */
  adds: Endpoint<New, Made> | readonly Endpoint<New, Made>[]
}

interface Options<Form extends Sending, Row, New, Made> {
  /** false until the edited record has loaded: saving before would wipe it. */
  isReady?: () => boolean
  /** Returns the first mistake in the form, as a text or its key. */
  checks?: () => string | undefined | false | null
  /**
   * Called before each try, to read again what the save overwrites: see `useEdits`. Where that cannot be merged, `expectSame`
   * stops the save if the record has changed since the user saw it.
   */
  prepare?: () => unknown
  /** Returns the form as the server takes it. New records may go to another endpoint than edited ones. */
  send: (draw: Draw) => Form | Promise<Form>
  /**
   * Called right before the form is sent, but not if an earlier form, whose answer was lost, turns out to be saved. So it can send what the
   * server needs before, or compare what the earlier form would have changed, too.
   */
  first?: (sent: Form['fields']) => unknown
  /**
   * What to do after a lost answer, see `LostAnswer`. `show` is for forms that take something away, such as shipping an order: it
   * sends nothing, but reads the present data, and the user decides. Resolves with whether the data was read.
   */
  lost: Exclude<Lost<Form, Row>, { like: unknown }> | Added<New, Made, Row, NoteOf<Form>> | { show: () => Promise<boolean> }
  /**
   * What the form changes, such as its plan. After a lost answer the next form about the same thing first finds out what became
   * of the last one. By default this is the id of the edited record, and the same for all new records of a kind.
   */
  about?: (sent: Form['fields']) => unknown
  toast?: TextKey | (() => TextKey | undefined)
  /** Called at once after a success, for what cannot wait for the toast: the user may leave meanwhile. */
  saved?: (sent: Form['fields'], record: DataOf<Form>, note: NoteOf<Form>) => void
  /**
   * Called if an earlier form, whose answer was lost, turns out to be saved, while this form is empty or holds another record. May
   * return what else the user has to know.
   */
  wasSaved?: (sent: New, record: Made, note: NoteOf<Form>) => TextKey | void
  /** Milliseconds between the toast and what follows. */
  delay?: number
  /** The panel that holds the form. It closes after a success, and the form can be saved again when the panel next opens. */
  panel?: Ref<boolean>
  /**
   * Reads again what the form changes: after a success, unless `then` does that, after a refusal, and when the panel closes after a
   * failed try.
   */
  reread?: () => unknown
  /** The form stays open for the next change. */
  stays?: boolean
  /**
   * Called after a success. By default the page goes back. `isFound`: the answer was lost, and the user has recognised the record.
   */
  then?: (record: DataOf<Form>, isFound?: boolean) => void
}

/** The lost records that the user was asked about when a form opened. Whoever cancelled is asked again only when the form is sent. */
const askedAbout = new Set<string>()

/** `saved`: the toast is shown. `left`: what follows has begun. */
type State = 'open' | 'sending' | 'saved' | 'left'

/** Saves a form once. From the tap until the page or panel is closed, a second tap only shows that the first is being handled. */
export function useSave<Form extends Sending, Row = unknown, New = Form['fields'], Made = DataOf<Form>>(options: Options<Form, Row, New, Made>) {
  const { lost, panel, stays, delay = 1000, reread, then = reread } = options
  const added = typeof lost === 'object' && 'adds' in lost ? lost : undefined
  const isNew = (endpoint: string) => [added?.adds ?? []].flat().some((one) => one === endpoint)
  const page = usePage()
  const state = ref<State>('open')
  /** Runs what follows the last success. */
  let follow = () => {}
  /** The number that `send` has drawn, kept until the server answers. */
  let drawn = ''
  /** A try has failed, but may have changed something on the server. */
  let hasTried = false
  // Blocks the back key while the form is being sent: if the server then refuses, the input would be lost.
  useCover(() => state.value === 'sending', () => {})
  if (panel) {
    watch(panel, (isShown) => {
      if (isShown) {
        state.value = 'open'
        hasTried = false
        void askLast()
      } else if (state.value === 'saved') {
        goOn()
      } else if (hasTried) {
        reread?.()
      }
    })
  } else {
    void askLast()
  }

  /** If the last new record got no answer, shows the user what may be that record, so that it is not entered twice. */
  async function askLast() {
    // Not what is added to a stored record, such as lines to an order: its subject has an id, and the user is asked at the next save.
    const last = journal.list().filter(({ subject }) => isNew(subject)).at(-1) as Unanswered<New, NoteOf<Form>> | undefined
    if (!added || !last || askedAbout.has(last.key)) return
    try {
      // The panel itself already lies over the page.
      const [found, covers] = await Promise.all([findAgain(last, added, $api.postSilently), nextTick(coverCount)])
      // Otherwise the user is asked when the form is sent.
      if (!found || state.value !== 'open' || !page.isOnTop() || coverCount() > covers) return
      askedAbout.add(last.key)
      const isSaved = await isRecognised(last, found.names)
      journal.strike(last)
      drawn = ''
      const more = isSaved && afterLost(last, found.record)
      if (more) void $Show.tell(more)
    } catch (error) {
      if (!(error instanceof RequestFailed)) throw error
    }
  }
  /** Lets the page follow up a record whose answer was lost. Returns what else the user has to know. */
  function afterLost({ fields, note }: Unanswered, record: unknown) {
    const more = options.wasSaved?.(fields as New, record as Made, note as NoteOf<Form>)
    return more ? t(more) : ''
  }

  async function save() {
    // The next page may have failed to open.
    if (state.value === 'left' && !panel && !isOpening.value) return follow()
    if (state.value !== 'open') return $Show.error(t('info.error-tips086'))
    if (options.isReady?.() === false) return
    const wrong = options.checks?.()
    if (wrong) return $Show.error(t(wrong as TextKey))
    state.value = 'sending'
    hasTried = true
    try {
      // Before `prepare`, which may stop for the same change: the user is told once.
      if (typeof lost === 'object' && 'show' in lost && await showPresent(lost.show)) return
      await options.prepare?.()
      let sent = await makeForm()
      const isEdit = added && !isNew(sent.endpoint)
      const outcome = await deliver(sent as Sent<Form>, (isEdit ? 'again' : lost) as Lost<Form, Row>, subjectFor(sent), async () => {
        drawn = ''
        sent = await makeForm()
        return sent as Sent<Form>
      }, options.first)
      await show(sent, outcome)
      drawn = ''
    } catch (error) {
      if (!(error instanceof RequestFailed)) throw error
    } finally {
      if (state.value === 'sending') state.value = 'open'
    }
  }

  async function makeForm() {
    const form = await options.send(async (numbers) => drawn ||= await needed($api.postForm(numbers)))
    return JSON.parse(JSON.stringify(form)) as Form
  }

  function subjectFor({ endpoint, fields }: Form) {
    const { id, ids } = fields as { id?: unknown; ids?: unknown }
    return subjectOf(endpoint, options.about ? options.about(fields) : id || ids || '')
  }

  /**
   * If an earlier request got no answer, reads again what it may have changed, and sends nothing: the user decides. Resolves with
   * whether there was one.
   */
  async function showPresent(read: () => Promise<boolean>) {
    const subject = subjectFor(await makeForm())
    const last = journal.unanswered(subject)
    if (last && await read()) {
      journal.about(subject).forEach(journal.strike)
      // The choices in the panel belong to the old data.
      if (panel) panel.value = false
      void $Show.tell(t('app.readBeforeSaving', { time: momentText(last.at) }))
    }
    return !!last
  }

  async function show({ fields, note }: Form, outcome: Outcome<DataOf<Form>>) {
    if ('refused' in outcome) {
      // The reason must stay on the screen, whatever is read.
      if (!panel) await reread?.()
      return showRefusal(outcome)
    }
    const { record, isFound, earlier } = outcome
    // The form stays open, and the user decides.
    if (earlier) return void $Show.tell(`${t('app.otherForm')}\n\n${afterLost(earlier, record)}`.trim())
    state.value = 'saved'
    hasTried = false
    options.saved?.(fields, record, note as NoteOf<Form>)
    follow = () => {
      if (then) then(record, isFound)
      else if (!panel && !stays) $common.goBack()
    }
    $Show.success(t(toValue(options.toast) ?? 'info.handle-succ'))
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

/**
 * Returns what a form needs from the server before it is sent, such as the next free number. If the server refuses, it shows why
 * and ends the save.
 */
export async function needed<Data>(asked: Answer<Data> | Promise<Answer<Data>>): Promise<Data> {
  const answer = await asked
  if (answer.code !== 1) $Show.error(answer.msg)
  return dataIn(answer)
}
