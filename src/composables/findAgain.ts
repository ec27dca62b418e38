import type { Answer, Endpoint } from '@/api/endpoint'
import { $api, $Show, $user, t } from '@/common'
import { Refused, RequestFailed } from '@/common/request'
import { isSameTime } from '@/plain/dates'
import { chooseOption, hideToast } from '@/shell/overlay'

/** What an answer holds. Whoever asked may be able to do without it, and nobody hears of a refusal yet. */
export function dataIn<Data>(answer: Answer<Data>): Data {
  if (answer.code === 1) return answer.data
  throw new Refused(answer.msg)
}

/**
 * What became of something whose answer was lost, as `look` finds out; nothing if it is to be sent again. While that gets no
 * answer either, nothing is sent, and the user tries again. Where he may not look, nobody will ever know: he decides, once,
 * and `decided` strikes off the lost try.
 */
export async function findOut<Found>(look: () => Promise<Found>, decided?: () => void, name?: string): Promise<Found | undefined> {
  try {
    return await look()
  } catch (error) {
    if (!(error instanceof Refused)) throw error
    // The question says the same.
    hideToast()
    if (!await $Show.ask(t('app.sendOnceMore', { reason: error.message }).trim(), name)) throw new RequestFailed()
    decided?.()
  }
}

/** Reads what tells records apart. */
type Read = <Fields, Data>(endpoint: Endpoint<Fields, Data>, fields: NoInfer<Fields>) => Promise<Data>
export interface Known { id: number | string }

/** How the record of a form is found again. */
export interface Likeness<Fields, Data, Row> {
  /**
   * The records that agree with the form in all that the server gives back of it, and whose maker, where they name him, is
   * the user: the newest first, and from no list that is cut short. None for an edit, which can be sent again.
   */
  like: (sent: Fields, read: Read) => Promise<readonly Row[]>
  /** What the user knows a record by, such as its date, its amount and who entered it. */
  name: (row: Row) => string
  /** What the form has made, unless that is the first row. Nothing while some are missing, for a form that makes several records. */
  made?: (rows: readonly Row[], sent: Fields) => Data | undefined | Promise<Data | undefined>
}

/**
 * What became of a form whose answer was lost. Only a record that was not there before the form was sent is taken for it.
 * Where that can't be told, the user sees what is there, and decides.
 */
export function findAgain<Fields, Data, Row extends Known>({ like, name, made = ([first]) => first as Data }: Likeness<Fields, Data, Row>) {
  /** What was like a form before that was sent, by the form's text: it may have changed since, and be sent again. Nothing while nobody knows. */
  const before = new Map<string, Set<Known['id']>>()
  const keep = (sent: Fields, rows: readonly Row[]) => before.set(JSON.stringify(sent), new Set(rows.map(({ id }) => id)))
  /** What the user has told apart from his form: nobody asks him twice. */
  const others = new Set<Known['id']>()
  let newest = 0

  const look = (sent: Fields, ask: typeof $api.postForm) =>
    like(sent, async (endpoint, fields) => dataIn(await ask(endpoint, fields as never)))

  /** Notes what is there before a form is sent. Saving neither waits for this nor fails with it, and nobody hears of it. */
  async function note(sent: Fields) {
    const own = ++newest
    before.delete(JSON.stringify(sent))
    const rows = await look(sent, $api.postSilently).catch((error: unknown) => {
      if (!(error instanceof RequestFailed)) throw error
    })
    if (rows && own === newest) keep(sent, rows)
  }

  /** Settles with what the form has made, or with nothing when it is to be sent again. Rejects when the user wants neither. */
  async function find(sent: Fields): Promise<{ record: Data } | undefined> {
    const rows = (await look(sent, $api.postForm)).filter(({ id }) => !others.has(id))
    const former = before.get(JSON.stringify(sent))
    const own = former && await made(rows.filter(({ id }) => !former.has(id)), sent)
    if (own !== undefined) return { record: own }
    const likely = await made(rows, sent)
    if (likely !== undefined) {
      const question = `${t('app.alikeThere')}\n\n${rows.slice(0, 5).map(name).join('\n')}`
      const choice = await chooseOption([t('app.thatIsIt'), t('app.sendAgain')], t('system.cancel'), question)
      if (choice === undefined) throw new RequestFailed()
      if (choice === 0) return { record: likely }
      for (const { id } of rows) others.add(id)
    }
    newest += 1
    keep(sent, rows)
  }

  /** What was there before is unknown again: the form may be about the same record, or about another one like it. */
  function forget() {
    newest += 1
    before.clear()
  }
  return { note, find, forget }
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
