/*
 * Turns shipped lines into three sums: quantities sent, quantities returned, and money.
 */
import type { SendDetail } from '@/api/records/order'
import { $common } from '@/common'
import { sum } from '@/plain/money'
import { splitUnits, type Quantity } from '@/plain/quantity'

/** Adds up shipped lines. Shipped and returned goods are counted separately. */
export function sentSums(lines: readonly SendDetail[]) {
  const text = (quantities: readonly Quantity[]) => {
    // Each part is summed on its own: two lines of 1 pack and 8 loose are passed on as 2 packs and
    // 16 loose.
    const total = (name: keyof Quantity) => sum(quantities.map((quantity) => quantity[name]))
    return $common.changeNumberDesc(total('packs'), total('loose'), total('total'))
  }
  // A line gives its returns only as units, so these are split by its own pack size first; a
  // missing number counts as 0.
  return {
    sent: text(lines.map(({ amount, parts, unit }) => ({ packs: amount, loose: parts, total: unit }))),
    returned: text(lines.map(({ cancelUnit, punit }) => splitUnits(cancelUnit || 0, punit))),
    money: sum(lines.map(({ sumPrice }) => sumPrice)),
  }
}
