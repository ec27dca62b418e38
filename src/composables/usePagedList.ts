import { computed, onScopeDispose, ref, shallowRef, toValue, type Ref } from 'vue'
import type { Endpoint, Exactly, Success } from '@/api/endpoint'
import { $api, $Show } from '@/common'
import { lastLoss } from '@/common/request'
import { periodOf } from '@/plain/periods'
import { onReturn } from '@/shell/pages'

/** The row type of a list. Lists come in the three shapes of `src/api/endpoint.ts`, or as `datas` from a neighbouring service. */
export type RowOf<Data> =
  Data extends readonly (infer Row)[] ? Row
    : Data extends { list: readonly (infer Row)[] } ? Row
      : Data extends { data: readonly (infer Row)[] } ? Row
        : Data extends { datas: readonly (infer Row)[] } ? Row : never

/** Makes rows from an answer and appends them to `rows`. */
export type RowBuilder<Data, Row> = (answer: Success<Data>, rows: Row[]) => void

interface Options<Fields, Data, Row, Fixed> {
  endpoint: Endpoint<Fields, Data> | (() => Endpoint<Fields, Data>)
  /** Rows per page. -1 asks for all rows at once; 0 is for an endpoint without pages. */
  limit?: number
  /** How many pages the first search loads at once. */
  firstPages?: number
  /** Sent with every request, together with the search conditions. */
  fixed?: () => Exactly<Fixed, Fields>
  /** Turns a record, as the server sent it, into the row that the page shows. */
  toRow?: (record: RowOf<Data>) => Row
  /** Makes the rows, if the answer does not hold them as a list. */
  append?: RowBuilder<Data, Row>
  /** Returns the total number of rows, if the answer holds it in another place. */
  totalOf?: (data: Data) => number
  /**
   * Identifies a row. What is open or typed in a row then stays with it when other rows come or go, and a row that new records
   * push to the next page does not show twice.
   */
  idOf?: (row: Row) => number | string
  /** false: the list loads with the first search, not when the page opens. */
  firstLoad?: boolean
  /** Reads the list again when the user returns from a page that may have changed it. After a lost answer this always happens. */
  reloadOnReturn?: boolean
  /** Shows no loading mask, for lists inside panels that stay usable while they load. */
  quiet?: boolean
  /** Shows no message if the server refuses, for lists that load with the page and not at the user's request. */
  silent?: boolean | (() => boolean)
}

export interface PagedList<Row, Data = unknown> {
  rows: Ref<Row[]>
  total: Ref<number>
  /** The newest answer, for the figures that it holds beside its rows. */
  sums: Ref<Data | undefined>
  /**
   * `waiting` before the first request and after `clear`; `failed` after a refusal or a lost request, which leave the rows as
   * they were.
   */
  status: Ref<'waiting' | 'loading' | 'ready' | 'failed'>
  /**
   * The rows, total and sums do not belong to the newest search, which is still loading or has failed. Check this before you
   * change all rows at once.
   */
  isOutdated: Ref<boolean>
  /** The server has answered, and there are no rows. */
  isEmpty: Ref<boolean>
  hasMore: Ref<boolean>
  /**
   * The search conditions of the rows in sight. Read what the page shows beside the rows, such as their period, from here, so
   * that it changes together with them.
   */
  found: Ref<Readonly<Record<string, unknown>>>
  /** The days that the rows are limited to, such as "2026-03-01 ~ 2026-03-31"; empty without a limit. */
  period: Ref<string>
  idOf?: (row: Row) => number | string
  /** Counts the searches that have loaded their rows. */
  searches: Ref<number>
  /** Starts again at page 1 with these conditions, or with the last ones if none are given. */
  search: (fields?: object) => Promise<void>
  /** Loads the next page. After a failure it asks again. */
  more: () => Promise<void>
  /** Reads all loaded pages again, after a change to a row that may be on any of them. */
  reload: () => Promise<void>
  /** Removes the rows and their sums until the next search. */
  clear: () => void
}

/** The part of a list that `PagedRows` needs. */
export type ShownList<Row> = Pick<PagedList<Row>, 'rows' | 'status' | 'isOutdated' | 'isEmpty' | 'period' | 'searches' | 'idOf' | 'more'>

/** A list that the server sends in pages. It shows only the answer to the newest request, and keeps the pages in order. */
export function usePagedList<
  Fields, Data, Row = RowOf<Data>,
  // Without `Record<never, never>` a single misspelt name, which shares nothing with `Fields`, would pass.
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
  /** The rows of the newest search have not arrived yet. */
  let isNewSearch = true
  let newest = 0
  let readAt = 0

  /** Asks for a page. Resolves with whether its rows are shown. */
  async function ask(page: number, size: number, quiet: boolean): Promise<boolean> {
    const own = ++newest
    readAt = Date.now()
    status.value = 'loading'
    const conditions = { ...options.fixed?.(), ...searched }
    const fields = limit ? { ...conditions, page, limit: size } : conditions
    const send = quiet || options.quiet ? $api.postUnshown : $api.postForm
    const answer = await send(toValue(options.endpoint), fields as never).catch(() => undefined)
    if (own !== newest) return false
    if (answer?.code !== 1) {
      if (answer && !toValue(options.silent)) $Show.error(answer.msg)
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
    // Only for page 1: each new value redraws all rows that read it.
    if (page === 1) found.value = conditions
    status.value = 'ready'
    return true
  }

  async function search(fields?: object) {
    if (fields) searched = { ...fields }
    isNewSearch = true
    await readAgain()
  }

  /** Asks again for what is loaded, or for the first rows of a search that has not got them yet. */
  async function readAgain(quiet = false) {
    const firstPages = searches.value ? 1 : options.firstPages ?? 1
    const pages = isNewSearch ? firstPages : loadedPages.value
    isOutdated.value = true
    if (!await ask(1, pages * limit, quiet)) return
    isOutdated.value = false
    loadedPages.value = pages
    if (isNewSearch) searches.value += 1
    isNewSearch = false
  }
  const reload = () => readAgain()

  const hasMore = computed(() => limit > 0 && loadedPages.value > 0 && loadedPages.value * limit < total.value)

  async function more() {
    if (status.value === 'loading') return
    if (isOutdated.value) return reload()
    if (!hasMore.value) return
    const before = total.value
    if (!await ask(loadedPages.value + 1, limit, true)) return
    loadedPages.value += 1
    // A colleague has deleted rows. The next ones have moved up to pages that were read before, and would be missing.
    if (total.value < before) await readAgain(true)
  }

  function clear() {
    newest++
    rows.value = []
    total.value = 0
    sums.value = undefined
    found.value = {}
    loadedPages.value = 0
    isNewSearch = true
    isOutdated.value = true
    status.value = 'waiting'
  }

  onReturn(() => {
    // Nobody has searched yet, such as in a picker that was never opened.
    if (status.value === 'waiting') return
    if (options.reloadOnReturn || lastLoss.at > readAt) void reload()
    // Repeats a request that failed, such as when the session had ended and the user has signed in again.
    else if (status.value === 'failed') void more()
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

/** Returns the records of an answer and how many there are in all. An answer without rows is an empty list. */
function readList<Data>(answer: Success<Data>): { records: RowOf<Data>[]; total: number } {
  const records = recordsIn(answer.data)
  if (Array.isArray(answer.data)) return { records, total: Number(answer.count) || records.length }
  const { list, total, count, data_count: counted } = (answer.data ?? {}) as { list?: unknown; total?: number; count?: number; data_count?: number }
  return { records, total: Number(list ? answer.count ?? total : total ?? count ?? counted ?? answer.count) || records.length }
}

/** Returns the rows of a list, in whichever shape it comes. */
export function recordsIn<Data>(data: Data): RowOf<Data>[] {
  if (Array.isArray(data)) return data
  const { list, data: nested, datas } = (data ?? {}) as Partial<Record<'list' | 'data' | 'datas', RowOf<Data>[]>>
  return list ?? nested ?? datas ?? []
}
