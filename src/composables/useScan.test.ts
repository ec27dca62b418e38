import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { $OuterScan, $ScanEquip, $user } from '@/common'
import { onPage } from '../../tests/page'
import { useScan } from './useScan'

beforeEach(() => {
  vi.useFakeTimers()
  $ScanEquip.outerEquip = 1
})
afterEach(() => vi.useRealTimers())

/** Each code waits for the test to end its booking. */
function scanPage() {
  const booked: string[] = []
  const ends: (() => void)[] = []
  const handle = (code: string) => new Promise<boolean>((resolve) => {
    booked.push(code)
    ends.push(() => resolve(true))
  })
  const page = onPage(() => useScan({ handle, sound: 3, reopen: 500 }))
  const end = async () => {
    ends.shift()!()
    await vi.advanceTimersByTimeAsync(0)
  }
  return { ...page, booked, end }
}

it('books one code after the other, and one that comes twice once', async () => {
  const { result: scan, booked, end } = scanPage()
  for (const code of ['A', 'A', 'B', 'B']) void scan.submit(code)
  expect(booked).toEqual(['A'])
  await end()
  expect(booked).toEqual(['A', 'B'])
  await end()
  void scan.submit('A')
  expect(booked).toEqual(['A', 'B', 'A'])
})

it('opens the scanner again for the next code, unless that is switched off or the page was left', async () => {
  const { result: scan, end, leave } = scanPage()
  scan.start()
  const type = (code: string) => {
    const waiting = $OuterScan.tempFunc!
    $OuterScan.tempFunc = null
    waiting(code)
  }
  type('A')
  await end()
  expect($OuterScan.tempFunc).toBeNull()
  await vi.advanceTimersByTimeAsync(500)
  expect($OuterScan.tempFunc).not.toBeNull()

  $user.continueScan = 2
  type('B')
  await end()
  await vi.advanceTimersByTimeAsync(500)
  expect($OuterScan.tempFunc).toBeNull()
  $user.continueScan = 1

  scan.start()
  leave()
  expect($OuterScan.tempFunc).toBeNull()
})
