import { reactive } from 'vue'
import type { TextKey } from '@/locale'
import { t } from '@/locale/translate'
import { topPage } from '@/shell/pages'

const cameraWords = {
  https: 'app.cameraNeedsHttps', missing: 'app.cameraMissing', forbidden: 'app.cameraForbidden', busy: 'app.cameraBusy',
  seen: 'app.scannedBefore',
} as const

type ScanCallback = (text: string) => void

/** Holds the callback that waits for a code from a scanner, which types it like a keyboard. */
export const $OuterScan = reactive<{ tempFunc: ScanCallback | null }>({ tempFunc: null })

/** How often the camera was asked for. */
let asked = 0

/** Reads one code for a page, with the camera or with a scanner that types like a keyboard. */
export const $ScanEquip = reactive({
  /** What the camera looks for: 0 all codes, 1 bar codes, 2 QR codes. */
  scanTarget: 0,
  /** 1 = a scanner that types like a keyboard. Otherwise the camera. */
  outerEquip: 2,

  /**
   * Calls back once with the code as it is, or never if the user cancels. `otherWay` tells users without a camera what they can
   * do instead. The camera ignores codes in `seen`.
   */
  async scanCodeWay(
    callback: ScanCallback, otherWay: TextKey = 'app.useScanner', seen: ReadonlySet<string> = new Set(), target: number = $ScanEquip.scanTarget,
  ) {
    if ($ScanEquip.outerEquip === 1) {
      $OuterScan.tempFunc = callback
      return
    }
    const own = ++asked
    const page = topPage.value
    const { scanWithCamera } = await import('@/shell/camera')
    // Its file was slow: the user has tapped again, or left the page.
    if (own !== asked || topPage.value !== page) return
    const text = await scanWithCamera(target, (word) => t(cameraWords[word], { otherWay: t(otherWay) }), seen)
    if (text !== undefined) callback(text)
  },
})
