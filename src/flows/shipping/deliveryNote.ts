import type { SendGrouping } from '@/api/order'

/** Returns how the lines of a customer's delivery notes are summed. */
export const groupingOf = (showSend?: number | string | null): SendGrouping['groupByProd'] => (({ 1: 4, 2: 2 } as const)[Number(showSend)] ?? 1)
