import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { addOrderSend, getCustomerNotSendOrderDetail } from '@/api/order'
import { scanOutRecord } from '@/api/stock'
import { $ScanEquip } from '@/common'
import { journal, subjectOf } from '@/common/journal'
import { dialog } from '@/shell/overlay'
import { pageAt, playServer } from '../../../tests/page'
import SendPage from './stsend.vue'

it('shows what is left before a box is scanned, if it may have been shipped by hand without an answer', async () => {
  const sent = playServer()
  const last = () => sent.at(-1)!
  const lines = { code: 1, data: [{ odid: 1, notSendUnit: 12, punit: 12 }] }
  journal.send({ endpoint: addOrderSend, fields: {} as never }, subjectOf(addOrderSend, 5)).catch(() => {})
  await last().lose()
  const page = mount(SendPage, { global: { provide: pageAt('/pages_sc/send/stsend', { id: '5' }) } })
  await flushPromises()
  await last().answer(lines)
  await page.get('.choices .check').trigger('click')
  const scan = async () => {
    vi.spyOn($ScanEquip, 'scanCodeWay').mockImplementationOnce((take) => Promise.resolve(take('S1')))
    await page.get('.scan').trigger('click')
    await flushPromises()
    return last().path
  }
  expect(await scan()).toBe(getCustomerNotSendOrderDetail)
  await last().lose()
  expect(await scan()).toBe(getCustomerNotSendOrderDetail)
  await last().answer(lines)
  expect(dialog.value?.text).toContain('请核对')
  expect(await scan()).toBe(scanOutRecord)
})
