import { searchProcessScanRecord } from '@/api/process'
import { $api, t } from '@/common'
import { RequestFailed } from '@/common/request'
import { sameId } from '@/plain/records'
import { topPage } from '@/shell/pages'

/**
 * Says what would be deleted together with a booking: the server also deletes the later work on its code, and with it the wages of
 * colleagues. `code` is the text of the code's label or the number beside it. Resolves with '' if nothing was booked later, and with
 * undefined if the server doesn't tell.
 */
export async function laterWork(code: string, { siid, id }: { siid: number; id: number }): Promise<string | undefined> {
  const page = topPage.value
  const { data } = await $api.postForm(searchProcessScanRecord, { code })
  // The user has left the page meanwhile, and nothing may be deleted or asked on the next one.
  if (topPage.value !== page) throw new RequestFailed()
  const records = (data?.data ?? []).filter((record) => sameId(record.siid, siid))
  if (!records.some((record) => sameId(record.id, id))) return
  const later = records.filter((record) => record.id > id).map(({ processName, ename }) => `${processName} ${ename}`)
  return later.length ? [`${t('app.laterWorkToo')}:`, ...later].join('\n') : ''
}
