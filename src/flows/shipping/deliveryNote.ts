import type { SendGrouping } from '@/api/order'

/** How a customer wants the lines of his delivery notes summed. */
export const groupingOf = (showSend?: number | string | null): SendGrouping['groupByProd'] => (({ 1: 4, 2: 2 } as const)[Number(showSend)] ?? 1)
