import { json } from '@/api/endpoint'
import { scanQrCodeConfirm } from '@/api/process'
import { $api, t } from '@/common'
import { hideToast } from '@/shell/overlay'
import type { Booking, Mode } from './board'

/** Sends bookings at once. Each may be refused or lost on its own, and the others hold all the same. */
export async function bookBundles(siid: number, fail: Mode, bookings: readonly Booking[]) {
  const answers = await $api.postAll(scanQrCodeConfirm, bookings.map(({ process, data, unit }) =>
    ({ siid, process, fail, data: json(data), unit })))
  const refusals = answers.flatMap((answer) => (answer && answer.code !== 1 ? answer.msg || t('system.fail') : []))
  const isLost = answers.includes(undefined)
  // The page says it.
  if (isLost) hideToast()
  return { rows: answers.flatMap((answer) => (answer?.code === 1 ? answer.data.data : [])), refusal: [...new Set(refusals)].join('\n'), isLost }
}
