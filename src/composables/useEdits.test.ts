import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { post } from '@/api/endpoint'
import { $api } from '@/common'
import { onPage, playServer } from '../../tests/page'
import { useEdits, useRowEdits } from './useEdits'

interface Box { note: string; lines: { id: number; unit: number }[] }
const boxDetail = post<{ id: number }, Box>('/box/boxDetail')

it('keeps what is typed between two tries', async () => {
  const sent = playServer()
  const form = ref<Box>({ note: '', lines: [] })
  const { result: box } = onPage(() => useEdits(boxDetail, () => ({ id: 1 }), form, ({ note, lines }) => ({ note, lines: lines.map((line) => ({ ...line })) })))
  const stored = (note: string) => sent.at(-1)!.answer({ code: 1, data: { note, lines: [{ id: 5, unit: 10 }] } })
  await stored('')
  for (const [units, note] of [[11, 'first'], [12, 'second']] as const) {
    form.value.lines[0]!.unit = units
    void box.renew()
    await flushPromises()
    await stored(note)
    expect(form.value).toEqual({ note, lines: [{ id: 5, unit: units }] })
  }
})

it('takes back what a save without an answer has stored, and looks for the row where that has moved it', async () => {
  const sent = playServer()
  const form = ref({ note: '' })
  let stored: Box | undefined = { note: 'right', lines: [] }
  const find = vi.fn((_row: Box, _sent: typeof form.value) => Promise.resolve(stored))
  const { result: row } = onPage(() => useRowEdits(form, ({ note }: Box) => ({ note }), find))
  row.start(stored)
  form.value.note = 'wrong'
  await row.renew()
  async function loseSave() {
    const save = $api.postForm(post('/box/editBox'), {}).catch(() => {})
    await sent.at(-1)!.lose()
    await save
  }
  await loseSave()
  stored = { note: 'Wrong', lines: [] }
  form.value.note = 'right'
  await row.renew()
  expect([form.value.note, find.mock.lastCall]).toEqual(['right', [expect.anything(), { note: 'wrong' }]])
  // If it cannot be found there, nobody else need have moved it.
  await loseSave()
  stored = undefined
  await row.renew()
})

it('looks where the last save has moved a row if the list was not read since', async () => {
  const form = ref({ note: '' })
  const find = vi.fn((listed: Box, _sent: typeof form.value) => Promise.resolve(listed))
  const { result: row } = onPage(() => useRowEdits(form, ({ note }: Box) => ({ note }), find))
  const listed = { note: 'old', lines: [] }
  row.start(listed)
  form.value.note = 'moved'
  await row.renew()
  for (const [opened, note] of [[listed, 'moved'], [{ ...listed }, 'old']] as const) {
    row.start(opened)
    await row.renew()
    expect(find.mock.lastCall![1]).toEqual({ note })
  }
})

it('tells the user once if a row is no longer where it was, and then lets the server decide', async () => {
  const form = ref({ note: '' })
  const { result: row } = onPage(() => useRowEdits(form, ({ note }: Box) => ({ note }), () => Promise.resolve(undefined)))
  row.start({ note: 'old', lines: [] })
  form.value.note = 'new'
  await expect(row.renew()).rejects.toThrow()
  await row.renew()
  expect(form.value.note).toBe('new')
})
