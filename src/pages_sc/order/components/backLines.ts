import type { BackLine } from '@/api/records/order'
import { $user } from '@/common'
import { round } from '@/plain/money'
import { countOf, recount, totalUnits, type Count, type CountField } from '@/plain/quantity'

/** A shipped line with what comes back of it. */
export interface BackEntry extends Count {
  /** The shipped line: see `useEdits`. */
  key: number
  line: BackLine
  /** The units that may come back. */
  most: number
}

/** `isOwn`: the line belongs to the return that is being edited, so its own units may come back, too. */
export const backEntry = (line: BackLine, isOwn = false): BackEntry => ({
  key: line.sdiid, line,
  most: Math.max(0, line.sendUnit - line.sendAllCancel + (isOwn ? line.unit ?? 0 : 0)),
  ...countOf(line.unit ?? 0, Number($user.buyType), line.punit),
})

export const unitsOf = ({ count, num, line }: BackEntry) => totalUnits(count, num, line.punit)
export const moneyOf = (entry: BackEntry) => round(unitsOf(entry) * entry.line.price)

export function setCount(entry: BackEntry, field: CountField, value: number) {
  Object.assign(entry, recount(entry, field, value, Number($user.buyType), { perPack: entry.line.punit, most: entry.most }))
}

/** Keeps the typed numbers when lines are read again, except where units have come back meanwhile: these may be the typed ones. */
export const renewed = (lines: readonly BackLine[], typed: readonly BackEntry[]) => lines.map((line) => {
  const entry = backEntry(line)
  const before = typed.find((one) => one.line.sdiid === line.sdiid && one.line.sendAllCancel === line.sendAllCancel)
  return before ? { ...entry, ...countOf(Math.min(unitsOf(before), entry.most), Number($user.buyType), line.punit) } : entry
})
