/*
 * Checks which period the search for a movement covers, and that a movement which the server still
 * lists does not count as cancelled.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { playServer } from '../../../../tests/page'
import { isCancelled } from './movedGoods'

it.each([
  ['its own day, by the server', '2026-12-24 09:30', '2026-12-24 00:00:00'],
  ['no period: the phone may have another date', undefined, undefined],
])('looks for a movement on %s', async (_where, date, start) => {
  const sent = playServer()
  const cancelled = isCancelled({ id: 1, pname: '单鞋', date })
  await flushPromises()
  // The time of day is cut off, so 09:30 becomes the start of that day.
  expect(sent[0]!.fields.start).toBe(start)
  await sent[0]!.answer({ code: 1, data: { list: [{ id: 1 }] } })
  expect(await cancelled).toBe(false)
})
