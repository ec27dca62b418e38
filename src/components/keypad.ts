/** What the keypad accepts: one number, or a list of whole numbers. */
export interface KeypadMode {
  isList: boolean
  limit: number
  /** The decimals of a number. Further ones are dropped: 2.7 pairs become 2, never 27. */
  digits: number
}

export const highest = 100000000

/** Returns the entry after a key: a digit, ".", ",", "MAX" or "back". A key that does not fit the mode changes nothing. */
export function pressKey(entry: string, key: string, mode: KeypadMode): string {
  if (key === 'back') return entry.slice(0, -1)
  if (key === 'MAX') return String(mode.limit)
  if (key === ',') return mode.isList ? `${entry},` : entry
  if (key === '.') return mode.isList || entry.includes('.') ? entry : `${entry || '0'}.`
  return mode.isList ? entry + key : keptText(entry + key, mode)
}

/** Returns the result of "OK". An empty entry gives 0, or an empty list. */
export function enteredNumber(entry: string, mode: KeypadMode): number | number[] {
  if (!mode.isList) return Number(keptText(entry, mode))
  return entry.split(',').filter(Boolean).map((part) => parseInt(part))
}

/** Returns the part of the text that is allowed. A point and zeros at the end stay, since the user is still typing. */
function keptText(text: string, { limit, digits }: KeypadMode): string {
  const [whole = '', decimals] = text.split('.')
  const kept = decimals === undefined ? String(Number(whole)) : `${whole}.${decimals.slice(0, digits)}`
  return Number(kept) > limit ? String(limit) : kept
}
