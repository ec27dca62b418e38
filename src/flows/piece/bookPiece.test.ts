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

it('books no further process when only the answer to the first one was lost', async () => {
  const sent = playServer()
  let bookPiece = await start()
  const panel = { openPanel: () => Promise.resolve({ siId: 5, processId: '1', processName: '裁断', cuid: '' }) } as never
  const scan = () => {
    const booking = bookPiece('P5', panel)
    booking.catch(() => {})
    return booking
  }
  const paths = () => sent.map(({ path }) => path.split('/').at(-1))
  const lost = scan()
  await sent[0]!.answer({ code: 1, data: {} })
  await sent[1]!.lose()
  await expect(lost).rejects.toThrow()

  bookPiece = await start()
  // Who cannot learn what was booked books nothing, and asks once more with the next scan.
  const unknown = scan()
  await flushPromises()
  await sent[2]!.answer({ code: 0, msg: '服务器繁忙' })
  await expect(unknown).rejects.toThrow('服务器繁忙')

  const again = scan()
  await flushPromises()
  const record = { id: 9, siid: 5, number: 'J5', processName: '裁断', enumber: 'E7', date: '2026-03-01 08:00:00', unit: 12 }
  await sent[3]!.answer({ code: 1, data: { data: [{ ...record, enumber: 'E8' }, record], total: 2 } })
  expect(await again).toMatchObject({ done: '计件成功', rows: [{ id: '9', srId: 5, unit: 12 }] })
  const next = scan()
  await flushPromises()
  expect(paths()).toEqual([
    'scanProductProcess', 'scanProductProcessConfirm', 'searchProcessScanRecord', 'searchProcessScanRecord', 'scanProductProcess',
  ])

  // A success without its lists is one all the same.
  await sent[4]!.answer({ code: 1, data: {} })
  await sent[5]!.answer({ code: 1, data: null })
  expect(await next).toEqual({ done: '计件成功', rows: [] })
})
