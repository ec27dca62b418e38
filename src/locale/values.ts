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

/** A value of the server in the language in use; one that is not ours stays as it is. */
export function shownValue(value: string): string {
  const key = valueKeys.find((known) => values[known].includes(value))
  return key ? t(key) : value
}
