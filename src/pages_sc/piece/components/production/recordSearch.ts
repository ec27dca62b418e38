/*
 * Supplies the search of the production records page: the conditions taken over from a page of
 * totals, the searchable fields, the sort orders and the filters. The lists are functions, so
 * captions and the settings of `$user` are read when they are called. A page opened for certain
 * records starts without the usual period, and only administrators get the `displayAll` filter.
 */
import type { ManufactureScanSearch } from '@/api/records/processSearch'
import { $user, t } from '@/common'
import type { FilterEntry } from '@/components/search/pageSearch'
import { usualPeriod } from '@/flows/work/usualPeriod'
import { joined, phrase } from '@/locale/phrase'
import { presetRange, wholeDays } from '@/plain/periods'

type Query = Partial<Record<string, string>>

/** Returns the conditions with which a page of totals opens its records. These cannot be searched further. */
export function openedWith({ id, pid, snumber, color, size, time, start, end, eid, prname, pnumber }: Query): ManufactureScanSearch | undefined {
  // Used only together with `id`. If no range comes back, the spread below adds nothing and the
  // records are not limited by date.
  const days = presetRange(time)
  if (id) return { prid: id, pid, snumber, displayAll: 1, color, size, ...days && wholeDays(days) }
  // Both ends are needed. With only one of them, and no `id`, the result is undefined and the page
  // has no fixed conditions. An `id` wins over a given range.
  if (start && end) return { ...wholeDays({ start, end }), eid, prName: prname, pnumber, snumber, eq: 1 }
}

/** "扎数", as the company calls its bundles. */
export const packCaption = () => joined($user.manufactureCodePack, t('system.pack'))

/**
 * Each key is the name of a search condition, so it must match what the search accepts, while the
 * label is free to change.
 */
export const searchFields = () => [
  { label: t('product.name'), key: 'pname' },
  { label: t('product.number'), key: 'pnumber' },
  { label: t('piece.qrNumber'), key: 'number' },
  { label: t('process.name'), key: 'prName' },
  { label: t('piece.snumber'), key: 'snumber' },
  { label: t('search.enumber'), key: 'enumber' },
  { label: t('search.ename'), key: 'ename' },
  { label: t('system.color'), key: 'color' },
  { label: t('system.size'), key: 'size' },
  { label: packCaption(), key: 'pack' },
]

/**
 * The empty value stands for the default order.
 */
export const sortChoices = () => [
  { label: t('system.default'), value: '' },
  { label: t('system.date'), value: 'date' },
  { label: t('process.name'), value: 'processName' },
  { label: t('product.name'), value: 'pname' },
]

/** `isNamed`: the page was opened for certain records, so the usual period does not apply. */
export const filters = (isNamed: boolean): FilterEntry[] => [
  { label: 'showTime', value: isNamed ? '' : usualPeriod() },
  { label: 'showEmps', key: 'eid' }, 'showCalculated', 'showProcess', 'showPC', 'showTag', 'showRoles',
  ...$user.isAdministrator() ? [{ label: 'showBoolean', key: 'displayAll', name: phrase('system.show', 'system.hide') } as const] : [],
]
