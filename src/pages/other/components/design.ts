import type { PrintTemplate, TemplateElement } from '@/api/records/label'
import { t } from '@/common'
import { areaOf, isText } from '@/print/drawing'
import { elementTypes, type TemplateField } from '@/print/fields'
import { textHeight } from '@/print/templates'

/** The designer's tabs: fields and codes, boxes, fixed words. */
export type Kind = 0 | 1 | 2
export const kindOf = ({ type }: TemplateElement): Kind =>
  (type === elementTypes.box ? 1 : type === elementTypes.word ? 2 : 0)

export const newTemplate = (name: string): PrintTemplate =>
  ({ name, width: 60, height: 40, fontValue: '', exquisite: false, image: '', element: [] })

/** Returns a copy to work on. Boxes and words have numbers and names only while the designer is open. */
export function openTemplate(stored: PrintTemplate): PrintTemplate {
  const element = stored.element.map((one) => ({ ...one, select: false, exRange: one.exRange || 20 }))
  const ofKind = (kind: Kind) => element.filter((one) => kindOf(one) === kind)
  return {
    ...newTemplate(stored.name), ...stored,
    element: [
      ...ofKind(0),
      ...ofKind(1).map((box, index) => ({ ...box, ...numbered(1, index + 1) })),
      ...ofKind(2).map((word, index) => ({ ...word, ...numbered(2, index + 1) })),
    ],
  }
}

/** Returns the template in its stored form. Removes fine heights without fine mode, since printing uses them in either mode. */
export const closeTemplate = (template: PrintTemplate, image: string): PrintTemplate => ({
  ...template, image, element: template.element.map((one) => (template.exquisite ? one : { ...one, exRange: 0 })),
})

const numbered = (kind: 1 | 2, number: number) =>
  ({ id: 1000 * kind + number, label: t(kind === 1 ? 'system.line' : 'system.word') + number })

/** The size of a new element, by its `type`. */
const firstSizes = {
  0: { fontSize: 2, width: 48, height: 48 },
  1: { fontSize: 3, width: 120, height: 120 },
  2: { fontSize: 2, width: 200, height: 100 },
}

/**
 * Changes which fields the label shows. Fields that stay keep their places and settings. New ones are placed below each other,
 * in further columns if the label is full.
 */
export function selectTemp(template: PrintTemplate, fields: TemplateField[]) {
  const chosen = fields.filter(({ hide }) => !hide)
  const kept = template.element.filter((one) => kindOf(one) > 0 || chosen.some(({ id }) => id === one.id))
  const added = chosen
    .filter(({ id }) => !kept.some((one) => one.id === id))
    .map((field): TemplateElement => ({ ...field, ...firstSizes[field.type], x: 0, y: 0, exRange: 20 }))
  let next = { x: 0, y: 0 }
  let columnEnd = 0
  for (const one of added) {
    const { width, height } = areaOf(one, { family: 0, exquisite: template.exquisite })
    if (next.y && next.y + height > 10 * template.height) next = { x: columnEnd, y: 0 }
    moveTo(one, next.x, next.y, template)
    columnEnd = Math.max(columnEnd, one.x + width)
    // The number under a bar code takes room, too.
    next.y += height + (one.type === elementTypes.barCode ? 26 : 0)
  }
  template.element = [...kept, ...added].sort((one, other) => one.id - other.id)
}

/** Adds a new box or fixed word in the corner. */
export function addOne(template: PrintTemplate, kind: 1 | 2) {
  const last = template.element.filter((one) => kindOf(one) === kind).at(-1)
  const { id, label } = numbered(kind, last ? last.id - 1000 * kind + 1 : 1)
  const size = { x: 0, y: 0, width: 100, height: 20, fontSize: 1 }
  const element: TemplateElement = kind === 1
    ? { id, label, text: '', type: elementTypes.box, ...size }
    : { id, label, text: label, type: elementTypes.word, ...size, exRange: 0 }
  template.element = [...template.element, element].sort((one, other) => one.id - other.id)
}

export type Measure = 'x' | 'y' | 'width' | 'height' | 'fontSize' | 'exRange'

const least: Partial<Record<Measure, number>> = { fontSize: 1, exRange: 10 }

/** Sets a measure of an element, and the others that depend on it. */
export function changeMeasure(element: TemplateElement, measure: Measure, value: number, exquisite = false) {
  element[measure] = Math.max(value, least[measure] ?? 0)
  if (measure !== 'fontSize' && measure !== 'exRange') return
  const { type, fontSize } = element
  if (type === elementTypes.qrCode) element.width = element.height = 40 * fontSize
  else if (type === elementTypes.barCode) element.width = 100 * fontSize
  else if (isText(element)) element.width = element.height = Math.trunc(textHeight(element, exquisite))
}

/** Switches fine mode, which measures text in another way. */
export function changeExquisite(template: PrintTemplate, exquisite: boolean) {
  template.exquisite = exquisite
  for (const one of template.element) {
    if (isText(one) && one.type !== elementTypes.word) one.height = Math.trunc(textHeight(one, exquisite))
  }
}

/** Moves an element, but never so far that it begins outside the label. */
export function moveTo(element: TemplateElement, x: number, y: number, { width, height, exquisite }: PrintTemplate) {
  const size = isText(element) ? Math.trunc(textHeight(element, exquisite)) : undefined
  const left = element.rotate && size ? size : 0
  element.x = within(x, left, 10 * width + left - (size ?? element.width))
  element.y = within(y, 0, 10 * height - (size ?? element.height))
}

/** Resizes an element. `right` and `down` are how far the finger has pulled its corner since `start`. */
export function resize(element: TemplateElement, start: TemplateElement, right: number, down: number, exquisite = false) {
  const set = (measure: Measure, value: number, most = Infinity) =>
    changeMeasure(element, measure, within(value, 0, most), exquisite)
  if (element.type === elementTypes.box) {
    set('width', start.width + right)
    set('height', start.height + down)
  } else if (element.type === elementTypes.barCode) {
    set('fontSize', (start.width + right) / 100, 3)
    set('height', start.height + down)
  } else if (element.type === elementTypes.qrCode) {
    set('fontSize', (start.width + Math.max(right, down)) / 40, 9)
  } else {
    const height = textHeight(start, exquisite) + (element.rotate ? -right : element.vertical ? right : down)
    if (exquisite) set('exRange', height / 1.2, 1500)
    else set('fontSize', height / 24, 9)
  }
}

const within = (value: number, lowest: number, most: number) => Math.round(Math.max(Math.min(value, most), lowest))
