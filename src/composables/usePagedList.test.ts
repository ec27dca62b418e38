/*
 * Plays a server by hand against a paged list: requests gather in `sent`, and a test answers or
 * loses each by its index, in whatever order it likes. Indexes count all requests, including those
 * that the list sends by itself, such as the first load and the second reading after a deletion.
 * The tests follow how rows, total and status change, and which page and limit the next request
 * asks for.
 */
import { describe, expect, it } from 'vitest'
import { post, type NestedList } from '@/api/endpoint'
import { toast } from '@/shell/overlay'
import { onPage, playServer } from '../../tests/page'
import { usePagedList } from './usePagedList'
import { useSelection } from './useSelection'

const listShoes = post<{ query?: string; page: number; limit: number }, { id: number }[]>('/shoes/list')
/**
 * `rowsFrom(3)` gives ids 3 and 4, the second page at a limit of 2.
 */
const rowsFrom = (first: number, count = 2) => Array.from({ length: count }, (_, index) => ({ id: first + index }))

describe('a paged list', () => {
  const open = () => {
    const sent = playServer()
    return { sent, list: onPage(() => usePagedList({ endpoint: listShoes, limit: 2 })) }
  }

  it('appends pages in order and asks a lost page again', async () => {
    const { sent, list: { result: list } } = open()
    await sent[0]!.answer({ code: 1, data: rowsFrom(1), count: 5 })
    void list.more()
    // Returns at once, because the first call has set the status to loading; otherwise page 2
    // would be asked for twice.
    void list.more()
    expect(sent).toHaveLength(2)
    await sent[1]!.lose()
    expect(list.rows.value.map(({ id }) => id)).toEqual([1, 2])
    // The lost request did not raise the number of loaded pages, so this asks for page 2 again.
    void list.more()
    expect(sent[2]!.fields).toMatchObject({ page: '2' })
    await sent[2]!.answer({ code: 1, data: rowsFrom(3), count: 5 })
    expect(list.rows.value.map(({ id }) => id)).toEqual([1, 2, 3, 4])
    // Two pages of 2 rows cover 4 of the 5.
    expect(list.hasMore.value).toBe(true)
  })

  it('can bring several pages with its first search, and goes on with single ones', async () => {
    const sent = playServer()
    const { result: list } = onPage(() => usePagedList({ endpoint: listShoes, limit: 2, firstPages: 2 }))
    await sent[0]!.answer({ code: 1, data: rowsFrom(1, 4), count: 9 })
    void list.more()
    void list.search({ query: 'boot' })
    // The first search asks for 2 × 2 rows as page 1 and counts as two pages, so the next one is
    // page 3. The second search is back to a single page, since `firstPages` applies until a
    // search has loaded its rows.
    expect(sent.map(({ fields: { page, limit } }) => [page, limit])).toEqual([['1', '4'], ['3', '2'], ['1', '2']])
  })

  it('shows the newest search only, whatever arrives when', async () => {
    const { sent, list: { result: list } } = open()
    void list.search({ query: 'boot' })
    await sent[1]!.answer({ code: 1, data: rowsFrom(7, 1), count: 1 })
    // The first load is answered last. Its number is no longer the newest, so neither its rows nor
    // its count of 9 may get through.
    await sent[0]!.answer({ code: 1, data: rowsFrom(1), count: 9 })
    expect(list.rows.value).toEqual([{ id: 7 }])
    expect(list.total.value).toBe(1)
  })

  it('keeps its rows after a refusal, and never mixes two searches', async () => {
    const { sent, list: { result: list } } = open()
    await sent[0]!.answer({ code: 1, data: rowsFrom(1), count: 4 })
    void list.more()
    await sent[1]!.answer({ code: 1, data: rowsFrom(3), count: 4 })
    void list.search({ query: 'boot' })
    await sent[2]!.answer({ code: 0, msg: '没有权限' })
    expect(toast.value?.text).toBe('没有权限')
    // The four old rows stay but are outdated. The list is not empty either, since that needs an
    // answer that was accepted.
    expect([list.rows.value.length, list.isEmpty.value, list.isOutdated.value]).toEqual([4, false, true])
    // As when the user returns from another page.
    void list.reload()
    // The refused search still has no rows, so the reload asks for its first page with limit 2,
    // not for the 4 rows of the old search.
    expect(sent[3]!.fields).toMatchObject({ page: '1', limit: '2', query: 'boot' })
    await sent[3]!.answer({ code: 1, data: rowsFrom(7), count: 2 })
    // The reload completes the refused search and therefore counts as the second one.
    expect([list.isOutdated.value, list.searches.value]).toEqual([false, 2])
  })

  it('shows a row once that a new record has pushed to the next page', async () => {
    const sent = playServer()
    const { result: list } = onPage(() => usePagedList({ endpoint: listShoes, limit: 2, idOf: ({ id }) => id }))
    await sent[0]!.answer({ code: 1, data: rowsFrom(1), count: 3 })
    void list.more()
    // Row 2 comes again at the top of page 2; `idOf` keeps its first copy. The total has grown, so
    // nothing is read again.
    await sent[1]!.answer({ code: 1, data: rowsFrom(2), count: 4 })
    expect(list.rows.value.map(({ id }) => id)).toEqual([1, 2, 3])
  })

  it('misses no row that has moved up to a former page, since a colleague deleted others', async () => {
    const { sent, list: { result: list } } = open()
    await sent[0]!.answer({ code: 1, data: rowsFrom(1), count: 5 })
    void list.more()
    // The total falls from 5 to 4: row 1 is gone, and row 3 has moved up to page 1, where page 2
    // does not show it. The list then reads both pages again in one request of 4 rows.
    await sent[1]!.answer({ code: 1, data: rowsFrom(4), count: 4 })
    expect(sent[2]!.fields).toMatchObject({ page: '1', limit: '4' })
    await sent[2]!.answer({ code: 1, data: rowsFrom(2, 4), count: 4 })
    expect(list.rows.value.map(({ id }) => id)).toEqual([2, 3, 4, 5])
  })

  it('brings back everything that was loaded, with its ticks, which no new search keeps', async () => {
    const { sent, list: { result: list } } = open()
    const { result: selection } = onPage(() => useSelection(list, ({ id }) => id))
    await sent[0]!.answer({ code: 1, data: rowsFrom(1), count: 5 })
    selection.toggle({ id: 2 })
    void list.more()
    await sent[1]!.answer({ code: 1, data: rowsFrom(3), count: 5 })
    void list.reload()
    await sent[2]!.lose()
    // While the rows are outdated, `more` repeats the lost reload instead of asking for page 3.
    void list.more()
    expect(sent[3]!.fields).toMatchObject({ page: '1', limit: '4' })
    await sent[3]!.answer({ code: 1, data: rowsFrom(1, 4), count: 4 })
    expect([list.rows.value.length, list.hasMore.value, selection.ids.value]).toEqual([4, false, '2'])
    // The second search brings row 2 back into sight, and its tick must still be gone.
    for (const [nth, query] of ['boot', ''].entries()) {
      void list.search({ query })
      await sent[4 + nth]!.answer({ code: 1, data: rowsFrom(nth ? 1 : 7), count: 2 })
      expect(selection.ids.value).toBe('')
    }
  })

  it('reads the other shapes of a list, and an empty one', async () => {
    const sent = playServer()
    const nested = post<{ page: number; limit: number }, NestedList<{ id: number }, { sumPrice: number }>>('/nested')
    const { result: list } = onPage(() => usePagedList({ endpoint: nested }))
    await sent[0]!.answer({ code: 1, data: { data: rowsFrom(1), total: 30, sumPrice: 9 } })
    expect([list.rows.value.length, list.total.value, list.sums.value?.sumPrice]).toEqual([2, 30, 9])
    void list.search()
    // A null answer with code 1 counts as a list without rows, not as a failure.
    await sent[1]!.answer({ code: 1, data: null as never })
    expect(list.isEmpty.value).toBe(true)
  })
})
