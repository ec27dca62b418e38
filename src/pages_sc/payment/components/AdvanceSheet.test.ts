/*
 * Loses the answer to a save and saves again, to see that the sheet looks in the list of advances
 * before it sends the same one a second time. The date and times come from the first request, so
 * the listed row can match it exactly.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { sheet } from '@/shell/overlay'
import { pageAt, playServer } from '../../../../tests/page'
import AdvanceSheet from './AdvanceSheet.vue'

it('finds an advance for nobody again whose answer was lost', async () => {
  const sent = playServer()
  const panel = mount(AdvanceSheet, { global: { provide: pageAt('/pages_sc/payment/advance') } })
  const last = (path: string) => sent.filter((request) => request.path.endsWith(path)).at(-1)!
  const save = () => panel.get('footer button').trigger('click').then(flushPromises)
  ;(panel.vm.open as () => void)()
  await flushPromises()
  await save()
  const { date, start, end } = last('/addAdvance').fields
  await last('/addAdvance').lose()
  await save()
  // No employee was chosen, and the stored row says so with eid 0. That has to count as the same
  // advance, or the repeated save would not find it.
  await last('/listAdvance').answer({ code: 1, data: { data: [{ id: 7, eid: 0, money: 0, date, start, end, remark: '' }], total: 1 } })
  expect(sheet.value!.title).toContain(date)
})
