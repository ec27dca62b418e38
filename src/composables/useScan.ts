import { onDeactivated, onScopeDispose, ref, toRef } from 'vue'
import { $common, $OuterScan, $ScanEquip, $Show, $user, t } from '@/common'
import { RequestFailed, SessionEnded } from '@/common/request'
import type { TextKey } from '@/locale'
import { hideToast, showMask } from '@/shell/overlay'
import { coverCount, usePage } from '@/shell/pages'
import { forgetBooked, forgetMissed, useScanDesk, type CanScan } from './useScanDesk'

/** What became of a code. Undefined if the user cancelled or another page opened. */
export type ScanOutcome = Said | void

interface Said {
  /** The text after a success. It appears below the title bar in green, with the sound of a success. */
  done?: string
  /** The text after a failure. It appears in red, with the sound of a failure. */
  refused?: string
  /**
   * Milliseconds until the scanner opens again by itself, if the page scans continuously. By default 1000 after a success, and
   * never after a refusal. `false`: not by itself, or the page calls `reopen` when it is ready.
   */
  next?: number | false
}

interface Options {
  /** Returns the code in a scanned text. A text without a code is refused. Typed codes are taken as they are. */
  parse?: (text: string) => string | undefined
  /** Books a code, with all dialogs that this takes. */
  handle: (code: string) => Promise<ScanOutcome>
  /** 1 stock-in, 2 stock-out, 3 piece scan, 4 production booking. */
  sound?: 1 | 2 | 3 | 4
  /** The message if the user enters nothing. Without it, empty input is ignored. */
  empty?: TextKey
  /** For pages that cannot always scan: a scan at the wrong time tells the user what to do first. */
  canScan?: CanScan
  /** Each tap takes one code: the page never scans continuously. */
  once?: boolean
  /** Returns true if one code stands for many identical things, so that each scan that the user starts counts. */
  repeats?: () => boolean
}

/** Milliseconds within which the same code counts as read twice by accident. */
const doubleTime = 1000
/**
 * Milliseconds after a booking in which the user is not told to scan the code again: that would book, and pay, the next process.
 */
const safeTime = 10_000
/** Milliseconds for which the user hears and sees a result before the next code is handled. */
const resultTime = 400

/** Counts the scans that have begun, with any scanner of the page. */
let begun = 0

const pass = (ms: number) => new Promise((resolve) => { setTimeout(resolve, ms) })

/**
 * Books scanned codes one after the other, and shows on the page what became of each. While the page scans continuously, codes
 * may arrive before the scanner is open again. After a refusal no code is taken until the user taps "scan": those that arrive are
 * refused with a sound.
 */
export function useScan({ parse, handle, sound, empty, canScan, once = false, repeats }: Options) {
  const page = usePage()
  const desk = useScanDesk()
  if (canScan) desk.canScan = canScan
  const isOpen = () => !canScan || canScan() === true
  /** Continuous scanning. Each page has its own switch, which starts with the device's setting. */
  const scanAgain = ref(!once && $user.continueScan !== 2)
  const byHand = toRef(desk, 'byHand')
  /** The page has a field for typed codes, for users without a camera. */
  const canType = ref(false)
  /** Codes that wait or are being booked. */
  const known = new Map<string, Promise<boolean>>()
  // A time in the future is from before the phone's clock was set back.
  const isBooked = (code: string, ms: number) => Math.abs(Date.now() - (desk.bookedAt.get(code) ?? -Infinity)) < ms
  /** Labels read since the user opened the scanner. They may still be in view when the camera opens again by itself. */
  const seen = new Set<string>()
  let last: Promise<unknown> = Promise.resolve()
  let rest: Promise<unknown> = Promise.resolve()
  /** The last code was booked, so the next one is taken even before the scanner is open again. */
  let goesOn = false
  /** The last code was typed by a user of the camera, which may still see its label and would book it again. */
  let isTyped = false
  /** How many things lay over the page when the user began to scan, such as a panel with a scan button. */
  let coversBefore = 0
  let isLeft = false

  /** Resolves with whether the code is done with. If it was refused or lost, the user can correct it or send it again. */
  function submit(code: string): Promise<boolean> {
    isTyped = canType.value && $ScanEquip.outerEquip !== 1
    coversBefore = coverCount()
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
    const turn: Promise<boolean> = last.then(async () => {
      if (!isAsked && page.isOnTop()) await restMasked()
      const isOver = !isLeft && (isAsked || goesOn) ? await book(code, name) : miss(code, name)
      if (known.get(code) === turn) known.delete(code)
      return isOver
    })
    known.set(code, turn)
    last = turn
    return turn
  }

  /**
   * Waits until the last result was heard and seen. Nothing can be tapped meanwhile: a waiting code belongs to the worker, warehouse or
   * customer that was chosen when it was scanned.
   */
  async function restMasked() {
    const unmask = showMask(t('info.request'), true)
    await rest
    unmask()
  }

  async function book(code: string, name: string): Promise<boolean> {
    begun += 1
    desk.bookedAt.delete(code)
    forgetMissed(desk, name)
    // Otherwise the old result would seem to belong to this code, above the dialogs that ask about it.
    if (desk.result) desk.result = { ...desk.result, isPast: true }
    let outcome: ScanOutcome
    try {
      outcome = await handle(code)
    } catch (error) {
      if (error instanceof SessionEnded) {
        // After signing in again the user would think that the code was booked.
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
    // The result band shows the same text, and does not cover the buttons.
    hideToast()
    if (error instanceof RequestFailed) return error.message ? { refused: error.message } : undefined
    console.error(error)
    return { refused: t('system.fail') }
  }

  function tell(name: string, { done, refused }: Said) {
    if (done === undefined && refused === undefined) return
    const text = done ?? (refused || t('system.fail'))
    desk.result = { name, text, isDone: done !== undefined }
    forgetMissed(desk, name)
    if (refused !== undefined && !page.isOnTop()) $Show.error(`${name} ${text}`, false)
    play(done !== undefined)
  }

  function markDouble(name: string) {
    if (desk.result?.isDone && desk.result.name === name) desk.result = { ...desk.result, isDouble: true }
  }

  /** Reports a code that arrived when none was asked for: the user would not notice that it is not booked. */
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
    const isWelcome = isOpen() && scanAgain.value && (known.size > 0 || goesOn)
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

  /** Opens the scanner at the user's request. */
  function start() {
    // On some phones a field keeps the focus when a button is tapped: the scanner would wait for the end of the typing.
    if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
    seen.clear()
    coversBefore = coverCount()
    open()
  }

  function open() {
    begun += 1
    if (!known.size) goesOn = false
    desk.takeUnasked = takeUnasked
    void $ScanEquip.scanCodeWay(scanned, canType.value ? 'app.typeCode' : undefined, seen)
  }

  /**
   * Opens the scanner again by itself, unless continuous scanning is off or the user has already begun another scan. If the user has
   * opened something over the page meanwhile, such as the choice of a warehouse, the scanner waits until that is closed. It also
   * waits while the user types anything: the rest would become a code. Codes that are scanned meanwhile are still booked.
   */
  function reopen(ms: number, before = begun) {
    page.after(ms, () => {
      if (!isOpen() || !scanAgain.value || byHand.value || isTyped || known.size || begun !== before) return
      const isCovered = coverCount() > coversBefore
      if (!isCovered && !document.activeElement?.matches(':read-write:not([inputmode=none])')) return open()
      if (isCovered) goesOn = false
      reopen(1000, before)
    })
  }

  /**
   * Leaves the page after a success, unless it scans continuously: then the user came for this one code only. Stays if the user has
   * begun another scan or opened something by then, or still has to read which codes were not counted.
   */
  function leave(before = begun) {
    if (!scanAgain.value) page.after(1000, () => { if (!known.size && !desk.missed.length && begun === before && coverCount() <= coversBefore) $common.goBack() })
  }

  /** Ignores codes that arrive after the page is hidden, and keeps the scanner from opening by itself on return. */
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
  return { start, submit, reopen, leave, scanAgain, byHand, canType, once }
}
export type Scan = ReturnType<typeof useScan>
