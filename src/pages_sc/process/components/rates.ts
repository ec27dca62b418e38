import type { Process } from '@/api/records/process'
import { round } from '@/plain/money'

/** Splits a total rate into the two piece rates, by their ratio. */
export function ratesOf({ money, per1, per2 }: Pick<Process, 'money' | 'per1' | 'per2'>) {
  const parts = Number(per1) + Number(per2)
  const share = parts ? Number(money) / parts : 0
  return { price1: round(share * Number(per1), 4), price2: round(share * Number(per2), 4) }
}
