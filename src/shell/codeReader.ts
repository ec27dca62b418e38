import type { CodeFormat } from './camera'
import { fetchFile } from './http'

export interface CodeReader { detect(source: HTMLVideoElement | HTMLCanvasElement): Promise<{ rawValue: string }[]> }
interface ReaderClass {
  new (options: { formats: CodeFormat[] }): CodeReader
  getSupportedFormats(): Promise<string[]>
}

const PhoneReader = (window as { BarcodeDetector?: ReaderClass }).BarcodeDetector
/** The formats that the phone's own reader can read, known once it has read a sample. */
let phoneFormats: string[] = []
/** Each reader starts only once, not at every scan. */
let trial: Promise<unknown> | undefined
let library: ReturnType<typeof startLibrary> | undefined

/**
 * Returns the phone's own reader if it works, since it is faster than our library. The first scan waits a second for it; if it
 * needs longer to start, a later scan uses it.
 */
export async function findReader(formats: CodeFormat[]): Promise<CodeReader> {
  trial ??= Promise.race([tryPhoneReader().catch(() => {}), new Promise((resolve) => { setTimeout(resolve, 1000) })])
  await trial
  return formats.every((format) => phoneFormats.includes(format)) ? new PhoneReader!({ formats }) : ownReader(formats)
}

/** Tests the phone's own reader with a sample code: in many browsers it lacks formats, fails, hangs or never finds a code. */
async function tryPhoneReader() {
  if (!PhoneReader) return
  const [code] = await new PhoneReader({ formats: ['qr_code'] }).detect(drawSample())
  if (code?.rawValue === '1') phoneFormats = await PhoneReader.getSupportedFormats()
}

export async function ownReader(formats: CodeFormat[]): Promise<CodeReader> {
  library ??= startLibrary()
  library.catch(() => { library = undefined })
  return new (await library)({ formats })
}

async function startLibrary() {
  const [{ BarcodeDetector, prepareZXingModule }, { default: address }] = await Promise.all([
    import('barcode-detector/ponyfill'), import('zxing-wasm/reader/zxing_reader.wasm?url'),
  ])
  const download = async (cache?: RequestCache) => (await fetchFile(address, { cache })).arrayBuffer()
  // The library itself would never repeat a failed download. On a slow network the second one continues the first.
  const file = await download().catch(() => download())
  // The browser's cache may hold only half of the file, and take it for whole.
  const wasmBinary = WebAssembly.validate(file) ? file : await download('reload')
  await prepareZXingModule({ overrides: { wasmBinary }, fireImmediately: true })
  return BarcodeDetector
}

/** A QR code of the text "1". Each row is a number in base 36, whose binary digits are the dots. */
const sample = '18mtb mzpd wo65 wpjx wpr1 mzpd 18prz 3y8 2o2q c5uz ftbw h36c 18osl 39j 18qv6 my7c wt1b woiz wpbw mv9y 18nd3'

function drawSample(): HTMLCanvasElement {
  const [dot, margin] = [6, 4]
  const rows = sample.split(' ').map((row) => parseInt(row, 36).toString(2).padStart(21, '0'))
  const canvas = document.createElement('canvas')
  canvas.width = canvas.height = (rows.length + 2 * margin) * dot
  const pen = canvas.getContext('2d')!
  pen.fillStyle = '#fff'
  pen.fillRect(0, 0, canvas.width, canvas.height)
  pen.fillStyle = '#000'
  rows.forEach((row, y) => [...row].forEach((bit, x) => {
    if (bit === '1') pen.fillRect((x + margin) * dot, (y + margin) * dot, dot, dot)
  }))
  return canvas
}
