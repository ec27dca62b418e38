/*
 * Turns the query of a page address into search conditions for scan records, and supplies the
 * search fields, sort orders and filters of the page that lists them. The conditions come from one
 * of two kinds of query, or are undefined when the query names no records. The lists are built by
 * functions, so their texts and the user's rights are looked up at each call.
 */
import type { ProcessScanSearch } from '@/api/records/processSearch'
import { $user, t } from '@/common'
import type { FilterEntry } from '@/components/search/pageSearch'
import { usualPeriod } from '@/flows/work/usualPeriod'
import { phrase } from '@/locale/phrase'
import { presetRange, wholeDays } from '@/plain/periods'

type Query = Partial<Record<string, string>>

/** Returns the conditions with which a page of totals opens its records. These cannot be searched further. */
export function fixedConditions({ pid, prid, time, start, end, eid, prname, pnumber, snumber, color, size }: Query): ProcessScanSearch | undefined {
  // A product with a process wins over a plain period. Here the period comes from `time` and may
  // be missing, in which case the conditions simply have no days.
  if (pid && prid) {
    const days = presetRange(time)
    return filled({ pid, prid, snumber, color, size, ...days && wholeDays(days) })
  }
  // Both ends are needed. The query spells the process name `prname`, while the search expects
  // `prName`.
  if (start && end) return filled({ ...wholeDays({ start, end }), eid, prName: prname, pnumber, snumber })
}
/**
 * Drops empty and undefined conditions, so that a blank color does not become a condition of its
 * own. The marker "#empty#" is not blank and stays.
 */
const filled = (conditions: ProcessScanSearch) => Object.fromEntries(Object.entries(conditions).filter(([, value]) => value))

/**
 * A given `snumber` is filled into its field from the start, and the other fields begin without a
 * value.
 */
export const searchFields = (snumber?: string) => [
  { label: t('piece.code'), key: 'number' },
  { label: t('product.name'), key: 'pname' },
  { label: t('product.number'), key: 'pnumber' },
  { label: t('search.ename'), key: 'ename' },
  { label: t('search.enumber'), key: 'enumber' },
  { label: t('customer.name'), key: 'cname' },
  { label: t('search.cnumber'), key: 'cnumber' },
  { label: t('piece.snumber'), key: 'snumber', value: snumber },
  { label: t('process.name'), key: 'prName' },
]

export const sortChoices = () => [
  { label: t('system.default'), value: '' },
  { label: t('system.date'), value: 'date' },
  { label: t('piece.code'), value: 'number' },
  { label: t('process.name'), value: 'processName' },
  { label: t('search.enumber'), value: 'enumber' },
  { label: t('product.number'), value: 'pnumber' },
  { label: t('system.count'), value: 'amount' },
  { label: t('system.price'), value: 'price1' },
]

/** `isNamed`: the page was opened for certain records, so the usual period does not apply. */
export const filters = (isNamed: boolean): FilterEntry[] => [
  { label: 'showTime', value: isNamed ? '' : usualPeriod() },
  'showPC', { label: 'showEmps', key: 'eid' }, 'showProcess', 'showTag', 'showColor', 'showSize', 'showComplete', 'showCalculated',
  'showRoles', 'showUnProcess', 'showConfirm',
  ...$user.isAdministrator() ? [{ label: 'showBoolean', key: 'displayAll', name: phrase('system.show', 'system.hide') } as const] : [],
]
