/*
 * Deletes a booking in two steps: a lookup of later work on the same code, with a question unless
 * that finds none, and then the delete request, after which the row leaves the shared list.
 */
import type { Ref } from 'vue'
import { cancelQrCodeScanRecord, searchProcessScanRecord } from '@/api/process'
import { $api, $Show, t } from '@/common'
import { useAction } from '@/composables/useAction'
import { needed } from '@/composables/useSave'
import { laterWork } from './laterWork'
import { withoutBooking, type BookedRow } from './pieceRows'

/** Deletes a booking that was made since the page opened. Asks first, unless it is certainly the last one on its code. */
export function useUnbook<Row extends BookedRow>(rows: Ref<Row[]>) {
  // One row may stand for several records: '7,9' gives [7, 9], and the search for later work
  // starts from the highest, 9.
  const idsOf = ({ id }: Row) => id.split(',').map(Number)
  const remove = useAction({
    endpoint: cancelQrCodeScanRecord,
    fields: ({ id }: Row) => ({ id, delAfter: 1 }),
    // The deletion counts as arrived only if none of the row's records is found any more.
    arrived: async (row) =>
      !(await needed($api.postForm(searchProcessScanRecord, { code: row.code ?? '' }))).data.some(({ id }) => idsOf(row).includes(Number(id))),
    toast: 'info.del-succ',
    delay: 1200,
    then: (row) => { rows.value = withoutBooking(rows.value, row) },
  })
  return async (row: Row) => {
    const later = await laterWork(row.code ?? '', { siid: row.srId, id: Math.max(...idsOf(row)) })
    const isLast = later === ''
    // If the lookup cannot tell, `later` is nullish and the question shows a general warning
    // instead of the work found.
    if (isLast || await $Show.ask(t('info.check-del'), `${row.processName}\n\n${later ?? t('app.laterWorkToo')}`)) await remove(row)
  }
}
