import { t } from '@/locale/translate'
import { isSameTime } from './dates'

type Id = number | string | null | undefined

/** The server sends ids as numbers here and as texts there. */
export const sameId = (one: Id, other: Id) => String(one ?? '') === String(other ?? '')

/**
 * Whether a listed record says what was sent under these names. Servers write numbers as texts, round them to cents, write times more
 * precisely, and what is none as 0, null or nothing.
 */
export const agrees = <Record, Sent>(record: Record, sent: Sent, ...names: (keyof Record & keyof Sent)[]) =>
  names.every((name) => isSameValue(plainText(record[name]), plainText(sent[name])))
const plainText = (value: unknown) => String(value ?? '').trim()
const isSameValue = (one: string, other: string) =>
  one === other || Math.abs(Number(one) - Number(other)) < 0.006 || (/^\d{4}-\d\d-\d\d/.test(one && other) && isSameTime(one, other))

/** "黑 41"; a product without specs has neither. */
export const specText = (spec: { color?: string | null; size?: string | number | null }) =>
  [spec.color, spec.size].filter((part) => part !== undefined && part !== null && part !== '').join(' ')

/** "黑-41"; a product without specs comes in one that has no name of its own. */
export const specName = ({ color, size }: { color?: string; size?: string }) => (color ? [color, size].filter(Boolean).join('-') : t('system.standard'))

/** Deletes a row at a tap. The next one moves up below the finger, where the second half of a double tap would take it along. */
export function removeRow(rows: unknown[], at: number, { detail: taps }: MouseEvent) {
  if (taps < 2) rows.splice(at, 1)
}
