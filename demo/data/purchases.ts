import type { MaterialOrderState } from '../../src/api/records/material'
import { materials, suppliers } from './materials'
import { numbered, seeded, timeAgo } from './seed'
import { employee } from './staff'

export interface KnownPurchase {
  id: number
  number: string
  date: string
  state: MaterialOrderState
  supply: number
  eid: number
  remark: string
  /** `complete` is what was received, `sent` what the supplier's delivery notes hold. */
  lines: { id: number; mid: number; msid: number; amount: number; price: number; complete: number; sent: number }[]
}

const random = seeded(109)
let lineId = 0
/** The supplier of the demo accounts has the newest one, with everything still to be delivered. */
export const purchases: KnownPurchase[] = Array.from({ length: 32 }, (_, index) => {
  const id = 32 - index
  const state: MaterialOrderState = index < 2 ? 2 : random.pick([1, 2, 3, 4, 4, 4])
  const supplier = index % 4 ? random.pick(suppliers.filter(({ id: sid }) => materials.some(({ supply }) => supply === sid))) : suppliers[0]!
  const lines = materials.filter(({ supply }) => supply === supplier.id).slice(0, random.whole(1, 3)).map(({ id: mid, specs }) => {
    const amount = random.whole(4, 40) * 25
    const complete = { 4: amount, 3: Math.floor(amount / 2) }[state as number] ?? 0
    return { id: ++lineId, mid, msid: specs[0]!.id, amount, price: specs[0]!.price, complete, sent: complete }
  })
  return {
    id, number: numbered('CG', id, 5), date: timeAgo(index * 3, 14, id), state, supply: supplier.id, eid: employee('贾志刚').id, remark: '', lines,
  }
})
