import type { PlateBundle } from '@/api/process'
import type { UncodedPlanItem } from '@/api/records/process'
import { packSize } from '@/plain/quantity'

/** A line of a plan on its way into codes. */
export interface SplitLine extends UncodedPlanItem {
  /** Units to code. */
  realUnit: number
  /** Full codes, and the units of one more code behind them. */
  count: number
  remainder: number
}

const whole = (typed: number) => Math.max(0, Math.trunc(typed) || 0)

/** Scrapped units need no codes, unless nothing would be left. */
export function unitsToCode({ notGeneratedUnit, cancelUnit }: UncodedPlanItem, withoutScrap: boolean): number {
  const left = notGeneratedUnit - (withoutScrap ? cancelUnit : 0)
  return left > 0 ? left : notGeneratedUnit
}

/** The same line with what was typed, and with counts that hold together: no more is coded than there is. */
export function adjusted<Line extends SplitLine>(line: Line, isAll: boolean, typed: Partial<Pick<SplitLine, 'punit' | 'count' | 'remainder' | 'realUnit'>> = {}): Line {
  const next = { ...line, ...typed }
  const punit = packSize(whole(next.punit))
  const { realUnit } = next
  const count = whole(next.count)
  const rest = realUnit - punit * count
  if (typed.remainder !== undefined) return { ...next, remainder: Math.min(whole(typed.remainder), rest) }
  return isAll || rest < 0
    ? { ...next, punit, count: Math.floor(realUnit / punit), remainder: realUnit % punit }
    : { ...next, punit, count, remainder: rest }
}

interface Split {
  /** All units get codes: a rest of at most `joined` units goes onto the last one, a larger one gets its own. */
  isAll: boolean
  joined: number
  /** Else the line's remainder gets one or stays without. */
  withRemainder: boolean
}

/** Codes of how many units each, and how many of them. The last full one stands alone, for it may take the rest. */
export function splitIntoCodes({ realUnit, punit, count, remainder }: Pick<SplitLine, 'realUnit' | 'punit' | 'count' | 'remainder'>, { isAll, joined, withRemainder }: Split) {
  const codes = count > 0 ? [{ unit: punit, copies: count - 1 }, { unit: punit, copies: 1 }] : [{ unit: 0, copies: 1 }]
  const rest = realUnit - punit * count
  if (isAll && rest > 0) {
    if (rest <= joined) codes.at(-1)!.unit += rest
    else codes.push({ unit: rest, copies: 1 })
  } else if (withRemainder) {
    codes.push({ unit: remainder, copies: 1 })
  }
  return codes.filter(({ unit, copies }) => unit > 0 && copies > 0)
}

/** A whole plate for each product: a bundle per line, at its colour's row and its size's column. */
export function platesOf(lines: readonly Pick<SplitLine, 'pid' | 'spid' | 'color' | 'size' | 'punit'>[], packWord: string) {
  const products = [...new Set(lines.map(({ pid }) => pid))]
  return products.map((pid) => {
    const own = lines.filter((line) => line.pid === pid)
    const colors = [...new Set(own.map(({ color }) => color))]
    const sizes = [...new Set(own.map(({ size }) => size))]
    return {
      pid,
      data: own.map(({ spid, punit, color, size }, index): PlateBundle => ({
        sid: Number(spid) || 0, punit, copies: 1, pack: `${index + 1}${packWord}`, row: colors.indexOf(color), col: sizes.indexOf(size),
      })),
    }
  })
}
