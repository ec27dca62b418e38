import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { post } from '@/api/endpoint'
import { journal } from '@/common/journal'
import { dialog, sheet, toast } from '@/shell/overlay'
import { onPage, playServer } from '../../tests/page'
import { agrees } from './findAgain'
import { to, useSave } from './useSave'

interface Bill { id: number; money: number }
const addBill = post<{ money: number }>('/bill/add')
const listBill = post<{ money: number }, Bill[]>('/bill/list')
const bill = (id: number): Bill => ({ id, money: 30 })

/** A bill whose answer was lost, while the list says what was there before, if it answers at all. */
async function lose(before?: Bill[]) {
  journal.list().forEach(journal.strike)
  const sent = playServer()
  const saved = vi.fn()
  const panel = ref(true)
  const money = ref(30)
  const { result: form } = onPage(() => useSave({
    send: () => to(addBill, { money: money.value }),
    lost: { adds: addBill, like: (bills, read) => read(listBill, bills), name: ({ id, money }) => `${id} ￥${money}` },
    saved: (_sent, record) => saved(record),
    panel,
  }))
  const save = async () => {
    void form.save()
    await flushPromises()
    return sent.at(-1)!
  }
  const last = await save()
  expect(sent.map(({ path }) => path)).toEqual([listBill, addBill])
  if (before) await sent[0]!.answer({ code: 1, data: before })
  await last.lose()
  return { sent, saved, save, panel, money }
}
const added = (sent: { path: string }[]) => sent.filter(({ path }) => path === addBill).length

it('takes a record for the lost one only if it was not there before', async () => {
  const { sent, saved, save } = await lose([bill(1)])
  await (await save()).answer({ code: 1, data: [bill(2), bill(1)] })
  expect([saved.mock.calls, added(sent)]).toEqual([[[bill(2)]], 1])
})

it('says nothing of a first look that was lost: the save went well', async () => {
  const { sent, save, money } = await lose([])
  money.value = 40
  await (await save()).answer({ code: 1, data: [] })
  const [note, saved] = sent.slice(-2)
  await saved!.answer({ code: 1, data: bill(1) })
  await note!.lose()
  expect(toast.value?.text).toBe('操作成功')
})

it.each([
  ['there before', [bill(1)], [bill(1)]],
  ['perhaps there before', undefined, [bill(1)]],
])('shows the user one that was %s, and does what he says', async (_name, before, now) => {
  for (const [choice, count] of [[undefined, 1], [0, 1], [1, 2]] as const) {
    const { sent, saved, save } = await lose(before)
    await (await save()).answer({ code: 1, data: now })
    expect(sheet.value!.title).toContain('1 ￥30')
    sheet.value!.answer(choice)
    await flushPromises()
    expect([saved.mock.calls, added(sent)]).toEqual([choice === 0 ? [[bill(1)]] : [], count])
  }
})

it('asks whoever may enter but not list, and sends nothing while nobody knows', async () => {
  const { sent, save } = await lose()
  await (await save()).lose()
  expect(added(sent)).toBe(1)
  await (await save()).answer({ code: 0, msg: '没有权限' })
  expect(added(sent)).toBe(1)
  dialog.value!.answer(true)
  await flushPromises()
  expect(added(sent)).toBe(2)
})

it('tells of a saved record when its form is opened again, and lets the same one be entered once more', async () => {
  const { sent, save, panel } = await lose([])
  for (const shown of [false, true]) {
    panel.value = shown
    await flushPromises()
  }
  await sent.at(-1)!.answer({ code: 1, data: [bill(2)] })
  expect(dialog.value!.text).toContain('2 ￥30')
  dialog.value!.answer(true)
  await (await save()).answer({ code: 1 })
  expect(added(sent)).toBe(2)
})

it.each([['', []], ['of another amount ', [30]]])('tells of it after a restart, too, and saves the next one %safter that', async (_name, entered) => {
  const { saved } = await lose([])
  const sent = playServer()
  const wasSaved = vi.fn()
  const { result: form } = onPage(() => useSave({
    send: () => to(addBill, { money: 50 }),
    lost: { adds: addBill, like: (bills, read) => read(listBill, bills), name: ({ id, money }) => `${id} ￥${money}` },
    saved: (bill) => saved(bill),
    wasSaved: (_bill, record) => wasSaved(record),
  }))
  // Where it can't be found out at once, it is when the next one is saved: that one stays in the form.
  if (entered.length) {
    await sent[0]!.lose()
    void form.save()
    await flushPromises()
  }
  expect(sent.at(-1)).toMatchObject({ path: listBill, fields: { money: '30' } })
  await sent.at(-1)!.answer({ code: 1, data: [bill(2)] })
  expect([dialog.value!.text, wasSaved.mock.calls, added(sent)]).toEqual([expect.stringContaining('2 ￥30'), [[bill(2)]], 0])
  void form.save()
  await flushPromises()
  await sent.at(-1)!.answer({ code: 1 })
  expect(saved).toHaveBeenCalledExactlyOnceWith({ money: 50 })
})

it.each([
  [48.33, 48.3333, true], ['48.30', 48.3, true], [48.33, 48.34, false], [null, 0, true], [0, '', true], ['丙', '丁', false],
  ['2026-12-23 09:04:00', '2026-12-23 09:04', true], ['2026-12-23 09:04', '2026-12-23 09:05', false], ['打车', '打车 ', true],
])('%s in a list is %s as it was sent: %s', (listed, sent, isSame) => {
  expect(agrees({ value: listed }, { value: sent }, 'value')).toBe(isSame)
})
