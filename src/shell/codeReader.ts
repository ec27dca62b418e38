import type { CodeFormat } from './camera'

export interface CodeReader { detect(source: HTMLVideoElement | HTMLCanvasElement): Promise<{ rawValue: string }[]> }
interface ReaderClass {
  new (options: { formats: CodeFormat[] }): CodeReader
  getSupportedFormats(): Promise<string[]>
}

/** The phone's own reader is quicker than any that we could bring. */
export const findReader = async (formats: CodeFormat[]) => await phoneReader(formats).catch(() => undefined) ?? ownReader(formats)

/** Many browsers offer one that lacks formats, fails, waits for ever or never finds a code: it has to read one first. */
async function phoneReader(formats: CodeFormat[]): Promise<CodeReader | undefined> {
  const Reader = (window as { BarcodeDetector?: ReaderClass }).BarcodeDetector
  if (!Reader) return
  const known = await soon(Reader.getSupportedFormats())
  if (!formats.every((format) => known.includes(format))) return
  const [code] = await soon(new Reader({ formats: ['qr_code'] }).detect(drawSample()))
  return code?.rawValue === '1' ? new Reader({ formats }) : undefined
}

export async function ownReader(formats: CodeFormat[]): Promise<CodeReader> {
  const [{ BarcodeDetector, prepareZXingModule }, { default: reader }] = await Promise.all([
    import('barcode-detector/ponyfill'), import('zxing-wasm/reader/zxing_reader.wasm?url'),
  ])
  prepareZXingModule({ overrides: { locateFile: () => reader } })
  return new BarcodeDetector({ formats })
}

const soon = <Result>(work: Promise<Result>) => Promise.race([
  work, new Promise<never>((_resolve, reject) => { setTimeout(reject, 1000) }),
])

/** A QR code of the text "1", its rows as numbers: their binary digits are its dots. */
const sample = '18mtb mzpd wo65 wpjx wpr1 mzpd 18prz 3y8 2o2q c5uz ftbw h36c 18osl 39j 18qv6 my7c wt1b woiz wpbw mv9y 18nd3'

export function drawSample(): HTMLCanvasElement {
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
