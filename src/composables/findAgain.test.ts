/*
 * Plays lost answers to forms that add a bill, and checks when the bill goes out again, when the
 * user is asked first, and which callback gets the record. `open` mounts such a form, and its
 * `save` hands back the newest request, which the test then loses or answers by hand. The requests
 * gather in `sent`, so each step has to be answered before the next one shows up there. The last
 * two tests call `findAgain` and `agrees` directly, without a page.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { post, type NoFields } from '@/api/endpoint'
import { journal } from '@/common/journal'
import { dialog, sheet } from '@/shell/overlay'
import { onPage, playServer, type Sent } from '../../tests/page'
import { agrees, findAgain } from './findAgain'
import { to, useSave } from './useSave'

interface Bill { id: number; money: number }
const addBill = post<{ money: number }, Bill>('/bill/add')
const listBill = post<{ money: number }, Bill[]>('/bill/list')
const bill: Bill = { id: 7, money: 30 }
const found = { code: 1, data: [bill] }

let sent: Sent[]
/**
 * Look-ups go to another path and drop out here, so the list shows how often a bill was really
 * sent. The sums are texts, such as '30' for 30.
 */
const added = () => sent.flatMap(({ path, fields }) => (path === addBill ? fields.money : []))

/** Opens the form of a bill over 30. */
function open() {
  const form = { money: 30 }
  const [saved, wasSaved] = [vi.fn(), vi.fn()]
  const { result } = onPage(() => useSave({
    // Sends a copy, so that a later change of `form.money` does not reach into what was already
    // sent.
    send: () => to(addBill, { ...form }),
    lost: { adds: addBill, like: (lost, read) => read(listBill, lost), name: ({ id, money }) => `${id} ￥${money}` },
    saved: (_sent, record) => saved(record),
    wasSaved: (_sent, record) => wasSaved(record),
  }))
  const save = async () => {
    // Not awaited: the save ends only after an answer, which the test gives later through the
    // returned request.
    void result.save()
    await flushPromises()
    return sent.at(-1)!
  }
  return { form, saved, wasSaved, save }
}
/**
 * 0 says that the record is the lost one, 1 that it is not, and undefined cancels the question.
 */
async function choose(choice?: 0 | 1) {
  expect(sheet.value!.title).toContain('7 ￥30')
  sheet.value!.answer(choice)
  await flushPromises()
}

beforeEach(() => {
  // A lost request outlives its form, as the restart test below relies on. Left over from one
  // test, it would make the form of the next one look for it.
  journal.list().forEach(journal.strike)
  sent = playServer()
})

it('saves a bill at once that is not there after a lost answer', async () => {
  const { save } = open()
  await (await save()).lose()
  // The second save starts with the look-up. Its empty list needs no question, so the bill follows
  // without another click.
  await (await save()).answer({ code: 1, data: [] })
  expect([added(), sheet.value]).toEqual([['30', '30'], undefined])
})

// The columns are the sum in the form at the next save, the choice, the sums sent in the end, and
// the calls of `saved`. In the third row the form holds 40 while the lost bill over 30 is
// recognised: nothing is sent yet, and `saved` is not called.
it.each([
  ['recognises the bill', 30, 0, ['30'], [[bill]]],
  ['does not recognise the bill', 30, 1, ['30', '30'], []],
  ['recognises the bill, but has entered another one since', 40, 0, ['30'], []],
  ['has entered another one since, and does not recognise the bill', 40, 1, ['30', '40'], []],
] as const)('after a lost answer the user %s', async (_name, money, choice, sums, records) => {
  const { form, saved, save } = open()
  await (await save()).lose()
  form.money = money
  // A cancelled question is asked again.
  for (const answer of [undefined, choice]) {
    // Holds in both rounds: cancelling the first question sends no bill and leaves it open, so the
    // second save looks again.
    expect(added()).toEqual(['30'])
    await (await save()).answer(found)
    await choose(answer)
  }
  expect([added(), saved.mock.calls]).toEqual([sums, records])
  // Only the case of a recognised bill and a changed form goes on. There the user is told first,
  // and the 40 is sent by a save of its own.
  if (money === 30 || choice === 1) return
  expect(dialog.value!.text).toContain('上次提交的已经保存')
  dialog.value!.answer(true)
  await save()
  expect(added()).toEqual(['30', '40'])
})

it.each([['recognises', 0, [[bill]]], ['does not recognise', 1, []]] as const)('a user who opens the form again after a restart %s the bill', async (_name, choice, records) => {
  await (await open().save()).lose()
  const { wasSaved, save } = open()
  // Opening the form is enough to start this look-up, without a save. A recognised bill therefore
  // goes to `wasSaved` and not to `saved`.
  await sent.at(-1)!.answer(found)
  await choose(choice)
  expect([added(), wasSaved.mock.calls]).toEqual([['30'], records])
  // The question is settled by either choice, so this save sends its bill without a look-up.
  await save()
  expect(added()).toEqual(['30', '30'])
})

it('does not ask again at each opening if the user puts the question off, but when the next bill is sent', async () => {
  await (await open().save()).lose()
  open()
  await sent.at(-1)!.answer(found)
  await choose()
  const count = sent.length
  const { save } = open()
  // The second opening sends nothing at all. The look-up waits for the save below.
  expect(sent).toHaveLength(count)
  await (await save()).answer(found)
  await choose(1)
  expect(added()).toEqual(['30', '30'])
})

it('draws another number if a colleague has got the one of the lost bill', async () => {
  const numbers = post<NoFields, string>('/bill/getNumber')
  const { result: form } = onPage(() => useSave({
    send: async (draw) => to(addBill, { money: Number(await draw(numbers)) }),
    lost: { adds: addBill, like: (lost, read) => read(listBill, lost), name: ({ id, money }) => `${id} ￥${money}` },
  }))
  const save = async () => {
    void form.save()
    await flushPromises()
  }
  await save()
  await sent.at(-1)!.answer({ code: 1, data: '30' })
  await sent.at(-1)!.lose()
  await save()
  // Bill 7 holds the 30 that was drawn, but the user says it is somebody else's. The form must
  // draw again instead of sending the 30 a second time, hence the 31.
  await sent.at(-1)!.answer(found)
  await choose(1)
  await sent.at(-1)!.answer({ code: 1, data: '31' })
  expect(added()).toEqual(['30', '31'])
})

it('looks once more when the form is sent, since the server may still have been at work when it was opened', async () => {
  await (await open().save()).lose()
  const { saved, save } = open()
  // An empty list at the opening does not settle the matter, so the save repeats the look-up and
  // finds the bill.
  await sent.at(-1)!.answer({ code: 1, data: [] })
  await (await save()).answer(found)
  await choose(0)
  expect([added(), saved.mock.calls]).toEqual([['30'], [[bill]]])
})

it('leaves it to the user if the server refuses the look-up, and sends nothing if it does not answer', async () => {
  const { save } = open()
  await (await save()).lose()
  // This loses the look-up, not a bill: the save ends there. Only the refusal after it, with code
  // 0, lets the user decide to send anyway.
  await (await save()).lose()
  await (await save()).answer({ code: 0, msg: '没有权限' })
  expect([added(), dialog.value!.text]).toEqual([['30'], expect.stringContaining('没有权限')])
  dialog.value!.answer(true)
  await flushPromises()
  expect(added()).toEqual(['30', '30'])
})

it('names the newest records since the request, and says if some of a batch are missing', async () => {
  // Row 1 is from the day before and is left out. Row 2 still counts although it is a minute older
  // than the request, and row 3 has only a date, so only its ten characters are compared. Two of
  // three remain, with id 3 first.
  const rows = [{ id: 1, date: '2026-03-04 18:00:00' }, { id: 2, date: '2026-03-05 08:59:00' }, { id: 3, date: '2026-03-05' }]
  const found = await findAgain({ key: '', endpoint: '', subject: '', fields: {}, note: undefined, at: Date.parse('2026-03-05T09:00:00') }, {
    like: () => Promise.resolve(rows), name: ({ id }) => `#${id}`, entered: ({ date }) => date, count: () => 3,
  })
  expect(found).toEqual({ record: rows[2], names: expect.stringMatching(/^#3 03-05\n#2 03-05 08:59\n\n提交了3条，这里只有2条/) })
})

// Numbers may differ by less than 0.006: 48.33 and 48.3333 are the same, 48.33 and 48.34 are not.
// Empty values count as 0. '1.5' and '15' would be equal without their signs, so the comparison as
// numbers has to come first.
it.each([
  [48.33, 48.3333, true], ['48.30', 48.3, true], [48.33, 48.34, false], [null, 0, true], [0, '', true], ['丙', '丁', false],
  ['2026-12-23 09:04:00', '2026-12-23 09:04', true], ['2026-12-23 09:04', '2026-12-23 09:05', false], ['打车', '打车 ', true],
  ['A&amp;B 第一行 第二行', 'A&B 第一行\n第二行', true], ['1.5', '15', false],
])('%s in a list is %s as it was sent: %s', (listed, sent, isSame) => {
  expect(agrees({ value: listed }, { value: sent }, 'value')).toBe(isSame)
})
