import type { Endpoint } from '@/api/endpoint'
import { $Show, t } from '@/common'
import { journal, subjectOf } from '@/common/journal'
import { RequestFailed } from '@/common/request'
import { deliver, type Refusal } from '@/composables/deliver'
import { to } from '@/composables/useSave'
import { momentText } from '@/plain/dates'

/**
 * Books a scanned code. Resolves with what was booked, or with the refusal for `useScan`.
 *
 * After a lost answer the code is sent again, since the server takes a box only once. `isPart` is for codes that it takes several
 * times, such as for a part of a box: then the next scan first tells the user which code got no answer.
 */
export async function bookCode<Fields, Data>(
  endpoint: Endpoint<Fields, Data>, fields: NoInfer<Fields>, code: number | string, isPart = false,
): Promise<{ data: Data } | Refusal> {
  const note = { code, time: momentText(Date.now()) }
  const subject = subjectOf(endpoint, isPart ? 'part' : code)
  const last = isPart && journal.unanswered(subject)
  if (last && !await $Show.ask(t('app.partUnsure', last.note as typeof note))) {
    // The user is told only once.
    journal.strike(last)
    throw new RequestFailed()
  }
  const outcome = await deliver(to(endpoint, fields, note), 'again', subject)
  return 'record' in outcome ? { data: outcome.record } : outcome
}
