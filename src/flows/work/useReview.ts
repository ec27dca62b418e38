import { computed, ref } from 'vue'
import type { Endpoint, FieldValue } from '@/api/endpoint'
import type { SearchedList } from '@/composables/useListSearch'
import { usePagedList } from '@/composables/usePagedList'
import { useScan } from '@/composables/useScan'
import { useInnerView } from '@/shell/pages'

interface Options<Row, Field> {
  /** The endpoint's name for the scanned code. */
  field?: Field
  /** Rows per page, for endpoints that need one. By default all bookings come in one answer. */
  limit?: number
  canScan?: () => boolean
  then?: (rows: readonly Row[]) => unknown
}

/**
 * Scan review: shows what was booked on a scanned code in place of the list, until the next search. `shown` is the list in sight.
 * Use `search` instead of the list's own. `KeepAlive` around the rows lets the list keep its place.
 */
export function useReview<Row, Data, Field extends string = 'code'>(
  list: SearchedList<Row, Data>, endpoint: Endpoint<Partial<Record<NoInfer<Field>, string>>, Data>,
  { field = 'code' as Field, limit = 0, canScan, then }: Options<Row, Field> = {},
) {
  const review = usePagedList<Partial<Record<Field, string>>, Data, Row>({ endpoint, idOf: list.idOf, limit, firstLoad: false })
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
    await review.search({ [field]: code })
    await then?.(review.rows.value)
  }
  function search(change?: string | object, value?: FieldValue) {
    isReview.value = false
    return list.search(change, value)
  }
  return { review, shown, isReview, search, reload: () => shown.value.reload(), lookUp, scan: start }
}
