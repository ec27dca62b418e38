import { scanProductProcess, scanProductProcessConfirm, searchProcessScanRecord } from '@/api/process'
import { $api, $user, t } from '@/common'
import type PieceCheckPanel from './PieceCheckPanel.vue'
import { arrivedRow, bookedRows, type PieceRow } from './pieceRows'

/** Bookings whose answer was lost, by code: the names of their processes, joined by ",". */
const unanswered = new Map<string, string>()

/** Books a worker's own piece work as the worker settles it. Nothing when the worker gave up. */
export async function bookPiece(
  code: string, panel: InstanceType<typeof PieceCheckPanel> | null,
): Promise<{ done: string; rows: PieceRow[] } | { refused: string } | undefined> {
  // Else the next process would be booked, and paid, for work that nobody has done.
  const arrived = unanswered.has(code) ? await findArrived(code) : []
  if (arrived.length) return { done: t('info.piece-succ'), rows: arrived }

  const found = await $api.postForm(scanProductProcess, { code })
  if (found.code !== 1) return { refused: found.msg }
  const settled = await panel?.openPanel(found.data)
  if (!settled || 'refused' in settled) return settled
  const { siId, processId, processName, cuid, checkUnit, tprint, outUnit } = settled
  unanswered.set(code, processName)
  const answer = await $api.postForm(scanProductProcessConfirm, {
    srId: siId, processId, cuid,
    checkUnit: checkUnit || undefined, tprint: tprint || undefined, outUnit: outUnit || undefined,
  })
  unanswered.delete(code)
  if (answer.code !== 1) return { refused: answer.msg }
  const text = t(answer.data?.planComplete === 1 ? 'info.plan-complete' : 'info.piece-succ')
  return { done: text, rows: bookedRows(answer.data, processName) }
}

async function findArrived(code: string): Promise<PieceRow[]> {
  const names = unanswered.get(code)!.split(',')
  const { data } = await $api.postForm(searchProcessScanRecord, { code })
  unanswered.delete(code)
  return (data?.data ?? [])
    .filter(({ enumber, processName }) => enumber === $user.number && names.includes(processName))
    .map((record) => arrivedRow(record, code))
}
