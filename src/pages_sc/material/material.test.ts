/*
 * Checks the editing of lists in `TreeListSet` alone, and then the pages that save such lists or a
 * default account on a played server. A page reads the stored list again before it writes, merges
 * it with the user's change, and reads once more after the answer. The tests therefore answer a
 * `get`, look at the `set`, and move the clock on where the page waits.
 */
import { enableAutoUnmount, flushPromises, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, test, vi } from 'vitest'
import type { Component } from 'vue'
import { $user } from '@/common'
import { dialog, toast } from '@/shell/overlay'
import { pageAt, playServer, type Sent } from '../../../tests/page'
import Auxiliaryset from './auxiliaryset.vue'
import TreeListSet from './components/TreeListSet.vue'
import Rankset from './rankset.vue'
import Settlement from './settlement.vue'

let sent: Sent[]
/**
 * Looks at the requests anew on each call, so it must be called after the step that sends the
 * request.
 */
const last = (path: string) => sent.filter((request) => request.path.endsWith(path)).at(-1)!
beforeEach(() => {
  // Only these two are faked: promises still settle, while the 1200 ms before a list is read again
  // pass only when a test moves the clock.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  sent = playServer()
  $user.init()
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})
enableAutoUnmount(afterEach)

function open(page: Component) {
  return mount(page, { global: { provide: pageAt('/pages_sc/material/page') } })
}

/**
 * Mounts the editor with all rights and hands it the list through `init`, as a page would.
 * `emitted` gives undefined as long as nothing was saved.
 */
async function editList(list: string[], kind?: number) {
  const editor = mount(TreeListSet, { props: { editLimits: true, addLimits: true, delLimits: true } })
  editor.vm.init(list, kind)
  await flushPromises()
  const tap = (text: string) => editor.findAll('button').find((button) => button.text() === text)!.trigger('click')
  return { editor, tap, emitted: () => editor.emitted('updateInfo') }
}

test('a list is edited as a whole, and written as it was read', async () => {
  const { editor, tap, emitted } = await editList(['黑$c$01号皮', '白$c$', '灰'], 1)
  await tap('编辑')
  // Each row has two inputs here, name and note, so 4 is the name of the third row and 6 that of
  // the added fourth. The emptied row is left out on saving, and 白 loses its mark since its note
  // is empty.
  await editor.findAll('input')[4]!.setValue('')
  await tap('新增')
  await editor.findAll('input')[6]!.setValue('红')
  await tap('完成')
  expect(emitted()).toEqual([['黑$c$01号皮,白,红']])
})

// A name with a comma or the note mark would be read back as something else, so it is refused just
// like a duplicate.
test.each([
  ['黑', '有重复名称'], ['白,灰', '白,灰: 数据不正确'], ['白$c$灰', '白$c$灰: 数据不正确'],
])('the name %s beside 黑 is refused, and stays to be corrected', async (name, reason) => {
  const { editor, tap, emitted } = await editList(['黑', '白'])
  await tap('编辑')
  await editor.findAll('input')[1]!.setValue(name)
  await tap('完成')
  expect(toast.value?.text).toBe(reason)
  expect(emitted()).toBeUndefined()
  expect(editor.findAll('input')[1]!.element.value).toBe(name)
})

test.each([
  ['slowly below the last', [0, 30, 60, 90, 130], '二,三,一'],
  ['at once below the last', [0, 130], '二,三,一'],
  ['down and back again', [0, 60, 5], undefined],
])('a row dragged %s', async (_how, ways, expected) => {
  vi.spyOn(HTMLElement.prototype, 'offsetHeight', 'get').mockReturnValue(48)
  // Nothing is laid out here, so a row's place follows from its index: 0, 48, 96. It is worked out
  // on each call, and so follows rows that have moved.
  vi.spyOn(HTMLElement.prototype, 'offsetTop', 'get').mockImplementation(function (this: HTMLElement) {
    return 48 * [...this.parentElement!.children].indexOf(this)
  })
  HTMLElement.prototype.setPointerCapture = () => {}
  const { editor, emitted } = await editList(['一', '二', '三'])
  // The place for removed rows would lie everywhere, since nothing has a place here.
  await editor.setProps({ delLimits: false })
  const grip = editor.get('.grip')
  await grip.trigger('pointerdown', { clientY: 0, pointerId: 1 })
  // Waits after each move, so that the rows stand in their new order before the next one. At 130
  // the pointer is past the top of the last row at 96.
  for (const clientY of ways) await grip.trigger('pointermove', { clientY, pointerId: 1 })
  await grip.trigger('pointerup', { pointerId: 1 })
  expect(emitted()?.[0]?.[0]).toBe(expected)
})

it('offers no list for editing before one has come', () => {
  const editor = mount(TreeListSet, { props: { editLimits: true, addLimits: true } })
  expect(editor.findAll('button')).toHaveLength(0)
})

it('keeps a template whose deletion was refused', async () => {
  const page = open(Auxiliaryset)
  // `mark` must come back unchanged in what is sent.
  const other = ['男鞋', '女鞋'].map((name) => ({ name, color: [], size: [], mark: 7 }))
  const setting = { code: 1, data: { label: [], color: [], size: [], other } }
  await last('getGeneralSetting').answer(setting)
  await page.findAll('.van-tab')[3]!.trigger('click')
  await page.get('[aria-label=删除]').trigger('click')
  dialog.value!.answer(true)
  await flushPromises()
  // This answers the read before the write; only then does `setGeneralSetting` go out.
  await last('getGeneralSetting').answer(setting)
  expect(JSON.parse(last('setGeneralSetting').fields.other!)).toEqual([other[1]])
  await last('setGeneralSetting').answer({ code: 0, msg: '没有权限' })
  await vi.advanceTimersByTimeAsync(1200)
  await last('getGeneralSetting').answer(setting)

  await page.get('[aria-label=编辑]').trigger('click')
  await page.get('input').setValue('男靴')
  await page.get('input').trigger('blur')
  await last('getGeneralSetting').answer(setting)
  // Both templates are sent: had the refused deletion stayed in the page, this renaming would have
  // carried it out after all.
  expect(JSON.parse(last('setGeneralSetting').fields.other!)).toEqual([{ ...other[0], name: '男靴' }, other[1]])
})

it('keeps the names that a colleague has added since the list was read', async () => {
  const page = open(Rankset)
  await last('getCustomerRanksSetting').answer({ code: 1, data: ['大客户', '散客'] })
  page.getComponent(TreeListSet).vm.$emit('updateInfo', '大客户,新客')
  await last('getCustomerRanksSetting').answer({ code: 1, data: ['大客户', '散客', '同行'] })
  // The user took out 散客 and added 新客, a colleague added 同行. Sorted, since only the names matter
  // here.
  expect(last('setCustomerRanksSetting').fields.ranks!.split(',').sort()).toEqual(['同行', '大客户', '新客'])
})

it('saves what the user puts back at once', async () => {
  const page = open(Rankset)
  await last('getCustomerRanksSetting').answer({ code: 1, data: ['大客户', '散客'] })
  // The second round undoes the first before the page has read again. It must be compared with the
  // list just saved: against the one first read, it would look like no change, and the stored
  // order would win.
  for (const [ranks, stored] of [['散客,大客户', ['大客户', '散客']], ['大客户,散客', ['散客', '大客户']]] as const) {
    page.getComponent(TreeListSet).vm.$emit('updateInfo', ranks)
    await last('getCustomerRanksSetting').answer({ code: 1, data: stored })
    expect(last('setCustomerRanksSetting').fields.ranks).toBe(ranks)
    await last('setCustomerRanksSetting').answer({ code: 1 })
  }
})

it.each([
  [Rankset, 'CustomerRanksSetting', ['大客户']],
  [Auxiliaryset, 'GeneralSetting', { label: ['大客户'], color: [], size: [], other: [] }],
] as const)('lets nobody change a list that could not be read again', async (component, name, data) => {
  const page = open(component)
  await last(`get${name}`).answer({ code: 1, data })
  page.getComponent(TreeListSet).vm.$emit('updateInfo', '散客')
  await last(`get${name}`).answer({ code: 1, data })
  await last(`set${name}`).answer({ code: 0, msg: '没有权限' })
  await vi.advanceTimersByTimeAsync(1200)
  // With neither the refused list nor a fresh one to show, the page offers only the alert, and a
  // tap on it reads again.
  await last(`get${name}`).lose()
  expect(page.text()).not.toContain('大客户')
  await page.get('[role=alert]').trigger('click')
  await last(`get${name}`).answer({ code: 1, data })
  expect(page.text()).toContain('大客户')
})

it('shows as the default account what the server has agreed to', async () => {
  $user.limits = ['settlementEdit']
  const page = open(Settlement)
  const account = { id: 3, name: '工行', account: '6222', money: 0, date: '', isdefault: 0, balance: 0 }
  await last('getCompanyAccount').answer({ code: 1, data: [account], count: 1 })
  const isOn = () => page.get('article [role=switch]').attributes('aria-checked')
  await page.get('article [role=switch]').trigger('click')
  expect(last('setCompanyAccountDefault').fields).toMatchObject({ id: '3' })
  await last('setCompanyAccountDefault').lose()
  expect(isOn()).toBe('false')
  await page.get('article [role=switch]').trigger('click')
  // Remembers the answered request, so that the wait below can tell the new read from it.
  // `waitUntil` moves the faked clock on with each check.
  const before = last('getCompanyAccount')
  await last('setCompanyAccountDefault').answer({ code: 1 })
  await vi.waitUntil(() => last('getCompanyAccount') !== before)
  await last('getCompanyAccount').answer({ code: 1, data: [{ ...account, isdefault: 1 }], count: 1 })
  expect(isOn()).toBe('true')
})
