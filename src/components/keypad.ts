/** What a keypad takes: whole numbers, amounts of money, or several whole numbers in a row. */
export interface KeypadMode {
  kind: 'whole' | 'money' | 'list'
  limit: number
  /** The decimals that an amount keeps. */
  digits: number
}

export const highest = 100000000

/** The entry after a key: a digit, ".", ",", "MAX" or "back". A key that does not fit the mode changes nothing. */
export function pressKey(entry: string, key: string, mode: KeypadMode): string {
  if (key === 'back') return entry.slice(0, -1)
  if (key === 'MAX') return String(mode.limit)
  if (key === ',') return mode.kind === 'list' ? `${entry},` : entry
  if (key === '.') return mode.kind === 'money' && !entry.includes('.') ? `${entry || '0'}.` : entry
  return mode.kind === 'list' ? entry + key : keptText(entry + key, mode)
}

/** What "OK" hands over. An empty entry is 0, or no number at all in a list. */
export function enteredNumber(entry: string, mode: KeypadMode): number | number[] {
  if (mode.kind !== 'list') return Number(keptText(entry, mode))
  return entry.split(',').filter(Boolean).map((part) => parseInt(part))
}

/** The text as far as it fits. A point and zeros at its end stay: the user is still typing. */
function keptText(text: string, { kind, limit, digits }: KeypadMode): string {
  const [whole = '', decimals] = text.split('.')
  const kept = kind === 'money' && decimals !== undefined
    ? `${whole}.${decimals.slice(0, digits)}`
    : String(Number(whole))
  return Number(kept) > limit ? String(limit) : kept
}
