/*
 * Drives the row list with a real `usePagedList` on a played server and a stubbed
 * `IntersectionObserver`. `open` joins them: answers fill the list, `scrollTo` reports which
 * blocks are near, and `drawn` records the id of every row whose slot is run, so that needless
 * redraws show up.
 */
import { mount } from '@vue/test-utils'
import { h, nextTick } from 'vue'
import { expect, it, vi } from 'vitest'
import { post } from '@/api/endpoint'
import { usePagedList } from '@/composables/usePagedList'
import { onPage, playServer } from '../../tests/page'
import PagedRows from './PagedRows.vue'

const listShoes = post<{ start?: string; end?: string; page: number; limit: number }, { id: number }[]>('/shoes/list')
const rowsFrom = (first: number, count: number) => Array.from({ length: count }, (_, index) => ({ id: first + index }))

function open() {
  const sent = playServer()
  let look: (entries: object[]) => void = () => {}
  vi.stubGlobal('IntersectionObserver', class {
    constructor(callback: typeof look) { look = callback }
    observe() {}
    unobserve() {}
    disconnect() {}
  })
  const { result: list } = onPage(() => usePagedList({ endpoint: listShoes, fixed: () => ({ start: '2026-03-01 00:00:00', end: '2026-03-31 23:59:59' }) }))
  const drawn: number[] = []
  // `push` returns the new length, which is at least 1, so the row is always built after its id is
  // noted.
  const draw = ({ row }: { row: { id: number } }) => [drawn.push(row.id) && h('p', { title: list.found.value.start }, row.id)]
  const rows = mount({ render: () => h(PagedRows as never, { list }, { default: draw }) })
  const scrollTo = async (...blocks: number[]) => {
    // Reports every block at once, as near or not, by its index.
    look([...rows.element.querySelectorAll('.block')].map((target, at) => ({ target, isIntersecting: blocks.includes(at), boundingClientRect: { height: 900 } })))
    await nextTick()
  }
  return { sent, list, rows, drawn, scrollTo, shown: () => rows.findAll('p').map((row) => row.text()) }
}

it('draws rows when they come near, and no others again', async () => {
  const { sent, drawn, scrollTo, shown, list } = open()
  await sent[0]!.answer({ code: 1, data: rowsFrom(1, 100), count: 120 })
  expect(shown()).toHaveLength(40)
  await scrollTo(4)
  expect(shown()).toHaveLength(80)
  // Emptied so that only later draws count. Adding the second page must run the slot for rows 101
  // to 120 and for none of the first 100.
  drawn.length = 0
  // Awaiting this would wait for an answer that is only given on the next line.
  void list.more()
  await sent[1]!.answer({ code: 1, data: rowsFrom(101, 20), count: 120 })
  expect(drawn).toEqual(rowsFrom(101, 20).map(({ id }) => id))
})

it('tells what is not there from what could not be read', async () => {
  const { sent, list, rows } = open()
  await sent[0]!.lose()
  await rows.get('.lost').trigger('click')
  await sent[1]!.answer({ code: 1, data: [], count: 0 })
  expect([rows.find('.lost').exists(), rows.text()]).toEqual([false, '暂无数据2026-03-01 ~ 2026-03-31'])
  void list.search()
  await sent[2]!.answer({ code: 1, data: rowsFrom(1, 3), count: 3 })
  // A search that fails after a good one keeps the three old rows under a notice, and its button
  // repeats the same query from page 1.
  void list.search({ query: 'boot' })
  await sent[3]!.answer({ code: 0, msg: '' })
  expect(rows.get('[role=alert]').text()).toContain('以下是之前的内容')
  await rows.get('[role=alert] button').trigger('click')
  expect(sent[4]!.fields).toMatchObject({ query: 'boot', page: '1' })
})
