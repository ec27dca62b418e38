import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { $OuterScan, $ScanEquip, $user } from '@/common'
import { RequestFailed } from '@/common/request'
import { toast } from '@/shell/overlay'
import { onPage } from '../../tests/page'
import { useDialog } from './useDialog'
import { useScan } from './useScan'

const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms)

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn($user, 'playAudio').mockImplementation(() => {})
  $ScanEquip.outerEquip = 1
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

/** Each booking waits for the test to end it. */
function steps() {
  const begun: string[] = []
  const ends: [resolve: (outcome: string | true) => void, reject: (error: Error) => void][] = []
  const book = (code: string) => {
    begun.push(code)
    return new Promise<string | true>((...end) => { ends.push(end) })
  }
  const end = (outcome: string | true) => {
    ends.shift()![0](outcome)
    return pass()
  }
  const lose = () => {
    ends.shift()![1](new RequestFailed())
    return pass()
  }
  return { begun, book, end, lose }
}

function type(text: string) {
  const waiting = $OuterScan.tempFunc!
  $OuterScan.tempFunc = null
  waiting(text)
  return pass()
}

it('books one code after the other, and one that comes twice once', async () => {
  const { begun, book, end, lose } = steps()
  const { result: scan } = onPage(() => useScan({ handle: book, sound: 1 }))
  const answered = Promise.all(['A', 'A', 'B', 'C'].map(scan.submit))
  await pass()
  expect(begun).toEqual(['A'])
  await end(true)
  expect(begun).toEqual(['A', 'B'])
  await end('B is gone')
  expect(toast.value?.text).toBe('B is gone')
  await lose()
  expect(await answered).toEqual([true, true, true, false])
  expect(vi.mocked($user.playAudio).mock.calls).toEqual([[true, 1], [false, 1], [false, 1]])
  void scan.submit('A')
  await pass()
  expect(begun).toEqual(['A', 'B', 'C', 'A'])
})

it('asks of one code after the other, and goes on when the user gives up', async () => {
  const booked: string[] = []
  const { result: { dialog, submit } } = onPage(() => {
    const dialog = useDialog<string>()
    return { dialog, ...useScan({ handle: async (code) => void booked.push(`${code} ${await dialog.open()}`) }) }
  })
  for (const code of ['A', 'B', 'C']) void submit(code)
  await pass()
  dialog.isOpen.value = false
  await pass()
  expect(dialog.isOpen.value).toBe(true)
  dialog.close('sure')
  await pass()
  expect(booked).toEqual(['A undefined', 'B sure'])
})

it('opens the scanner again unless that is switched off, the user was quicker or the page was left', async () => {
  const handle = vi.fn(() => Promise.resolve(true as const))
  const { result: scan, leave } = onPage(() => useScan({ handle, parse: (text) => text.split('=')[1] }))
  scan.start()
  await type('no code')
  expect(toast.value?.text).toBe('扫码不正确')
  const isOpenAfter = async (meanwhile?: () => void) => {
    scan.reopen(1000)
    meanwhile?.()
    $OuterScan.tempFunc = null
    await pass(1000)
    return !!$OuterScan.tempFunc
  }
  expect(await isOpenAfter()).toBe(true)
  await type('code=A')
  expect(handle.mock.calls).toEqual([['A']])
  expect(await isOpenAfter(scan.start)).toBe(false)
  expect(await isOpenAfter(() => { scan.scanAgain.value = false })).toBe(false)

  scan.start()
  leave()
  expect($OuterScan.tempFunc).toBeNull()
})
