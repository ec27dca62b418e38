import type { Ref } from 'vue'
import { cancelQrCodeScanRecord, searchProcessScanRecord } from '@/api/process'
import { $api } from '@/common'
import { useAction } from '@/composables/useAction'
import { needed } from '@/composables/useSave'
import { withoutBooking, type BookedRow } from './pieceRows'

/** Deletes a booking that was made since the page opened. */
export const useUnbook = <Row extends BookedRow>(rows: Ref<Row[]>) => useAction({
  endpoint: cancelQrCodeScanRecord,
  fields: ({ id }: Row) => ({ id, delAfter: 1 }),
  arrived: async ({ id, code = '' }) =>
    !(await needed($api.postForm(searchProcessScanRecord, { code }))).data.some((record) => id.split(',').includes(String(record.id))),
  toast: 'info.del-succ',
  delay: 1200,
  then: (row) => { rows.value = withoutBooking(rows.value, row) },
})
