import { t } from '@/locale/translate'

type Id = number | string | null | undefined

/** Compares two ids. The server sends them sometimes as numbers and sometimes as texts. */
export const sameId = (one: Id, other: Id) => String(one ?? '') === String(other ?? '')

/** Returns the name of a spec, "黑-41". A product without colours and sizes has a single spec, the standard one. */
export const specName = ({ color, size }: { color?: string; size?: string }) => (color ? [color, size].filter(Boolean).join('-') : t('system.standard'))

/** Names the records that a question is about: the first five, each in a line of its own. */
export const namesOf = <Row>(rows: readonly Row[], nameOf: (row: Row) => string) =>
  [...rows.slice(0, 5).map(nameOf), ...rows.length > 5 ? ['…'] : []].join('\n')

/** Returns texts as the choices of a field. One that is stored stays a choice, even if it is no longer among them. */
export const textChoices = (texts: readonly string[], stored = '') =>
  [...texts, ...(stored && !texts.includes(stored) ? [stored] : [])].map((text) => [text, text] as const)

let tappedAt = -Infinity
/** Tells whether a tap on "delete" is not the second half of a double tap. Phones count each touch as the first, so its time decides. */
export function isFirstTap({ detail: taps, timeStamp }: MouseEvent) {
  const isFirst = taps < 2 && timeStamp - tappedAt > 300
  tappedAt = timeStamp
  return isFirst
}

/** Deletes the tapped row. Ignores the second half of a double tap, which would delete the next row. */
export function removeRow(rows: unknown[], at: number, tap: MouseEvent) {
  if (isFirstTap(tap)) rows.splice(at, 1)
}
