/*
 * Mounts the storing page on a played server and checks which requests its scans send and what it
 * shows afterwards. A local `scan` helper stubs the scanner for a single scan, clicks the button
 * that starts it and returns the resulting request, which the test then answers or loses. The
 * order matters: a box is scanned and answered before its bundle, because the booking builds on
 * that answer.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { mixCodeIsValid, processIn } from '@/api/process'
import { $ScanEquip } from '@/common'
import { pageAt, playServer } from '../../../tests/page'
import StorePage from './store.vue'

it("books into a box's own warehouse, whatever was chosen, and into the same one after it", async () => {
  Element.prototype.scrollIntoView = () => {}
  const sent = playServer()
  const page = mount(StorePage, { global: { provide: pageAt('/pages_sc/piece/store') } })
  await sent[0]!.answer({ code: 1, data: [{ id: 1, name: 'Main' }], count: 1 })
  const scan = async (button: string, code: string, data: object) => {
    vi.spyOn($ScanEquip, 'scanCodeWay').mockImplementationOnce((take) => Promise.resolve(take(code)))
    await page.get(button).trigger('click')
    // Searches by the scanned code rather than by position, so other requests in between do no
    // harm.
    const request = await vi.waitUntil(() => sent.find(({ fields }) => Object.values(fields).includes(code)))
    await request.answer({ code: 1, data: { unit: 12, packed: 0, ...data } })
    return request
  }
  const wids: (string | undefined)[] = []
  for (const [box, wid] of [['B1', 0], ['B2', 7], ['B3', 0]] as const) {
    expect((await scan('.van-cell', box, { wid })).path).toBe(mixCodeIsValid)
    const booking = await scan('.scan', `P-${box}`, {})
    expect(booking.path).toBe(processIn)
    wids.push(booking.fields.wid)
  }
  // B1 names no warehouse (0) and gets the listed 1. B2 brings its own 7, which then stays for B3.
  expect(wids).toEqual(['1', '7', '7'])
})

it('asks how much fits into the box whenever a bundle is refused: it may be in there by a request without an answer', async () => {
  const sent = playServer()
  const page = mount(StorePage, { global: { provide: pageAt('/pages_sc/piece/store') } })
  const scan = async (button: string, code: string) => {
    vi.spyOn($ScanEquip, 'scanCodeWay').mockImplementationOnce((take) => Promise.resolve(take(code)))
    await page.get(button).trigger('click')
    await flushPromises()
    return sent.at(-1)!
  }
  await (await scan('.van-cell', 'B1')).answer({ code: 1, data: { unit: 60, packed: 0, wid: 0 } })
  await (await scan('.scan', 'P1')).lose()
  const refuse = async () => {
    await (await scan('.scan', 'P1')).answer({ code: 0, msg: '已入库' })
    expect(sent.at(-1)!.path).toBe(mixCodeIsValid)
  }
  await refuse()
  // Losing this answer too shows that the next refusal asks again.
  await sent.at(-1)!.lose()
  await refuse()
  await sent.at(-1)!.answer({ code: 1, data: { unit: 60, packed: 24 } })
  // 60 units fit and 24 are packed, so 36 are left.
  expect(page.get('.left').text()).toBe('36')
})
