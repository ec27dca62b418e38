/*
 * Checks `linesOf` with a width of five characters, where a third line that must be cut gives up
 * its last character for the ellipsis.
 */
import { expect, test } from 'vitest'
import { linesOf } from './linesOf'

test.each([
  ['裁断', ['裁断']],
  ['杭州金履鞋城', ['杭州金履鞋', '城']],
  ['2026-12-23', ['2026-', '12-23']],
  ['福建省晋江市陈埭镇鸿运来鞋业', ['福建省晋江', '市陈埭镇鸿', '运来鞋业']],
  ['福建省晋江市陈埭镇鸿运来鞋业贸易有限公司', ['福建省晋江', '市陈埭镇鸿', '运来鞋业…']],
  ['no boots', ['no ', 'boots']],
  ['', ['']],
])('five letters a line, three lines: %s', (name, lines) => {
  expect(linesOf(name, (text) => text.length <= 5, 3)).toEqual(lines)
})
