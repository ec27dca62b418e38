import type { LabelFamily, TemplateElement } from '@/api/records/label'
import { picture } from '@/common/settings'
import { elementTypes, type FieldCode } from './fields'
import { textHeight } from './templates'

// Measures a label for the screen, in tenths of a millimetre. The designer draws it, stores it as a picture and lets users drag.

interface Area { x: number; y: number; width: number; height: number }
interface Point { x: number; y: number }
interface Look { family: LabelFamily; exquisite?: boolean }

/** Fields whose values are never printed with a caption. */
const ownCodes: (FieldCode | undefined)[] = ['ptime', 'company', 'printname', 'printnumber']

export const isCode = ({ type }: TemplateElement) => type === elementTypes.qrCode || type === elementTypes.barCode
/** Whether an element is text. Unknown types count as text, since they are printed as such. */
export const isText = (element: TemplateElement) => element.type !== elementTypes.box && !isCode(element)

/** Returns a sample picture for a code, whose content comes only with the records. */
export const codePicture = ({ type }: TemplateElement) => picture(`mode${type}.png`)

/** The thickness of a printed line: one dot. */
export const dot = 1.25

/** Returns the text of an element as it is printed: its lines, their height and their distance. */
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
    /** From one line to the next: printers leave a quarter of the height between them. */
    step: size * 1.25,
    lines: lines.map((line) => ({ text: line, width: widthOf(line, size) })),
  }
}

/** In the fonts of label printers, Latin characters are half as wide as Chinese ones. */
const widthOf = (text: string, size: number) =>
  [...text].reduce((width, character) => width + (character < '\x80' ? size / 2 : size), 0)

/** Returns the area that an element covers. Turned text lies to the left of its position. */
export function areaOf(element: TemplateElement, look: Look): Area {
  const { x, y, width, height } = element
  if (!isText(element)) return { x, y, width, height }
  const { size, step, lines } = drawnText(element, look)
  const long = Math.max(...lines.map((line) => line.width), size / 2)
  const high = size + step * (lines.length - 1)
  return element.rotate ? { x: x - size, y, width: size, height: long } : { x, y, width: long, height: high }
}

/** Returns the element that a touch means: the nearest one within reach. Of equally near ones, the chosen one wins. */
export function elementAt(point: Point, reach: number, elements: TemplateElement[], look: Look): TemplateElement | undefined {
  const near = elements
    .filter(({ hide }) => !hide)
    .map((element) => ({ element, distance: distanceTo(point, element, look) }))
    .filter(({ distance }) => distance <= reach)
    .sort((one, other) => one.distance - other.distance || Number(!!other.element.select) - Number(!!one.element.select))
  return near[0]?.element
}

/** Returns how far a point is from an element. For a box only its outline counts, since other elements often lie inside it. */
function distanceTo(point: Point, element: TemplateElement, look: Look) {
  const { x, y, width, height } = areaOf(element, look)
  const across = Math.max(x - point.x, point.x - x - width)
  const down = Math.max(y - point.y, point.y - y - height)
  const isInside = across <= 0 && down <= 0
  if (isInside) return element.type === elementTypes.box ? -Math.max(across, down) : 0
  return Math.hypot(Math.max(across, 0), Math.max(down, 0))
}
