/*
 * Mounts the search panel on a page path, with a played server for its stored layout and filter
 * options, and checks the searches that it emits. A search is either a pair of field and text,
 * from the main field, or an object with several fields, from the opened panel or the preset
 * filters. The stored layout names the pinned filters and the main field, and many cases turn on
 * whether it comes early, late or not at all. The last tests call `loadGroups` directly, without
 * the panel.
 */
import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it, test, vi } from 'vitest'
import { $user } from '@/common'
import { setLanguage } from '@/locale/translate'
import { dayText } from '@/plain/dates'
import { presentDay } from '@/shell/presentDay'
import { storage } from '@/shell/storage'
import { pageAt, playServer, type Sent } from '../../tests/page'
import { loadGroups, type FilterEntry } from './search/pageSearch'
import SearchField from './pickers/SearchField.vue'
import SearchPanel from './SearchPanel.vue'

const searchList = [{ label: '编号', key: 'number' }, { label: '名称', key: 'name' }]

let sent: Sent[]
beforeEach(() => {
  sent = playServer()
  $user.init()
  $user.userType = 0
})
enableAutoUnmount(afterEach)

function open(props: InstanceType<typeof SearchPanel>['$props']) {
  // Attached to the document, since focus only works there. The path also gives the key
  // `wxs_order_list`, under which layout and history are kept.
  const bar = mount(SearchPanel, { props: { searchList, ...props }, attachTo: document.body, global: { provide: pageAt('/pages_sc/order/list') } })
  return { bar, searches: () => bar.emitted('search') ?? [] }
}
const find = (path: string) => sent.find((request) => request.path.endsWith(path))!

it('starts the list at once, and offers its filters whatever the server says to their options', async () => {
  const filterList: FilterEntry[] = [{ label: 'showTime', value: '2026-01-05~2026-01-09' }, { label: 'showStore', value: 3 }, 'showRoles']
  const { bar, searches } = open({ filterList })
  // Emitted before any answer. The period is widened to whole days, the store becomes the string
  // '3', and the filter without a value adds nothing.
  expect(searches()).toEqual([[{ start: '2026-01-05 00:00:00', end: '2026-01-09 23:59:59', wid: '3' }]])
  // Locked until all three requests have ended. Failed ones count as ended too.
  expect(bar.get('.tool').attributes('disabled')).toBeDefined()
  await find('getDataStorage').answer({ code: 0, msg: '' })
  await find('listWarehouse').lose()
  await find('getRoles').answer({ code: 0, msg: '' })
  expect(bar.get('.tool').attributes('disabled')).toBeUndefined()
  // The page renders again and makes the same list anew.
  await bar.setProps({ filterList: [...filterList] })
  expect(searches()).toHaveLength(1)
})

it('follows the day in a list of today\'s records', async () => {
  const { bar } = open({ filterList: [{ label: 'showTime', value: 'today' }] })
  await find('getDataStorage').answer({ code: 0, msg: '' })
  // One day later, in milliseconds. The panel announces the new period through `newDay`, not
  // through another search.
  presentDay.value = new Date(Date.now() + 86_400_000)
  const day = dayText(presentDay.value)
  await vi.waitFor(() => expect(bar.emitted('newDay')).toEqual([[{ start: `${day} 00:00:00`, end: `${day} 23:59:59` }]]))
})

it('restores the pins and the main field of an employee', async () => {
  const { bar } = open({ filterList: ['showValidState', { label: 'showBoolean', key: 'engineer', name: '开发人员' }] })
  expect(find('getDataStorage').fields).toMatchObject({ key: 'wxs_order_list', share: '0' })
  // `filter` lists names separated by commas, and 别的 is dropped because no filter here has that
  // name. `input` is an index into `searchList`, so 1 makes 名称 the main field.
  await find('getDataStorage').answer({ code: 1, data: { wxs_order_list: { filter: '开发人员,别的', input: 1 } } })
  expect(bar.findAll('.chips button').map((chip) => chip.text())).toEqual(['开发人员'])
  expect(bar.get('input').attributes('placeholder')).toBe('请输入名称')
})

it('keeps the twelve newest searches of the page', async () => {
  const { bar, searches } = open({})
  // The letters a to m are 13 searches, so a drops out at m. The second c moves to the front
  // instead of being added twice, which leaves twelve entries with b last.
  for (const text of [...'abcdefghijklm', 'c']) {
    await bar.get('input').setValue(text)
    await bar.get('form').trigger('submit')
  }
  expect(searches().at(-1)).toEqual(['number', 'c'])
  expect(JSON.parse(storage.get('wxs_order_list'))).toEqual([...'cmlkjihgfedb'])
  await bar.get('input').trigger('click')
  await bar.findAll('.history button')[1]!.trigger('click')
  expect(searches().at(-1)).toEqual(['number', 'm'])
})

it('shows all rows again when the user leaves an emptied field, and tells what else the list is searched for', async () => {
  const { bar, searches } = open({})
  const leave = () => bar.get('.mask').trigger('click')
  const isMarked = () => bar.get('.list').classes('on')
  const typeName = async (name: string) => {
    await bar.get('.list').trigger('click')
    await bar.get('.field:last-of-type input').setValue(name)
  }
  await typeName('靴')
  // Text that is typed but never submitted is not searched for, and it does not mark the button
  // either.
  await leave()
  expect([searches(), isMarked()]).toEqual([[], false])
  await typeName('靴')
  await bar.get('.panel').trigger('submit')
  expect(isMarked()).toBe(true)
  await typeName('')
  await leave()
  expect([searches().at(-1), isMarked()]).toEqual([['name', ''], false])

  await bar.get('input').setValue('E001')
  await bar.get('form').trigger('submit')
  const before = searches().length
  // Leaving with E002 searches for nothing. The first empty text undoes the search for E001, and
  // the second has nothing left to undo.
  for (const text of ['E002', '', '']) {
    await bar.get('input').setValue(text)
    await leave()
  }
  expect(searches().slice(before)).toEqual([['number', '']])
})

it('lets the next code of a scanner replace the last one, and leaves the field after a typed text', async () => {
  const ofPicker = mount(SearchField, { props: { modelValue: '' }, attachTo: document.body })
  for (const input of [open({}).bar.get('input'), ofPicker.get('input')]) {
    const { element } = input
    // Keys 30 ms apart count as a scanner: the field keeps the focus with all four characters
    // selected, so that the next code overwrites them. At 100 ms apart they count as typing, and
    // the focus goes back to the body.
    for (const [pace, end] of [[30, [element, 0, 4]], [100, [document.body, 4, 4]]] as const) {
      element.focus()
      // Made-up key events insert no characters, so the text is set beforehand.
      await input.setValue('E001')
      element.setSelectionRange(4, 4)
      for (const [at, key] of ['E', '0', '0', '1', 'Enter'].entries()) {
        const press = new KeyboardEvent('keydown', { key, bubbles: true })
        element.dispatchEvent(Object.defineProperty(press, 'timeStamp', { value: 1000 + at * pace }))
        if (key !== 'Enter') element.dispatchEvent(new InputEvent('beforeinput', { inputType: 'insertText', data: key, bubbles: true }))
      }
      await input.trigger('submit')
      expect([document.activeElement, element.selectionStart, element.selectionEnd]).toEqual(end)
    }
  }
})

it('leaves the user in the field that was begun when the layout comes late', async () => {
  const { bar, searches } = open({})
  // Marks the field as begun. Without that, the late layout with `input` 1 would turn the search
  // to `name`.
  await bar.get('input').trigger('focusin')
  await bar.get('input').setValue('E0')
  await find('getDataStorage').answer({ code: 1, data: { wxs_order_list: { filter: null, input: 1 } } })
  await bar.get('form').trigger('submit')
  expect(searches()).toEqual([['number', 'E0']])
})

it('never saves over pins that it could not read', async () => {
  const { bar } = open({ filterList: ['showValidState'] })
  await bar.get('.list').trigger('click')
  // Until the stored layout is there, nobody can arrange another.
  expect(bar.findAll('.panel footer button')).toHaveLength(2)
  await sent[0]!.lose()
  const save = () => bar.get('.panel footer button').trigger('click')
  // Saving has to read the layout again first. As that read fails too, nothing is written and the
  // count of requests stays at 2.
  await save()
  await sent[1]!.lose()
  expect(sent).toHaveLength(2)
  await save()
  await sent[2]!.answer({ code: 1, data: { wxs_order_list: { filter: '禁用状态', input: 1 } } })
  // Only after a successful read is the layout written, with the pin that was just read and the
  // main field in use.
  expect(sent[3]!.fields.data).toBe('{"wxs_order_list":{"filter":"禁用状态","input":0}}')
})

it('clears what the former main field was searched for', async () => {
  const { bar, searches } = open({})
  await find('getDataStorage').answer({ code: 1, data: {} })
  await bar.get('input').setValue('E001')
  await bar.get('.list').trigger('click')
  await bar.findAll('.field button')[1]!.trigger('click')
  // The text E001 was never submitted, but the change of main field still empties `number` in the
  // search.
  expect(searches()).toEqual([['number', '']])
  await bar.get('.panel').trigger('submit')
  expect(searches().at(-1)).toEqual([{ number: '', name: '' }])
})

test('filters that read the same answer ask for it once, and rights hide a filter', async () => {
  // Five filters are asked for and three come back: `showConfirm` and `showEmps` are left out. The
  // first two share one request.
  const loading = loadGroups(['showProcess', 'showUnProcess', 'showConfirm', 'showEmps', { label: 'showConnectTimes', key: 'a-b' }])
  expect(sent).toHaveLength(1)
  // Set after the request but before its answer, so the order must be read late. 7 and 3 come
  // first, 99 is skipped as unknown, and 1 follows.
  storage.set('searchProcess', '["7","99","3"]')
  await sent[0]!.answer({ code: 1, data: [1, 3, 7].map((id) => ({ id, name: `工序${id}` })) })
  const groups = await loading
  expect(groups.map(({ name }) => name)).toEqual(['选择工序', '未完工序', '联系次数'])
  expect(groups[1]).toMatchObject({ muti: true, filter: false, option: [{ id: 7 }, { id: 3 }, { id: 1 }] })
  expect(groups[2]).toMatchObject({ option: [{ key: 'a' }, { key: 'b' }] })
})

test('values of the server are sent in its own words', async () => {
  await setLanguage('en')
  const [source] = await loadGroups(['showSource'])
  // The `id` keeps the server's word in any language. Only the label changes.
  expect(source).toMatchObject({ option: [{ id: '订单收款', label: 'orderPay' }, { id: '客户收款' }] })
})
