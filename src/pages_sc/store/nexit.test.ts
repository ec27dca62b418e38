/*
 * Checks the form that books goods out, and optionally in right before, when answers are lost or
 * refused. `open` mounts the page and returns shortcuts to its form, and the tests then settle the
 * requests in `sent` one after the other. The bookings are compared by endpoint and by the lines
 * or units in their JSON detail, which shows whether goods were booked twice or not at all. Some
 * tests mount the page again to see what is remembered beyond one component.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { addInboundRecord, addOutboundRecord } from '@/api/product'
import { $user } from '@/common'
import ChoiceField from '@/components/form/ChoiceField.vue'
import SwitchField from '@/components/form/SwitchField.vue'
import ListCustomerPicker from '@/components/ListCustomerPicker.vue'
import { timeText } from '@/plain/dates'
import { dialog, sheet } from '@/shell/overlay'
import { pageAt, playServer } from '../../../tests/page'
import StockLinesForm from './components/StockLinesForm.vue'
import ExitPage from './nexit.vue'

/**
 * One package contains 12 pairs, so a count of 1 is booked as 12 units and a count of 2 as 24,
 * which is just what `stock` has.
 */
const picked = { id: 1, spid: 2, name: '单鞋', number: 'A1', color: '黑', size: '39', img: [], punit: 12, packing: '件', basePack: '双', price: 9, wid: 7, count: 1 }
const stock = { code: 1, data: [{ id: 7, name: '主仓', negative: 0, stock: 24 }] }

async function open(sent: ReturnType<typeof playServer>, limits: string[] = []) {
  $user.limits = limits
  const page = mount(ExitPage, { global: { provide: pageAt('/pages_sc/store/nexit') } })
  await flushPromises()
  const form = page.getComponent(StockLinesForm).props('form')
  const book = async () => {
    // Adding is not awaited, because the request for the stock gets its answer only on the next
    // line. Waiting here would never end if adding waits for that answer.
    void form.add([picked])
    await sent.at(-1)!.answer(stock)
    void form.save()
    await flushPromises()
  }
  // The event is emitted on the first switch of the page. Without further limits, that is the one
  // for booking in and out at once.
  const inAndOut = () => page.getComponent(SwitchField).vm.$emit('update:modelValue', true)
  return { page, form, book, inAndOut }
}

it('books goods in only once before they leave, also if the answer was lost', async () => {
  const sent = playServer()
  const { form, book, inAndOut } = await open(sent)
  inAndOut()
  await book()
  await sent.at(-1)!.lose()
  void form.save()
  await flushPromises()
  // The record has the same product, colour and 12 units as the lost booking, and the current
  // time, so the user can be asked whether it is the one.
  await sent.at(-1)!.answer({ code: 1, data: { list: [{ pid: 1, spid: 2, date: timeText(new Date()), in: 12, color: '黑' }] }, count: 1 })
  expect(sheet.value!.title).toContain('黑')
  // Choosing the first entry takes the found record for the lost booking. The page then goes on to
  // book the goods out.
  sheet.value!.answer(0)
  await vi.waitFor(() => expect(sent.at(-1)!.path).toBe(addOutboundRecord))
  // The only booking in is the one whose answer was lost.
  expect(sent.filter(({ path }) => path === addInboundRecord)).toHaveLength(1)
})

it('books in only what was added since, if goods have come in without an answer', async () => {
  const sent = playServer()
  const { book, inAndOut } = await open(sent)
  // Counts the lines in the detail of each booking, in the order in which they were sent.
  const booked = (path: string) => sent.filter((one) => one.path === path).map(({ fields }) => (JSON.parse(fields.detail!) as unknown[]).length)
  inAndOut()
  await book()
  await sent.at(-1)!.lose()
  // This adds a second line and saves again, while it is still unknown whether the first line has
  // come in.
  await book()
  await sent.at(-1)!.answer({ code: 1, data: { list: [{ pid: 1, spid: 2, date: timeText(new Date()), in: 12 }] }, count: 1 })
  sheet.value!.answer(0)
  // The second booking in has one line as well, which is the added one. The booking out that
  // follows has both.
  await vi.waitFor(() => expect(booked(addInboundRecord)).toEqual([1, 1]))
  await sent.at(-1)!.answer({ code: 1 })
  await vi.waitFor(() => expect(booked(addOutboundRecord)).toEqual([2]))
})

it('books as many units in as out, also if a line was changed after its goods had left without an answer', async () => {
  const sent = playServer()
  const { form, book, inAndOut } = await open(sent)
  // Reads the amount of the first line only, which is enough as this test has a single line.
  const units = (path: string) => sent.filter((one) => one.path === path).map(({ fields }) => (JSON.parse(fields.detail!) as { amount: number }[])[0]!.amount)
  const save = () => {
    void form.save()
    return flushPromises()
  }
  inAndOut()
  await book()
  await sent.at(-1)!.answer({ code: 1 })
  // The goods have come in, but the answer to their booking out is lost.
  await sent.at(-1)!.lose()
  // The line now stands for 24 units, while the lost booking was for 12. The record below must be
  // matched with the 12 that were sent, not with what the form shows now.
  form.setCount(form.lines.value[0]!, 'count', 2)
  await save()
  await sent.at(-1)!.answer({ code: 1, data: { list: [{ pid: 1, spid: 2, date: timeText(new Date()), out: -12 }] }, count: 1 })
  sheet.value!.answer(0)
  await vi.waitFor(() => expect(dialog.value).toBeDefined())
  dialog.value!.answer(true)
  await save()
  await sent.at(-1)!.answer({ code: 1 })
  // After the first 12 units have been settled, the changed line is booked as 24 in and 24 out, so
  // both sides stay equal in each round.
  expect([units(addInboundRecord), units(addOutboundRecord)]).toEqual([[12, 24], [12, 24]])
})

it('books goods in once if their sale is refused and the user enters the line anew, but books a copied line in, too', async () => {
  const sent = playServer()
  const { form, book, inAndOut } = await open(sent)
  const units = (path: string) => sent.filter((one) => one.path === path)
    .map(({ fields }) => (JSON.parse(fields.detail!) as { amount: number }[]).map(({ amount }) => amount))
  inAndOut()
  await book()
  await sent.at(-1)!.answer({ code: 1 })
  // The refusal asks for a customer. The goods are in by now but have not left, and the request
  // answered next is again one for the stock.
  await sent.at(-1)!.answer({ code: 0, msg: '请选择客户' })
  await sent.at(-1)!.answer(stock)
  // The line is replaced by a new one with the same goods, so what came in cannot be recognised by
  // the line object alone.
  form.remove(form.lines.value[0]!)
  void form.add([picked])
  await sent.at(-1)!.answer(stock)
  form.copy(form.lines.value[0]!)
  void form.save()
  await flushPromises()
  await sent.at(-1)!.answer({ code: 1 })
  // The first sale with 12 was refused. The second has the line entered anew, which is covered by
  // the first booking in, and its copy, for which another 12 had to come in.
  expect([units(addInboundRecord), units(addOutboundRecord)]).toEqual([[[12], [12]], [[12], [12, 12]]])
})

it('says after a restart that goods were only booked in, until they have left', async () => {
  const sent = playServer()
  const first = await open(sent)
  first.inAndOut()
  await first.book()
  expect(sent.at(-1)!.path).toBe(addInboundRecord)
  await sent.at(-1)!.answer({ code: 1 })
  await vi.waitFor(() => expect(sent.at(-1)!.path).toBe(addOutboundRecord))
  await sent.at(-1)!.answer({ code: 0, msg: '库存不足' })
  first.page.unmount()

  const second = await open(sent)
  await second.book()
  // The switch is off in the new page, so saving books straight out, without booking in first.
  expect(sent.at(-1)!.path).toBe(addOutboundRecord)
  second.inAndOut()
  await flushPromises()
  // Turning the switch on brings up the reminder that these goods are already in stock from the
  // first page.
  expect(dialog.value?.text).toContain('已经入库')
  dialog.value!.answer(true)
  await sent.at(-1)!.answer({ code: 1 })
  await vi.waitFor(() => expect(second.form.lines.value).toHaveLength(0))
  second.page.unmount()

  const third = await open(sent)
  third.inAndOut()
  await flushPromises()
  // The goods have left with the second page, so there is nothing to be reminded of any more.
  expect(dialog.value).toBeUndefined()
})

it('still names the customer of a sale after goods have left for another reason', async () => {
  const { page } = await open(playServer(), ['stockOutSend'])
  page.getComponent(ChoiceField).vm.$emit('open')
  await flushPromises()
  page.getComponent(ListCustomerPicker).vm.$emit('itemSelect', { id: 5, name: '金履鞋城', label: '[C5]金履鞋城' })
  // The customer is picked once before the loop. Turning the sale off has to hide the name, and
  // turning it on again has to show it without another pick.
  for (const isSale of [false, true]) {
    page.getComponent(SwitchField).vm.$emit('update:modelValue', isSale)
    await flushPromises()
    expect(page.text().includes('金履鞋城')).toBe(isSale)
  }
})
