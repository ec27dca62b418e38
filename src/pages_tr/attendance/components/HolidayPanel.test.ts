/*
 * Checks how the holiday panel tells whether a holiday was added although the answer was lost.
 * Saving again first looks for a holiday like the one sent. If there is none for the same staff,
 * it is added again, otherwise the user is asked.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import { sheet } from '@/shell/overlay'
import { pageAt, playServer } from '../../../../tests/page'
import HolidayPanel from './HolidayPanel.vue'

test('After a lost answer, the user is asked only about a holiday of the same staff', async () => {
  const sent = playServer()
  const panel = mount(HolidayPanel, { global: { provide: pageAt('/pages_tr/attendance/holiday') } })
  const day = { title: '春节', start: '2026-02-16', end: '2026-02-23', type: 0, festival: 0, remark: '', rest: '' } as const
  panel.vm.open()
  Object.assign((panel.vm as unknown as { form: object }).form, day)
  await flushPromises()
  await panel.findAll('[role=switch]')[1]!.trigger('click')
  const sure = async () => {
    await panel.find('footer button').trigger('click')
    await flushPromises()
    return sent.at(-1)!
  }
  await (await sure()).lose()
  // Both holidays share title and dates with the one sent, but their `rest` is 0 and null instead
  // of 1. Neither fits, so the panel sends the holiday again.
  await (await sure()).answer({ code: 1, data: { data: [{ ...day, id: 7, rest: 0 }, { ...day, id: 8, rest: null }], total: 2 } })
  expect(sent.at(-1)).toMatchObject({ path: '/emp/holiday/restAddHoliday', fields: { data: expect.stringContaining('"rest":1') } })
  await sent.at(-1)!.lose()
  await (await sure()).answer({ code: 1, data: { data: [{ ...day, id: 9, rest: 1 }], total: 1 } })
  // The four requests are two attempts to add and two searches. The second search finds a match,
  // so a sheet opens instead of a third attempt.
  expect([sent.length, sheet.value?.title]).toEqual([4, expect.stringContaining('春节')])
})
