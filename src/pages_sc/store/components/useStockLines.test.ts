/*
 * Plays a booking whose answer is lost and a second save, and counts how often the goods are
 * really booked. The requests come in a fixed order: stock, booking, search for the lost booking,
 * and, if that finds nothing, the booking again.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { json } from '@/api/endpoint'
import { addOutboundRecord } from '@/api/product'
import { to } from '@/composables/useSave'
import { timeText } from '@/plain/dates'
import { sheet } from '@/shell/overlay'
import { onPage, playServer } from '../../../../tests/page'
import { bookingLine } from './stockLines'
import { useStockLines } from './useStockLines'

const picked = { id: 1, spid: 2, name: '单鞋', number: 'A1', color: '黑', size: '39', img: [], punit: 12, packing: '件', basePack: '双', price: 9, wid: 7, count: 1 }
const stock = { code: 1, data: [{ id: 7, name: '主仓', negative: 0, stock: 24 }] }
const date = timeText(new Date())

// A match needs the product, the spec and the direction, but not the quantity: 10 units are
// offered although 12 were sent. The last case lists an arrival, another spec and a scanned box,
// none of which match.
it.each([
  ['not again if the user finds them among the movements', [{ pid: 1, spid: 2, date, out: -10 }], 1],
  ['not again if they came from a box', [{ pid: 1, spid: 2, date, out: -12, sinumber: 'K1', oper: '其他出库' }], 1],
  ['once more if only others are there', [{ pid: 1, spid: 2, date, in: 12 }, { pid: 1, spid: 3, date, out: -12 }, { pid: 1, spid: 2, date, out: -12, sinumber: 'K1', oper: '扫码出库' }], 2],
])('takes goods out after a lost answer %s', async (_, list, count) => {
  const sent = playServer()
  const { result: form } = onPage(() => useStockLines({
    isOut: true, adds: addOutboundRecord, toast: 'info.exit-succ',
    send: (lines) => to(addOutboundRecord, { date, oper: '其他出库', detail: json(lines.map(bookingLine)) }),
  }))
  void form.add([picked])
  await sent[0]!.answer(stock)
  // Not awaited, because saving cannot finish before the test has answered its requests below.
  void form.save()
  await flushPromises()
  await sent[1]!.lose()
  void form.save()
  await flushPromises()
  await sent[2]!.answer({ code: 1, data: { list }, count: list.length })
  // Without a match the booking is sent again. Otherwise the user is asked, and choosing the first
  // entry settles it without another request.
  if (count > 1) await sent[3]!.answer({ code: 1 })
  else sheet.value!.answer(0)
  // The form empties either way, so only the number of bookings tells the two outcomes apart.
  await vi.waitFor(() => expect(form.lines.value).toHaveLength(0))
  expect(sent.filter(({ path }) => path === addOutboundRecord)).toHaveLength(count)
})
