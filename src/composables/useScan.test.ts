import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { $OuterScan, $ScanEquip, $user } from '@/common'
import { RequestFailed } from '@/common/request'
import { toast } from '@/shell/overlay'
import { onPage } from '../../tests/page'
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

/** Each step waits for the test to end it. */
function steps() {
  const begun: string[] = []
  const ends: [resolve: (outcome: boolean | string | void) => void, reject: (error: Error) => void][] = []
  const step = (name: string) => {
    begun.push(name)
    return new Promise<boolean | string | void>((...end) => { ends.push(end) })
  }
  const end = (outcome?: boolean | string) => {
    ends.shift()![0](outcome)
    return pass()
  }
  const lose = () => {
    ends.shift()![1](new RequestFailed())
    return pass()
  }
  return { begun, step, end, lose }
}

function type(text: string) {
  const waiting = $OuterScan.tempFunc!
  $OuterScan.tempFunc = null
  waiting(text)
  return pass()
}

it('books one code after the other, and one that comes twice once', async () => {
  const { begun, step, end, lose } = steps()
  const { result: scan } = onPage(() => useScan({ handle: step, sound: 1 }))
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

it('has a code in hand until what a dialog settled at once is booked', async () => {
  const { begun, step, end } = steps()
  const { result: scan } = onPage(() => useScan({
    async handle(code) {
      await step(`look up ${code}`)
      void scan.finish(step(`book ${code}`))
    },
    sound: 3,
  }))
  for (const code of ['A', 'B']) void scan.submit(code)
  await pass()
  await end()
  void scan.submit('A')
  await pass()
  expect(begun).toEqual(['look up A', 'book A'])
  expect($user.playAudio).not.toHaveBeenCalled()
  await end(true)
  expect(begun).toEqual(['look up A', 'book A', 'look up B'])
})

it('opens the scanner again unless that is switched off, the user was quicker or the page was left', async () => {
  const handle = vi.fn(() => Promise.resolve(true))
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
