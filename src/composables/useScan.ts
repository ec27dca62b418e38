import { onScopeDispose, ref } from 'vue'
import { $OuterScan, $ScanEquip, $Show, $user, t } from '@/common'
import { RequestFailed } from '@/common/request'
import { usePage } from '@/shell/pages'

/** true: booked. A text: refused, and why; false: refused, and the user knows why. Nothing: a dialog asks on. */
type Outcome = boolean | string | void

interface Options {
  /** The code in a scanned text. A text without one is refused; typed codes are taken as they are. */
  parse?: (text: string) => string | undefined
  /** Books a code, or looks it up for a dialog; what the dialog settled is booked through `finish`. */
  handle: (code: string) => Promise<Outcome>
  /** 1 stock-in, 2 stock-out, 3 piece scan, 4 production booking. */
  sound?: 1 | 2 | 3 | 4
}

/**
 * Codes are booked one after the other, each with its sound. One that comes again while it waits or is being booked
 * counts once.
 */
export function useScan({ parse, handle, sound }: Options) {
  const page = usePage()
  /** Continuous scanning: each page has its own switch, which starts as the device is set. */
  const scanAgain = ref(Number($user.continueScan) !== 2)
  const inWork = new Map<string, Promise<boolean>>()
  let last: Promise<unknown> = Promise.resolve()
  let ending = Promise.resolve(true)
  /** Counts what the user has begun. */
  let begun = 0
  let isLeft = false

  /** Settles with whether the code was answered: after a lost request nobody knows what became of it. */
  function submit(code: string): Promise<boolean> {
    if (!code) return Promise.resolve(true)
    const same = inWork.get(code)
    if (same) return same
    begun += 1
    const turn = last.then(async () => {
      if (isLeft) return false
      await finish(handle(code))
      // A dialog that is set to ask nothing books at once.
      return ending
    }).finally(() => inWork.delete(code))
    inWork.set(code, turn)
    last = turn
    return turn
  }

  /** Ends a code, or what a dialog settled about it, with its sound; a refusal is shown. */
  function finish(work: Promise<Outcome>): Promise<boolean> {
    ending = work.then((outcome) => {
      // The next code need not wait until the words are gone.
      if (typeof outcome === 'string') $Show.error(outcome, false)
      if (outcome !== undefined) play(outcome === true)
      return true
    }, (error) => {
      if (!(error instanceof RequestFailed)) console.error(error)
      play(false)
      return false
    })
    return ending
  }

  const play = (ok: boolean) => { if (sound) $user.playAudio(ok, sound) }

  function scanned(text: string) {
    const code = parse ? parse(text) : text
    void (code ? submit(code) : finish(Promise.resolve(t('info.error-tips001'))))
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

  // A code that comes after the page was left belongs to nobody.
  onScopeDispose(() => {
    isLeft = true
    if ($OuterScan.tempFunc === scanned) $OuterScan.tempFunc = null
  })
  return { start, submit, finish, reopen, scanAgain }
}
