import { computed } from 'vue'
import type { CustomerOrderProduct, CustomerSendProduct, StockSums } from '@/api/records/order'
import { t } from '@/common'
import type { PagedList } from '@/composables/usePagedList'
import { packsAndTotal } from '@/flows/orders/packsAndTotal'

// What customers ordered, or got, of a spec, beside that spec's stock

export const searchFields = () => [
  { label: t('product.name'), key: 'pname' },
  { label: t('product.number'), key: 'pnumber' },
  { label: t('search.cnumber'), key: 'cnumber' },
  { label: t('customer.name'), key: 'cname' },
]
export const sortChoices = () => [
  { label: t('system.default'), value: '' },
  { label: t('search.cnumber'), value: 'cnumber' },
  { label: t('product.number'), value: 'pnumber' },
]

export const stockFigures = ({ stkAmount, stkUnit, stkInAmount, stkInUnit, stkOutAmount, stkOutUnit }: CustomerOrderProduct | CustomerSendProduct) => [
  [t('order.stkAmount'), packsAndTotal(stkAmount, stkUnit)],
  [t('order.stkInAmount'), packsAndTotal(stkInAmount, stkInUnit)],
  [t('order.stkOutAmount'), packsAndTotal(stkOutAmount, stkOutUnit)],
] as const

/** The balance counts all time, not only the period. */
export const stockTotals = (sums: StockSums) => [
  [t('order.sumStk'), packsAndTotal(sums.sumStkAllInAmount - sums.sumStkAllOutAmount, sums.sumStkAllInUnit - sums.sumStkAllOutUnit)],
  [t('store.enter'), packsAndTotal(sums.sumStkInAmount, sums.sumStkInUnit)],
  [t('store.exit'), packsAndTotal(sums.sumStkOutAmount, sums.sumStkOutUnit)],
] as const

/** Returns the sums below a list. If a further page comes without them, the last ones stay. */
export const sumsBelow = <Sums>({ sums, isEmpty }: Pick<PagedList<unknown, { sumData?: Sums }>, 'sums' | 'isEmpty'>) =>
  computed<Sums | undefined>((before) => sums.value?.sumData ?? (isEmpty.value ? undefined : before))
