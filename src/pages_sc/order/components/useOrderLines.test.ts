/*
 * Tests how changes to saved lines reach the server: which endpoint they take, when they are
 * stopped before sending, and when a tap is ignored. Each case passes its own way of reading the
 * order again, which setUnits goes through before it sends anything.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { ref } from 'vue'
import { editOrderDetail, setOrderDetailValid } from '@/api/order'
import type { Order } from '@/api/records/order'
import { RequestFailed } from '@/common/request'
import { onPage, playServer } from '../../../../tests/page'
import { useOrderLines } from './useOrderLines'

it('removes a line only at 0 units, also if the server leaves out whether it is valid', async () => {
  const sent = playServer()
  const order = ref({ detail: [{ id: 7, pid: 3, unit: 12, price: 5, sended: 0, remark: '' }] } as unknown as Order)
  const goods = onPage(() => useOrderLines(order, () => Promise.resolve(order.value), () => Promise.resolve())).result
  for (const [units, path, valid] of [[24, editOrderDetail, '1'], [0, setOrderDetailValid, '0']] as const) {
    // Not awaited, since the call ends only after the answer below. The flush lets it read the
    // order and send first.
    void goods.setUnits(goods.lines.value[0]!, units)
    await flushPromises()
    expect([sent.at(-1)!.path, sent.at(-1)!.fields.valid]).toEqual([path, valid])
    await sent.at(-1)!.answer({ code: 1 })
  }
  expect(goods.lines.value).toEqual([])
})

it('leaves on the order what a colleague has shipped since', async () => {
  const sent = playServer()
  const orderWith = (sended: number) => ({ detail: [{ id: 7, pid: 3, unit: 24, price: 5, sended, remark: '' }] }) as unknown as Order
  const order = ref(orderWith(0))
  const goods = onPage(() => useOrderLines(order, () => Promise.resolve(order.value = orderWith(12)), () => Promise.resolve())).result
  const line = goods.lines.value[0]!
  // The order read again has 12 units shipped, while the line in hand still says 0. Both 6 and 0
  // would fall below 12, so they stop before a request. Exactly 12 passes.
  for (const units of [6, 0]) await expect(goods.setUnits(line, units)).rejects.toThrow(RequestFailed)
  expect(sent).toEqual([])
  void goods.setUnits(line, 12)
  await flushPromises()
  expect(sent[0]!.path).toBe(editOrderDetail)
})

it('takes a quick tap right after a line is gone for that line, not for the next one', async () => {
  const sent = playServer()
  const order = ref({ detail: [7, 8].map((id) => ({ id, pid: 3, unit: 12, price: 5, sended: 0, remark: '' })) } as unknown as Order)
  const goods = onPage(() => useOrderLines(order, () => Promise.resolve(order.value), () => Promise.resolve())).result
  void goods.setUnits(goods.lines.value[0]!, 0)
  await flushPromises()
  await sent[0]!.answer({ code: 1 })
  // The line with id 8 has moved up to the first place. This tap comes within 500 ms of the
  // removal, so it sends nothing.
  void goods.setUnits(goods.lines.value[0]!, 0)
  await flushPromises()
  expect(sent).toHaveLength(1)
})
