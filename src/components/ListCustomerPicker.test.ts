/*
 * Runs the customer picker against a played server, from its first requests to the emitted choice.
 * `picker` answers the settings request, which names the customer states to ask for, so `sent[1]`
 * is the first page of customers. The tests hold back or time the answers to check the states in
 * between, such as a name that is still being looked up or a search that is still loading.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { shallowRef } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { $common, $user } from '@/common'
import { pageKey } from '@/shell/pages'
import { playServer, type Sent } from '../../tests/page'
import ListCustomerPicker from './ListCustomerPicker.vue'

let sent: Sent[]
beforeEach(() => { sent = playServer() })
enableAutoUnmount(afterEach)

const customers = (...ids: number[]) => ids.map((id) => ({ id, cname: `客户${id}`, cnumber: `C${id}`, phone: id === 1 ? '' : '139', contact: [] }))

async function picker(props: object) {
  const page = { id: 1, depth: 0, title: shallowRef(() => ''), route: { path: '/', query: {} } }
  const wrapper = mount(ListCustomerPicker, { props: { showRightNow: true, ...props } as never, global: { provide: { [pageKey as symbol]: page } } })
  await sent[0]!.answer({ code: 1, data: { customerMobileShow: '意向,成交' } })
  const tap = (at: number) => wrapper.findAll('.line > .row')[at]!.trigger('click')
  const search = async (text: string) => {
    await wrapper.get('input[type=search]').setValue(text)
    await wrapper.get('form').trigger('submit')
  }
  // A list that is hidden by its style is left out, so `lines` gives what the user sees.
  return { wrapper, tap, search, lines: () => wrapper.findAll('.scroll:not([style*=none]) .line').map((line) => line.text()), chosen: () => wrapper.emitted('itemSelect')?.at(-1)?.[0] }
}

it('offers a name that nobody has as a new customer', async () => {
  $user.limits = ['customerAdd']
  const { wrapper, tap, search, lines, chosen } = await picker({ allowCreate: true })
  expect(sent[1]!.fields).toMatchObject({ state: '意向,成交', limit: '40', customer: '' })
  await sent[1]!.answer({ code: 1, data: customers(1, 2), count: 2 })
  expect(lines()).toEqual(['[C1]客户1手机号:无', '[C2]客户2手机号:139'])
  await search('客户')
  await sent[2]!.answer({ code: 1, data: customers(1), count: 1 })
  // 客户1 merely contains the searched name, so a second request asks whether anyone is called
  // exactly 客户.
  expect(sent[3]!.fields).toMatchObject({ name: '客户', id: '0' })
  // Its row has its place already, so that no other moves under the finger.
  const shown = ['客户新客户', '[C1]客户1手机号:无']
  expect([lines(), wrapper.find('.room').exists()]).toEqual([shown, true])
  // The answer 0 means that nobody has the name. The waiting mark goes and the row can be chosen
  // where it stands.
  await sent[3]!.answer({ code: 1, data: 0 })
  expect([lines(), wrapper.find('.room').exists()]).toEqual([shown, false])
  await tap(0)
  expect(chosen()).toMatchObject({ id: 0, name: '客户', label: '客户' })
})

it('offers nothing that was typed while a search was loading', async () => {
  $user.limits = ['customerAdd']
  const { wrapper, search, lines } = await picker({ allowCreate: true })
  await search('杭州')
  await wrapper.get('input[type=search]').setValue('宁')
  // The answer belongs to 杭州 while the field already says 宁. No row for a new customer appears,
  // and the last request is still the list, not a name check.
  await sent.at(-1)!.answer({ code: 1, data: customers(1), count: 1 })
  expect([lines(), sent.at(-1)!.path]).toEqual([['[C1]客户1手机号:无'], '/emp/customer/listCustomer'])
})

it('keeps the chosen customers through a search and lets them be looked over', async () => {
  const { wrapper, tap, search, lines, chosen } = await picker({ muti: true })
  await sent[1]!.answer({ code: 1, data: customers(1, 2, 3), count: 3 })
  // `tap` counts rows from 0: this is customer 3, then customer 1, and after the search customer
  // 9.
  await tap(2)
  await tap(0)
  await search('9')
  await sent[2]!.answer({ code: 1, data: customers(9), count: 1 })
  await tap(0)
  await wrapper.get('[aria-label=已选择]').trigger('click')
  expect(lines()).toEqual(['客户1', '客户3', '客户9'])
  // The second of the chosen ones is customer 3, which leaves 1 and 9.
  await wrapper.findAll('[aria-label=删除]')[1]!.trigger('click')
  await wrapper.get('header button').trigger('click')
  await wrapper.get('.van-button--primary').trigger('click')
  expect(chosen()).toMatchObject([{ id: 1 }, { id: 9 }])
  // Confirming also clears the marks in the list, so the next choice starts empty.
  expect(wrapper.find('[aria-pressed=true]').exists()).toBe(false)
})

it('starts at the first customer again after one was edited', async () => {
  $user.limits = ['customerEdit']
  const { wrapper, lines } = await picker({ allowCreate: true })
  await sent[1]!.answer({ code: 1, data: customers(1, 2), count: 90 })
  // Keeps the click on the edit button from really changing the page.
  vi.spyOn($common, 'changeActionPage').mockResolvedValue()
  await wrapper.get('[aria-label=编辑]').trigger('click')
  // The rows are gone right after the click, before the dialog is opened again, so no outdated
  // customer is shown.
  expect(lines()).toEqual([])
  ;(wrapper.vm as unknown as { openDialog: () => void }).openDialog()
  await flushPromises()
  // 90 customers make several pages of 40, and loading starts over at the first.
  expect(sent.at(-1)!.fields).toMatchObject({ page: '1', limit: '40' })
})
