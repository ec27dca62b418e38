import values from 'virtual:texts/values'
import { t } from './translate'
import { valueKeys, type ValueKey } from './valueKeys'

/**
 * Returns the Chinese text under which the server stores a value. Users see the value in their own language. Some records hold
 * the English text, which `isValue` recognises, too.
 */
export const serverText = (key: ValueKey): string => values[key][0]

export const isValue = (value: string | null | undefined, key: ValueKey) => !!value && values[key].includes(value)

/** Whether a name contains a value. Companies make up names such as "手工套袋". */
export const holdsValue = (name: string | undefined, key: ValueKey) => values[key].some((value) => name?.toLowerCase().includes(value))

const keyOf = (value: string) => valueKeys.find((key) => isValue(value, key))

/** Translates a server's value into the user's language. Unknown values stay as they are. */
export function shownValue(value: string): string {
  const key = keyOf(value)
  return key ? t(key) : value
}

/** Returns a value as it is sent, in Chinese, whichever language it was stored in. */
export function sentValue(value: string): string {
  const key = keyOf(value)
  return key ? serverText(key) : value
}

/** Returns the choices of a field that stores such a value. An unknown value that is already stored stays a choice. */
export const valueChoices = (keys: readonly ValueKey[], stored = '') =>
  [...new Set([...keys.map(serverText), sentValue(stored)])].filter(Boolean).map((value) => [value, shownValue(value)] as const)
