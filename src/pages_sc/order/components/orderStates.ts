import type { TagType } from 'vant'
import type { OrderRow, OrderState } from '@/api/records/order'
import type { CompanyAccount } from '@/api/records/system'
import { $common, $user, t } from '@/common'
import type { Choice } from '@/composables/useChoices'
import { round, sum } from '@/plain/money'

/** The colours in which an order's state shows; its text is `orderInfo.state` and the state. */
export const stateTags: Record<OrderState, TagType> = {
  [-1]: 'danger', 0: 'warning', 1: 'success', 3: 'primary', 4: 'primary', 5: 'danger',
}

export const deliveryMethods = ['orderInfo.method1', 'orderInfo.method2', 'orderInfo.method3'] as const

export const isPaid = (order: Pick<OrderRow, 'sum' | 'paySum' | 'freeSum'>) => sum([order.paySum, order.freeSum]) >= round(order.sum)

/** Returns what a list shows of an order, line by line. */
export function orderLines(order: OrderRow): [caption: string, value: string][] {
  const { customer, cdate, empName, sumMpCompleteUnit, sendUnit, address, remark } = order
  const lines: [string, string | undefined][] = [
    [t('system.customer'), customer?.name],
    [t('system.date'), `${cdate} ${empName}`],
    [t('system.planCompleteUnit'), sumMpCompleteUnit ? sumMpCompleteUnit + $user.unit : ''],
    [t('system.count'), quantityOf(order)],
    [t('store.sended'), sendUnit > 0 ? sendUnit + $user.unit : ''],
    [t('order.equipAddress'), $user.useinstall === 1 ? address : ''],
    [t('system.remark'), remark],
  ]
  return lines.filter((line): line is [string, string] => !!line[1])
}

const quantityOf = ({ totalAmount, totalParts, totalUnit }: OrderRow) => countedText(totalAmount, totalParts, totalUnit)

/** Describes a quantity and its total. If both read the same, only the total shows. */
export function countedText(packs: number, loose: number, units: number): string {
  const counted = $common.changeNumberDNT(packs, loose, units)
  const total = units + $user.unit
  return counted === total ? total : `${counted},${t('system.sumTo')}${total}`
}

/** Returns the company's accounts to choose from. A record's own account stays a choice even if it is no longer in the list. */
export function accountChoices(accounts: readonly CompanyAccount[], own?: { id: number; name: string }): Choice<number>[] {
  const listed = accounts.map(({ id, name, account }): Choice<number> => [id, `${name} ${account}`])
  return own && !accounts.some(({ id }) => id === own.id) ? [...listed, [own.id, own.name]] : listed
}
