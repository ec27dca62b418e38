import type { Endpoint } from '@/api/endpoint'
import { t } from '@/common'
import { subjectOf } from '@/common/journal'
import { deliver } from '@/composables/deliver'
import { to } from '@/composables/useSave'

/**
 * Books a scanned code that the server takes only once, such as a box that comes into stock. Resolves with what was booked, or
 * with the refusal for `useScan`. The refusal also says if an earlier scan without an answer may be the reason.
 */
export async function bookCode<Fields, Data>(endpoint: Endpoint<Fields, Data>, fields: NoInfer<Fields>, code: number | string): Promise<{ data: Data } | { refused: string }> {
  const outcome = await deliver(to(endpoint, fields), 'again', subjectOf(endpoint, code))
  if ('record' in outcome) return { data: outcome.record }
  const { reason, isOpen } = outcome.state === 'refused' ? outcome : { reason: '', isOpen: false }
  return { refused: isOpen ? t('app.perhapsDone', { reason }).trim() : reason }
}
