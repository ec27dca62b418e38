import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { playServer } from '../../../tests/page'

/** The app as it starts. */
async function start() {
  vi.resetModules()
  const [{ $user }, { bookPiece }, { setLanguage }] = await Promise.all([import('@/common'), import('./bookPiece'), import('@/locale/translate')])
  await setLanguage('zh-Hans')
  $user.number = 'E7'
  return bookPiece
}
/** As that app shows it. */
const question = async () => (await import('@/shell/overlay')).dialog.value!

const panel = { openPanel: () => Promise.resolve({ siId: 5, processId: '1', processName: '裁断,冲孔', processes: ['裁断,冲孔'], cuid: '' }) } as never

it('books no further process when only the answer to the first one was lost, however often it is scanned at once', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const sent = playServer()
  let bookPiece = await start()
  const scan = () => {
    const booking = bookPiece('P5', panel)
    booking.catch(() => {})
    return booking
  }
  const paths = () => sent.map(({ path }) => path.split('/').at(-1))
  const lost = scan()
  await flushPromises()
  await sent[0]!.answer({ code: 1, data: {} })
  await sent[1]!.lose()
  await expect(lost).rejects.toThrow()

  bookPiece = await start()
  // Who cannot learn what was booked books nothing, and asks once more with the next scan.
  const unknown = scan()
  await flushPromises()
  await sent[2]!.lose()
  await expect(unknown).rejects.toThrow('网络异常')

  const again = scan()
  await flushPromises()
  const record = { id: 9, siid: 5, number: 'J5', processName: '裁断,冲孔', enumber: 'E7', ename: '李娟', date: '2026-03-01 08:00:00', unit: 12 }
  const found = { code: 1, data: { data: [{ ...record, processName: '冲孔' }, record], total: 2 } }
  await sent[3]!.answer(found)
  // Nothing was booked now, and nothing sounds like it.
  const refused = '本次未登记，之前已登记：裁断,冲孔 [E7]李娟 03-01 08:00'
  expect(await again).toEqual({ refused, rows: [expect.objectContaining({ id: '9', srId: 5, unit: 12 })] })
  for (let quick = 0; quick < 2; quick += 1) {
    vi.setSystemTime(Date.now() + 9000)
    const once = scan()
    await flushPromises()
    await sent.at(-1)!.answer(found)
    // Its row stands on the page already.
    expect(await once).toEqual({ refused })
  }
  // It failed after half a minute, and told nobody anything.
  const slow = scan()
  await flushPromises()
  vi.setSystemTime(Date.now() + 30_000)
  await sent.at(-1)!.lose()
  await expect(slow).rejects.toThrow()
  const asked = scan()
  await flushPromises()
  await sent.at(-1)!.answer(found)
  expect(await asked).toEqual({ refused })

  vi.setSystemTime(Date.now() + 10_000)
  const next = scan()
  await flushPromises()
  expect(paths()).toEqual([
    'scanProductProcess', 'scanProductProcessConfirm', ...Array<string>(6).fill('searchProcessScanRecord'), 'scanProductProcess',
  ])

  // A success without its lists is one all the same.
  await sent.at(-1)!.answer({ code: 1, data: {} })
  await sent.at(-1)!.answer({ code: 1, data: null })
  expect(await next).toEqual({ done: '计件成功', rows: [] })
  vi.useRealTimers()
})

it('knows a bundle by its number, too, which people type after a failed scan', async () => {
  const sent = playServer()
  const bookPiece = await start()
  const lost = bookPiece('P7', panel).catch(() => {})
  await flushPromises()
  await sent[0]!.answer({ code: 1, data: { siId: 7 } })
  await sent[1]!.lose()
  await lost

  const typed = bookPiece('J7', panel)
  await flushPromises()
  await sent[2]!.answer({ code: 1, data: { siId: 7 } })
  expect(sent[3]).toMatchObject({ path: expect.stringMatching(/searchProcessScanRecord$/), fields: { code: 'J7' } })
  await sent[3]!.answer({ code: 1, data: { data: [{ processName: '裁断,冲孔', enumber: 'E7', ename: '李娟', date: '2026-03-01 08:00:00' }] } })
  expect(await typed).toMatchObject({ refused: expect.stringContaining('之前已登记') })
})

it('lets a worker who may not look decide himself, once, and asks no longer than a day', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const sent = playServer()
  const bookPiece = await start()
  let booking: ReturnType<typeof bookPiece>
  const scan = async () => {
    booking = bookPiece('P8', panel)
    booking.catch(() => {})
    await flushPromises()
    return sent.at(-1)!.path.split('/').at(-1)
  }
  const lose = async () => {
    await scan()
    await sent.at(-1)!.answer({ code: 1, data: {} })
    await sent.at(-1)!.lose()
  }
  const decide = async (isAgain: boolean) => {
    expect(await scan()).toBe('searchProcessScanRecord')
    await sent.at(-1)!.answer({ code: 0, msg: '没有权限' })
    expect((await question()).text).toMatch(/没有权限.*P8/s)
    ;(await question()).answer(isAgain)
    await flushPromises()
  }
  await lose()
  for (let third = 0; third < 3; third += 1) {
    await decide(false)
    // Nothing that the page would tell.
    await expect(booking!).rejects.toThrow(/^$/)
    vi.setSystemTime(Date.now() + 8 * 60 * 60_000)
  }
  expect(await scan()).toBe('scanProductProcess')

  await lose()
  await decide(true)
  await sent.at(-1)!.answer({ code: 0, msg: '繁忙' })
  expect(await booking!).toEqual({ refused: '繁忙' })
  expect(await scan()).toBe('scanProductProcess')
  vi.useRealTimers()
})

it('takes a colleague\'s booking for none of one\'s own, and a scan on another day for the next process', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const sent = playServer()
  const bookPiece = await start()
  const lose = async () => {
    const lost = bookPiece('P6', panel).catch(() => {})
    await flushPromises()
    await sent.at(-1)!.answer({ code: 1, data: {} })
    await sent.at(-1)!.lose()
    await lost
  }
  await lose()
  const again = bookPiece('P6', panel)
  await flushPromises()
  const record = { processName: '裁断,冲孔', enumber: 'E8', ename: '李娟', date: '2026-03-01 08:00:00' }
  await sent.at(-1)!.answer({ code: 1, data: { data: [record] } })
  expect(await again).toEqual({ refused: '本次未登记，之前已登记：裁断,冲孔 [E8]李娟 03-01 08:00', rows: [] })

  await lose()
  vi.setSystemTime(Date.now() + 24 * 60 * 60_000)
  void bookPiece('P6', panel)
  await flushPromises()
  expect(sent.at(-1)!.path).toMatch(/scanProductProcess$/)
  vi.useRealTimers()
})
