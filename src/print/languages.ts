import { isPrintable } from '@/plain/base64gb2312'

/** Millimetres. */
export interface Paper { width: number; height: number }

/** A printer's command language. Each command is a line. Positions and sizes are in dots, 8 to a millimetre. */
export interface Language {
  open: (paper: Paper, copies: number) => string[]
  close: (copies: number) => string[]
  /** The text before the code's content, the content, and the text after it. */
  getQrCode: (x: number, y: number, size: number, data: string) => [string, string, string]
  getBarCode: (x: number, y: number, height: number, size: number, data: string) => string[]
  getBox: (x: number, y: number, width: number, height: number, size: number) => string[]
  getText: (x: number, y: number, text: string, size: number, isTurned: boolean, font: string) => string[]
  /** The distance between the lines of vertical text. */
  lineHeight: (size: number) => number
}

export const oneLine = (text: string) => text.replace(/\r\n|\p{Cc}/gu, ' ')
/**
 * Replaces characters that the printer lacks with "?". Their bytes could be read as a quote or a caret, which ends a command.
 * Phones type the yuan sign that printers lack, so it becomes the other one.
 */
const plain = (text: string) =>
  [...oneLine(text).replaceAll('¥', '￥')].map((character) => (isPrintable(character) ? character : '?')).join('')

const quoted = (text: string) => text.replaceAll('"', '\\["]')

export const tspl: Language = {
  open: ({ width, height }) => [`SIZE ${width} mm,${height} mm`, 'GAP 2 mm,0', 'DIRECTION 0', 'CLS'],
  close: (copies) => [`PRINT ${copies}`],
  getQrCode: (x, y, size, data) => [`QRCODE ${x},${y},H,${size},A,0,"`, quoted(oneLine(data)), '"'],
  getBarCode: (x, y, height, _size, data) => [`BARCODE ${x},${y},"128",${height},2,0,1,1,"${quoted(plain(data))}"`],
  getBox: (x, y, width, height, size) => [`BOX ${x},${y},${x + width},${y + height},${size}`],
  getText: (x, y, text, size, isTurned, font) =>
    [`TEXT ${x},${y},"${quoted(font)}",${isTurned ? 90 : 0},${size},${size},"${quoted(plain(text))}"`],
  lineHeight: (size) => 24 * size,
}

export const cpcl: Language = {
  open: ({ width, height }, copies) => [`! ${Math.max(0, 290 - 4 * width)} 200 200 ${8 * height} ${copies}`, 'SETMAG 0 0'],
  close: () => ['SETMAG 0 0', 'FORM', 'PRINT'],
  getQrCode: (x, y, size, data) => [`B QR ${x} ${y} M 2 U ${size}\r\nMA,`, oneLine(data), '\r\nENDQR'],
  getBarCode: (x, y, height, _size, data) =>
    ['SETMAG 1 1', 'BARCODE-TEXT 7 0 1', `BARCODE 128 1 1 ${height} ${x} ${y} ${plain(data)}`, 'BARCODE-TEXT OFF'],
  getBox: (x, y, width, height, size) => [`BOX ${x} ${y} ${x + width} ${y + height} ${size}`],
  getText: (x, y, text, size, isTurned, font) =>
    [`SETMAG ${size} ${size}`, `${isTurned ? 'T90' : 'T'} ${font} 0 ${x} ${y} ${plain(text)}`],
  lineHeight: (size) => 24 * size,
}

const encoder = new TextEncoder()
const hex = (character: string) =>
  [...encoder.encode(character)].map((byte) => `_${byte.toString(16).toUpperCase().padStart(2, '0')}`).join('')
/** Returns a field with its data. Command signs in the data become hexadecimal codes, which "^FH" announces. */
const field = (text: string) => (/[\^~]/.test(text) ? `^FH^FD${text.replace(/[\^~_]/g, hex)}^FS` : `^FD${text}^FS`)

export const zpl: Language = {
  open: ({ width }) => zplHead(8 * width),
  close: (copies) => [`^PQ${copies}`, '^XZ'],
  getQrCode: (x, y, size, data) =>
    [`^FO${x},${y}^BQ,2,${size}^FH^FD^FDM,`, data.replace(/[\^~_]|[^ -~]/gu, hex), '^FS'],
  // ">" would change the code set. ">0" stands for the sign itself.
  getBarCode: (x, y, height, size, data) =>
    [`^FO${x},${y}^BY${size}^BCN,${height},Y,N,N${field(plain(data).replaceAll('>', '>0'))}`],
  getBox: (x, y, width, height, size) => [`^FO${x},${y}^GB${width},${height},${size}^FS`],
  getText: (x, y, text, size, isTurned) => [`^FO${x},${y}^A1${isTurned ? 'R' : 'N'},${size},${size}${field(plain(text))}`],
  lineHeight: (size) => Math.trunc((size * 6) / 5),
}

/** Begins a label, with GB 2312 as its character set and the printer's own Chinese font as font 1. */
export const zplHead = (width: number) => ['^XA', '^CI14', '^CW1,E:SIMSUN.TTF', `^PW${width}`]
