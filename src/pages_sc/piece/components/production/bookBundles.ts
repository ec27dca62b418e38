import { json } from '@/api/endpoint'
import { scanQrCodeConfirm } from '@/api/process'
import { $api, t } from '@/common'
import { hideToast } from '@/shell/overlay'
import type { Booking, Mode } from './board'

/** Sends bookings at once. Each may be refused or lost on its own: `trouble` says which, and the others hold all the same. */
export async function bookBundles(siid: number, fail: Mode, bookings: readonly Booking[]) {
  const answers = await $api.postAll(scanQrCodeConfirm, bookings.map(({ process, data, unit }) =>
    ({ siid, process, fail, data: json(data), unit })))
  const troubles = answers.flatMap((answer) => {
    if (!answer) return t('info.error-tips102')
    return answer.code === 1 ? [] : answer.msg || t('system.fail')
  })
  // The page says it, together with the refusals.
  if (answers.includes(undefined)) hideToast()
  return {
    rows: answers.flatMap((answer) => (answer?.code === 1 ? answer.data.data : [])),
    trouble: [...new Set(troubles)].join('\n'),
  }
}
