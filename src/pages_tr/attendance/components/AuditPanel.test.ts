/*
 * Checks that agreeing to a request in the audit panel passes only what the user has seen.
 * `agreeTo` opens a request, clicks the second button and answers the request that follows with
 * the current state, optionally changed. If the state differs in what matters, no further request
 * may follow, so a length of 1 in `sent` means that nothing was passed.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { passApprove } from '@/api/attendance'
import { pageAt, playServer } from '../../../../tests/page'
import AuditPanel from './AuditPanel.vue'

/** Agrees to a request, which the server then gives with what has changed. */
function auditor() {
  const sent = playServer()
  const panel = mount(AuditPanel, { global: { provide: pageAt('/pages_tr/attendance/approve') } })
  const open = panel.vm.open as (request: object) => void
  const agreeTo = async (request: object, changed = {}) => {
    open(request)
    await flushPromises()
    await panel.findAll('.buttons button')[1]!.trigger('click')
    await sent.at(-1)!.answer({ code: 1, data: { ...request, ...changed } })
  }
  return { sent, agreeTo }
}

it('passes only the amount that the user has seen', async () => {
  const { sent, agreeTo } = auditor()
  const request = { id: 7, ttype: 1, num: 0, amount: 500, start: '2026-03-01', end: '', logInfo: [] }
  // The user saw 500, but the server now has 5000, so the panel must stop after reading the
  // request.
  await agreeTo(request, { amount: 5000 })
  expect(sent).toHaveLength(1)
  await agreeTo(request)
  expect(sent.at(-1)).toMatchObject({ path: passApprove, fields: { number: '0', work: '0' } })
})

it('passes no further step if the refused one was passed since', async () => {
  const { sent, agreeTo } = auditor()
  await agreeTo({ id: 9, ttype: 0, num: 1, work: 1, logInfo: [{ state: 0 }] }, { logInfo: [{ state: 1 }] })
  expect(sent).toHaveLength(1)
})

it('counts the hours as the step before did', async () => {
  const { sent, agreeTo } = auditor()
  // The times are two hours apart, yet 1.5 has to be sent, so the number comes from the request
  // and is not worked out from its times.
  await agreeTo({ id: 8, ttype: 0, num: 1.5, work: 1, start: '2026-03-01 18:00', end: '2026-03-01 20:00', logInfo: [] })
  expect(sent.at(-1)!.fields).toMatchObject({ number: '1.5', work: '1' })
})
