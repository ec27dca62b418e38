import values from 'virtual:texts/values'
import { t } from './translate'
import { valueKeys, type ValueKey } from './valueKeys'

/**
 * The server knows these values by their Chinese texts. People see them in their own language, and records that were
 * once sent in English are recognised too.
 */
export const serverText = (key: ValueKey): string => values[key][0]

export const isValue = (value: string | null | undefined, key: ValueKey) => !!value && values[key].includes(value)

/** Names that a company gives, such as "手工套袋", hold a value rather than being one. */
export const holdsValue = (name: string | undefined, key: ValueKey) => values[key].some((value) => name?.toLowerCase().includes(value))

const keyOf = (value: string) => valueKeys.find((key) => isValue(value, key))

/** A value of the server in the language in use; one that is not ours stays as it is. */
export function shownValue(value: string): string {
  const key = keyOf(value)
  return key ? t(key) : value
}

/** The same value as it is sent, in whatever language it was stored. */
export function sentValue(value: string): string {
  const key = keyOf(value)
  return key ? serverText(key) : value
}

/** What a field offers that stores such a value. A stored one that is not ours stays a choice. */
export const valueChoices = (keys: readonly ValueKey[], stored = '') =>
  [...new Set([...keys.map(serverText), sentValue(stored)])].filter(Boolean).map((value) => [value, shownValue(value)] as const)
