/*
 * Plays the server's answers one by one to check what becomes of typed quantities and warehouses
 * when order lines are read again. `sent` holds the requests in order: opening the page makes the
 * first, and a save reads the lines again before it may send the shipment. An index into `sent`
 * thus also proves which requests were made and that no other came between.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { addOrderSend, getCustomerNotSendOrderDetail } from '@/api/order'
import { to } from '@/composables/useSave'
import { dialog } from '@/shell/overlay'
import { onPage, playServer } from '../../../tests/page'
import { lineForm, sendAll, shipLine } from './shipLines'
import { useShipLines } from './useShipLines'

it('ships no goods that a colleague has shipped since, even if the server would', async () => {
  const sent = playServer()
  const unsent = (...units: number[]) => ({ code: 1, data: units.map((notSendUnit, odid) => ({ odid, punit: 12, notSendUnit })) })
  const { lines, save } = onPage(() => useShipLines({
    endpoint: getCustomerNotSendOrderDetail, fields: () => ({ id: 5 }), line: (detail) => shipLine(detail, { isFree: true }), form: lineForm,
    send: (form) => to(addOrderSend, { ...form, cid: 5 }),
  })).result
  await sent[0]!.answer(unsent(30, 30))
  lines.value[1]!.wid = 3
  lines.value.forEach(sendAll)
  void save()
  await flushPromises()
  // The second line falls from 30 open units to 6. Its quantity is dropped, so the forms differ
  // from those taken before the reading, and the save ends without a shipment.
  await sent[1]!.answer(unsent(30, 6))
  expect(dialog.value?.text).toContain('改动')
  // The first line is unchanged and keeps its 30 units as 2 packs and 6 loose. The second keeps
  // only its warehouse.
  expect(lines.value.map(({ count, num, wid }) => [count, num, wid])).toEqual([[2, 6, ''], [0, 0, 3]])
  dialog.value!.answer(true)
  await flushPromises()
  void save()
  await flushPromises()
  await sent[2]!.answer(unsent(30, 6))
  // This reading matches what is chosen, so the shipment follows. The second line has no units and
  // is left out.
  expect(sent[3]).toMatchObject({ path: addOrderSend, fields: { detail: '[{"odid":0,"sendUnit":30}]' } })
})

it('is done after the user\'s own shipment, but not if a colleague has shipped the last line', async () => {
  const sent = playServer()
  const ifDone = vi.fn()
  const { load, startAgain } = onPage(() => useShipLines({
    endpoint: getCustomerNotSendOrderDetail, fields: () => ({ id: 5 }), line: shipLine, form: lineForm, send: (form) => to(addOrderSend, { ...form, cid: 5 }), ifDone,
  })).result
  await sent[0]!.answer({ code: 1, data: [{ odid: 1 }] })
  void load()
  await sent[1]!.answer({ code: 1, data: [] })
  // The loading callback calls `ifDone` only while the page is not ready yet, and the first answer
  // has made it ready.
  expect(ifDone).not.toHaveBeenCalled()
  void startAgain()
  await sent[2]!.answer({ code: 1, data: [] })
  // `startAgain` makes this call itself once the lines are read. The loading callback stays silent
  // on the same answer, or there would be two.
  expect(ifDone).toHaveBeenCalledOnce()
})

it('keeps what was typed for some goods when others are added, until all are taken away, also after a lost answer', async () => {
  const sent = playServer()
  const id = ref(5)
  const { lines } = onPage(() => useShipLines({
    endpoint: getCustomerNotSendOrderDetail, fields: () => (id.value ? { id: id.value } : undefined), line: shipLine, form: lineForm, send: (form) => to(addOrderSend, { ...form, cid: 5 }),
  })).result
  const unsent = (...odids: number[]) => ({ code: 1, data: odids.map((odid) => ({ odid, punit: 12, notSendUnit: 30 })) })
  await sent[0]!.answer(unsent(1))
  lines.value[0]!.count = 2
  id.value = 56
  await flushPromises()
  await sent[1]!.answer(unsent(0, 1))
  expect(lines.value.map(({ count }) => count)).toEqual([0, 2])
  id.value = 7
  await flushPromises()
  await sent[2]!.lose()
  // With no id, `fields` returns undefined. The watcher then empties the lines itself, whatever
  // became of the last request.
  id.value = 0
  await flushPromises()
  expect(lines.value).toEqual([])
})

it('leaves each line its chosen warehouse after a refusal, also without a quantity, unless no goods are left there', async () => {
  const sent = playServer()
  const { lines, save } = onPage(() => useShipLines({
    endpoint: getCustomerNotSendOrderDetail, fields: () => ({ id: 5 }), line: shipLine, form: lineForm, send: (form) => to(addOrderSend, { ...form, cid: 5 }),
  })).result
  const unsent = (...wares: number[]) =>
    ({ code: 1, data: [1, 2].map((odid) => ({ odid, wid: 3, punit: 12, notSendUnit: 30, stockW: wares.map((id) => ({ id })) })) })
  const chosen = () => lines.value.map(({ wid, count }) => [wid, count])
  await sent[0]!.answer(unsent(3, 4))
  lines.value.forEach((line) => { line.wid = 4 })
  lines.value[0]!.count = 1
  void save()
  await flushPromises()
  await sent[1]!.answer(unsent(3, 4))
  await sent[2]!.answer({ code: 0, msg: '库存不足' })
  // The reading before the shipment has already renewed both lines. The first is kept as typed;
  // the second has no quantity and is made anew, but warehouse 4 is put back over its default of
  // 3.
  expect(chosen()).toEqual([[4, 1], [4, 0]])
  void save()
  await flushPromises()
  await sent[3]!.answer(unsent(3))
  // Warehouse 4 is no longer offered, so both lines start anew from warehouse 3. The pack typed
  // for warehouse 4 is dropped, which changes the forms and brings up the message.
  expect(chosen()).toEqual([[3, 0], [3, 0]])
  expect(dialog.value?.text).toContain('改动')
})
