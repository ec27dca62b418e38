/*
 * Checks the tables as a whole for what the types cannot prove. All tests but the last filter the
 * offenders out of one flat list and compare them with the expected ones, so a failure names the
 * keys or pages at fault.
 */
import { expect, test } from 'vitest'
import { pageTable, titleOf } from '@/pageTable'
import { tables } from './index'
import type { Text } from './texts'
import { holdsValue } from './values'

const all: [key: string, text: Text][] = Object.entries(tables).flatMap(([namespace, texts]) =>
  Object.entries(texts).map(([name, text]): [string, Text] => [`${namespace}.${name}`, text]))

test('both languages hold every key, but for the one name that stays Chinese', () => {
  expect(all.filter(([, [, english]]) => english === null).map(([key]) => key)).toEqual(['system.softName3'])
})

test('every page has a title', () => {
  // `titleOf` turns the path of a page into a text key, which must be among these.
  const known = new Set(all.map(([key]) => key))
  expect(Object.keys(pageTable).filter((path) => !known.has(titleOf(path)))).toEqual([])
})

test('no text is empty', () => {
  expect(all.filter(([, languages]) => languages.some((text) => text?.trim() === ''))).toEqual([])
})

test('a text takes the same values in both languages', () => {
  // Sorted, since word order differs between languages: "Printed {done} of {total}" gives
  // "{done},{total}" either way.
  const values = (text: string) => (text.match(/\{\w+\}/g) ?? []).sort().join()
  expect(all.filter(([, [chinese, english]]) => english !== null && values(chinese) !== values(english))).toEqual([])
})

test('a process is known by its Chinese name in either language', () => {
  // `holdsValue` lowers the name but not the stored text, so "Hand Bagging" matches only while the
  // English text is in lower case. A missing name gives false.
  expect(['手工套袋', 'Hand Bagging', '裁断', undefined].map((name) => holdsValue(name, 'piece.taodai'))).toEqual([true, true, false, false])
})
