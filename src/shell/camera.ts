import { h, render, watch } from 'vue'
import CameraScan from './CameraScan.vue'
import { coverPage, topPage } from './pages'

/** Formats by what the caller accepts: 0 all codes, 1 bar codes, 2 QR codes. */
const barCodes = ['code_128', 'code_39', 'code_93', 'codabar', 'ean_13', 'ean_8', 'itf', 'upc_a', 'upc_e'] as const
const squareCodes = ['qr_code'] as const
const accepted = [[...squareCodes, 'data_matrix', ...barCodes], barCodes, squareCodes] as const
export type CodeFormat = (typeof accepted)[0][number]

/** Browsers open it over https only. */
export type CameraProblem = 'https' | 'missing' | 'forbidden' | 'busy'
/** `seen`: only labels that were read before are in sight. */
export type CameraWord = CameraProblem | 'seen'

/**
 * Opens the camera and settles with the first code that it reads and that is not in `seen`, or with nothing when the user closes
 * it. Rejects when what reads the codes could not be had.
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
    // Whatever takes the page away takes its camera along.
    const stopWatching = watch(topPage, () => close())
    const fail = (reason: unknown) => {
      reject(reason)
      close()
    }
    render(h(CameraScan, { formats: accepted[target] ?? accepted[0], say, seen, onDone: close, onFail: fail }), host)
  })
}
