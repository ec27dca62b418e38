import type { Answer, Endpoint } from '@/api/endpoint'
import { $api, $user, t } from '@/common'
import { journal, notedText, type Sending, type Unanswered } from '@/common/journal'
import { Refused, RequestFailed } from '@/common/request'
import { isSameTime } from '@/plain/dates'
import { chooseOption } from '@/shell/overlay'

/** What an answer holds. A refusal rejects, and is not shown yet: the caller may be able to do without it. */
export function dataIn<Data>(answer: Answer<Data>): Data {
  if (answer.code === 1) return answer.data
  throw new Refused(answer.msg)
}

/** Reads what tells records apart. */
type Read = <Fields, Data>(endpoint: Endpoint<Fields, Data>, fields: NoInfer<Fields>) => Promise<Data>
export interface Known { id: number | string }

/** How the new record of a form is found again. `note` is what the form noted when it was sent. */
export interface Likeness<Fields, Data, Row, Note = unknown> {
  /**
   * The records that agree with the form in all that the server gives back of it, and whose maker, where they name one, is
   * the user: the newest first, and from no list that is cut short. None for an edit, which can be sent again.
   */
  like: (sent: Fields, read: Read, note: Note) => Promise<readonly Row[]>
  /** What the user knows a record by, such as its date, its amount and who entered it. */
  name: (row: Row) => string
  /** What the form has made, unless that is the first row. Nothing while some are missing, for a form that makes several records. */
  made?: (rows: readonly Row[], sent: Fields, note: Note) => Data | undefined | Promise<Data | undefined>
}

/** How a record is found that only the user can have made or changed so, such as a signed contract. */
export interface Arrival<Fields, Data, Note = unknown> {
  /** The record, if it is there. Ask for it with `needed`: a refused look-up is no "not there". */
  arrived: (sent: Fields, note: Note) => Promise<Data | undefined>
  /** For a new record: what the user knows it by. Without it, only the same form is taken for the one that was sent. */
  known?: (sent: Fields, note: Note) => string
}

/** What the server has of a form, and what it has made of it. */
export interface Found<Fields, Data, Note> {
  sent: Fields
  note: Note
  record: Data
  /** The form was changed since. */
  isOutdated?: boolean
}

/** A form as text, without the moment that another try carries. */
const textOf = ({ fields }: { fields: unknown }) => notedText(fields).replace(/\d{4}-\d\d-\d\d \d\d:\d\d(:\d\d)?/g, '')

/** Finds out whether the forms of one page or panel have arrived, though their answers were lost. */
export function createLookup<Row extends Known>() {
  /** The forms that were sent since the page or panel was opened, and the records that were like them before. */
  const before = new Map<string, Set<Known['id']> | undefined>()
  /** Records that the user has told apart from a form: the question comes once. */
  const others = new Set<Known['id']>()

  const look = async <Fields, Data, Note>({ fields, note }: { fields: unknown; note?: unknown }, { like }: Likeness<Fields, Data, Row, Note>, ask: typeof $api.postForm) =>
    (await like(fields as Fields, async (endpoint, asked) => dataIn(await ask(endpoint, asked as never)), note as Note)).filter(({ id }) => !others.has(id))

  /** Notes what is there before a form is sent. Saving neither waits for this nor fails with it. */
  async function note<Fields, Data, Note>(form: Sending<Fields, Data>, lost?: Likeness<Fields, Data, Row, Note>) {
    const text = textOf(form)
    // What was there before the first try tells most.
    if (before.get(text)) return
    before.set(text, undefined)
    const rows = lost && await look(form, lost, $api.postSilently).catch((error: unknown) => {
      if (!(error instanceof RequestFailed)) throw error
    })
    // It may have been settled meanwhile.
    if (rows && before.has(text)) before.set(text, new Set(rows.map(({ id }) => id)))
  }

  /**
   * What the last form has made; nothing if `form` is to be sent. A record is the last form's for certain if that was sent from
   * here, and the record was not there before. Otherwise the user sees it, and decides.
   */
  async function find<Fields, Data, Note>(
    last: Unanswered, form: Sending<Fields, Data>, lost: Arrival<Fields, Data, Note> | Likeness<Fields, Data, Row, Note>,
  ): Promise<Found<Fields, Data, Note> | undefined> {
    const text = textOf(last)
    const isOwn = before.has(text)
    const isOutdated = text !== textOf(form)
    const sent = { sent: last.fields as Fields, note: last.note as Note }
    let likely: Data | undefined
    let names: string[]
    let rows: readonly Row[] = []
    if ('arrived' in lost) {
      likely = await lost.arrived(sent.sent, sent.note)
      if (likely !== undefined && (isOwn || (!isOutdated && !lost.known))) return { ...sent, record: likely, isOutdated }
      if (!lost.known) return
      names = [lost.known(sent.sent, sent.note)]
    } else {
      const made = async (among: readonly Row[]) => (lost.made ? lost.made(among, sent.sent, sent.note) : among[0] as Data | undefined)
      rows = await look(last, lost, $api.postForm)
      const former = before.get(text)
      const record = former && await made(rows.filter(({ id }) => !former.has(id)))
      if (record !== undefined) return { ...sent, record, isOutdated }
      if (isOwn && !former) before.set(text, new Set(rows.map(({ id }) => id)))
      likely = await made(rows)
      names = rows.slice(0, 5).map(lost.name)
    }
    if (likely === undefined) return
    const choice = await chooseOption([t('app.thatIsIt'), t('app.sendAgain')], t('system.cancel'), `${t('app.alikeThere')}\n\n${names.join('\n')}`)
    if (choice === undefined) throw new RequestFailed()
    // Entered anew, it is all that the form holds now.
    if (choice === 0) return { ...isOwn ? sent : { sent: form.fields, note: form.note as Note }, record: likely }
    for (const { id } of rows) others.add(id)
    journal.strike(last.subject)
  }

  return {
    note,
    find,
    /** It is known what became of a form: the next one may be like it. */
    settle: (form: { fields: unknown }) => before.delete(textOf(form)),
    /** The same for all, since the page or panel was opened anew. */
    forget: () => before.clear(),
  }
}

/**
 * Whether a listed record says what was sent under these names. Servers write numbers as texts, round them to cents, write times more
 * precisely, and what is none as 0, null or nothing.
 */
export const agrees = <Record, Sent>(record: Record, sent: Sent, ...names: (keyof Record & keyof Sent)[]) =>
  names.every((name) => isSameValue(plainText(record[name]), plainText(sent[name])))
const plainText = (value: unknown) => String(value ?? '').trim()
const isSameValue = (one: string, other: string) =>
  one === other || Math.abs(Number(one) - Number(other)) < 0.006 || (/^\d{4}-\d\d-\d\d/.test(one && other) && isSameTime(one, other))

/** Where a record names who entered it, that is the user. */
export const isMine = (maker: string | null | undefined) => !maker || maker === $user.name

/** Of a form that makes several records: its own, once there is one for each. */
export function oneForEach<Wanted, Row>(wanted: readonly Wanted[], rows: readonly Row[], isOf: (row: Row, one: Wanted) => boolean): Row[] | undefined {
  const left = [...rows]
  const own = wanted.flatMap((one) => {
    const at = left.findIndex((row) => isOf(row, one))
    return at < 0 ? [] : left.splice(at, 1)
  })
  return own.length === wanted.length ? own : undefined
}
