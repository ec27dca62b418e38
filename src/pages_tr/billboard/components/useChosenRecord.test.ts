import { expect, it } from 'vitest'
import { nextTick } from 'vue'
import { post } from '@/api/endpoint'
import { toast } from '@/shell/overlay'
import { onPage, playServer } from '../../../../tests/page'
import { useChosenRecord } from './useChosenRecord'

const readSales = post<{ type: string }, { sold: number }>('/sales')

it('goes back to the period whose figures are known when those of another can\'t be read', async () => {
  const sent = playServer()
  const { result: { choice, record, isLost } } = onPage(() => useChosenRecord(readSales, 'day', (type) => ({ type }), { quiet: true }))
  const shown = () => [choice.value, record.value?.sold, isLost.value]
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
  choice.value = 'month'
  await nextTick()
  await sent[3]!.answer({ code: 1, data: { sold: 300 } })
  expect(shown()).toEqual(['month', 300, false])
})
