/*
 * Holds the screen's measurements of a label against the commands that go to a printer. `printed`
 * sends one element through `labelPrinter` and parses the text commands back, and the first test
 * compares them with `drawnText` line by line. Screen values are tenths of a millimetre and
 * printers count 8 dots to a millimetre, hence the factor 0.8. The second test probes `elementAt`
 * with points in and around neighbouring elements.
 */
import { expect, it } from 'vitest'
import type { LabelFamily, PrintTemplate, TemplateElement } from '@/api/records/label'
import { labelPrinter } from './commands'
import { areaOf, drawnText, elementAt } from './drawing'

const field: TemplateElement = {
  id: 202, type: 0, code: 'pname', label: '品名', text: '运动鞋A', x: 101, y: 52, width: 48, height: 48, fontSize: 2,
}

/** What a printer gets for an element whose record holds the designer's sample. */
function printed(element: TemplateElement, family: LabelFamily, exquisite: boolean) {
  const template: PrintTemplate = { name: '', width: 60, height: 40, fontValue: '', exquisite, image: '', element: [element] }
  // Own fields take their value from here and not from the record, so the sample has to stand in
  // both.
  const own = { ptime: element.text, company: element.text, printname: element.text, printnumber: element.text }
  const segments = labelPrinter({ template, family, language: 3, own }).printSetType({ [element.code!]: element.text }, 1)
  const commands = segments.map(({ str }) => str).join('')
  // `.*` is greedy but stops at a line break, so each match stays within one command.
  return [...commands.matchAll(/\^FO(\d+),(\d+)\^A1[NR],(\d+),\d+\^FD(.*)\^FS/g)]
    .map(([, x, y, height, text]) => ({ x: Number(x), y: Number(y), height: Number(height), text }))
}

it.each<[string, Partial<TemplateElement>, LabelFamily?, boolean?]>([
  ['text', {}],
  ['a caption', { useLabel: 1 }],
  ['no caption on shipping labels', { useLabel: 1 }, 3],
  ['no caption for the printing company', { useLabel: 1, code: 'company' }],
  ['a column', { vertical: 1, useLabel: 1 }],
  ['a column of processes', { vertical: 1, useLabel: 1, code: 'allProcesses', text: '裁断,针车,成型' }],
  ['turned text, also when it is vertical as well', { rotate: 1, vertical: 1 }],
  ['a fixed word', { type: 4, useLabel: 1 }],
  ['fine text', { vertical: 1, exRange: 30 }, 1, true],
  ['fine text without a fine height', {}, 1, true],
])('shows %s as it is printed', (_name, change, family = 1, exquisite = false) => {
  const element = { ...field, ...change }
  const lines = printed(element, family, exquisite)
  const shown = drawnText(element, { family, exquisite })
  // `drawnText` gives at least one line here, so commands that the pattern misses fail now instead
  // of leaving the loop below empty.
  expect(shown.lines.map(({ text }) => text)).toEqual(lines.map(({ text }) => text))
  lines.forEach(({ x, y, height }, index) => {
    // Within a dot for the place, and a twentieth for what grows with the text.
    expect(Math.abs(element.x * 0.8 - x)).toBeLessThan(1)
    // At font size 2 the step is 48 * 1.25 = 60, so the second line belongs at (52 + 60) * 0.8 =
    // 89.6 dots.
    expect(Math.abs((element.y + index * shown.step) * 0.8 - y)).toBeLessThan(1 + index * height * 0.05)
    expect(Math.abs(shown.size * 0.8 - height)).toBeLessThanOrEqual(height * 0.05)
  })
})

it('gives the finger the element that it means', () => {
  const look = { family: 1 as const }
  const frame = { ...field, id: 1001, type: 3, x: 0, y: 0, width: 600, height: 400, fontSize: 1 }
  const below = { ...field, id: 203, y: 110 }
  const hidden = { ...field, id: 204, y: 300, hide: true }
  const elements = [field, below, hidden, frame]
  const at = (x: number, y: number) => elementAt({ x, y }, 40, elements, look)
  const { width } = areaOf(field, look)
  // Three Chinese characters of 48 and a Latin one of 24 make 168. The element's own width of 48
  // does not count for text.
  expect(width).toBe(48 * 3.5)
  expect(at(101 + width - 5, 60)).toBe(field)
  // The text ends at 100, 3 away, while `below` starts at 110, 7 away.
  expect(at(150, 103)).toBe(field)
  expect(at(150, 107)).toBe(below)
  // `hidden` would be 31 away, within the reach of 40. The nearest edge of the frame is 90 away.
  expect(at(300, 310)).toBeUndefined()
  expect(at(590, 200)).toBe(frame)
  const twin = { ...field, id: 205, select: true }
  // Both are at distance 0, and without the rule for the chosen one the stable sort would keep
  // `field` first.
  expect(elementAt({ x: 110, y: 60 }, 40, [field, twin], look)).toBe(twin)
})
