import { $user } from '@/common'

/** Decimals of a quantity on a code: goods are counted, unless the company weighs them. */
export const goodsDigits = () => ($user.UseStockWeight === 1 ? 1 : undefined)
