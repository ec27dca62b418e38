import type { PlateBundle } from '@/api/process'
import type { UncodedPlanItem } from '@/api/records/process'
import { packSize } from '@/plain/quantity'

/** A line of a plan that is split into codes. */
export interface SplitLine extends UncodedPlanItem {
  /** The units that get codes. */
  realUnit: number
  /** The number of full codes, and the units of one further code. */
  count: number
  remainder: number
}

const whole = (typed: number) => Math.max(0, Math.trunc(typed) || 0)

/** Returns the units that get codes. Scrapped ones need none, unless no units would be left. */
export function unitsToCode({ notGeneratedUnit, cancelUnit }: UncodedPlanItem, withoutScrap: boolean): number {
  const left = notGeneratedUnit - (withoutScrap ? cancelUnit : 0)
  return left > 0 ? left : notGeneratedUnit
}

/** Applies the typed values to a line and adjusts the others, so that no more units get codes than there are. */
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
  /** Whether all units get codes. A rest of at most `joined` units is added to the last code, a larger one gets its own. */
  isAll: boolean
  joined: number
  /** Without `isAll`: whether the line's remainder gets a code. */
  withRemainder: boolean
}

/** Returns the codes by their units, with the number of copies. The last full one is separate, since it may take the rest. */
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

/** Returns a whole plate for each product. Each line is a bundle, in the row of its colour and the column of its size. */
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
