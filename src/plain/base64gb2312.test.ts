/*
 * Checks both directions of the encoding, first over the whole character set, then with single
 * characters, print jobs and malformed input.
 */
import { expect, test } from 'vitest'
import { decode64gb2312, encode64fix, encode64gb2312, encodeBase64, string2HexArrayBuffer, toBytes } from './base64gb2312'

test('writes every character of GB 2312 as the published table does, and reads it back', async () => {
  const bytes = Array.from({ length: 94 }, (_, at) => 0xa1 + at)
  const codes = bytes.flatMap((high) => bytes.map((low) => (high << 8) | low))
  const toBase64 = (list: number[]) => btoa(list.map((code) => String.fromCharCode(code >> 8, code & 0xff)).join(''))
  const decoded = decode64gb2312(toBase64(codes))
  // The decoder turns a code without a character into the UTF-16 unit of the same number. Those
  // pairs are left out, which leaves 7445 of the 94 × 94 = 8836 codes.
  const known = codes.map((code, at) => [code, decoded[at]!] as const)
    .filter(([code, character]) => character !== String.fromCharCode(code))
  expect(known).toHaveLength(7445)
  expect(encode64gb2312(known.map(([, character]) => character).join(''))).toBe(toBase64(known.map(([code]) => code)))
  const table = known.map(([code, character]) => code.toString(16).toUpperCase() + character).join('')
  // Made from another implementation of the character set, with "·" at A1A4 and "—" at A1AA.
  const digest = new Uint8Array(await crypto.subtle.digest('SHA-256', new TextEncoder().encode(table)))
  expect([...digest].map((byte) => byte.toString(16).padStart(2, '0')).join(''))
    .toBe('4a87904466a8e44168fff894aa37168a6b96ea87567b5cc16b0960afae55b10b')
})

// "中" becomes the two bytes D6 D0. "©" is missing from the set and goes out as its unit A9, a
// single byte, and the emoji as its two units D83D and DE00.
test.each([
  ['abc', 'YWJj'],
  ['中', '1tA='],
  ['·', 'oaQ='],
  ['©', 'qQ=='],
  ['😀', '2D3eAA=='],
])('%s is sent as %s', (text, base64) => expect(encode64gb2312(text)).toBe(base64))

test('joins the pieces of a job before it encodes them', () => {
  const segments = [{ str: 'A', type: 1 }, { str: 'B', type: 2 }, { str: '?', type: 3 }, { str: 'C', type: 1 }]
  // The bytes 41 42 43 give one text. Encoded singly, the pieces would each end in padding, as in
  // "QQ==".
  expect(encode64fix(segments)).toBe('QUJD')
  expect(new TextDecoder().decode(toBytes(encodeBase64('id-7 鞋')))).toBe('id-7 鞋')
})

test('reads only what is Base64', () => {
  // The bad ones have five characters, a space, and padding before the end.
  expect(['1tA=', 'YWJjZ', '1t =', 'YW=j'].map(decode64gb2312)).toEqual(['中', '', '', ''])
  expect([...new Uint8Array(string2HexArrayBuffer('1B  40 0A'))]).toEqual([0x1b, 0x40, 0x0a])
  expect(string2HexArrayBuffer('').byteLength).toBe(0)
})
