/*
 * Mounts the stock-out page against a played server and checks what it does about bookings whose
 * answer never arrived. Each request lands in `sent`, and a test settles the newest one with
 * `lose()` or `answer()`, so every such step must follow the action that caused the request.
 * Scanning is played by a mock that hands a code to the callback of the page. What the page has to
 * remember about a lost booking is checked through the requests it sends, its text and the shared
 * `dialog`.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { addProductSend } from '@/api/order'
import { addOutboundRecord } from '@/api/product'
import { scanOutRecord } from '@/api/stock'
import { $common, $ScanEquip, $user } from '@/common'
import { journal, type Sending } from '@/common/journal'
import { dialog } from '@/shell/overlay'
import { pageAt, playServer } from '../../../tests/page'
import ExitPage from './exit.vue'

it('asks before a part of a box leaves once more after a lost answer, also when the page was left meanwhile', async () => {
  $user.limits = ['stockOutAutoIn']
  const sent = playServer()
  const scan = async () => {
    const page = mount(ExitPage, { global: { provide: pageAt('/pages_sc/store/exit') } })
    await page.findAll('.foot .check').at(-1)!.trigger('click')
    // The mock holds for a single call, so it has to be set again before each click on the scan
    // button.
    vi.spyOn($ScanEquip, 'scanCodeWay').mockImplementationOnce((take) => Promise.resolve(take('S1')))
    await page.get('.scan').trigger('click')
    await flushPromises()
    return page
  }
  const first = await scan()
  await sent.at(-1)!.lose()
  // The second scan runs in a newly mounted page, so the question can only come from something
  // that outlives the component.
  first.unmount()
  const bookings = () => sent.filter(({ path }) => path === scanOutRecord).length
  expect([bookings(), dialog.value]).toEqual([1, undefined])
  await scan()
  // The count is still 1, so the second scan has asked about S1 without sending another booking.
  expect([bookings(), dialog.value?.text]).toEqual([1, expect.stringContaining('S1')])
})

it('lists a box that has left though the answer was lost, even if looking for it fails at first', async () => {
  Element.prototype.scrollIntoView = () => {}
  $user.limits = []
  const sent = playServer()
  const page = mount(ExitPage, { global: { provide: pageAt('/pages_sc/store/exit') } })
  const scan = async () => {
    vi.spyOn($ScanEquip, 'scanCodeWay').mockImplementationOnce((take) => Promise.resolve(take('S1')))
    await page.get('.scan').trigger('click')
    await flushPromises()
  }
  // The message says that a box cannot leave twice. After a lost answer, this refusal is the sign
  // that the first booking did arrive.
  const refused = { code: 0, msg: '不能重复出库' }
  const moved = (id: number) => ({ id, sinumber: `K${id}`, pnumber: 'A1', pname: '女靴', color: '', size: '', out: -4, punit: 4, date: '2026-03-01 08:00:00' })
  await scan()
  await sent.at(-1)!.lose()
  await scan()
  await sent.at(-1)!.answer(refused)
  // This loses the request that looks for the box after the refusal. The box must not be listed
  // yet, and the next scan has to start the search again.
  await sent.at(-1)!.lose()
  expect(page.text()).not.toContain('女靴')
  await scan()
  await sent.at(-1)!.answer(refused)
  // Two movements fit, so the codes of each are read in turn. K3 contains only S3, and K2 contains
  // S1, which is why the last request asks for K2.
  await sent.at(-1)!.answer({ code: 1, data: { list: [moved(3), moved(2)] }, count: 2 })
  for (const code of ['S3', 'S1']) await sent.at(-1)!.answer({ code: 1, data: { data: [{ code }], total: 1 } })
  expect(page.text()).toContain('女靴')
  expect(sent.at(-1)!.fields).toMatchObject({ number: 'K2', state: '2' })
})

it.each([
  ['shipment', addProductSend, { detail: '[{"sendUnit":12}]' }],
  ['sale', addOutboundRecord, { detail: '[{"amount":12}]', generateSend: 1 }],
])('asks before a box is sold that may have left with a %s by hand, and stays open for a scan that has begun', async (_, endpoint, fields) => {
  vi.useFakeTimers()
  $user.limits = ['stockOutSend']
  $user.continueScan = 2
  const goBack = vi.spyOn($common, 'goBack').mockReset().mockReturnValue()
  const sent = playServer()
  // The promise of this sending is not awaited, and without the `catch` its loss could end as an
  // unhandled rejection.
  journal.send({ endpoint, fields } as Sending, endpoint).catch(() => {})
  await sent[0]!.lose()
  const page = mount(ExitPage, { global: { provide: pageAt('/pages_sc/store/exit') } })
  const scan = async (code: string) => {
    vi.spyOn($ScanEquip, 'scanCodeWay').mockImplementationOnce((take) => Promise.resolve(take(code)))
    await page.get('.scan').trigger('click')
    await flushPromises()
  }
  const succeed = () => sent.at(-1)!.answer({ code: 1, data: [] })
  await scan('S1')
  // The one request is the lost sending from before the page was opened. The 12 pairs in the
  // question come from its detail, whose unit field differs between the two endpoints.
  expect([sent.length, dialog.value?.text]).toEqual([1, expect.stringContaining('12双')])
  dialog.value!.answer(true)
  await flushPromises()
  await succeed()
  await scan('S2')
  // S2 is scanned before the timer is moved on, and its booking is still open when the 1500 ms
  // have passed. The page must therefore not go back until that booking has been answered, too.
  await vi.advanceTimersByTimeAsync(1500)
  expect([sent.at(-1)!.fields.code, goBack.mock.calls.length]).toEqual(['S2', 0])
  await succeed()
  await vi.advanceTimersByTimeAsync(1500)
  expect(goBack).toHaveBeenCalledOnce()
  vi.useRealTimers()
})
