import { t } from '@/common'
import { colorText, noteMark, readColor } from '@/plain/colors'

/** One name of an ordered list; colours may have a note. */
export interface Entry { name: string; note: string }

/** Separates the entries of a list. */
const comma = ','

export const readEntry = (text: string, hasNote: boolean): Entry => (hasNote ? readColor(text) : { name: text, note: '' })

/** Returns the list as one text, in which it is saved. */
export const listText = (entries: readonly Entry[]) => entries.map(colorText).join(comma)
export const readListText = (text: string) => (text ? text.split(comma) : [])

/** Returns why a list cannot be saved: a name appears twice, or would be read back as several names. */
export function faultOf(entries: readonly Entry[]): string | undefined {
  if (new Set(entries.map(({ name }) => name)).size < entries.length) return t('info.error-tips036')
  const split = entries.find((entry) => [comma, noteMark].some((mark) => entry.name.includes(mark) || entry.note.includes(mark)))
  return split && `${split.name}: ${t('info.error-tips087')}`
}
