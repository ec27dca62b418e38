/*
 * Drives `useCodeMaking` without its form, through requests that each test answers or loses by
 * hand. `open` sets up a page, `create` starts a save and `reply` settles the latest request, so
 * the calls in a test must follow the order in which the composable sends its requests. The
 * scenarios cover which codes count as the lost ones, and when an order's lines are read again.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { nextTick, ref } from 'vue'
import { json, post, type NestedList, type Paging } from '@/api/endpoint'
import type { Goods } from '@/api/records/product'
import { lastLoss } from '@/common/request'
import { to } from '@/composables/useSave'
import { dialog, sheet } from '@/shell/overlay'
import { onPage, playServer } from '../../../tests/page'
import { isCodeOf, useCodeMaking, type CodeLine } from './useCodeMaking'

type Code = Goods & { id: number; number: string; unit: number }
const list = post<Paging, NestedList<Code>>('/code/list')
const make = post<{ detail: string }, Code[]>('/code/make')
const linesOf = post<{ oid: number }, string[]>('/order/lines')
const line = (number: string): Omit<CodeLine, 'key'> => ({ pid: 1, spid: 2, odid: '', name: number, number, spec: '黑-39', unit: 12, copies: 2 })
/**
 * By default a code matches `line('A1')` in `isCodeOf`: same product number, same spec, 12 units.
 * With 'B2' only the product number differs, which is enough to leave it out.
 */
const code = (id: number, pnumber = 'A1'): Code => ({ id, number: `P${id}`, pnumber, pname: '', color: '黑', size: '39', unit: 12 })
const order = (id: number) => ({ id, onumber: `O${id}`, cid: 1, cnumber: '', cname: '' })

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

function open() {
  const sent = playServer()
  const made = vi.fn()
  const panel = ref(true)
  const { result: making } = onPage(() => useCodeMaking({
    panel, makes: [make], list, ofProduct: ({ number }) => ({ pnumber: number }), isOf: isCodeOf, made,
    toLine: (number: string) => line(number),
    order: { endpoint: linesOf, toLines: (numbers) => numbers.map(line) },
    counts: ({ copies }) => Number(copies) > 0,
    send: (lines) => to(make, { detail: json(lines.map(({ number, copies }) => [number, copies])) }),
  }))
  // Without data the answer is lost. An empty array still counts as an answer, being truthy. The
  // returned path tells which request was settled.
  const reply = async (data?: unknown) => {
    const request = sent.at(-1)!
    void (data ? request.answer({ code: 1, data }) : request.lose())
    await vi.advanceTimersByTimeAsync(0)
    return request.path
  }
  const create = async () => {
    void making.save()
    await vi.advanceTimersByTimeAsync(0)
  }
  return { sent, panel, making, made, reply, create }
}

it.each([
  ['the codes whose answer was lost', [code(11), code(10), code(9, 'B2')], [code(10), code(11)]],
  ['nothing if others like them are there, which may be a colleague\'s', [code(11), code(10), code(8)], []],
])('has the labels printed of %s', async (_name, data, printed) => {
  const { sent, making, made, reply, create } = open()
  making.choose('A1')
  await create()
  await reply()
  // The second try looks in the list before making anything. The line wants 2 copies: in the first
  // case codes 11 and 10 match and are printed in reverse, as 10 and 11. In the second case three
  // match, so none are printed.
  await create()
  expect(sent.at(-1)).toMatchObject({ path: list, fields: { pnumber: 'A1' } })
  await reply({ data, total: 3 })
  sheet.value!.answer(0)
  await vi.advanceTimersByTimeAsync(1200)
  expect(made).toHaveBeenCalledExactlyOnceWith(printed)
  expect([making.lines.value, sent.filter(({ path }) => path === make).length]).toEqual([[], 1])
  // If no labels are printed, the user is sent to the list.
  expect(!!dialog.value).toBe(!printed.length)
})

it('does not take equal codes that were made before for those whose answer was lost', async () => {
  const { panel, making, reply, create } = open()
  making.choose('A1')
  await create()
  await reply([code(10), code(11)])
  await vi.advanceTimersByTimeAsync(1200)
  panel.value = true
  await nextTick()
  making.choose('A1')
  await create()
  await reply()

  // The user leaves the page before trying again.
  const next = open()
  next.making.choose('A1')
  await next.create()
  // All four codes match the line, but 10 and 11 were noted as `earlier` with the lost request.
  // This leaves 13 and 12, exactly the 2 copies wanted. The new page has no ids of its own that
  // could rule them out.
  await next.reply({ data: [code(13), code(12), code(11), code(10)], total: 4 })
  expect(sheet.value!.title).toContain('A1 黑-39 ×12 (2)')
  sheet.value!.answer(0)
  await vi.advanceTimersByTimeAsync(1200)
  expect(next.made).toHaveBeenLastCalledWith([code(12), code(13)])
})

it('never makes codes of the lines of another order', async () => {
  const { sent, making, reply, create } = open()
  making.order.value = order(1)
  await vi.advanceTimersByTimeAsync(0)
  await reply(['A1', 'A2'])
  expect(making.lines.value).toHaveLength(2)
  making.order.value = order(2)
  // The request for the lines of order 2 is still unanswered here. Choosing that order emptied the
  // form at once, so the save stops for lack of lines and sends nothing.
  await create()
  expect([making.lines.value, sent.map(({ path }) => path)]).toEqual([[], [linesOf, linesOf]])
})

it('makes no codes that a colleague has made for the same order since, and does not take those of a lost request for a colleague\'s', async () => {
  const { panel, making, reply, create } = open()
  making.order.value = order(1)
  await vi.advanceTimersByTimeAsync(0)
  await reply(['A1', 'A2'])
  // Some other save gets no answer meanwhile.
  lastLoss.at = Date.now()
  await create()
  // The lines here share an empty `odid`, so `lacking` weighs the whole answer: one entry now
  // against two before, which stops the save.
  expect(await reply(['A2'])).toBe(linesOf)
  expect(dialog.value).toBeDefined()
  expect(await reply(['A2'])).toBe(linesOf)
  expect(making.lines.value).toMatchObject([{ number: 'A2' }])
  dialog.value!.answer(true)
  await create()
  await reply(['A2'])
  expect(await reply()).toBe(make)
  await create()
  // The list holds none of the lost codes, so the order's lines are checked once more before the
  // codes are requested again.
  expect(await reply({ data: [], total: 0 })).toBe(list)
  await reply(['A2'])
  expect([await reply([]), panel.value]).toEqual([make, true])
})

it('keeps what was typed when the panel opens again, unless the user has scrapped codes of the order meanwhile', async () => {
  const { panel, making, reply } = open()
  making.order.value = order(1)
  await vi.advanceTimersByTimeAsync(0)
  await reply(['A1'])
  making.lines.value[0]!.copies = 5
  const copiesAfter = async (lacking: string[]) => {
    panel.value = false
    await nextTick()
    panel.value = true
    await vi.advanceTimersByTimeAsync(0)
    await reply(lacking)
    // If the first answer differs from the lines seen before, this one answers the reload.
    // Otherwise no new request was sent and it changes nothing.
    await reply(lacking)
    return making.lines.value.map(({ copies }) => copies)
  }
  expect([await copiesAfter(['A1']), await copiesAfter(['A1', 'A2'])]).toEqual([[5], [2, 2]])
})

it('makes no codes that a colleague has made since, also if others got no answer', async () => {
  const { making, reply, create } = open()
  const choose = async (id: number) => {
    making.order.value = order(id)
    await vi.advanceTimersByTimeAsync(0)
    await reply(['A1'])
    // For order 1 the save now waits for the order's lines. For order 2 it waits for the list,
    // since the earlier loss is looked into first.
    await create()
  }
  await choose(1)
  await reply(['A1'])
  expect(await reply()).toBe(make)
  await choose(2)
  expect(await reply({ data: [code(10)], total: 1 })).toBe(list)
  // The user doesn't recognise them.
  sheet.value!.answer(1)
  await vi.advanceTimersByTimeAsync(0)
  expect(await reply([])).toBe(linesOf)
  expect(dialog.value).toBeDefined()
})
