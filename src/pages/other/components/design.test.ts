/*
 * Checks the label designer's functions on plain template objects, without mounting the page. Most
 * of them change the template or element they are given, so a test calls them in sequence and
 * looks at the same object again. `openTemplate` and `closeTemplate` return copies instead.
 * Positions and sizes are in tenths of the label's measures: a new template of 60 by 40 reaches to
 * 600 and 400.
 */
import { expect, it } from 'vitest'
import type { PrintTemplate, TemplateElement } from '@/api/records/label'
import { initTempList } from '@/print/fields'
import {
  addOne, changeExquisite, changeMeasure, closeTemplate, moveTo, newTemplate, openTemplate, resize, selectTemp,
} from './design'

const element = (id: number, type: number, more: Partial<TemplateElement> = {}): TemplateElement =>
  ({ id, type, label: '', text: '', x: 0, y: 0, width: 48, height: 48, fontSize: 2, ...more })
const templateOf = (...elements: TemplateElement[]): PrintTemplate => ({ ...newTemplate('A'), element: elements })

it('opens a template as it is stored, with boxes and words numbered anew', () => {
  // The order is mixed on purpose: opening puts fields first, then boxes, then words, and numbers
  // the last two from 1001 and 2001.
  const stored = templateOf(element(2005, 4), element(202, 0, { x: 41, y: 39, exRange: 0 }), element(1007, 3), element(2009, 4))
  const opened = openTemplate(stored)
  expect(opened.element.map(({ id, label }) => id + label)).toEqual(['202', '1001线条1', '2001文字1', '2002文字2'])
  expect(opened.element[0]).toMatchObject({ x: 41, y: 39, exRange: 20 })
  // A change to the opened copy must not reach the stored template.
  opened.element[0]!.x = 0
  expect(stored.element[1]!.x).toBe(41)

  // New numbers follow the last one of the same kind, and the list is sorted by id again.
  addOne(opened, 2)
  addOne(opened, 1)
  expect(opened.element.map(({ id }) => id)).toEqual([202, 1001, 1002, 2001, 2002, 2003])
})

it('keeps the settings of fields that stay, and boxes and words in any case', () => {
  const template = templateOf(element(203, 0, { x: 50 }), element(206, 0), element(999, 0), element(1001, 3))
  // Chooses fields 3 and 203. Field 203 keeps its place, 3 is new and starts with a width of 120,
  // and 206 and 999 go. Element 1001 stays because its type makes it a box.
  const fields = initTempList(2).map((field) => ({ ...field, hide: ![3, 203].includes(field.id) }))
  selectTemp(template, fields)
  expect(template.element.map(({ id, x, width }) => [id, x, width])).toEqual([[3, 0, 120], [203, 50, 48], [1001, 0, 48]])
})

it('puts new fields below each other, as far as the label reaches', () => {
  const template = newTemplate('A')
  selectTemp(template, initTempList(4))
  const places = template.element.map(({ x, y, height }) => [x, y, y + height])
  expect(new Set(places.map(([x, y]) => `${x}/${y}`)).size).toBe(template.element.length)
  // A field that would pass the lower edge starts a new column at the top.
  expect(Math.max(...places.map(([, , end]) => end!))).toBeLessThanOrEqual(400)
})

// A QR code grows by 40 a step and a bar code by 100, in width alone. Text grows by 24 a step, and
// in fine mode it is 1.2 times `exRange`. Values below the least are raised first, 0 to 1 and 3 to
// 10. A box has no steps and keeps its size.
it.each([
  ['a QR code', 1, 'fontSize', 4, { width: 160, height: 160 }],
  ['a bar code', 2, 'fontSize', 3, { width: 300, height: 48 }],
  ['text', 0, 'fontSize', 0, { fontSize: 1, width: 24, height: 24 }],
  ['fine text', 0, 'exRange', 3, { exRange: 10, width: 12, height: 12 }],
  ['a box', 3, 'fontSize', 3, { width: 48, height: 48 }],
] as const)('gives %s the size of its step', (_name, type, measure, value, expected) => {
  const one = element(1, type)
  changeMeasure(one, measure, value, measure === 'exRange')
  expect(one).toMatchObject(expected)
})

it('measures fields anew when fine mode changes, and keeps no fine heights without it', () => {
  const template = templateOf(element(202, 0, { exRange: 50 }), element(2001, 4))
  const kept = () => closeTemplate(template, '').element.map(({ height, exRange }) => [height, exRange])
  changeExquisite(template, true)
  // In fine mode the field is 50 * 1.2 = 60 high, and without it 2 * 24 = 48. The word keeps its
  // height either way.
  expect(kept()).toEqual([[60, 50], [48, undefined]])
  changeExquisite(template, false)
  expect(kept()).toEqual([[48, 0], [48, 0]])
})

it('moves elements within the label, and makes them as large as they are pulled', () => {
  const label = newTemplate('A')
  const [code, turned, box, word] = [element(3, 1), element(202, 0, { rotate: 1 }), element(1001, 3), element(2001, 4)]
  // The code is 48 wide, so it can begin at 600 - 48 = 552 at most. Turned text needs its own
  // height of 48 free on the left, so its x stops there.
  moveTo(code, 590.4, -3, label)
  expect(code).toMatchObject({ x: 552, y: 0 })
  moveTo(turned, -50, 100.6, label)
  expect(turned).toMatchObject({ x: 48, y: 101 })
  // The start is a copy, because `resize` writes to the element while it calculates from the
  // start.
  resize(box, { ...box }, 100.2, -90)
  expect(box).toMatchObject({ width: 148, height: 0 })
  // (48 + 50) / 24 is rounded to step 4, and the long pull after it stops at step 9. Turned text
  // grows when pulled to the left, (48 + 25) / 24 or step 3, and ignores the pull down.
  resize(word, { ...word }, 300, 50)
  expect(word.fontSize).toBe(4)
  resize(word, { ...word }, 0, 900)
  expect(word.fontSize).toBe(9)
  resize(turned, { ...turned }, -25, 300)
  expect(turned.fontSize).toBe(3)
})
