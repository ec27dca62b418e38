import { t } from '@/locale/translate'

type Id = number | string | null | undefined

/** The server sends ids as numbers here and as texts there. */
export const sameId = (one: Id, other: Id) => String(one ?? '') === String(other ?? '')

/** "黑-41"; a product without specs comes in one that has no name of its own. */
export const specName = ({ color, size }: { color?: string; size?: string }) => (color ? [color, size].filter(Boolean).join('-') : t('system.standard'))

/** Deletes a row at a tap. The next one moves up below the finger, where the second half of a double tap would take it along. */
export function removeRow(rows: unknown[], at: number, { detail: taps }: MouseEvent) {
  if (taps < 2) rows.splice(at, 1)
}
