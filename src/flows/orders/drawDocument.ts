import { $Show, t } from '@/common'
import { linesOf } from '@/plain/linesOf'
import { showMask } from '@/shell/overlay'

export interface DocumentPicture {
  /** The name of the file, without its ending. */
  name: string
  /** One or two texts for each line. Long ones, such as a customer's name, continue on the next line. */
  head: readonly (readonly [left: string, right?: string])[]
  /** The caption of each column, and its distance from the left edge. */
  columns: readonly (readonly [caption: string, left: number])[]
  /** Each row has two lines, with a text for every column. */
  rows: readonly (readonly [first: readonly string[], second: readonly string[]])[]
  /** Groups of lines, with a rule before each. */
  sums: readonly (readonly string[])[]
  /** The address of the signature's picture, and when it was signed. */
  sign?: string
  signDate?: string
}

const width = 375
const edge = 12
const font = '12px sans-serif'
const lineHeight = 20
const signHeight = 200
/** The greatest height that is drawn at double resolution: phones refuse pictures of many megapixels. */
const sharpUpTo = 3000
/** Milliseconds to wait for the signature's picture. */
const signTime = 15_000

/** Draws an order or a delivery note as a picture to send on. If that fails, the user is told and it resolves with undefined. */
export async function drawDocument(document: DocumentPicture): Promise<File | undefined> {
  const unmask = showMask(t('info.create-img'))
  try {
    const drawing = await draw(document)
    return new File([drawing], `${document.name}.png`, { type: 'image/png' })
  } catch {
    $Show.error(t('system.fail'))
  } finally {
    unmask()
  }
}

async function draw({ head, columns, rows, sums, sign, signDate }: DocumentPicture): Promise<Blob> {
  const signature = sign ? await loadSignature(sign) : undefined
  const canvas = window.document.createElement('canvas')
  const context = canvas.getContext('2d')!
  context.font = font
  const headLines = head.flatMap(([left, right]) => {
    const room = (right === undefined ? width : width / 2) - edge - 4
    const [first, second] = [left, right ?? ''].map((text) => linesOf(text, (part) => context.measureText(part).width <= room)) as [string[], string[]]
    return Array.from({ length: Math.max(first.length, second.length) }, (_line, at) => [first[at] ?? '', second[at] ?? ''] as const)
  })
  const lines = headLines.length + 1 + 2 * rows.length + sums.flat().length
  const height = lines * lineHeight + (2 + sums.length) * 8 + 12 + (signature ? signHeight + (signDate ? lineHeight : 0) : 0)
  const scale = height > sharpUpTo ? 1 : 2
  canvas.width = width * scale
  canvas.height = height * scale
  context.scale(scale, scale)
  context.fillStyle = '#fff'
  context.fillRect(0, 0, width, height)
  context.font = font

  let top = 0
  const write = (texts: readonly (readonly [text: string, left: number])[], color: string) => {
    top += lineHeight
    context.fillStyle = color
    texts.forEach(([text, left], at) => context.fillText(text, left, top - 4, (texts[at + 1]?.[1] ?? width - edge + 4) - left - 4))
  }
  const rule = () => {
    context.fillStyle = '#d2d2d2'
    context.fillRect(edge, top + 3, width - 2 * edge, 1)
    top += 8
  }

  for (const [left, right] of headLines) write(right ? [[left, edge], [right, width / 2]] : [[left, edge]], '#666')
  rule()
  write(columns, '#999')
  for (const row of rows) for (const texts of row) write(texts.map((text, at) => [text, columns[at]![1]] as const).filter(([text]) => text), '#333')
  for (const group of sums) {
    rule()
    for (const text of group) write([[text, edge]], '#666')
  }
  rule()
  if (signature) {
    context.drawImage(signature, (width - 300) / 2, top, 300, signHeight)
    top += signHeight
    if (signDate) write([[signDate, edge]], '#999')
  }
  return new Promise((resolve, reject) => canvas.toBlob((file) => (file ? resolve(file) : reject(new Error('no picture'))), 'image/png'))
}

/**
 * Loads the picture of a signature. Resolves with undefined if it is gone, or if its host does not allow copying: drawing it
 * would make the whole picture unusable.
 */
async function loadSignature(address: string): Promise<HTMLImageElement | undefined> {
  const image = new Image()
  image.crossOrigin = 'anonymous'
  image.src = address
  const late = new Promise<never>((_resolve, reject) => { setTimeout(reject, signTime) })
  return Promise.race([image.decode(), late]).then(() => image, () => undefined)
}
