/*
 * Checks with answers given by hand that a failed request leaves the rest as it was: the other
 * list of choices in one test, the position of a switch in the other. `sent` is read by index, so
 * the order in which the requests go out is part of both tests.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { ref } from 'vue'
import { post } from '@/api/endpoint'
import { onPage, playServer } from '../../tests/page'
import { useChoices } from './useChoices'
import { useServerSwitch } from './useServerSwitch'

it('keeps a stored choice that its list has lost, and one refused list from spoiling the other', async () => {
  const sent = playServer()
  const stored = ref<[number, string]>([7, '老仓'])
  const read = (rows: { id: number; name: string }[]) => rows.map(({ id, name }) => [id, name] as const)
  const { result: [stores, accounts] } = onPage(() => [
    useChoices(post<object, { id: number; name: string }[]>('/stores'), { read, stored: () => stored.value }),
    useChoices(post<object, { id: number; name: string }[]>('/accounts'), { read }),
  ] as const)
  // The second list is refused before the first has its answer, so the first must load
  // independently.
  await sent[1]!.answer({ code: 0, msg: '没有权限' })
  await sent[0]!.answer({ code: 1, data: [{ id: 1, name: '电商仓' }] })
  expect([stores.choices.value, stores.isLost.value]).toEqual([[[1, '电商仓'], [7, '老仓']], false])
  expect([accounts.choices.value, accounts.isLost.value]).toEqual([[], true])
  // The server's list has id 1, so nothing is added to it, and the former choice 7 disappears.
  stored.value = [1, '电商仓']
  expect(stores.choices.value).toEqual([[1, '电商仓']])
})

it('moves a switch when the server has agreed, and not otherwise', async () => {
  const sent = playServer()
  const { result: { isOn, toggle } } = onPage(() => useServerSwitch('autoPrint'))
  void toggle()
  await sent[0]!.answer({ code: 1, data: {} })
  // The new position goes out as a JSON text in the second request. Each later toggle adds just
  // one request, hence the indexes 2 and 3.
  expect(sent[1]!.fields).toMatchObject({ data: '{"autoPrint":1}', share: '0' })
  await sent[1]!.answer({ code: 0, msg: '' })
  expect(isOn.value).toBe(false)
  void toggle()
  await flushPromises()
  await sent[2]!.lose()
  expect(isOn.value).toBe(false)
  // The refusal and the lost answer both left the switch off, so this toggle turns it on.
  void toggle()
  await flushPromises()
  await sent[3]!.answer({ code: 1 })
  expect(isOn.value).toBe(true)
})
