/** A piece of a print job. */
export interface PrintSegment {
  str: string
  /** 1 commands and their texts, 2 the contents of a QR code. Other types are left out. */
  type: number
}

let characters: Map<string, number> | undefined

/** Returns the 7445 characters of GB 2312 with their codes, from the platform's own decoder. */
function codes(): Map<string, number> {
  return characters ??= new Map(charset().flatMap(([first, last]) => {
    const row = Array.from({ length: last - first + 1 }, (_, position) => first + position)
    const bytes = new Uint8Array(row.flatMap((code) => [code >> 8, code & 0xff]))
    return [...new TextDecoder('gb2312').decode(bytes)].map((character, position) => [character, row[position]!] as const)
  }))
}

/** Returns the first and last code of each run of characters. The platform's "gb2312" also has characters in the gaps. */
function charset(): [number, number][] {
  const signs: [number, number][] = [
    [0xa1a1, 0xa1fe], [0xa2b1, 0xa2e2], [0xa2e5, 0xa2ee], [0xa2f1, 0xa2fc], [0xa3a1, 0xa3fe], [0xa4a1, 0xa4f3],
    [0xa5a1, 0xa5f6], [0xa6a1, 0xa6b8], [0xa6c1, 0xa6d8], [0xa7a1, 0xa7c1], [0xa7d1, 0xa7f1], [0xa8a1, 0xa8ba],
    [0xa8c5, 0xa8e9], [0xa9a4, 0xa9ef],
  ]
  const rows = Array.from({ length: 0xf7 - 0xb0 + 1 }, (_, row) => (0xb0 + row) << 8)
  return [...signs, ...rows.map((row): [number, number] => [row + 0xa1, row + (row === 0xd700 ? 0xf9 : 0xfe)])]
}

/** Whether the printer's character set contains a character. */
export const isPrintable = (character: string) => character <= '\x7f' || codes().has(character)

/** Encodes a text in GB 2312. Characters that it lacks become their UTF-16 units. */
function gb2312Bytes(text: string): number[] {
  return text.split('').flatMap((unit) => {
    const code = unit.charCodeAt(0)
    const value = code <= 0x7f ? code : codes().get(unit) ?? code
    return value > 0xff ? [value >> 8, value & 0xff] : [value]
  })
}

const qrBytes = (text: string): number[] => [...new TextEncoder().encode(text)]

function toBase64(bytes: number[]): string {
  return btoa(bytes.map((byte) => String.fromCharCode(byte)).join(''))
}

export const toBytes = (base64: string) => Uint8Array.from(atob(base64), (character) => character.charCodeAt(0))

/** Encodes a whole print job as one Base64 text. */
export function encode64fix(segments: readonly PrintSegment[]): string {
  return toBase64(segments.flatMap(({ str, type }) => {
    if (type === 1) return gb2312Bytes(str)
    return type === 2 ? qrBytes(str) : []
  }))
}

export const encode64gb2312 = (text: string) => encode64fix([{ str: text, type: 1 }])
export const encodeBase64 = (text: string) => encode64fix([{ str: text, type: 2 }])

/** Decodes a Base64 text. Returns an empty text if it is none. */
export function decode64gb2312(base64: string): string {
  if (base64.length % 4 || !/^[A-Za-z0-9+/]*={0,2}$/.test(base64)) return ''
  const letters = new Map(Array.from(codes(), ([character, code]) => [code, character]))
  const bytes = toBytes(base64)
  let text = ''
  for (let at = 0; at < bytes.length; at++) {
    const first = bytes[at]!
    const code = first > 0x7f ? (first << 8) | (bytes[++at] ?? 0) : first
    text += letters.get(code) ?? String.fromCharCode(code)
  }
  return text
}

/** Converts bytes that are written as "1B 40 0A". */
export function string2HexArrayBuffer(text: string): ArrayBuffer {
  return Uint8Array.from(text.split(' ').filter(Boolean), (byte) => parseInt(byte, 16)).buffer
}
