import type { SupplierOrderLine } from '@/api/records/material'

/** One material in the form of a supplier's order. */
export interface SupplierLineDraft extends Pick<SupplierOrderLine, 'mid' | 'msid' | 'price' | 'amount' | 'remark'> {
  /** 1 = counted in whole units. */
  inter?: 0 | 1
  id?: number
  name: string
  number: string
  weight: number | '' | null
  /** In metres. */
  len: number | '' | null
}

type Named = Pick<SupplierLineDraft, 'mid' | 'msid' | 'price' | 'inter'> & Pick<SupplierOrderLine, 'mname' | 'mnumber'> & { spec1: string; spec2: string }

/** Returns a stored line of the order, or a new one for what a plan needs. */
export function draftLine({ mid, msid, price, inter, mname, mnumber, spec1, spec2 }: Named, stored?: SupplierOrderLine): SupplierLineDraft {
  const { id, amount = 0, weight = '', len = '', remark = '' } = stored ?? {}
  return { id, mid, msid, price, inter, name: [mname, spec1, spec2].filter(Boolean).join('_'), number: mnumber, amount, weight, len, remark }
}
