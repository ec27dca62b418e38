import { searchProcessScanRecord } from '@/api/process'
import { $api, t } from '@/common'
import { sameId } from '@/plain/records'

/**
 * Says what would be deleted together with a booking: the server also deletes the later work on its code, and with it the wages of
 * colleagues. `code` is the text of the code's label or the number beside it. Resolves with '' if nothing was booked later, and with
 * undefined if the server doesn't tell.
 */
export async function laterWork(code: string, { siid, id }: { siid: number; id: number }): Promise<string | undefined> {
  const { data } = await $api.postForm(searchProcessScanRecord, { code })
  const records = (data?.data ?? []).filter((record) => sameId(record.siid, siid))
  if (!records.some((record) => sameId(record.id, id))) return
  const later = records.filter((record) => record.id > id).map(({ processName, ename }) => `${processName} ${ename}`)
  return later.length ? [`${t('app.laterWorkToo')}:`, ...later].join('\n') : ''
}
