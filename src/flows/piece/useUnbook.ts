import type { Ref } from 'vue'
import { cancelQrCodeScanRecord, searchProcessScanRecord } from '@/api/process'
import { $api, $Show, t } from '@/common'
import { useAction } from '@/composables/useAction'
import { needed } from '@/composables/useSave'
import { sameId } from '@/plain/records'
import { withoutBooking, type BookedRow } from './pieceRows'

/** Deletes a booking that was made since the page opened. Asks only if others have gone on with the same code: their work goes, too. */
export function useUnbook<Row extends BookedRow>(rows: Ref<Row[]>) {
  const recordsOn = ({ code = '' }: Row) => $api.postForm(searchProcessScanRecord, { code })
  const idsOf = ({ id }: Row) => id.split(',').map(Number)
  const remove = useAction({
    endpoint: cancelQrCodeScanRecord,
    fields: ({ id }: Row) => ({ id, delAfter: 1 }),
    arrived: async (row) => !(await needed(recordsOn(row))).data.some(({ id }) => idsOf(row).includes(Number(id))),
    toast: 'info.del-succ',
    delay: 1200,
    then: (row) => { rows.value = withoutBooking(rows.value, row) },
  })

  return async (row: Row) => {
    const { data } = await recordsOn(row)
    const own = rows.value.flatMap(idsOf)
    const later = (data?.data ?? []).filter(({ id, siid }) => sameId(siid, row.srId) && id > Math.max(...idsOf(row)) && !own.includes(id))
    const names = later.map(({ processName, ename }) => `${processName} ${ename}`)
    if (!later.length || await $Show.ask(t('info.check-del'), [row.processName, ...names].join('\n'))) await remove(row)
  }
}
