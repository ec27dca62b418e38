import { computed, onActivated, onDeactivated, onScopeDispose, ref, shallowRef, type Ref } from 'vue'
import type { Endpoint, Exactly, Success } from '@/api/endpoint'
import { $api, $Show } from '@/common'
import { lastLoss } from '@/common/request'
import { periodOf } from '@/plain/periods'

/** The three shapes in which lists come, see `src/api/endpoint.ts`, and `datas` of a neighbouring service. */
export type RowOf<Data> =
  Data extends readonly (infer Row)[] ? Row
    : Data extends { list: readonly (infer Row)[] } ? Row
      : Data extends { data: readonly (infer Row)[] } ? Row
        : Data extends { datas: readonly (infer Row)[] } ? Row : never

/** Makes rows of an answer and appends them. */
export type RowBuilder<Data, Row> = (answer: Success<Data>, rows: Row[]) => void

interface Options<Fields, Data, Row, Fixed> {
  /** Read at each request: a getter may change it. */
  endpoint: Endpoint<Fields, Data>
  /** -1 asks for all rows at once, 0 an endpoint that knows no pages. */
  limit?: number
  /** How many pages the first search brings at once. */
  firstPages?: number
  /** Sent with every request, beside what was searched for. */
  fixed?: () => Exactly<Fixed, Fields>
  /** What the page shows of a record; its first argument is as the server sent it. */
  toRow?: (record: RowOf<Data>) => Row
  /** For answers whose rows are not those of a list. */
  append?: RowBuilder<Data, Row>
  /** How many rows there are in all, where those answers say it elsewhere too. */
  totalOf?: (data: Data) => number
  /**
   * What makes a row itself, wherever it stands. A row then keeps what is open or typed in it when others come or go,
   * and none shows twice when new records push it to the next page.
   */
  idOf?: (row: Row) => number | string
  /** false: the first search starts the list, not the page's opening. */
  firstLoad?: boolean
  /** The pages that open above this one may change what stands in the list. After a lost answer it is read again anyway. */
  reloadOnReturn?: boolean
  /** Without the loading mask, for lists inside panels that stay usable meanwhile. */
  quiet?: boolean
  /** A refusal is not worth a word: lists that load with a page, before anybody has asked for them. */
  silent?: boolean
}

export interface PagedList<Row, Data = unknown> {
  rows: Ref<Row[]>
  total: Ref<number>
  /** What stands beside the rows of the newest answer. */
  sums: Ref<Data | undefined>
  /** `waiting` until the first answer; `failed` after a refusal or a lost request, when the rows stay as they were. */
  status: Ref<'waiting' | 'loading' | 'ready' | 'failed'>
  /**
   * The rows, total and sums are not those of the newest search, which is on its way or got no answer. Whoever does
   * something to all of them looks here first.
   */
  isOutdated: Ref<boolean>
  /** Answered, and nothing there. */
  isEmpty: Ref<boolean>
  hasMore: Ref<boolean>
  /**
   * The conditions whose rows are shown. What stands beside the rows, such as their period, is read from here: then it
   * never runs ahead of them.
   */
  found: Ref<Readonly<Record<string, unknown>>>
  /** The days that the newest answer was limited to, "2026-03-01 ~ 2026-03-31"; empty without any. */
  period: Ref<string>
  idOf?: (row: Row) => number | string
  /** How many searches have brought their rows. */
  searches: Ref<number>
  /** Starts again at page 1 with these fields, or with the last ones. */
  search: (fields?: object) => Promise<void>
  /** The next page. What failed is asked for again. */
  more: () => Promise<void>
  /** Everything that was loaded, anew: after a change to a row that may stand on any page. */
  reload: () => Promise<void>
  /** Takes the rows and their sums away until the next search. */
  clear: () => void
}

/** What `PagedRows` needs of a list. */
export type ShownList<Row> = Pick<PagedList<Row>, 'rows' | 'status' | 'isOutdated' | 'isEmpty' | 'period' | 'searches' | 'idOf' | 'more'>

/** A list that the server hands out in pages. Only answers to the newest search are shown, and pages keep their order. */
export function usePagedList<
  Fields, Data, Row = RowOf<Data>,
  // `Record<never, never>`: else a single misspelt name, which shares nothing with `Fields`, would pass.
  const Fixed extends Partial<Fields> & Record<never, never> = Partial<Fields>,
>(options: Options<Fields, Data, Row, Fixed>): PagedList<Row, Data> {
  const { limit = 20, toRow = (record: RowOf<Data>) => record as unknown as Row } = options
  const rows = shallowRef<Row[]>([])
  const total = ref(0)
  const sums = shallowRef<Data>()
  const status = ref<PagedList<Row>['status']['value']>('waiting')
  const loadedPages = ref(0)
  const searches = ref(0)
  const isOutdated = ref(false)
  const found = shallowRef<Record<string, unknown>>({})
  let searched: object = {}
  let newest = 0
  let readAt = 0

  /** Settles with whether the rows of the answer are shown. */
  async function ask(page: number, size: number, quiet: boolean): Promise<boolean> {
    const own = ++newest
    readAt = Date.now()
    status.value = 'loading'
    const conditions = { ...options.fixed?.(), ...searched }
    const fields = limit ? { ...conditions, page, limit: size } : conditions
    const send = quiet || options.quiet ? $api.postUnshown : $api.postForm
    const answer = await send(options.endpoint, fields as never).catch(() => undefined)
    if (own !== newest) return false
    if (answer?.code !== 1) {
      if (answer && !options.silent) $Show.error(answer.msg)
      status.value = 'failed'
      return false
    }
    const read = readList<Data>(answer)
    const shown = page === 1 ? [] : [...rows.value]
    if (options.append) options.append(answer, shown)
    else shown.push(...read.records.map(toRow))
    total.value = options.totalOf?.(answer.data) ?? read.total
    sums.value = answer.data
    rows.value = options.idOf ? withoutRepeats(shown, options.idOf) : shown
    // Set anew with each page, it would draw every row again that reads it.
    if (page === 1) found.value = conditions
    status.value = 'ready'
    return true
  }

  async function search(fields?: object) {
    if (fields) searched = { ...fields }
    if (await startAgain(searches.value ? 1 : options.firstPages ?? 1)) searches.value += 1
  }

  async function startAgain(pages: number) {
    isOutdated.value = true
    if (!await ask(1, pages * limit, false)) return false
    isOutdated.value = false
    loadedPages.value = pages
    return true
  }

  const hasMore = computed(() => limit > 0 && loadedPages.value > 0 && loadedPages.value * limit < total.value)

  async function more() {
    if (status.value === 'loading') return
    if (isOutdated.value) return search()
    if (!hasMore.value) return
    if (await ask(loadedPages.value + 1, limit, true)) loadedPages.value += 1
  }

  const reload = async () => void await startAgain(limit > 0 ? Math.max(1, loadedPages.value) : 1)

  function clear() {
    newest++
    rows.value = []
    total.value = 0
    sums.value = undefined
    found.value = {}
    loadedPages.value = 0
    isOutdated.value = true
    status.value = 'waiting'
  }

  let wasAway = false
  onDeactivated(() => { wasAway = true })
  onActivated(() => {
    if (wasAway && (options.reloadOnReturn || lastLoss.at > readAt)) void reload()
    // What was lost is asked for again, such as when the session had ended and the user has signed in.
    else if (wasAway && status.value === 'failed') void more()
  })
  onScopeDispose(() => { newest++ })
  if (options.firstLoad !== false) void search()

  const isEmpty = computed(() => status.value === 'ready' && rows.value.length === 0)
  const period = computed(() => periodOf(found.value))
  return { rows, total, sums, status, isOutdated, isEmpty, hasMore, found, period, idOf: options.idOf, searches, search, more, reload, clear }
}

function withoutRepeats<Row>(rows: Row[], idOf: (row: Row) => number | string): Row[] {
  const known = new Set<number | string>()
  return rows.filter((row) => !known.has(idOf(row)) && known.add(idOf(row)))
}

/** An answer without rows is an empty list. */
function readList<Data>(answer: Success<Data>): { records: RowOf<Data>[]; total: number } {
  const records = recordsIn(answer.data)
  if (Array.isArray(answer.data)) return { records, total: Number(answer.count) || records.length }
  const { list, total, count, data_count: counted } = (answer.data ?? {}) as { list?: unknown; total?: number; count?: number; data_count?: number }
  return { records, total: Number(list ? answer.count ?? total : total ?? count ?? counted ?? answer.count) || records.length }
}

/** The rows of a list, in whichever shape it comes. */
export function recordsIn<Data>(data: Data): RowOf<Data>[] {
  if (Array.isArray(data)) return data
  const { list, data: nested, datas } = (data ?? {}) as Partial<Record<'list' | 'data' | 'datas', RowOf<Data>[]>>
  return list ?? nested ?? datas ?? []
}
