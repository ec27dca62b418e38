/*
 * Checks which choice and figures `useChosenRecord` shows after failed, repeated and daily reads.
 * A played server collects the requests in `sent`, and each test answers them in order by their
 * index.
 */
import { expect, it, vi } from 'vitest'
import { nextTick } from 'vue'
import { post } from '@/api/endpoint'
import { toast } from '@/shell/overlay'
import { presentDay } from '@/shell/presentDay'
import { onPage, pageAt, playServer } from '../../../../tests/page'
import { useChosenRecord } from './useChosenRecord'

const readSales = post<{ type: string }, { sold: number }>('/sales')

it('goes back to the period whose figures are known when those of another can\'t be read', async () => {
  const sent = playServer()
  const { result: { choice, record, isLost } } = onPage(() => useChosenRecord(readSales, 'day', (type) => ({ type }), { quiet: true }))
  const shown = () => [choice.value, record.value?.sold, isLost.value]
  // Nothing has been read yet, so there is no earlier choice to return to and the record counts as
  // lost.
  await sent[0]!.lose()
  expect(shown()).toEqual(['day', undefined, true])
  choice.value = 'week'
  await nextTick()
  await sent[1]!.answer({ code: 1, data: { sold: 70 } })
  choice.value = 'month'
  await nextTick()
  expect(shown()).toEqual(['month', undefined, false])
  await sent[2]!.answer({ code: 0, msg: '' })
  expect([...shown(), toast.value?.text]).toEqual(['week', 70, false, '未能读取'])
  // The page shows "week" again, but the wanted choice is still "month". The fields therefore
  // don't change, and the setter itself has to start the read.
  choice.value = 'month'
  await nextTick()
  await sent[3]!.answer({ code: 1, data: { sold: 300 } })
  expect(shown()).toEqual(['month', 300, false])
  choice.value = 'month'
  // No tick is needed before this answer, since choosing the same again sends the request at once.
  await sent[4]!.answer({ code: 1, data: { sold: 310 } })
  expect(shown()).toEqual(['month', 310, false])
})

it('reads again on another day, but not below a page that the user is typing on', async () => {
  const sent = playServer()
  onPage(() => useChosenRecord(readSales, 'day', (type) => ({ type })))
  await sent[0]!.answer({ code: 1, data: { sold: 7 } })
  presentDay.value = new Date(2026, 2, 5)
  await vi.waitFor(() => expect(sent).toHaveLength(2))
  pageAt('/above')
  presentDay.value = new Date(2026, 2, 6)
  // A request that must not come can't be awaited, so the test gives it a moment to appear.
  await new Promise((done) => { setTimeout(done, 20) })
  expect(sent).toHaveLength(2)
})
