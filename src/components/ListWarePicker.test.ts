/*
 * Mounts the warehouse picker and checks when it emits `itemSelect`: by itself once its list has
 * come, through `getOpValue`, or when the user confirms. The list is asked for on mounting, so
 * `sent[0]` is that first request, and later entries are searches or repeated loads.
 */
import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it } from 'vitest'
import { playServer, type Sent } from '../../tests/page'
import ListWarePicker from './ListWarePicker.vue'

let sent: Sent[]
beforeEach(() => { sent = playServer() })
enableAutoUnmount(afterEach)

const warehouses = (...ids: number[]) => ({ code: 1, count: ids.length, data: ids.map((id) => ({ id, name: `仓${id}`, negative: 0, remark: '' })) })

it('chooses by itself what its page asked for, else the first', async () => {
  const first = mount(ListWarePicker, { props: { needInit: true } })
  await sent[0]!.answer(warehouses(1, 2, 3))
  expect(first.emitted('itemSelect')).toEqual([[{ id: 1, name: '仓1', negative: 0 }]])

  const asked = mount(ListWarePicker, { props: { needInit: true } })
  // Asked for before the list is there, so the wish has to be kept until the answer comes.
  // Afterwards the string '2' finds id 2, and the unknown 8 emits nothing.
  asked.vm.getOpValue(3)
  await sent[1]!.answer(warehouses(1, 2, 3))
  asked.vm.getOpValue('2')
  asked.vm.getOpValue(8)
  expect(asked.emitted('itemSelect')).toMatchObject([[{ id: 3 }], [{ id: 2 }]])
})

it('stands at the present warehouse, so that nothing moves when it is only confirmed', async () => {
  const picker = mount(ListWarePicker)
  const sure = () => picker.get('.van-button--primary').trigger('click')
  picker.vm.getOpValue(3)
  picker.vm.openDialog()
  await sent[0]!.answer(warehouses(1, 2, 3))
  await sure()
  // The first event comes from `getOpValue(3)`, the second from the confirmation, which repeats
  // warehouse 3 instead of moving to the first row.
  expect(picker.emitted('itemSelect')).toMatchObject([[{ id: 3 }], [{ id: 3 }]])
  // Not this user's to choose.
  picker.vm.getOpValue(9)
  picker.vm.openDialog()
  await picker.vm.$nextTick()
  await sure()
  expect(picker.emitted('itemSelect')).toHaveLength(2)
})

it('leaves the choice to a user who searches before the list is there', async () => {
  const picker = mount(ListWarePicker, { props: { needInit: true } })
  picker.vm.openDialog()
  await sent[0]!.lose()
  await picker.get('form').trigger('submit')
  expect(picker.get('.picker').isVisible()).toBe(true)
  await sent[1]!.answer(warehouses(1, 2))
  // `needInit` would have chosen warehouse 1, but the search has taken that over.
  expect(picker.emitted('itemSelect')).toBeUndefined()
})

it('starts at the first warehouse that a search finds, also after a failed one, and with all of them the next time', async () => {
  const picker = mount(ListWarePicker)
  await sent[0]!.answer(warehouses(1, 2, 3))
  picker.vm.getOpValue(3)
  picker.vm.openDialog()
  await picker.vm.$nextTick()
  const sure = () => picker.get('.van-button--primary').trigger('click')
  await picker.get('input').setValue('仓5')
  await picker.get('form').trigger('submit')
  await sent[1]!.answer({ code: 0, msg: '' })
  await sure()
  // The one event is from `getOpValue(3)`. Confirming after a failed search adds none.
  expect(picker.emitted('itemSelect')).toHaveLength(1)
  picker.vm.openDialog()
  await picker.get('form').trigger('submit')
  await sent[2]!.answer(warehouses(5))
  await sure()
  expect(picker.emitted('itemSelect')!.at(-1)).toMatchObject([{ id: 5 }])
  picker.vm.openDialog()
  // The next opening asks without the name that was searched for last.
  expect(sent[3]!.fields.name).toBe('')
})
