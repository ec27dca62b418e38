import type { SendDetail } from '@/api/records/order'
import { $common } from '@/common'
import { sum } from '@/plain/money'
import { splitUnits, type Quantity } from '@/plain/quantity'

/** What shipped lines come to, read from the lines that stand above it: what went and what came back are counted apart. */
export function sentSums(lines: readonly SendDetail[]) {
  const text = (quantities: readonly Quantity[]) => {
    const total = (name: keyof Quantity) => sum(quantities.map((quantity) => quantity[name]))
    return $common.changeNumberDesc(total('packs'), total('loose'), total('total'))
  }
  return {
    sent: text(lines.map(({ amount, parts, unit }) => ({ packs: amount, loose: parts, total: unit }))),
    returned: text(lines.map(({ cancelUnit, punit }) => splitUnits(cancelUnit || 0, punit))),
    money: sum(lines.map(({ sumPrice }) => sumPrice)),
  }
}
