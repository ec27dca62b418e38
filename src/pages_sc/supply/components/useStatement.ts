/*
 * Keeps a supplier's statement and its four paged lists in step through a single endpoint.
 * `search` starts all lists again at page 1, while `more` of one list raises only its own page,
 * and both go through `ask`. The lists share status, period and search, so they load, fail and
 * become outdated together. A number for each request makes sure that only the latest answer is
 * used.
 */
import { computed, ref, shallowRef } from 'vue'
import type { FieldValue } from '@/api/endpoint'
import { supplyPayment } from '@/api/material'
import type { SupplierStatement } from '@/api/records/material'
import { $api, $Show } from '@/common'
import type { ShownList } from '@/composables/usePagedList'
import { periodOf } from '@/plain/periods'

/**
 * The page size is the same for all lists, and `more` also uses it to work out how many rows have
 * been read.
 */
const limit = 10
type ListName = 'orderDetail' | 'returnDetail' | 'payData' | 'backData'

/**
 * Reads what a supplier is owed, and the four lists behind it. The first answer contains all of them. After that, each list reads
 * its next rows when the user reaches its end.
 */
export function useStatement(id: number) {
  const statement = shallowRef<SupplierStatement>()
  const status = ref<ShownList<unknown>['status']['value']>('waiting')
  const isOutdated = ref(false)
  const searches = ref(0)
  const period = ref('')
  const searchBox: Record<string, FieldValue> = {}
  // The conditions of the latest search without empty fields. Later pages are asked for with the
  // same ones, so rows of different searches do not mix.
  let searched: object = {}
  let pages = [1, 1, 1, 1]
  let newest = 0

  async function ask(wanted: number[]): Promise<SupplierStatement | undefined> {
    const own = ++newest
    status.value = 'loading'
    const [page1, page2, page3, page4] = wanted as [number, number, number, number]
    const answer = await $api.postForm(supplyPayment, {
      id, page1, page2, page3, page4, limit1: limit, limit2: limit, limit3: limit, limit4: limit, ...searched,
    }).catch(() => undefined)
    // A newer request has begun, so this answer is dropped, and the status is left to the newer
    // one.
    if (own !== newest) return
    status.value = answer?.code === 1 ? 'ready' : 'failed'
    if (answer?.code !== 1) return void (answer && $Show.error(answer.msg))
    // The pages move on only after a success, so a failed page is asked for again next time.
    pages = wanted
    return answer.data
  }

  /** Searches by one field and its value, or by several fields at once, as the search bar sends them. */
  async function search(change?: string | object, value?: FieldValue) {
    // Without arguments nothing changes here, which lets `more` repeat the last search.
    Object.assign(searchBox, typeof change === 'string' ? { [change]: value } : change)
    if (!(id > 0)) return
    searched = Object.fromEntries(Object.entries(searchBox).filter(([, filled]) => filled !== '' && filled !== undefined))
    // This stays true if the search fails. The old rows remain, and the next `more` repeats the
    // search instead of adding rows to them.
    isOutdated.value = true
    const found = await ask([1, 1, 1, 1])
    if (!found) return
    statement.value = found
    for (const list of lists) list.rows.value = found[list.name] as never[]
    period.value = periodOf(searched)
    isOutdated.value = false
    searches.value += 1
  }

  function listOf<Name extends ListName>(name: Name, at: 0 | 1 | 2 | 3) {
    type Row = SupplierStatement[Name][number]
    const rows = shallowRef<Row[]>([])
    const isEmpty = computed(() => status.value === 'ready' && !rows.value.length)
    async function more() {
      if (status.value === 'loading') return
      if (isOutdated.value) return search()
      // With a total of 25, pages 1 and 2 cover 10 and 20 rows, so there is more, but page 3
      // covers 30 and ends the list. A missing statement counts as a total of 0.
      if (pages[at]! * limit >= (statement.value?.[`total${(at + 1) as 1 | 2 | 3 | 4}`] ?? 0)) return void (status.value = 'ready')
      // The endpoint takes all four pages at once. For the third list, [1, 3, 2, 1] becomes [1, 3,
      // 3, 1], and only the rows of that list are used from the answer.
      const found = await ask(pages.map((page, list) => (list === at ? page + 1 : page)))
      if (found) rows.value = [...rows.value, ...found[name] as Row[]]
    }
    return { name, rows, status, isOutdated, isEmpty, period, searches, more } satisfies ShownList<Row> & { name: Name }
  }

  const orders = listOf('orderDetail', 0)
  const returns = listOf('returnDetail', 1)
  const paid = listOf('payData', 2)
  const refunded = listOf('backData', 3)
  const lists = [orders, returns, paid, refunded]

  void search()
  return { statement, search, orders, returns, paid, refunded }
}
