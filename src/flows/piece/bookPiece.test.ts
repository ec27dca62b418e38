/*
 * Checks that a booking whose answer was lost is not followed by an unwanted booking of the next
 * process. `play` starts the app against a played server; `begin` scans a code, `answer` replies
 * to the latest request, and `lose` books process 1 and drops the reply. A repeated scan is then
 * offered process 2 if that booking arrived, or process 1 if it did not.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { playServer } from '../../../tests/page'

/** The app as it starts. */
async function start() {
  // Fresh modules forget what they held in memory, such as `told`, while the note of the lost
  // booking has to outlast a restart.
  vi.resetModules()
  const [{ $user }, { bookPiece }, { setLanguage }] = await Promise.all([import('@/common'), import('./bookPiece'), import('@/locale/translate')])
  await setLanguage('zh-Hans')
  $user.number = 'E7'
  return bookPiece
}
const panel = { openPanel: () => Promise.resolve({ siId: 5, processId: '1', processName: '裁断,冲孔', processes: ['裁断,冲孔'], cuid: '' }) } as never
const offers = (processId: number) => ({ code: 1, data: { siId: 5, processId, notScanProcess: [{ prId: processId, prName: '', enable: 1 }] } })
const record = { id: 9, siid: 5, number: 'J5', processName: '裁断,冲孔', enumber: 'E7', ename: '李娟', date: '2026-03-01 08:00:00', unit: 12 }
/**
 * The booked name holds a comma but is one process, so the record of `冲孔` alone must not count as
 * this booking.
 */
const records = { code: 1, data: { data: [{ ...record, processName: '冲孔' }, record], total: 2 } }

async function play() {
  const sent = playServer()
  let bookPiece = await start()
  const begin = (code: string) => {
    const outcome = bookPiece(code, panel)
    outcome.catch(() => {})
    return outcome
  }
  const answer = async (reply?: Parameters<(typeof sent)[0]['answer']>[0]) => {
    await flushPromises()
    await (reply ? sent.at(-1)!.answer(reply) : sent.at(-1)!.lose())
  }
  const lose = async (code: string) => {
    const lost = begin(code)
    await answer(offers(1))
    await answer()
    await expect(lost).rejects.toThrow()
  }
  const restart = async () => { bookPiece = await start() }
  return { sent, begin, answer, lose, restart }
}
const refused = '本次未登记，之前已登记：裁断,冲孔 [E7]李娟 03-01 08:00'

it('books no further process when only the answer to the first one was lost, however often it is scanned at once', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const { sent, begin, answer, lose, restart } = await play()
  await lose('P5')
  await restart()
  const again = begin('P5')
  await answer(offers(2))
  await answer(records)
  expect(await again).toEqual({ refused, rows: [expect.objectContaining({ id: '9', srId: 5, unit: 12 })] })
  // Each telling restarts the 10 seconds: the second scan comes 18 seconds after the first telling
  // but 9 after the latest, so it is still hasty.
  for (let quick = 0; quick < 2; quick += 1) {
    vi.setSystemTime(Date.now() + 9000)
    const once = begin('P5')
    await answer(offers(2))
    await answer(records)
    // Its row stands on the page already.
    expect(await once).toEqual({ refused })
  }
  // It failed after half a minute, and told nobody anything.
  const slow = begin('P5')
  // The last telling is now 30 seconds old, so it is the fresh loss that keeps the next scan from
  // counting as a wish for more.
  vi.setSystemTime(Date.now() + 30_000)
  await answer()
  await expect(slow).rejects.toThrow()
  const asked = begin('P5')
  await answer(offers(2))
  await answer(records)
  expect(await asked).toEqual({ refused })

  vi.setSystemTime(Date.now() + 10_001)
  const next = begin('P5')
  await answer(offers(2))
  expect(sent.at(-1)!.path).toMatch(/scanProductProcessConfirm$/)
  await answer({ code: 1, data: null })
  expect(await next).toEqual({ done: '计件成功', rows: [] })
  vi.useRealTimers()
})

it('books no further process when the number is typed after the worker was told, however long that takes', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const { begin, answer, lose } = await play()
  await lose('P5')
  // `J5` comes 20 seconds after the telling, but that was at `P5`, and a different code is not
  // taken as a wish for the next process.
  for (const [code, rows] of [['P5', [expect.anything()]], ['J5', undefined]] as const) {
    const again = begin(code)
    await answer(offers(2))
    await answer(records)
    // One booking, one row.
    expect(await again).toEqual({ refused, rows })
    vi.setSystemTime(Date.now() + 20_000)
  }
  vi.useRealTimers()
})

it('lets the worker go on to the next process though the clock was set back after the lost answer', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const { sent, begin, answer, lose } = await play()
  await lose('P5')
  vi.setSystemTime(Date.now() - 86_400_000)
  const again = begin('P5')
  await answer(offers(2))
  await answer(records)
  expect(await again).toMatchObject({ refused })
  // The loss now lies almost a day in the future. Its absolute distance exceeds 10 seconds, so it
  // does not hold the worker back.
  vi.setSystemTime(Date.now() + 10_001)
  void begin('P5')
  await answer(offers(2))
  expect(sent.at(-1)!.path).toMatch(/scanProductProcessConfirm$/)
  vi.useRealTimers()
})

// If the records are refused, the message has just the process names from the note. A refused scan
// brings no `siId`, so the note is found by its code.
it.each([
  ['by the number that people type after a failed scan', 'J5', offers(2), records, refused],
  ['where the worker may not see the records', 'P5', offers(2), { code: 0, msg: '没有权限' }, '本次未登记，之前已登记：裁断,冲孔'],
  ['where nothing is left for this worker', 'P5', { code: 0, msg: '没有扫码权限' }, records, refused],
])('knows what was booked %s', async (_name, code, offered, found, said) => {
  const { begin, answer, lose } = await play()
  await lose('P5')
  const again = begin(code)
  await answer(offered)
  await answer(found)
  expect(await again).toMatchObject({ refused: said })
})

// Process 1 is on offer again, which counts as proof that it is not booked, even if the worker was
// told otherwise.
it.each([
  ['never arrived', false],
  ['was deleted after the worker was told of it', true],
])('books a process again that %s', async (_name, isTold) => {
  const { sent, begin, answer, lose } = await play()
  await lose('P5')
  if (isTold) {
    const again = begin('P5')
    await answer(offers(2))
    await answer(records)
    expect(await again).toMatchObject({ refused })
  }
  void begin('P5')
  await answer(offers(1))
  expect(sent.at(-1)!.path).toMatch(/scanProductProcessConfirm$/)
})
