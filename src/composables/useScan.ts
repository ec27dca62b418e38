import { onScopeDispose, ref } from 'vue'
import { $OuterScan, $ScanEquip, $user } from '@/common'
import { usePage } from '@/shell/pages'

interface Options {
  /** What the page makes of a scanned text; nothing drops it. */
  parse?: (text: string) => string | undefined
  /** Books one code. Settles with true or false for the sound, or with nothing for silence. */
  handle: (code: string) => Promise<boolean | void> | boolean | void
  /** 1 stock-in, 2 stock-out, 3 piece scan, 4 production booking. */
  sound?: 1 | 2 | 3 | 4
  /** Milliseconds until the scanner opens for the next code; left out, each scan is asked for. */
  reopen?: number
}

/**
 * Codes are booked one after the other. One that comes again while it waits or is being booked counts once; another is
 * queued. The scanner opens again when the work is done, unless the user has switched continuous scanning off.
 */
export function useScan(options: Options) {
  const page = usePage()
  const isBusy = ref(false)
  const waiting: string[] = []
  let current: string | undefined

  async function submit(text: string) {
    const code = options.parse ? options.parse(text) : text
    if (!code || code === current || waiting.includes(code)) return
    waiting.push(code)
    if (isBusy.value) return
    isBusy.value = true
    while ((current = waiting.shift()) !== undefined) {
      const ok = await Promise.resolve(options.handle(current)).catch(() => false)
      if (typeof ok === 'boolean' && options.sound) $user.playAudio(ok, options.sound)
    }
    isBusy.value = false
  }

  async function scanned(text: string) {
    await submit(text)
    if (options.reopen !== undefined && Number($user.continueScan) !== 2) page.after(options.reopen, start)
  }

  /** Asks the scanner for a code. */
  function start() {
    void $ScanEquip.scanCodeWay(scanned)
  }

  // A code that comes after the page was left belongs to nobody.
  onScopeDispose(() => {
    waiting.length = 0
    if ($OuterScan.tempFunc === scanned) $OuterScan.tempFunc = null
  })
  return { start, submit, isBusy }
}
