/*
 * Checks which fields a search bar's changes send to the server. A played server collects each
 * request in `sent`, in order, so the tests read fields there and need no answers.
 */
import { expect, it } from 'vitest'
import { post } from '@/api/endpoint'
import { onPage, playServer } from '../../tests/page'
import { useListSearch } from './useListSearch'

const listOrders = post<
  { page: number; limit: number; type: number; order?: string; number?: string; pcategory?: string; role?: string; roles?: string }, object[]
>('/orders')

it('merges what the search bar says, drops what is empty and starts again at page 1', () => {
  const sent = playServer()
  const { result: list } = onPage(() => useListSearch({
    endpoint: listOrders, fixed: () => ({ type: 1 }), start: { order: 'desc' }, rename: { category: 'pcategory', role: ['role', 'roles'] },
  }))
  void list.search('number', 'A1')
  void list.search({ category: '3', role: '2', payed: 0 })
  // Clearing the one bar field `role` drops both `role` and `roles`, while category and payed stay
  // from the search before.
  void list.search({ number: '', role: '', phone: '139 0000 0501' })
  expect(sent.map(({ fields }) => fields)).toMatchObject([
    { type: '1', order: 'desc', page: '1' },
    { number: 'A1' },
    { number: 'A1', pcategory: '3', role: '2', roles: '2', payed: '0' },
    { pcategory: '3', payed: '0', phone: '13900000501' },
  ])
  // `toMatchObject` passes over extra fields, so a leftover `number` needs its own check.
  expect(Object.keys(sent[3]!.fields)).not.toContain('number')
})

it('leaves the first search to a bar with presets', () => {
  const sent = playServer()
  const { result: list } = onPage(() => useListSearch({ endpoint: listOrders, waitForPreset: true }))
  expect(sent).toHaveLength(0)
  void list.search({ number: 'A1' })
  expect(sent).toHaveLength(1)
})

it('sorts as the arrow of the bar shows, also before it was turned', () => {
  const sent = playServer()
  const { result: list } = onPage(() => useListSearch({ endpoint: listOrders }))
  void list.search('column', 'price')
  void list.search('order', 'asc')
  // No order goes out without a column; with one, `desc` fills in until the bar sets its own
  // order.
  expect(sent.map(({ fields: { column, order } }) => [column, order])).toEqual([[undefined, undefined], ['price', 'desc'], ['price', 'asc']])
})
