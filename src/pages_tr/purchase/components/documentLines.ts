import type { LineForm, PayForm } from '@/api/material'
import type { MaterialOrderLine, MaterialOrderPay, MaterialSpecRow, PurchaseSpecRow } from '@/api/records/material'
import { round, sum } from '@/plain/money'

/** A line of a material document while it is edited. Only purchase orders have last prices and arrived quantities. */
export interface Line extends LineForm, Partial<Pick<MaterialOrderLine, 'img' | 'lastPrice' | 'complete' | 'present' | 'presentMoney'>> {
  /** The material's name with its spec. */
  name: string
  number: string
  packing: string
  inter: 0 | 1
}

export type StoredLine = Omit<MaterialOrderLine, 'money'>

export const newLine = (): Line => ({ mid: 0, msid: 0, name: '', number: '', packing: '', inter: 0, amount: 0, price: 0, remark: '' })

/** "头层牛皮_黑色_1.2mm" */
const named = (...parts: string[]) => parts.filter(Boolean).join('_')

export const loadedLine = ({ mnumber, mname, mspec1, mspec2, ...line }: StoredLine): Line =>
  ({ ...line, name: named(mname, mspec1, mspec2), number: mnumber })

/** Changes the material of a line. The typed quantity stays, without decimals if the material is counted in whole units. */
export function takeMaterial(line: Line, material: MaterialSpecRow | PurchaseSpecRow) {
  const { id: mid, sid: msid, name, number, spec1, spec2, price, packing, inter } = material
  Object.assign(line, {
    mid, msid, name: named(name, spec1, spec2), number, price, packing, inter, amount: inter ? Math.trunc(line.amount) : line.amount,
    ...('lastPrice' in material && { lastPrice: material.lastPrice, img: material.img }),
  })
}

export const moneyOf = ({ amount, price }: Line) => round(amount * (price ?? 0), 4)
export const totalOf = (lines: readonly Line[]) => sum(lines.map(moneyOf), 4)

/** What an account pays for a document. The account is also its `key`: see `useEdits`. */
export type Payment = PayForm & { key?: number }
export const loadedPayments = (pays: readonly MaterialOrderPay[]): Payment[] => pays.filter(({ type }) => type === 1).map((pay) => ({ ...pay, key: pay.accountId }))
export const sentPayments = (payments: readonly Payment[]): PayForm[] => payments.filter(({ money }) => money > 0).map(({ key: _key, ...pay }) => pay)

export const lineForm = ({ id, mid, msid, price, amount, remark }: Line): LineForm => ({ id, mid, msid, price, amount, remark })
