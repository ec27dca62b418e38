import type { LabelFamily, TemplateElement } from '@/api/records/label'
import { picture } from '@/common/settings'
import { elementTypes, type FieldCode } from './fields'
import { textHeight } from './templates'

// How a label looks on screen, in tenths of a millimetre: what the designer shows, stores as picture and lets drag.

interface Area { x: number; y: number; width: number; height: number }
interface Point { x: number; y: number }
interface Look { family: LabelFamily; exquisite?: boolean }

/** Their values never stand behind a caption. */
const ownCodes: (FieldCode | undefined)[] = ['ptime', 'company', 'printname', 'printnumber']

export const isCode = ({ type }: TemplateElement) => type === elementTypes.qrCode || type === elementTypes.barCode
/** Also what no version of the designer knows is printed as text. */
export const isText = (element: TemplateElement) => element.type !== elementTypes.box && !isCode(element)

/** Stands for codes on the label: their contents come with the records. */
export const codePicture = ({ type }: TemplateElement) => picture(`mode${type}.png`)

/** Lines of print are this thick: a dot. */
export const dot = 1.25

/** The text of an element as it is printed: its lines, how high they are, and how far apart. */
export function drawnText(element: TemplateElement, { family, exquisite }: Look) {
  const { type, code, text, label, useLabel, rotate, vertical } = element
  const size = Math.trunc(textHeight(element, exquisite))
  const isColumn = !!vertical && !rotate
  const isList = isColumn && type !== elementTypes.word && code === 'allProcesses'
  const hasCaption = type !== elementTypes.word && !!useLabel && !!text && family !== 3 && !isList
    && !ownCodes.includes(code as FieldCode)
  const shown = hasCaption ? `${label}:${text}` : text
  const lines = isList ? shown.split(',') : isColumn ? [...shown] : [shown]
  return {
    size,
    /** Printers leave a quarter of the height between the lines of a column. */
    step: size * 1.25,
    lines: lines.map((line) => ({ text: line, width: widthOf(line, size) })),
  }
}

/** In the fonts of label printers, Latin characters are half as wide as Chinese ones. */
const widthOf = (text: string, size: number) =>
  [...text].reduce((width, character) => width + (character < '\x80' ? size / 2 : size), 0)

/** What an element covers. Turned text hangs to the left of its place. */
export function areaOf(element: TemplateElement, look: Look): Area {
  const { x, y, width, height } = element
  if (!isText(element)) return { x, y, width, height }
  const { size, step, lines } = drawnText(element, look)
  const long = Math.max(...lines.map((line) => line.width), size / 2)
  const high = size + step * (lines.length - 1)
  return element.rotate ? { x: x - size, y, width: size, height: long } : { x, y, width: long, height: high }
}

/** What a finger means that comes down at a point: the nearest element within its reach; of several, the chosen one. */
export function elementAt(point: Point, reach: number, elements: TemplateElement[], look: Look): TemplateElement | undefined {
  const near = elements
    .filter(({ hide }) => !hide)
    .map((element) => ({ element, distance: distanceTo(point, element, look) }))
    .filter(({ distance }) => distance <= reach)
    .sort((one, other) => one.distance - other.distance || Number(!!other.element.select) - Number(!!one.element.select))
  return near[0]?.element
}

/** A box is its outline: often others stand inside. */
function distanceTo(point: Point, element: TemplateElement, look: Look) {
  const { x, y, width, height } = areaOf(element, look)
  const across = Math.max(x - point.x, point.x - x - width)
  const down = Math.max(y - point.y, point.y - y - height)
  const isInside = across <= 0 && down <= 0
  if (isInside) return element.type === elementTypes.box ? -Math.max(across, down) : 0
  return Math.hypot(Math.max(across, 0), Math.max(down, 0))
}
