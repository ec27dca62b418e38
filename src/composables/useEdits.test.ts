/*
 * Checks how typed values and a record read again are merged, above all after a save that failed
 * or got no answer. `useEdits` and `useRowEdits` both rest on `useMerge`, which compares the form
 * with what it last read. A loss noted in `lastLoss` since that read makes it compare with the
 * form as last kept instead.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { ref } from 'vue'
import { post } from '@/api/endpoint'
import { $api } from '@/common'
import { lastLoss } from '@/common/request'
import { withKeys } from '@/plain/edits'
import { dialog } from '@/shell/overlay'
import { onPage, playServer } from '../../tests/page'
import { useEdits, useMerge, useRowEdits } from './useEdits'

interface Box { note: string; lines: { id: number; unit: number }[] }
const boxDetail = post<{ id: number }, Box>('/box/boxDetail')

it('keeps what is typed between two tries', async () => {
  const sent = playServer()
  const form = ref<Box>({ note: '', lines: [] })
  // The rows are copied because the test edits them in place, which would otherwise change the
  // loaded record too.
  const { result: box } = onPage(() => useEdits(boxDetail, () => ({ id: 1 }), form, ({ note, lines }) => ({ note, lines: lines.map((line) => ({ ...line })) })))
  const stored = (note: string) => sent.at(-1)!.answer({ code: 1, data: { note, lines: [{ id: 5, unit: 10 }] } })
  await stored('')
  // After the first round the form holds 11, but the record was last read with 10. In the second
  // round 12 is again compared with 10 and stays, while the note follows the server.
  for (const [units, note] of [[11, 'first'], [12, 'second']] as const) {
    form.value.lines[0]!.unit = units
    void box.renew()
    await flushPromises()
    await stored(note)
    expect(form.value).toEqual({ note, lines: [{ id: 5, unit: units }] })
  }
})

it('takes back what a save without an answer has stored', async () => {
  const sent = playServer()
  const form = ref({ note: '' })
  let stored: Box = { note: 'right', lines: [] }
  const { result: row } = onPage(() => useRowEdits(form, ({ note }: Box) => ({ note }), () => Promise.resolve(stored)))
  row.start(stored)
  form.value.note = 'wrong'
  await row.renew()
  // Any request will do here: what counts is that its loss is noted after the last read. The
  // rejection is expected and swallowed.
  const save = $api.postForm(post('/box/editBox'), {}).catch(() => {})
  await sent.at(-1)!.lose()
  await save
  // The server has stored the lost save in its own spelling. Compared with the first record, the
  // retyped 'right' would look unchanged and give way to 'Wrong'; compared with the 'wrong' that
  // was sent, it is an edit.
  stored = { note: 'Wrong', lines: [] }
  form.value.note = 'right'
  await row.renew()
  expect(form.value.note).toBe('right')
})

it.each(['refusal', 'lost answer'])('keeps a removed row away whose name another one has taken, also after a %s', async (end) => {
  const stored = [{ name: 'A' }, { name: 'B' }]
  const read = (sent?: typeof stored) => withKeys(stored, ({ name }) => name, sent)
  const form = ref(read())
  const { start, renew } = useMerge(form, (sent) => Promise.resolve(read(sent)))
  start(read())
  // Removes row B and gives its name to row A, so from here on only the key tells which row is
  // meant.
  form.value = [{ ...form.value[0]!, name: 'B' }]
  await renew()
  // Plays a loss without a request. The same millisecond as the last read is enough, since `renew`
  // compares with `>=`.
  if (end === 'lost answer') lastLoss.at = Date.now()
  await renew()
  expect(form.value).toEqual([{ key: 'A', name: 'B' }])
})

it('takes over a key that a colleague has changed after a lost save', async () => {
  const form = ref({ name: 'Sole', key: 'one' })
  // This `key` is not in a row of a list, so it counts as a value. If it were ignored, the record
  // would seem unchanged and 'two' would be lost.
  const { start, renew } = useMerge(form, () => Promise.resolve({ name: 'Sole', key: 'two' }))
  start(form.value)
  form.value.name = 'Heel'
  lastLoss.at = Date.now()
  await renew()
  expect(form.value).toEqual({ name: 'Heel', key: 'two' })
})

it('saves a row that is no longer where it was only if the user wants that', async () => {
  const form = ref({ note: '' })
  const { result: row } = onPage(() => useRowEdits(form, ({ note }: Box) => ({ note }), () => Promise.resolve(undefined)))
  row.start({ note: 'old', lines: [] })
  form.value.note = 'new'
  // After a no, `renew` rejects and the typed note stays, so the second try can ask again. After a
  // yes, the row as last read takes the place of the missing one.
  for (const isWanted of [false, true]) {
    const renewed = row.renew()
    await flushPromises()
    dialog.value!.answer(isWanted)
    await (isWanted ? renewed : expect(renewed).rejects.toThrow())
    expect(form.value.note).toBe('new')
  }
})
