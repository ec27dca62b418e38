/*
 * Runs the store against a played server: each request is recorded in `sent` and stays open until
 * the test answers it.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { playServer } from '../../tests/page'
import { useServerStore } from './useServerStore'

it('writes a changed value back only when it could be read', async () => {
  const sent = playServer()
  const store = useServerStore(0)
  const keep = () => store.change<Record<string, string>>('plates', (all) => ({ ...all, 2: 'new' }))
  for (const reply of [{ code: 0, msg: 'no' }, { code: 1, data: { plates: { 1: 'old' } } }]) {
    // Not awaited, because `change` cannot finish before its requests are answered below. The
    // refused first round sends no write, so `sent.at(-1)` is the second round's read.
    void keep()
    await sent.at(-1)!.answer(reply)
    await flushPromises()
  }
  // The write is the third request, and `1: 'old'` survives in it.
  expect(sent.map(({ path }) => path)).toEqual(['/emp/system/getDataStorage', '/emp/system/getDataStorage', '/emp/system/setDataStorage'])
  expect(JSON.parse(sent[2]!.fields.data!)).toEqual({ plates: { 1: 'old', 2: 'new' } })
})

it('reads nothing where an empty text stands for it', async () => {
  const sent = playServer()
  const stored = useServerStore(1).read('templates')
  await sent[0]!.answer({ code: 1, data: { templates: '' } })
  expect(await stored).toEqual({ ok: true, value: undefined })
})
