/*
 * Corrects the quantity of one movement and plays the server for the two requests that this takes:
 * reading the movement again, then saving it.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { pageAt, playServer, typeNumber } from '../../../../tests/page'
import MovementPanel from './MovementPanel.vue'

it('keeps material that left the stock on its way out when its quantity is corrected', async () => {
  const sent = playServer()
  const panel = mount(MovementPanel, { global: { provide: pageAt('/pages_tr/purchase/access') } })
  const open = panel.vm.open as (movement: object) => void
  const movement = { id: 7, amount: -20.4, inter: 0, price: 18.5, remark: '', date: '2026-03-01', cdate: '2026-03-04 08:00:00' }
  open(movement)
  await flushPromises()
  for (const typed of ['0', '19.5']) {
    await panel.get('.van-field').trigger('click')
    await typeNumber(typed)
    await panel.get('footer button').trigger('click')
    // A quantity of 0 sends nothing, so the first request below belongs to 19.5.
    if (typed === '0') expect(sent).toEqual([])
  }
  expect(sent[0]!.fields).toMatchObject({ start: '2026-03-01 00:00:00', end: '2026-03-04 23:59:59' })
  await sent[0]!.answer({ code: 1, data: { data: [movement] } })
  // The quantity is typed without a sign. The stored -20.4 makes 19.5 a -19.5.
  expect(sent[1]!.fields).toMatchObject({ id: '7', amount: '-19.5', price: '18.5' })
})
