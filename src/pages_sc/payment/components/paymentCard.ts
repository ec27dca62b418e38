import type { CustomerPayment, Payment } from '@/api/records/payment'
import { t } from '@/common'
import { moneyText } from '@/plain/money'

export const accountText = ({ accountname, account }: Pick<Payment, 'accountname' | 'account'>) => (accountname && account ? `${accountname}(${account})` : accountname)

/** What a receipt is made of: it may bring money, waive some, or both. */
export const figuresOf = (row: CustomerPayment) => [
  [t('payment.free'), row.free], [t('payment.pay'), row.pay], [t('payment.back'), row.backed], [t('payment.ob'), row.otherBack],
] as const
/** "免除￥20.00", all of them when there are several. */
export const amountText = (row: CustomerPayment) =>
  figuresOf(row).flatMap(([caption, amount]) => (Number(amount) ? `${caption}￥${moneyText(amount)}` : [])).join(' ')

/** The button of a record that may be locked, and what it does. */
export const lockText = (plock: number) => t(plock === 1 ? 'system.unlock' : 'system.lock')
export const flippedLock = (plock: number) => (plock === 1 ? 0 : 1)
