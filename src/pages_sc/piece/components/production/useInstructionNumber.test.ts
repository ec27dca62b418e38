/*
 * Checks how the proposed instruction number follows a counter that all users share. A played
 * server answers first the read of the switches and then each read of the counter.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { onPage, playServer } from '../../../../../tests/page'
import { useInstructionNumber } from './useInstructionNumber'

it('uses no number that a colleague has used since it was filled in', async () => {
  const sent = playServer()
  const { result: numbers } = onPage(() => useInstructionNumber(() => 3))
  const answer = (data: object) => sent.at(-1)!.answer({ code: 1, data })
  await answer({ manufactureCode_mix_initEnable: 1, manufactureCode_mix_pop_state: 1 })
  void numbers.fill()
  await flushPromises()
  // Fills in 15, which is also remembered as the proposal that renewing compares with.
  await answer({ manufactureCode_mix_pop_initNumber: 15 })
  // The second time, the counter could not be written after the last plate.
  for (const [stored, used] of [[18, '18'], [17, '18']] as const) {
    // Renewing takes the larger of proposal and counter: 15 against 18 gives 18, then 18 against a
    // stale 17 stays 18.
    void numbers.renew()
    await flushPromises()
    await answer({ manufactureCode_mix_pop_initNumber: stored })
    expect(numbers.number.value).toBe(used)
  }
  // A typed number differs from the proposal, so renewing leaves it alone and sends no request.
  numbers.number.value = '7'
  const count = sent.length
  await numbers.renew()
  expect([sent.length, numbers.number.value]).toEqual([count, '7'])
})

it('counts up after a plate whose answer was lost, but not if others have been made since', async () => {
  const sent = playServer()
  const { result: numbers } = onPage(() => useInstructionNumber(() => ''))
  const answer = (data: object) => sent.at(-1)!.answer({ code: 1, data })
  await answer({ manufactureCode_mix_initEnable: 1, manufactureCode_mix_pop_state: 1 })
  // A counter at 16 has already moved past plate 15, so nothing is written. At 15 it has not, so
  // 16 is stored.
  for (const stored of [16, 15]) {
    void numbers.countLost(3, '15')
    await flushPromises()
    await answer({ manufactureCode_mix_pop_initNumber: stored })
  }
  expect(sent.flatMap(({ fields }) => fields.data ?? [])).toEqual(['{"manufactureCode_mix_pop_initNumber":16}'])
})
