import { t } from '@/common'

/** One name of an ordered list; colours may have a note. */
export interface Entry { label: string; note: string }

/** Between a name and its note. */
const noteMark = '$c$'
/** Between the entries of a list. */
const comma = ','

export function readEntry(text: string, hasNote: boolean): Entry {
  const [label = '', note = ''] = hasNote ? text.split(noteMark) : [text]
  return { label, note }
}

/** The list as one text, the way in which it is saved. */
export const listText = (entries: readonly Entry[]) =>
  entries.map(({ label, note }) => (note ? label + noteMark + note : label)).join(comma)

/** What keeps a list from being saved: a name that stands twice, or one that would be read back as several. */
export function faultOf(entries: readonly Entry[]): string | undefined {
  if (new Set(entries.map(({ label }) => label)).size < entries.length) return t('info.error-tips036')
  const split = entries.find(({ label, note }) => [comma, noteMark].some((mark) => label.includes(mark) || note.includes(mark)))
  return split && `${split.label}: ${t('info.error-tips087')}`
}
