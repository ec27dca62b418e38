/*
 * Plays a server that loses the answer to a booking and checks what the board offers afterwards.
 * Each case reads two bundles, books from both, drops the answer, and lets the reread show that
 * only the first bundle has changed.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { dialog } from '@/shell/overlay'
import { playServer } from '../../../../../tests/page'
import { bookingsOf, setCount, type Mode } from './board'
import { useBoard } from './useBoard'

/** Two bundles of ten units, of which so many were made and scrapped. */
const code = (...bundles: [unit: number, failUnit: number][]) => ({
  code: 1, data: {
    siid: 9, scanSiid: 1, processes: [], data: bundles.map(([unit, failUnit], index) => ({
      siid: index + 1, processes: [{ process: 1, processName: '裁断', enable: 1, maxUnit: 10, unit, failUnit, complete: unit - failUnit === 10 ? 1 : 0 }],
    })),
  },
})

it.each<[name: string, mode: Mode, after: [number, number], isReadLate: boolean]>([
  ['work', 0, [9, 0], false], ['scrapped goods', 1, [4, 1], false], ['work, when the board was lost as well', 0, [9, 0], true],
])('offers no more of a process after a lost answer if that booked %s, says so, and keeps what was typed elsewhere', async (_name, wanted, after, isReadLate) => {
  const sent = playServer()
  const { board, read, setMode, book, close } = useBoard()
  const steps = () => board.value!.bundles.map(({ steps: [step] }) => step!)
  const tap = async () => {
    // A booking rejects when the reread that follows it is lost too, and an unhandled rejection
    // would fail the run.
    void book(bookingsOf(steps())).catch(() => {})
    await flushPromises()
    return sent.at(-1)!
  }
  void read('M1')
  await sent[0]!.answer(code([4, 0], [4, 0]))
  setMode(wanted)
  steps().forEach((step, at) => setCount(step, at + 1, wanted))
  const booking = await tap()
  // The back key must not take away what the server may refuse.
  close()
  await booking.lose()
  if (isReadLate) {
    await sent.at(-1)!.lose()
    // The board still counts as outdated, so this tap sends another read instead of a booking.
    await tap()
  }
  await sent.at(-1)!.answer(code(after, [4, 0]))
  expect(dialog.value!.text).toContain('这是最新的数据')
  // The first bundle's figures moved, so its typed 1 is dropped. The second still stands at 4 of
  // 10 and keeps its 2.
  expect(steps().map(({ count }) => count)).toEqual([0, 2])
  expect((await tap()).fields).toMatchObject({ unit: '2' })
})
