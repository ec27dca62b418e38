import type { SourceName } from '@/components/form/sources'
import type { TextKey } from '@/locale'

/** The kinds of filters that a tab of charts can have, and their labels. */
export const filterKinds = {
  province: 'system.province',
  city: 'system.city',
  customers: 'system.customer',
  products: 'system.goods',
  processes: 'system.process',
  employees: 'system.user',
  pieceWorkers: 'system.user',
  accounts: 'system.account',
  materialsOfAllSpecs: 'system.materials',
  suppliers: 'system.supply',
} as const satisfies Partial<Record<SourceName | 'province' | 'city' | 'customers', TextKey>>
export type FilterKind = keyof typeof filterKinds
