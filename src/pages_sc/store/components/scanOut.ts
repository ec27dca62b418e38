import type { BookedStockOut } from '@/api/records/stock'
import { getCollectionDetails, getStockQrCode, scanOutRecord, type ScanOut } from '@/api/stock'
import { $api, $user } from '@/common'
import { journal } from '@/common/journal'
import { bookCode } from '@/flows/bookCode'
import { searchTime } from '@/plain/dates'

/** When boxes were scanned that got no answer, by their codes. The journal forgets them with the next scan. */
const lostAt = new Map<string, number>()

/**
 * Books a scanned box out, or a part of it. `moved` has the stock movements that this made. If the answer is lost, the box may have left,
 * and the server refuses it when it is scanned again. Then `moved` has the movement of the first scan: the printed list must contain it.
 * `listed` has the movements on the page.
 */
export async function scanOut(fields: ScanOut, isPart: boolean, listed: readonly { id: number }[]) {
  // Those of all boxes, since the next part of any box removes the note about a part.
  for (const { endpoint, fields: sent, at } of journal.list()) if (endpoint === scanOutRecord) lostAt.set((sent as ScanOut).code, at)
  const answer = await bookCode(scanOutRecord, fields, fields.code, isPart)
  const moved = 'data' in answer ? answer.data : await movedBefore(fields.code, listed)
  lostAt.delete(fields.code)
  return { answer, moved }
}

async function movedBefore(code: string, listed: readonly { id: number }[]): Promise<BookedStockOut[]> {
  const sentAt = lostAt.get(code)
  if (!sentAt) return []
  // The box is among the last few that are not on the page. Some users may not see them.
  const moves = await $api.postForm(getCollectionDetails, { type: 2, eid: $user.id, start: searchTime(sentAt), page: 1, limit: listed.length + 5 })
  const others = moves.code === 1 ? moves.data.list.filter(({ id, sinumber }) => sinumber && !listed.some((row) => row.id === id)) : []
  for (const record of others) {
    // A box that has come back is in stock.
    const boxes = await $api.postForm(getStockQrCode, { number: record.sinumber, state: 2, page: 1, limit: 20 })
    if (boxes.code === 1 && boxes.data.data.some((box) => box.code === code || box.number === code)) return [{ ...record, unit: -record.out }]
  }
  return []
}
