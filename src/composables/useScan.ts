import { onDeactivated, onScopeDispose, ref } from 'vue'
import { $OuterScan, $ScanEquip, $Show, $user, t } from '@/common'
import { RequestFailed } from '@/common/request'
import type { TextKey } from '@/locale'
import { usePage } from '@/shell/pages'

/** A text: refused, and why. Nothing: there is nothing to hear, as when the user gave up. Anything else: booked. */
type Outcome = string | object | true | void

interface Options {
  /** The code in a scanned text. A text without one is refused; typed codes are taken as they are. */
  parse?: (text: string) => string | undefined
  /** Books a code, with whatever dialogs ask on the way. */
  handle: (code: string) => Promise<Outcome>
  /** 1 stock-in, 2 stock-out, 3 piece scan, 4 production booking. */
  sound?: 1 | 2 | 3 | 4
  /** What somebody hears who enters nothing; else it is ignored. */
  empty?: TextKey
}

/** Counts what users have begun, with whichever scanner of their page. */
let begun = 0

/**
 * Codes are booked one after the other, each with its sound. One that comes again while it waits or is being booked
 * counts once.
 */
export function useScan({ parse, handle, sound, empty }: Options) {
  const page = usePage()
  /** Continuous scanning: each page has its own switch, which starts as the device is set. */
  const scanAgain = ref(Number($user.continueScan) !== 2)
  const inWork = new Map<string, Promise<boolean>>()
  let last: Promise<unknown> = Promise.resolve()
  let isLeft = false

  /** Settles with whether the code was answered: after a lost request nobody knows what became of it. */
  function submit(code: string): Promise<boolean> {
    if (!code) {
      if (empty) tell(t(empty))
      return Promise.resolve(true)
    }
    const same = inWork.get(code)
    if (same) return same
    begun += 1
    const turn = last.then(() => !isLeft && book(code)).finally(() => inWork.delete(code))
    inWork.set(code, turn)
    last = turn
    return turn
  }

  async function book(code: string): Promise<boolean> {
    try {
      tell(await handle(code))
      return true
    } catch (error) {
      if (!(error instanceof RequestFailed)) console.error(error)
      play(false)
      return false
    }
  }

  function tell(outcome: Outcome) {
    const isRefused = typeof outcome === 'string'
    // The next code need not wait until the words are gone.
    if (isRefused) $Show.error(outcome, false)
    if (outcome !== undefined) play(!isRefused)
  }

  const play = (ok: boolean) => { if (sound) $user.playAudio(ok, sound) }

  function scanned(text: string) {
    const code = parse ? parse(text) : text
    if (code) void submit(code)
    else tell(t('info.error-tips001'))
  }

  /** Asks the scanner for a code. */
  function start() {
    begun += 1
    void $ScanEquip.scanCodeWay(scanned)
  }

  /** Asks for the next code by itself, unless that is switched off or the user was quicker. */
  function reopen(ms: number) {
    const before = begun
    page.after(ms, () => { if (scanAgain.value && begun === before) start() })
  }

  /** A code that comes once the page is out of sight belongs to nobody. */
  function forget() {
    if ($OuterScan.tempFunc === scanned) $OuterScan.tempFunc = null
  }
  onDeactivated(forget)
  onScopeDispose(() => {
    isLeft = true
    forget()
  })
  return { start, submit, reopen, scanAgain }
}
