import type { BackLine } from '@/api/records/order'
import { $user } from '@/common'
import { round } from '@/plain/money'
import { countOf, recount, totalUnits, type CountField } from '@/plain/quantity'

/** A shipped line with the units that come back of it. */
export interface BackEntry {
  /** The shipped line: see `useEdits`. */
  key: number
  line: BackLine
  /** The units that may come back. */
  most: number
  units: number
}

/** `isOwn`: the line belongs to the return that is being edited, so its own units may come back, too. */
export const backEntry = (line: BackLine, isOwn = false): BackEntry => ({
  key: line.sdiid, line,
  most: Math.max(0, line.sendUnit - line.sendAllCancel + (isOwn ? line.unit ?? 0 : 0)),
  units: line.unit ?? 0,
})

export const moneyOf = ({ units, line }: BackEntry) => round(units * line.price)
/** The units as packs and loose ones. */
export const shownCount = ({ units, line }: BackEntry) => countOf(units, $user.buyType, line.punit)

export function setCount(entry: BackEntry, field: CountField, value: number) {
  const perPack = entry.line.punit
  const { count, num } = recount(shownCount(entry), field, value, $user.buyType, { perPack, most: entry.most })
  entry.units = totalUnits(count, num, perPack)
}

/** Keeps the typed numbers when lines are read again, except where units have come back meanwhile: these may be the typed ones. */
export const renewed = (lines: readonly BackLine[], typed: readonly BackEntry[]) => lines.map((line) => {
  const entry = backEntry(line)
  const before = typed.find((one) => one.line.sdiid === line.sdiid && one.line.sendAllCancel === line.sendAllCancel)
  return before ? { ...entry, units: Math.min(before.units, entry.most) } : entry
})
