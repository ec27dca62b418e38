import { h, render, watch } from 'vue'
import CameraScan from './CameraScan.vue'
import { coverPage, topPage } from './pages'

/** The formats to look for: 0 all codes, 1 bar codes, 2 QR codes. */
const barCodes = ['code_128', 'code_39', 'code_93', 'codabar', 'ean_13', 'ean_8', 'itf', 'upc_a', 'upc_e'] as const
const squareCodes = ['qr_code'] as const
const accepted = [[...squareCodes, 'data_matrix', ...barCodes], barCodes, squareCodes] as const
export type CodeFormat = (typeof accepted)[0][number]

/** `https`: browsers open the camera on https pages only. */
export type CameraProblem = 'https' | 'missing' | 'forbidden' | 'busy'
/** `seen`: the camera sees only codes that were read before. */
export type CameraWord = CameraProblem | 'seen'

/**
 * Opens the camera and resolves with the first code that is not in `seen`, or with `undefined` if the user closes the camera.
 * Rejects if the code reader cannot be loaded.
 */
export function scanWithCamera(
  target: number, say: (word: CameraWord) => string, seen: ReadonlySet<string>,
): Promise<string | undefined> {
  return new Promise((resolve, reject) => {
    const host = document.body.appendChild(document.createElement('div'))
    const close = (text?: string) => {
      stopWatching()
      uncover()
      render(null, host)
      host.remove()
      resolve(text)
    }
    const uncover = coverPage(() => close())
    // The camera closes with its page.
    const stopWatching = watch(topPage, () => close())
    const fail = (reason: unknown) => {
      reject(reason)
      close()
    }
    render(h(CameraScan, { formats: accepted[target] ?? accepted[0], say, seen, onDone: close, onFail: fail }), host)
  })
}
