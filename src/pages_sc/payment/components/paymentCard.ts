import type { CustomerPayment, Payment } from '@/api/records/payment'
import { t } from '@/common'
import { moneyText } from '@/plain/money'

export const accountText = ({ accountname, account }: Pick<Payment, 'accountname' | 'account'>) => (accountname && account ? `${accountname}(${account})` : accountname)

/** Returns the amounts of a receipt, which may contain a payment, a waiver, or both. */
export const figuresOf = (row: CustomerPayment) => [
  [t('payment.free'), row.free], [t('payment.pay'), row.pay], [t('payment.back'), row.backed], [t('payment.ob'), row.otherBack],
] as const
/** Returns the amounts as a text, such as "免除￥20.00". */
export const amountText = (row: CustomerPayment) =>
  figuresOf(row).flatMap(([caption, amount]) => (Number(amount) ? `${caption}￥${moneyText(amount)}` : [])).join(' ')

/** Returns the caption of the button that locks or unlocks a record. */
export const lockText = (plock: number) => t(plock === 1 ? 'system.unlock' : 'system.lock')
export const flippedLock = (plock: number) => (plock === 1 ? 0 : 1)
