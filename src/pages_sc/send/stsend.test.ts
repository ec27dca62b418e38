/*
 * Checks the shipping page after a shipment by hand whose answer was lost. The journal keeps that
 * request under its customer, and a later scan for the same customer raises a question until it is
 * settled. The scans share one journal, so their order matters.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { json } from '@/api/endpoint'
import { addOrderSend, getCustomerNotSendOrderDetail } from '@/api/order'
import { scanOutRecord } from '@/api/stock'
import { $ScanEquip } from '@/common'
import { journal, subjectOf } from '@/common/journal'
import { dialog } from '@/shell/overlay'
import { storage } from '@/shell/storage'
import { pageAt, playServer } from '../../../tests/page'
import SendPage from './stsend.vue'

it('lets the user decide once whether to ship a customer\'s boxes that may have left with a shipment by hand without an answer', async () => {
  const sent = playServer()
  const last = () => sent.at(-1)!
  const lines = { code: 1, data: [{ odid: 1, notSendUnit: 12, punit: 12 }] }
  const byHand = { cid: 5, detail: json([{ sendUnit: 12 }]) }
  // The lost answer rejects this promise. Without the `catch` the test run would report an
  // unhandled rejection.
  journal.send({ endpoint: addOrderSend, fields: byHand as never }, subjectOf(addOrderSend, 5)).catch(() => {})
  await last().lose()
  /** Scans a box for a customer, and answers the question if there is one. */
  const scan = async (id: string, isSure?: boolean) => {
    const page = mount(SendPage, { global: { provide: pageAt('/pages_sc/send/stsend', { id }) } })
    await flushPromises()
    await last().answer(lines)
    await page.get('.choices .check').trigger('click')
    vi.spyOn($ScanEquip, 'scanCodeWay').mockImplementationOnce((take) => Promise.resolve(take('S1')))
    await page.get('.scan').trigger('click')
    await flushPromises()
    // Leaving out `isSure` means that no question may appear.
    if (isSure === undefined) expect(dialog.value).toBeUndefined()
    else expect(dialog.value?.text).toContain('12双')
    dialog.value?.answer(isSure!)
    await flushPromises()
    // The last request shows the outcome: a recorded scan, or still the loading of the lines if
    // the user declined.
    return last().path
  }
  expect(await scan('6')).toBe(scanOutRecord)
  // Declining settles nothing, so the next scan for customer 5 asks again. Agreeing does, and the
  // last scan goes through unasked.
  expect(await scan('5', false)).toBe(getCustomerNotSendOrderDetail)
  expect(await scan('5', true)).toBe(scanOutRecord)
  expect(await scan('5')).toBe(scanOutRecord)
  // Also after a restart.
  expect(storage.read(journal.list()[0]!.key, {})).toHaveProperty('isSettled', true)
})
