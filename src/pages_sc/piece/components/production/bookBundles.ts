import { json } from '@/api/endpoint'
import { scanQrCodeConfirm } from '@/api/process'
import { t } from '@/common'
import { journal, subjectOf } from '@/common/journal'
import { SessionEnded } from '@/common/request'
import { to } from '@/composables/useSave'
import { hideToast } from '@/shell/overlay'
import type { Booking, Mode } from './board'

/** The subject of all bookings on a code, see `subjectOf`. */
export const workOn = (siid: number) => subjectOf(scanQrCodeConfirm, siid)

/** Sends all bookings at the same time. If one is refused or lost, the others still count. */
export async function bookBundles(siid: number, fail: Mode, bookings: readonly Booking[]) {
  // The code has just been read, so it is known whether earlier bookings have arrived.
  journal.about(workOn(siid)).forEach(journal.strike)
  const answers = await Promise.all(bookings.map(({ process, data, unit }) =>
    journal.send(to(scanQrCodeConfirm, { siid, process, fail, data: json(data), unit }), `${workOn(siid)}/${process}`).catch((error: unknown) => {
      if (error instanceof SessionEnded) throw error
      return undefined
    })))
  const refusals = answers.flatMap((answer) => (answer && answer.code !== 1 ? answer.msg || t('system.fail') : []))
  const isLost = answers.includes(undefined)
  // The page itself tells the user.
  if (isLost) hideToast()
  return { rows: answers.flatMap((answer) => (answer?.code === 1 ? answer.data.data : [])), refusal: [...new Set(refusals)].join('\n'), isLost }
}
