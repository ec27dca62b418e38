import { computed, ref } from 'vue'
import type { Endpoint, FieldValue } from '@/api/endpoint'
import type { SearchedList } from '@/composables/useListSearch'
import { usePagedList } from '@/composables/usePagedList'
import { useScan } from '@/composables/useScan'
import { useInnerView } from '@/shell/pages'

/**
 * Scan review: shows what was booked on a scanned code in place of the list, until the next search. `shown` is the list in sight.
 * Use `search` instead of the list's own. `KeepAlive` around the rows lets the list keep its place.
 */
export function useReview<Row extends { id: number }, Data>(
  list: SearchedList<Row, Data>, endpoint: Endpoint<{ code?: string }, Data>,
  { canScan, then }: { canScan?: () => boolean; then?: (rows: readonly Row[]) => unknown } = {},
) {
  const review = usePagedList<{ code?: string }, Data, Row>({ endpoint, idOf: ({ id }) => id, limit: 0, firstLoad: false })
  const isReview = ref(false)
  const shown = computed(() => (isReview.value ? review : list))
  const { start } = useScan({ handle: lookUp, once: true, canScan })
  // A page that was opened for a code has no list to return to.
  useInnerView(() => isReview.value && list.searches.value > 0, () => {
    isReview.value = false
    void list.reload()
  })

  async function lookUp(code: string) {
    isReview.value = true
    review.clear()
    await review.search({ code })
    await then?.(review.rows.value)
  }
  function search(change?: string | object, value?: FieldValue) {
    isReview.value = false
    return list.search(change, value)
  }
  return { shown, isReview, search, reload: () => shown.value.reload(), lookUp, scan: start }
}
