/** What a keypad takes: a number, or several whole numbers in a row. */
export interface KeypadMode {
  isList: boolean
  limit: number
  /** The decimals that a number keeps; further ones are dropped: 2.7 pairs are 2, and never 27. */
  digits: number
}

export const highest = 100000000

/** The entry after a key: a digit, ".", ",", "MAX" or "back". A key that does not fit the mode changes nothing. */
export function pressKey(entry: string, key: string, mode: KeypadMode): string {
  if (key === 'back') return entry.slice(0, -1)
  if (key === 'MAX') return String(mode.limit)
  if (key === ',') return mode.isList ? `${entry},` : entry
  if (key === '.') return mode.isList || entry.includes('.') ? entry : `${entry || '0'}.`
  return mode.isList ? entry + key : keptText(entry + key, mode)
}

/** What "OK" hands over. An empty entry is 0, or no number at all in a list. */
export function enteredNumber(entry: string, mode: KeypadMode): number | number[] {
  if (!mode.isList) return Number(keptText(entry, mode))
  return entry.split(',').filter(Boolean).map((part) => parseInt(part))
}

/** The text as far as it fits. A point and zeros at its end stay: the user is still typing. */
function keptText(text: string, { limit, digits }: KeypadMode): string {
  const [whole = '', decimals] = text.split('.')
  const kept = decimals === undefined ? String(Number(whole)) : `${whole}.${decimals.slice(0, digits)}`
  return Number(kept) > limit ? String(limit) : kept
}
