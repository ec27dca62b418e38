import { t } from '@/common'
import { colorText, noteMark, readColor } from '@/plain/colors'

/** One name of an ordered list; colours may have a note. */
export interface Entry { name: string; note: string }

/** Between the entries of a list. */
const comma = ','

export const readEntry = (text: string, hasNote: boolean): Entry => (hasNote ? readColor(text) : { name: text, note: '' })

/** The list as one text, the way in which it is saved. */
export const listText = (entries: readonly Entry[]) => entries.map(colorText).join(comma)

/** What keeps a list from being saved: a name that stands twice, or one that would be read back as several. */
export function faultOf(entries: readonly Entry[]): string | undefined {
  if (new Set(entries.map(({ name }) => name)).size < entries.length) return t('info.error-tips036')
  const split = entries.find((entry) => [comma, noteMark].some((mark) => entry.name.includes(mark) || entry.note.includes(mark)))
  return split && `${split.name}: ${t('info.error-tips087')}`
}
