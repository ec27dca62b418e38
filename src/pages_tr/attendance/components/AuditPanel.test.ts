import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { pageAt, playServer } from '../../../../tests/page'
import AuditPanel from './AuditPanel.vue'

it('passes only the amount that the user has seen', async () => {
  const sent = playServer()
  const panel = mount(AuditPanel, { global: { provide: pageAt('/pages_tr/attendance/approve') } })
  const open = panel.vm.open as (request: object) => void
  const request = { id: 7, ttype: 1, num: 0, amount: 500, start: '2026-03-01', end: '', logInfo: [] }
  const agreeTo = async (amount: number) => {
    open(request)
    await flushPromises()
    await panel.findAll('.buttons button')[1]!.trigger('click')
    await sent.at(-1)!.answer({ code: 1, data: { ...request, amount } })
  }
  await agreeTo(5000)
  expect(sent).toHaveLength(1)
  await agreeTo(500)
  expect(sent.at(-1)!.path).toMatch('newPassApprove')
})
