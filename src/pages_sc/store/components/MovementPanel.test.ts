/*
 * Opens the panel on a stored movement, picks a product with another pack size, saves, and checks
 * the fields that are sent last.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import ProductField from '@/components/form/ProductField.vue'
import { pageAt, playServer } from '../../../../tests/page'
import MovementPanel from './MovementPanel.vue'

it('keeps the units that were moved when their product turns out to be one in larger packs', async () => {
  const sent = playServer()
  const panel = mount(MovementPanel, { global: { provide: pageAt('/pages_sc/store/detail') } })
  const open = panel.vm.open as (movement: object) => void
  // In packs of 10, the 23 units are 2 packs and 3 loose. Keeping those counts with packs of 12
  // would turn them into 27 units.
  const movement = { id: 9, date: '2026-03-01 08:00:00', pid: 5, spid: 6, punit: 10, srunit: -23, price: 62, wid: 3, wname: '老仓库', editable: 2 }
  open(movement)
  await flushPromises()
  expect(panel.text()).toContain('老仓库')
  panel.getComponent(ProductField).vm.$emit('pick', { unit: 12 })
  await panel.get('footer button').trigger('click')
  await flushPromises()
  await sent.at(-1)!.answer({ code: 1, data: { list: [{ ...movement, price: 65 }] } })
  // The price is the 65 from the server's answer, not the 62 that the panel was opened with, and
  // the units go out without their minus sign.
  expect(sent.at(-1)!.fields).toMatchObject({ price: '65', srid: '9', srUnit: '23' })
})
