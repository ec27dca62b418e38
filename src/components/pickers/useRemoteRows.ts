import { computed, shallowRef, watch } from 'vue'
import type { Endpoint, Success } from '@/api/endpoint'
import { usePagedList, type PagedList, type RowOf } from '@/composables/usePagedList'

/** Makes rows of an answer and appends them. */
export type RowBuilder<Data, Row> = (answer: Success<Data>, rows: Row[]) => void

interface Source<Data, Row> {
  getUrl?: Endpoint<unknown, Data>
  limit: number
  setFunc?: RowBuilder<Data, Row>
}

/** A paged list whose page names the path, which may change, and builds the rows, also from answers that are no list. */
export function useRemoteRows<Data, Row>(source: Source<Data, Row>): PagedList<Row> {
  const list = usePagedList<unknown, Data, RowOf<Data>>({
    get endpoint() { return source.getUrl! }, limit: source.limit, firstLoad: false, quiet: true,
  })
  const rows = shallowRef<Row[]>([])

  watch(list.rows, (records, before) => {
    const isFurtherPage = before.length > 0 && records[0] === before[0]
    const built = isFurtherPage ? [...rows.value] : []
    if (source.setFunc) source.setFunc({ code: 1, msg: '', data: list.sums.value!, count: list.total.value }, built)
    else built.push(...records.slice(isFurtherPage ? before.length : 0) as unknown as Row[])
    rows.value = built
  }, { flush: 'sync' })

  const hasMore = computed(() => source.limit > 0 && list.hasMore.value)
  return {
    ...list, rows, hasMore,
    isEmpty: computed(() => list.status.value === 'ready' && rows.value.length === 0),
    more: async () => { if (hasMore.value || list.status.value === 'failed') await list.more() },
  }
}
