import { scanProductProcess, scanProductProcessConfirm } from '@/api/process'
import { $api, $Show, t } from '@/common'
import type PieceCheckPanel from './PieceCheckPanel.vue'
import { bookedRows, type PieceRow } from './pieceRows'

/**
 * Books a worker's own piece work as the worker settles it. Answers the booked rows, a text when the server refused, or
 * nothing when the worker gave up.
 */
export async function bookPiece(
  code: string, panel: InstanceType<typeof PieceCheckPanel> | null,
): Promise<PieceRow[] | string | undefined> {
  const found = await $api.postForm(scanProductProcess, { code })
  if (found.code !== 1) return found.msg
  const settled = await panel?.openPanel(found.data)
  if (!settled) return
  const { siId, processId, processName, cuid, checkUnit, tprint, outUnit } = settled
  const answer = await $api.postForm(scanProductProcessConfirm, {
    srId: siId, processId, cuid,
    checkUnit: checkUnit || undefined, tprint: tprint || undefined, outUnit: outUnit || undefined,
  })
  if (answer.code !== 1) return answer.msg
  $Show.success(t(answer.data.planComplete === 1 ? 'info.plan-complete' : 'info.piece-succ'))
  return bookedRows(answer.data, processName)
}
