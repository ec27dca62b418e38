/*
 * Lets an old answer arrive after a cancellation. The list is asked for twice, a booking is
 * cancelled in between, and the late answer still contains it. The row must stay away, or a tap
 * could hit a booking that no longer exists.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { $user } from '@/common'
import { dialog } from '@/shell/overlay'
import { pageAt, playServer } from '../../../../../tests/page'
import type { Board } from './board'
import ProductionRecords from './ProductionRecords.vue'

it('takes a cancelled booking away before the next one can be tapped', async () => {
  vi.useFakeTimers()
  $user.limits = ['manufactureRecordDelete']
  const sent = playServer()
  const props = { show: true, board: { number: 'C1' } as Board }
  const sheet = mount(ProductionRecords, { props, global: { provide: pageAt('/test'), stubs: { teleport: true } } })
  await flushPromises()
  const both = { code: 1, data: { data: [{ id: 7, number: 'C7' }, { id: 8, number: 'C8' }], total: 2 } }
  await sent[0]!.answer(both)
  // A new board object with the same number makes the sheet read its records again. That request,
  // `sent[1]`, stays open for now.
  await sheet.setProps({ board: { number: 'C1' } as Board })
  await sheet.get('button.danger').trigger('click')
  dialog.value!.answer(true)
  await flushPromises()
  // The third request is the cancellation of C7, the first row.
  await sent[2]!.answer({ code: 1 })
  await vi.advanceTimersByTimeAsync(1200)
  // Asked for before the booking was cancelled.
  await sent[1]!.answer(both)
  expect(sheet.text()).not.toContain('C7')
  expect(sheet.text()).toContain('C8')
  vi.useRealTimers()
})
