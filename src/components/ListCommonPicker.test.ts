/*
 * Drives the picker against a played server, where each request waits in `sent` until the test
 * answers or loses it. `picker` wraps the steps of a user: open with a given choice, tap rows,
 * search, confirm. The tests follow the choice up to the emitted `itemSelect`, through searches,
 * later pages, lost requests and closing. `sent[0]` is the request made at mounting, except with
 * `lateGetInfo`.
 */
import { enableAutoUnmount, mount } from '@vue/test-utils'
import { afterEach, beforeEach, expect, it } from 'vitest'
import { playServer, type Sent } from '../../tests/page'
import ListCommonPicker from './ListCommonPicker.vue'

let sent: Sent[]
beforeEach(() => { sent = playServer() })
enableAutoUnmount(afterEach)

const rows = (...ids: number[]) => ids.map((id) => ({ id, name: `工序${id}` }))

function picker(props: object) {
  const wrapper = mount(ListCommonPicker, { props: { getUrl: '/list', searchKey: 'name', ...props } as never })
  // The clicks are fired in the order of `ids`, before the list renders again. A row is found by
  // the start of its text, because its place in the choice may follow the name.
  const tap = (...ids: number[]) => Promise.all(ids.map((id) => wrapper.findAll('.line').find((line) => line.text().startsWith(`工序${id}`))!.get('button').trigger('click')))
  const open = async (chosen?: (string | object)[]) => {
    (wrapper.vm as unknown as { open: (chosen?: (string | object)[]) => void }).open(chosen)
    await wrapper.vm.$nextTick()
  }
  const search = async (text: string) => {
    await wrapper.get('input').setValue(text)
    await wrapper.get('form').trigger('submit')
  }
  return {
    wrapper, tap, open, search,
    shown: () => wrapper.findAll('.line').map((line) => line.text().replace('工序', '')),
    sure: () => wrapper.get('.van-button--primary').trigger('click'),
    // Undefined means that nothing was handed over, an empty list that an empty choice was. This
    // fits `mutiSelect` only, as a single choice is emitted as a bare row.
    chosen: () => (wrapper.emitted('itemSelect')?.at(-1)?.[0] as { id: number }[] | undefined)?.map(({ id }) => id),
  }
}

it('numbers the rows in the order of the taps', async () => {
  const { tap, open, shown, sure, chosen } = picker({ mutiSelect: true, isDir: true })
  await sent[0]!.answer({ code: 1, data: rows(1, 2, 3, 4), count: 4 })
  await open()
  await tap(3, 1, 2)
  // Each text is the row's id and then its place: 31 is row 3, tapped first, and 12 is row 1 in
  // second place.
  expect(shown()).toEqual(['12', '23', '31', '4'])
  await tap(1)
  await tap(4)
  // Without row 1, row 2 moves up from third to second place, and row 4 becomes the third.
  expect(shown()).toEqual(['1', '22', '31', '43'])
  await sure()
  expect(chosen()).toEqual([3, 2, 4])
  await open()
  await sure()
  expect(chosen()).toEqual([])
})

it('keeps what was picked through a search, and finds given rows on later pages', async () => {
  const { tap, open, search, sure, chosen } = picker({ mutiSelect: true, limit: 2 })
  await sent[0]!.answer({ code: 1, data: rows(1, 2), count: 5 })
  // Row 5 is known by its id alone and is not on the loaded page, so confirming has to look for
  // it.
  await open(['5'])
  await tap(2)
  await search('特')
  expect(sent[1]!.fields).toMatchObject({ name: '特', page: '1' })
  await sent[1]!.answer({ code: 1, data: rows(9), count: 1 })
  await tap(9)
  await sure()
  // The look-up goes through the whole list, without the search text.
  expect(sent[2]!.fields.name).toBeUndefined()
  await sent[2]!.answer({ code: 1, data: rows(1, 2), count: 5 })
  // After a lost page nothing is handed over, rather than a choice without row 5. The next confirm
  // starts again at the first rows.
  await sent[3]!.lose()
  expect(chosen()).toBeUndefined()
  await sure()
  await sent[4]!.answer({ code: 1, data: rows(1, 2), count: 5 })
  await sent[5]!.answer({ code: 1, data: rows(3, 4), count: 5 })
  await sent[6]!.answer({ code: 1, data: rows(5), count: 5 })
  expect(chosen()?.sort()).toEqual([2, 5, 9])
})

it('lists everything again once its search is emptied', async () => {
  const { wrapper, open, search } = picker({})
  await open()
  await search('特')
  await wrapper.get('input').setValue('')
  expect(sent.map(({ fields }) => fields.name)).toEqual([undefined, '特', undefined])
})

it('keeps a chosen record that the list has lost, until it is given up', async () => {
  const { tap, open, shown, sure, chosen } = picker({ mutiSelect: true, limit: 2 })
  await sent[0]!.answer({ code: 1, data: rows(1, 2), count: 50 })
  await open([{ id: 2, name: '工序2' }, { id: 9, name: '工序9' }])
  expect(shown()).toEqual(['9', '1', '2'])
  await sure()
  // The records were given whole, so 9 needs no look-up, unlike the bare id above: the request
  // from mounting is still the only one.
  expect([chosen(), sent.length]).toEqual([[2, 9], 1])
  await open([{ id: 9, name: '工序9' }])
  await tap(9)
  await sure()
  expect(chosen()).toEqual([])
})

it('hands over nothing once the user has closed it', async () => {
  const { wrapper, open, sure, chosen } = picker({ mutiSelect: true, limit: 2 })
  await sent[0]!.answer({ code: 1, data: rows(1, 2), count: 5 })
  await open(['5'])
  await sure()
  await wrapper.get('.van-overlay').trigger('click')
  // This answer contains row 5, but comes after the closing.
  await sent[1]!.answer({ code: 1, data: rows(3, 5), count: 5 })
  expect([sent.length, chosen()]).toEqual([2, undefined])
})

it('asks for the list that its page names, and lets the page build the rows', async () => {
  const setFunc = (answer: { data: { label: string[] } }, built: object[]) => built.push(...answer.data.label.map((name) => ({ id: name, name })))
  const { wrapper, open, search } = picker({ lateGetInfo: true, setFunc, condition: { supply: 0 } })
  expect(sent).toHaveLength(0)
  // A new object with equal content is no change and loads nothing.
  await wrapper.setProps({ condition: { supply: 0 } })
  expect(sent).toHaveLength(0)
  await wrapper.setProps({ condition: { supply: 7, name: '固定' } })
  await sent[0]!.answer({ code: 1, data: { label: ['新款', '热卖'] } })
  expect(wrapper.emitted('getArray')).toEqual([[[{ id: '新款', name: '新款' }, { id: '热卖', name: '热卖' }]]])
  await open()
  await search('x')
  // The condition wins over the search text: both use the key `name`, and 固定 is sent instead of x.
  expect(sent[1]!.fields).toMatchObject({ supply: '7', name: '固定' })
  await sent[1]!.answer({ code: 0, msg: '' })
  expect(wrapper.findAll('.line')).toHaveLength(0)
  await wrapper.get('.lost').trigger('click')
  await sent[2]!.answer({ code: 1, data: { label: ['新款'] } })
  // Without `mutiSelect`, the tap itself hands over the row.
  await wrapper.get('.line button').trigger('click')
  expect(wrapper.emitted('itemSelect')).toEqual([[{ id: '新款', name: '新款' }]])
})
