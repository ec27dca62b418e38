import { onDeactivated, onScopeDispose, ref, toRef } from 'vue'
import { $OuterScan, $ScanEquip, $Show, $user, t } from '@/common'
import { RequestFailed, SessionEnded } from '@/common/request'
import type { TextKey } from '@/locale'
import { hideToast } from '@/shell/overlay'
import { usePage } from '@/shell/pages'
import { forgetBooked, useScanDesk, type CanScan } from './useScanDesk'

/** What became of a code. Nothing, when the user gave up or another page opened. */
export type ScanOutcome = Said | void

interface Said {
  /** Stands below the title bar, green and with the sound of a success ... */
  done?: string
  /** ... or red, with that of a failure. */
  refused?: string
  /**
   * Milliseconds until the scanner opens again by itself, where the page scans on. Unless said otherwise that is 1000
   * after a success, and never after a refusal. `false`: not by itself, or the page calls `reopen` when it is ready.
   */
  next?: number | false
}

interface Options {
  /** The code in a scanned text. A text without one is refused; typed codes are taken as they are. */
  parse?: (text: string) => string | undefined
  /** Books a code, with whatever dialogs ask on the way. */
  handle: (code: string) => Promise<ScanOutcome>
  /** 1 stock-in, 2 stock-out, 3 piece scan, 4 production booking. */
  sound?: 1 | 2 | 3 | 4
  /** What somebody hears who enters nothing; else it is ignored. */
  empty?: TextKey
  /** Where that is not always so: whoever scans meanwhile hears what to do. */
  canScan?: CanScan
  /** One code for each tap: the page never scans on. */
  once?: boolean
  /** A code stands for many like things, so that each scan that was asked for counts. */
  repeats?: () => boolean
}

/** A code that comes again so soon was read twice by a hasty thumb. */
const doubleTime = 1000
/** For so long nobody is told to scan a booked code again: that would book, and pay, the next process. */
const safeTime = 10_000
/** A result is heard and seen for so long before the next code has its turn. */
const resultTime = 400

/** Counts what users have begun, with whichever scanner of their page. */
let begun = 0

const pass = (ms: number) => new Promise((resolve) => { setTimeout(resolve, ms) })

/**
 * Codes are booked one after the other, and the page says what became of each. While it scans on, codes may come before
 * the scanner is open again. After a refusal nothing is taken until the user taps "scan": what comes is refused aloud.
 */
export function useScan({ parse, handle, sound, empty, canScan, once = false, repeats }: Options) {
  const page = usePage()
  const desk = useScanDesk()
  if (canScan) desk.canScan = canScan
  const isOpen = () => !canScan || canScan() === true
  /** Continuous scanning: each page has its own switch, which starts as the device is set. */
  const scanAgain = ref(!once && Number($user.continueScan) !== 2)
  const byHand = toRef(desk, 'byHand')
  /** There is a field for that, for whoever has no camera. */
  const canType = ref(false)
  /** Codes that wait or are being booked. */
  const known = new Map<string, Promise<boolean>>()
  const isBooked = (code: string, ms: number) => Date.now() - (desk.bookedAt.get(code) ?? -Infinity) < ms
  /** Labels read since the user opened the scanner. They may still be in sight when the camera opens by itself. */
  const seen = new Set<string>()
  let waiting = 0
  let last: Promise<unknown> = Promise.resolve()
  let rest: Promise<unknown> = Promise.resolve()
  /** All went well, so that the next code is welcome before the scanner is open again. */
  let goesOn = false
  /** The last code was typed. Its label may lie before the camera, which would book it once more. */
  let isTyped = false
  let isLeft = false

  /** Settles with whether the code is done with: one that was refused or lost may be corrected or sent again. */
  function submit(code: string): Promise<boolean> {
    isTyped = canType.value
    if (code) return take(code, code, true)
    if (empty) tell('', { refused: t(empty) })
    return Promise.resolve(true)
  }

  function take(code: string, name: string, isAsked: boolean): Promise<boolean> {
    seen.add(name)
    const same = known.get(code)
    if ((same || isBooked(code, doubleTime)) && !(isAsked && repeats?.())) {
      markDouble(name)
      return same ?? Promise.resolve(true)
    }
    desk.takeUnasked = takeUnasked
    waiting += 1
    const turn: Promise<boolean> = last.then(async () => {
      if (!isAsked) await rest
      const isOver = !isLeft && (isAsked || goesOn) ? await book(code, name) : miss(code, name)
      waiting -= 1
      if (known.get(code) === turn) known.delete(code)
      return isOver
    })
    known.set(code, turn)
    last = turn
    return turn
  }

  async function book(code: string, name: string): Promise<boolean> {
    begun += 1
    desk.bookedAt.delete(code)
    forgetMissed(name)
    // It would seem to speak of this code, above the dialogs that ask about it.
    if (desk.result) desk.result = { ...desk.result, isPast: true }
    let outcome: ScanOutcome
    try {
      outcome = await handle(code)
    } catch (error) {
      if (error instanceof SessionEnded) {
        // Whoever signs in again would think that it was booked.
        goesOn = false
        desk.result = undefined
        return miss(code, name)
      }
      outcome = failure(error)
    }
    if (outcome) tell(name, outcome)
    else desk.result = undefined
    const isDone = outcome?.done !== undefined
    if (isDone) desk.bookedAt.set(code, Date.now())
    const next = outcome?.next ?? (isDone && 1000)
    goesOn = isDone || next !== false
    rest = pass(isDone ? resultTime : next || 0)
    if (next !== false) reopen(next)
    return outcome?.refused === undefined
  }

  function failure(error: unknown): ScanOutcome {
    // The band says the same, and leaves the buttons free.
    hideToast()
    if (error instanceof RequestFailed) return error.message ? { refused: error.message } : undefined
    console.error(error)
    return { refused: t('system.fail') }
  }

  function tell(name: string, { done, refused }: Said) {
    if (done === undefined && refused === undefined) return
    const text = done ?? (refused || t('system.fail'))
    desk.result = { name, text, isDone: done !== undefined }
    forgetMissed(name)
    if (refused !== undefined && !page.isOnTop()) $Show.error(`${name} ${text}`, false)
    play(done !== undefined)
  }

  const forgetMissed = (name: string) => { desk.missed = desk.missed.filter((missed) => missed !== name) }
  function markDouble(name: string) {
    if (desk.result?.isDone && desk.result.name === name) desk.result = { ...desk.result, isDouble: true }
  }

  /** Nobody asked for this code, and nobody would notice that it is not booked. */
  function miss(code: string, name: string) {
    if (isBooked(code, repeats?.() ? doubleTime : safeTime)) {
      markDouble(name)
      return true
    }
    const isKnown = desk.result?.name === name && !desk.result.isDone
    if (!isKnown) desk.missed = [...desk.missed.filter((missed) => missed !== name), name]
    if (!page.isOnTop()) $Show.error(t('app.notCounted', { codes: name }), false)
    $user.playAudio(false, failureSound())
    return false
  }

  /** Production bookings have no sound of their own for a failure. */
  const failureSound = () => (sound && sound !== 4 ? sound : 3)
  function play(ok: boolean) {
    if (sound) $user.playAudio(ok, ok ? sound : failureSound())
  }

  function scanned(text: string) {
    read(text, true)
  }

  function takeUnasked(text: string) {
    const code = parse?.(text) ?? text
    const isWelcome = isOpen() && scanAgain.value && (waiting > 0 || goesOn)
    if (isWelcome || known.has(code)) read(text, false)
    else miss(code, text)
  }

  function read(text: string, isAsked: boolean) {
    isTyped = false
    const code = parse ? parse(text) : text
    if (code) return void take(code, text, isAsked)
    goesOn = false
    tell(text, { refused: t('info.error-tips001') })
  }

  /** Asks the scanner for a code, for the user. */
  function start() {
    seen.clear()
    open()
  }

  function open() {
    begun += 1
    if (!waiting) goesOn = false
    desk.takeUnasked = takeUnasked
    void $ScanEquip.scanCodeWay(scanned, canType.value ? 'app.typeCode' : undefined, seen)
  }

  /** Asks for the next code by itself, unless that is switched off or the user was quicker. */
  function reopen(ms: number) {
    const before = begun
    page.after(ms, () => { if (isOpen() && scanAgain.value && !byHand.value && !isTyped && !waiting && begun === before) open() })
  }

  /** A code that comes once the page is out of sight belongs to nobody. Nor does the scanner open by itself on return. */
  function forget() {
    goesOn = false
    begun += 1
    forgetBooked(desk)
    if ($OuterScan.tempFunc === scanned) $OuterScan.tempFunc = null
  }
  onDeactivated(forget)
  onScopeDispose(() => {
    isLeft = true
    forget()
    if (desk.takeUnasked === takeUnasked) desk.takeUnasked = undefined
  })
  desk.takeUnasked ??= takeUnasked
  return { start, submit, reopen, scanAgain, byHand, canType, once }
}
export type Scan = ReturnType<typeof useScan>
