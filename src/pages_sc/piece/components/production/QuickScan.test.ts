/*
 * Scans codes through the quick scan and watches which bookings are sent and what the user is
 * told. The first test takes the code from the address, the second from a simulated scanner, with
 * the scan desk created in a parent component so that its result can be read.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { $ScanEquip, $user } from '@/common'
import { useScanDesk } from '@/composables/useScanDesk'
import { pageAt, playServer } from '../../../../../tests/page'
import QuickScan from './QuickScan.vue'

it('books a code from its address once, also when the page is loaded anew', async () => {
  const sent = playServer()
  const provide = pageAt('/pages_sc/piece/product', { code: 'M1', type: '1' })
  mount(QuickScan, { global: { provide } })
  await flushPromises()
  expect(sent.map(({ fields }) => fields.code)).toEqual(['M1'])
  // The code is gone from the address and the other parameter stays, so loading the page again has
  // nothing left to book.
  expect(location.hash).toBe('#/pages_sc/piece/product?type=1')
})

it('takes a colleague\'s booking for none of one\'s own after a refusal', async () => {
  Element.prototype.scrollIntoView = () => {}
  vi.spyOn($user, 'playAudio').mockImplementation(() => {})
  const sent = playServer()
  let desk: ReturnType<typeof useScanDesk>
  const setup = () => { desk = useScanDesk() }
  const page = mount({ components: { QuickScan }, setup, template: '<QuickScan />' }, { global: { provide: pageAt('/test') } })
  const scan = async (unit: number, ename: string) => {
    // Replaces the scanner for a single scan and passes M1 straight to the callback.
    vi.spyOn($ScanEquip, 'scanCodeWay').mockImplementationOnce((take) => Promise.resolve(take('M1')))
    await page.get('.foot button').trigger('click')
    await flushPromises()
    const step = { process: 1, processName: '裁断', enable: 1, maxUnit: 12, unit, failUnit: 0, complete: unit === 12 ? 1 : 0, ename }
    await sent.at(-1)!.answer({ code: 1, data: { siid: 5, scanSiid: 5, processes: [], data: [{ siid: 5, processes: [step] }] } })
  }
  // Nothing is made yet, so the scan leads to a booking request, which the next line refuses.
  await scan(0, '')
  await sent.at(-1)!.answer({ code: 0, msg: '已由李娟登记' })
  expect(desk!.result).toMatchObject({ text: '已由李娟登记', isDone: false })
  // Now all 12 units are made, by the colleague. The refused attempt must not make this look like
  // the user's own booking.
  await scan(12, '李娟')
  expect(desk!.result).toMatchObject({ text: '本次未登记，之前已登记：裁断 李娟', isDone: false })
})
