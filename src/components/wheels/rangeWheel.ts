import type { DatePickResult } from '@/plain/periods'
import { chosenParts, dayColumns, existingDay, offeredDay, positionsOf, today, type DateWheel, type WheelSettings } from './wheel'

/**
 * Makes the wheel for a first and a last day, or a first and a last month. The last is never before the first. Without a preset
 * both are today.
 */
export function rangeWheel(settings: WheelSettings, preset: string | readonly string[]): DateWheel {
  const [start, end] = readPreset(settings, preset)
  const from = offeredDay(`${settings.startYear}-01-01`, settings.endYear, start)
  return standing(settings, from, offeredDay(from, settings.endYear, end))
}

export function rangeResult(start: string, end: string): DatePickResult {
  const [fyear, fmonth, fday] = start.split('-')
  const [tyear, tmonth, tday] = end.split('-')
  return { result: `${start}~${end}`, value: [start, end], obj: { fyear, fmonth, fday, tyear, tmonth, tday } }
}

function readPreset({ fields }: WheelSettings, preset: string | readonly string[]): [string, string] {
  const whole = (day: string) => fields === 'month' ? `${day.slice(0, 7)}-01` : day
  const now = whole(today())
  if (typeof preset === 'string' || preset.length !== 2) return [now, now]
  const [start, end] = preset.map(whole) as [string, string]
  if ([start, end].every((day) => /^\d{4}-\d\d-\d\d$/.test(day))) return [start, end]
  console.warn('请传入与mode匹配的value值，例[2019-02-01,2019-02-01]')
  return [now, now]
}

function standing(settings: WheelSettings, from: string, to: string): DateWheel {
  const { fields, startYear, endYear } = settings
  const starts = from.split('-') as [string, string, string]
  const ends = to.split('-') as [string, string, string]
  const shown = fields === 'month' ? 2 : 3
  const fromColumns = dayColumns(`${startYear}-01-01`, endYear, starts[0], starts[1]).slice(0, shown)
  const toColumns = dayColumns(from, endYear, ends[0], ends[1]).slice(0, shown)
  return {
    columns: [...fromColumns, { entries: ['-'] }, ...toColumns],
    positions: [...positionsOf(fromColumns, starts), 0, ...positionsOf(toColumns, ends)],
    result: rangeResult(from, to),
    move(positions) {
      const [fyear, fmonth, fday = '01'] = chosenParts(fromColumns, positions) as [string, string, string?]
      const [tyear, tmonth, tday = '01'] = chosenParts(toColumns, positions.slice(shown + 1)) as [string, string, string?]
      const start = existingDay(fyear, fmonth, fday)
      // If the user changes the year or month of the end, the parts after it start again at their earliest values.
      const end = tyear !== ends[0] ? `${tyear}-01-01` : tmonth !== ends[1] ? `${tyear}-${tmonth}-01` : `${tyear}-${tmonth}-${tday}`
      return standing(settings, start, start > to || start > end ? start : end)
    },
  }
}
