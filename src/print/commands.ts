import type { LabelFamily, PrinterLanguage, PrintItem, PrintTemplate, TemplateElement } from '@/api/records/label'
import type { PrintSegment } from '@/plain/base64gb2312'
import { elementTypes, type OwnCode } from './fields'
import { cpcl, oneLine, tspl, zpl, zplHead, type Language } from './languages'

/** What a print job needs in addition to its records. */
export interface Printing {
  template: PrintTemplate
  family: LabelFamily
  language: PrinterLanguage
  own: Record<OwnCode, string>
  /** The link in front of codes that open in a messaging app. Missing for plain codes. */
  codeLink?: string
}
export interface Label { record: PrintItem; copies: number }

const languages = { 1: tspl, 2: cpcl, 3: zpl }
/** The families whose codes are also scanned with a messaging app. */
const linkedFamilies: LabelFamily[] = [1, 4, 5]

/** Numbers of a template go into the commands without quotes. A text with a line break would begin another command. */
const whole = (value: unknown) => Math.trunc(Number(value)) || 0
const measured = (element: TemplateElement): TemplateElement =>
  ({ ...element, fontSize: whole(element.fontSize), exRange: whole(element.exRange) })

/** Converts a template's measures, in tenths of a millimetre, to the printer's dots. */
const dots = (tenths: number) => Math.trunc((tenths * 4) / 5)

/** Returns the template's font, or the one that all printers of the language have. */
export const fontOf = ({ fontValue }: PrintTemplate, language: PrinterLanguage, family: LabelFamily) =>
  fontValue || (language === 2 && family !== 3 ? '4' : '0')

export function labelPrinter({ template, family, language, own, codeLink }: Printing) {
  const { exquisite } = template
  const [width, height] = [whole(template.width), whole(template.height)]
  const elements = template.element.filter(({ hide }) => !hide).map(measured)
  const font = oneLine(fontOf(template, language, family)).trim()

  /** Prints copies of one record's label. */
  function printSetType(record: PrintItem, copies: number): PrintSegment[] {
    if (!language) return []
    const { open, close } = languages[language]
    return [
      ...lines(open({ width, height }, copies)), ...getPrintCode(languages[language], record, 0), ...lines(close(copies)),
    ]
  }

  /** Prints two labels side by side, which only ZPL printers can do. */
  function printSetMutiType(left: PrintItem, count: number, right?: PrintItem): PrintSegment[] {
    return [
      ...lines(zplHead(16 * (width + 1))),
      ...getPrintCode(zpl, left, 0),
      ...(right ? getPrintCode(zpl, right, 8 * (width + 2)) : []),
      ...lines(zpl.close(count)),
    ]
  }

  function getPrintCode(commands: Language, record: PrintItem, offsetX: number): PrintSegment[] {
    return elements.flatMap((element) => {
      const { type, fontSize } = element
      const [x, y, high] = [dots(element.x) + offsetX, dots(element.y), dots(element.height)]
      if (type === elementTypes.box) return lines(commands.getBox(x, y, dots(element.width), high, Math.max(fontSize, 1)))
      const value = valueOf(element, record)
      if (!value.length) return []
      if (type === elementTypes.qrCode) return qrCode(commands.getQrCode(x, y, fontSize || 3, String(value)))
      if (type === elementTypes.barCode) return lines(commands.getBarCode(x, y, high, fontSize || 1, String(value)))
      return lines(getCustomWord(commands, x, y, value, element))
    })
  }

  /** Prints a text. Vertical text has one character, or one entry of a list, on each line. */
  function getCustomWord(commands: Language, x: number, y: number, text: string | string[], element: TemplateElement) {
    const size = commands === zpl ? heightOf(element) : element.fontSize
    if (element.rotate || !element.vertical) return commands.getText(x, y, String(text), size, !!element.rotate, font)
    return [...text].flatMap((item, position) =>
      commands.getText(x, y + position * commands.lineHeight(size), item, size, false, font))
  }

  /** Returns the height of a text. A fine height counts in either mode, but the designer stores one only in fine mode. */
  function heightOf({ fontSize, exRange = 0 }: TemplateElement): number {
    return exRange >= 10 && exRange < 1500 ? exRange : fontSize * (exquisite ? 10 : 20)
  }

  function valueOf({ type, code = '', text, label, vertical, useLabel }: TemplateElement, record: PrintItem): string | string[] {
    if (type === elementTypes.word) return textOf(text)
    const stored = textOf(record[code as keyof PrintItem])
    if (type === elementTypes.barCode) return stored
    if (type === elementTypes.qrCode) return stored && codeLink && linkedFamilies.includes(family) ? codeLink + stored : stored
    if (code in own) return own[code as OwnCode]
    if (code === 'allProcesses' && vertical) return stored && stored.split(',')
    const value = code === 'SPColorNote' ? textOf(record.colorNote) || textOf(record.color) : stored
    return value && useLabel && family !== 3 ? `${label}:${value}` : value
  }

  /** Prints all labels as one job. */
  function printLabels(labels: readonly Label[], isDouble: boolean): PrintSegment[] {
    if (!isDouble) return labels.flatMap(({ record, copies }) => printSetType(record, copies))
    return rows(labels).flatMap(({ left, right, count }) =>
      printSetMutiType(labels[left]!.record, count, labels[right]!.record))
  }

  return { printSetType, printSetMutiType, printLabels }
}

/** Arranges labels in pairs, in their order. An odd last label is printed twice. Equal rows in succession are joined. */
function rows(labels: readonly Label[]) {
  const places = labels.flatMap(({ copies }, position) => Array.from({ length: copies }, () => position))
  const found: { left: number; right: number; count: number }[] = []
  for (let at = 0; at < places.length; at += 2) {
    const left = places[at]!
    const right = places[at + 1] ?? left
    const last = found.at(-1)
    if (last?.left === left && last.right === right) last.count += 1
    else found.push({ left, right, count: 1 })
  }
  return found
}

const lines = (commands: string[]): PrintSegment[] => commands.map((command) => ({ str: `${command}\r\n`, type: 1 }))
const qrCode = ([before, data, after]: [string, string, string]): PrintSegment[] =>
  [{ str: before, type: 1 }, { str: data, type: 2 }, { str: `${after}\r\n`, type: 1 }]

/** Returns the text of a value. An empty value and 0 are not printed. */
const textOf = (value: PrintItem[keyof PrintItem]) => (value ? String(value) : '')
