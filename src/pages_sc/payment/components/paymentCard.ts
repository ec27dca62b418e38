import type { Payment } from '@/api/records/payment'
import { t } from '@/common'

export const accountText = ({ accountname, account }: Pick<Payment, 'accountname' | 'account'>) => (accountname && account ? `${accountname}(${account})` : accountname)

/** The button of a record that may be locked, and what it does. */
export const lockText = (plock: number) => t(plock === 1 ? 'system.unlock' : 'system.lock')
export const flippedLock = (plock: number) => (plock === 1 ? 0 : 1)
