/*
 * Checks `languageOf`: table order settles double matches, letter case counts, and no match gives
 * 0.
 */
import { expect, test } from 'vitest'
import { languageOf } from './printerNames'

test.each([
  ['Printer-P50-01', 3], ['p50', 0], ['N31BT-7', 2], ['N31R', 1], ['A3 N41', 1], ['', 0],
])('%s speaks %i', (name, language) => expect(languageOf(name)).toBe(language))
