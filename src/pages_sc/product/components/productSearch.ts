/*
 * Offers the sort orders and filters for lists of products. Sort labels are translated on each
 * call, whereas the filters are one array shared by its users.
 */
import { t } from '@/common'
import type { FilterEntry } from '@/components/search/pageSearch'

/** How lists of products can be sorted and filtered. */
export const productSorts = () => [
  { label: t('system.default'), value: '' },
  { label: t('product.number'), value: 'number' },
  { label: t('product.name'), value: 'name' },
  { label: t('system.price'), value: 'price' },
  { label: t('system.date'), value: 'date' },
]
export const productFilters: FilterEntry[] = ['showCreateTime', 'showPC', 'showNormal', 'showTag', 'showColor', 'showSize']
