import { listSendDetail } from '@/api/order'
import type { SendDetail } from '@/api/records/order'
import { expectSame } from '@/composables/expectSame'
import { findRow } from '@/composables/findRow'

/** Whether a part of a line still has to leave the stock. */
export const isWaiting = ({ sdicomplete, stockOutUnit, unit }: SendDetail) => !sdicomplete && stockOutUnit < unit

const changeable = ({ unit, cancelUnit, wid, posData }: SendDetail) => [unit, cancelUnit, wid, posData]

/** Stops saving a line of a shipment if a colleague has changed it since the panel was opened. */
export async function expectSameLine(line: SendDetail, close: () => void) {
  const now = await findRow(listSendDetail, { sdid: line.sdid, page: 1, limit: -1 }, line.id)
  expectSame(changeable(line), now && changeable(now), close)
}
