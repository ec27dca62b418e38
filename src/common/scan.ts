import { reactive } from 'vue'
import type { TextKey } from '@/locale'
import { t } from '@/locale/translate'

const cameraProblems = {
  https: 'app.cameraNeedsHttps', missing: 'app.cameraMissing', forbidden: 'app.cameraForbidden', busy: 'app.cameraBusy',
} as const

type ScanCallback = (text: string) => void

/** Where a page's callback waits for the code that a scanner types. */
export const $OuterScan = reactive<{ tempFunc: ScanCallback | null }>({ tempFunc: null })

/** Reads one code for a page, with the camera or from a scanner that types. */
export const $ScanEquip = reactive({
  /** What the camera accepts: 0 all codes, 1 bar codes, 2 QR codes. */
  scanTarget: 0,
  /** 1 = a scanner that types; the camera otherwise. */
  outerEquip: 2,

  /**
   * Calls back once with the code as it is, or never when the user cancels. `otherWay` is what whoever has no camera can do
   * there.
   */
  async scanCodeWay(callback: ScanCallback, otherWay: TextKey = 'app.useScanner') {
    if (Number($ScanEquip.outerEquip) === 1) {
      $OuterScan.tempFunc = callback
      return
    }
    const { scanWithCamera } = await import('@/shell/camera')
    const text = await scanWithCamera($ScanEquip.scanTarget, (problem) => t(cameraProblems[problem], { otherWay: t(otherWay) }))
    if (text !== undefined) callback(text)
  },
})
