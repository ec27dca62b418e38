import type { OrderSums } from '@/api/records/order'
import { $common, $user, t } from '@/common'
import { moneyText } from '@/plain/money'

/** The lines of a card: what was ordered, what is shipped, what is not, and its price. */
export const orderedLine = (row: OrderSums) => [t('send.totalSend'), $common.changeNumberDesc(row.sumAmount, row.sumParts, row.sumUnit)] as const
export const sentLine = (row: OrderSums) => [t('store.sended'), $common.changeNumberDesc(row.sumSendedAmount, row.sumSendedParts, row.sumSendedUnit)] as const
export const unsentLine = (row: OrderSums) => [t('store.notSend'), $common.changeNumberDesc(row.sumNotSendAmount, row.sumNotSendParts, row.sumNotSendUnit)] as const
export const worthLine = (row: OrderSums) => $user.checkLimits('showSendPrice') && [t('system.allPrice'), `￥${moneyText(row.sumPrice)}`] as const
