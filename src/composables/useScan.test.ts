/*
 * Feeds codes to a scanning page and checks which are booked, which are reported as missed and
 * when the scanner opens again. The helper `scanPage` puts the scan, its desk and a cancelling
 * action on one page. Typed text goes to the callback waiting in `$OuterScan.tempFunc`, or to the
 * desk if none waits. Bookings stay pending until the test ends or loses them, so it can type more
 * codes in the meantime and move the fake clock between a result and what follows it.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { cancelScanRecord } from '@/api/stock'
import { $OuterScan, $ScanEquip, $user } from '@/common'
import { RequestFailed, SessionEnded } from '@/common/request'
import { isBlocked } from '@/shell/overlay'
import { coverPage } from '@/shell/pages'
import { onPage, playServer } from '../../tests/page'
import { useAction } from './useAction'
import { useDialog } from './useDialog'
import { useScan, type ScanOutcome } from './useScan'
import { useScanDesk } from './useScanDesk'

/**
 * Without an argument no time passes, but the pending promises run.
 */
const pass = (ms = 0) => vi.advanceTimersByTimeAsync(ms)

// `$ScanEquip` and `$OuterScan` are shared by all tests here, so a callback left waiting by one
// test would swallow the first code of the next.
beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn($user, 'playAudio').mockImplementation(() => {})
  $ScanEquip.outerEquip = 1
  $OuterScan.tempFunc = null
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})
const heard = () => vi.mocked($user.playAudio).mock.calls.map(([ok]) => ok)

/** A scanning page whose bookings wait for the test to end them, and a scanner that types. */
function scanPage(options: Partial<Parameters<typeof useScan>[0]> = {}) {
  const begun: string[] = []
  // The resolve and reject functions of the bookings that have begun, oldest first. `end` and
  // `lose` take from the front and throw if no booking is waiting.
  const ends: [resolve: (outcome: ScanOutcome) => void, reject: (error: Error) => void][] = []
  const handle = (code: string) => {
    begun.push(code)
    return new Promise<ScanOutcome>((...end) => { ends.push(end) })
  }
  const { result, leave } = onPage(() => ({
    desk: useScanDesk(),
    scan: useScan({ handle, sound: 1, ...options }),
    cancel: useAction({ endpoint: cancelScanRecord, fields: () => ({ srid: 1 }) }),
  }))
  return {
    ...result, begun, leave,
    end: (outcome: ScanOutcome) => {
      ends.shift()![0](outcome)
      return pass()
    },
    lose: (error = new RequestFailed('网络异常')) => {
      ends.shift()![1](error)
      return pass()
    },
    // Delivers a text as a scanner would. The callback is removed before it is called, so it
    // serves one reading, and a new one that is set during the call is not wiped.
    type: (text: string) => {
      const waiting = $OuterScan.tempFunc
      $OuterScan.tempFunc = null
      if (waiting) waiting(text)
      else result.desk.takeUnasked!(text)
      return pass()
    },
  }
}

it('books what a hasty scanner types one after the other, and a code read twice once', async () => {
  const { scan, desk, begun, type, end } = scanPage()
  scan.start()
  for (const code of ['A', 'A', 'B']) await type(code)
  expect(begun).toEqual(['A'])
  await end({ done: 'in stock' })
  expect(desk.result).toEqual({ name: 'A', text: 'in stock', isDone: true })
  await type('A')
  expect(desk.result?.isDouble).toBe(true)
  // The result can be read before the next one takes its place. Meanwhile nobody can choose another warehouse, where B would go.
  expect(begun).toEqual(['A'])
  expect(isBlocked.value).toBe(true)
  await pass(400)
  expect(isBlocked.value).toBe(false)
  expect(begun).toEqual(['A', 'B'])
  await end({ done: 'in stock' })
  // The network sets a clock right that was ahead.
  vi.setSystemTime(0)
  // The date has jumped back, but the timers go on. A was last read 1400 ms ago by the timers, so
  // it is no echo any more and is booked again.
  await pass(1000)
  await type('A')
  expect(begun).toEqual(['A', 'B', 'A'])
  expect(heard()).toEqual([true, true])
})

it('takes nothing after a refusal until the user scans on, and says so of each code', async () => {
  const { scan, desk, begun, type, end, lose } = scanPage()
  await type('X')
  expect(desk.missed).toEqual(['X'])
  scan.start()
  for (const code of ['first', 'A', 'B']) await type(code)
  await end({ done: 'in stock' })
  await pass(400)
  await end({ refused: 'A is gone' })
  // The refusal ends the intake. B, which was still queued, and C end up in `missed`. A does not,
  // because the result already names it.
  for (const code of ['A', 'C']) await type(code)
  expect(desk.result).toEqual({ name: 'A', text: 'A is gone', isDone: false })
  expect(desk.missed).toEqual(['X', 'B', 'C'])
  await pass(2000)
  expect($OuterScan.tempFunc).toBeNull()
  scan.start()
  await type('B')
  await lose()
  expect(desk.result?.text).toMatch('网络异常')
  // Scanning B again takes it off the list. Its lost booking does not put it back, since the
  // result now tells what happened to B.
  expect(desk.missed).toEqual(['X', 'C'])
  expect(begun).toEqual(['first', 'A', 'B'])
  expect(heard()).toEqual([false, true, ...Array(5).fill(false)])
})

it('counts each asked scan where one code stands for many things, and its echo never', async () => {
  const { scan, desk, begun, type, end } = scanPage({ once: true, repeats: () => true })
  // Each box is asked for once and read twice, 300 ms before the next. Six readings therefore make
  // three bookings, although the first booking has not ended when the others are scanned.
  for (let box = 0; box < 3; box += 1) {
    scan.start()
    await type('A')
    await type('A')
    await pass(300)
  }
  for (let box = 0; box < 3; box += 1) await end({ done: 'A +1' })
  await type('A')
  expect(desk.missed).toEqual([])
  // The reading before came 300 ms after the last A and passed as its echo. After another second
  // the same code is a scan that nobody asked for, so it is reported as missed.
  await pass(1000)
  await type('A')
  expect(desk.missed).toEqual(['A'])
  expect(begun).toEqual(['A', 'A', 'A'])
})

it('tells nobody to scan a code again that was booked a moment ago, or read since', async () => {
  const { scan, desk, begun, type, end } = scanPage({ once: true })
  scan.start()
  await type('A')
  await end({ done: 'booked' })
  await pass(3000)
  await type('A')
  expect(desk).toMatchObject({ missed: [], result: { name: 'A', isDouble: true } })
  // Unlike A, B has not been booked, and no scan was asked for since A. It has to be scanned
  // again, which the next start allows.
  await type('B')
  expect(desk.missed).toEqual(['B'])
  scan.start()
  await type('B')
  // Whatever is asked about B stands below the word about A.
  expect(desk).toMatchObject({ missed: [], result: { name: 'A', isPast: true } })
  await end(undefined)
  expect(desk).toMatchObject({ missed: [], result: undefined })
  expect(begun).toEqual(['A', 'B'])
})

it('calls no code booked whose booking may be cancelled', async () => {
  playServer()
  const { scan, desk, type, end, cancel } = scanPage({ once: true })
  scan.start()
  await type('A')
  await end({ done: 'in stock' })
  // The request stays unanswered, so nobody knows whether A is still booked. The desk drops its
  // success, and another reading of A is reported as missed instead of being shown as a double.
  void cancel()
  await pass()
  expect(desk.result).toBeUndefined()
  await type('A')
  expect(desk.missed).toEqual(['A'])
})

it('lets a camera that opens by itself pass over what was read since the user opened it', async () => {
  const seen: string[][] = []
  vi.spyOn($ScanEquip, 'scanCodeWay').mockImplementation((take, _otherWay, labels) => {
    // Copies the labels as they are at this opening, since the collection may grow later. They are
    // the full texts such as `code=A`, not the parsed codes. A start by the user begins with none.
    seen.push([...labels!])
    $OuterScan.tempFunc = take
    return Promise.resolve()
  })
  const { scan, type, end } = scanPage({ parse: (text) => text.split('=')[1] })
  scan.start()
  for (const label of ['code=A', 'code=B']) {
    await type(label)
    await end({ done: '' })
    await pass(1000)
  }
  scan.start()
  expect(seen).toEqual([[], ['code=A'], ['code=A', 'code=B'], []])
})

it('opens no camera by itself after a typed code, whose label it may still see', async () => {
  const opened = vi.spyOn($ScanEquip, 'scanCodeWay')
  const { scan, end } = scanPage()
  $ScanEquip.outerEquip = 2
  scan.canType.value = true
  void scan.submit('A')
  await pass()
  await end({ done: '' })
  await pass(2000)
  expect(opened).not.toHaveBeenCalled()
})

it('waits until the user has closed what lies over the page, and books nothing meanwhile', async () => {
  const { scan, desk, type, end } = scanPage()
  const opened = vi.spyOn($ScanEquip, 'scanCodeWay')
  scan.start()
  await type('A')
  // Opened while the page was still busy, such as with printing a label.
  const close = coverPage(() => {})
  await end({ done: '' })
  await pass(1500)
  // The scanner was not opened again while the page is covered, so B arrives unasked and is
  // reported. The one opening so far is the user's own start.
  await type('B')
  expect([opened.mock.calls.length, desk.missed]).toEqual([1, ['B']])
  close()
  await pass(1000)
  expect(opened).toHaveBeenCalledTimes(2)
})

it('waits until the user has typed, and still books what is scanned meanwhile', async () => {
  const { scan, begun, type, end } = scanPage()
  document.body.innerHTML = '<input>'
  const remark = document.querySelector('input')!
  scan.start()
  await type('A')
  await end({ done: '' })
  remark.focus()
  await pass(3000)
  expect($OuterScan.tempFunc).toBeNull()
  // No callback is waiting, so B goes through `takeUnasked`. A focused field holds back the
  // opening of the scanner, but unlike a covered page it does not stop the booking.
  await type('B')
  await end({ done: '' })
  expect(begun).toEqual(['A', 'B'])
  remark.blur()
  await pass(1000)
  expect($OuterScan.tempFunc).not.toBeNull()
})

it('names every code that an ended session has left unbooked', async () => {
  const { scan, desk, type, lose } = scanPage()
  scan.start()
  for (const code of ['A', 'B']) await type(code)
  // A was being booked and B was queued. After an ordinary lost request the failed code stands in
  // the result; when the session ends, it is listed as missed too.
  await lose(new SessionEnded())
  expect(desk.missed).toEqual(['A', 'B'])
})

it('keeps a code typed by hand until it is done with', async () => {
  const { scan, end, lose } = scanPage()
  const answers = Promise.all(['A', 'B', 'C'].map(scan.submit))
  await pass()
  await end({ refused: 'A is gone' })
  await lose()
  await end({ done: 'in stock' })
  // The answers tell whether a code is done with: refused and lost give false. Unlike scanned
  // codes, typed ones that wait behind a refusal are still handled, so C is booked.
  expect(await answers).toEqual([false, false, true])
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
  // Giving up resolves the question about A with undefined and lets B have its turn. C has no
  // answer yet.
  expect(booked).toEqual(['A undefined', 'B sure'])
})

it.each<[string, ScanOutcome, boolean, ((scan: ReturnType<typeof useScan>) => void)?]>([
  ['after a success', { done: '' }, true],
  ['later, when the page says so', { done: '', next: false }, false],
  ['after a refusal only where the page wants it', { refused: '', next: 900 }, true],
  ['unless that is switched off', { done: '' }, false, ({ scanAgain }) => { scanAgain.value = false }],
  ['unless codes are typed by hand', { done: '' }, false, ({ byHand }) => { byHand.value = true }],
])('opens the scanner again %s', async (_title, outcome, isOpen, meanwhile) => {
  const { scan, type, end, leave } = scanPage()
  scan.start()
  await type('A')
  await end(outcome)
  // The switches are changed after the outcome has arrived but before the scanner would open, and
  // they must still count.
  meanwhile?.(scan)
  await pass(1000)
  expect(!!$OuterScan.tempFunc).toBe(isOpen)
  // A page that was left must not keep its callback, or it would take codes meant for the next
  // page.
  leave()
  expect($OuterScan.tempFunc).toBeNull()
})

it('refuses a text without a code', async () => {
  const { scan, desk, begun, type } = scanPage({ parse: (text) => text.split('=')[1] })
  scan.start()
  // `parse` finds no `=` and returns undefined, so nothing is booked and the desk shows the raw
  // text. The refusal also ends the scan, hence the second start.
  await type('no code')
  expect(desk.result).toEqual({ name: 'no code', text: '扫码不正确', isDone: false })
  scan.start()
  await type('code=A')
  expect(begun).toEqual(['A'])
})
