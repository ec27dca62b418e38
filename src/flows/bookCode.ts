import type { Endpoint } from '@/api/endpoint'
import { $common, t } from '@/common'
import { subjectOf } from '@/common/journal'
import { deliver, type Refusal } from '@/composables/deliver'
import { to } from '@/composables/useSave'

const timeText = (at: number) => $common.formatTime(new Date(at)).slice(5, 16)

/**
 * Books a scanned code. Resolves with what was booked, or with the refusal for `useScan`.
 *
 * After a lost answer the code is sent again, since the server takes a box only once. `isPart` is for codes that it takes several
 * times, such as for a part of a box: then the next scan first tells the user which code got no answer.
 */
export async function bookCode<Fields, Data>(
  endpoint: Endpoint<Fields, Data>, fields: NoInfer<Fields>, code: number | string, isPart = false,
): Promise<{ data: Data } | Refusal> {
  const note = { code, time: timeText(Date.now()) }
  const lost = isPart ? { ask: (last: typeof note) => t('app.partUnsure', last) } : 'again'
  const outcome = await deliver(to(endpoint, fields, note), lost, subjectOf(endpoint, isPart ? 'part' : code))
  return 'record' in outcome ? { data: outcome.record } : outcome
}
