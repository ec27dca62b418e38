/*
 * Builds the wheel for one moment by completing the preset to the form "2026-03-05 09:04:07" and
 * then cutting it to the precision of `fields`. Columns, positions and result come from the same
 * six parts, and `move` returns a new wheel built from the chosen ones.
 */
import { timeText } from '@/plain/dates'
import {
  chosenParts, dayColumns, existingDay, offeredDay, positionsOf, series, type DateWheel, type WheelColumn, type WheelSettings,
} from './wheel'

/** How many characters of "2026-03-05 09:04:07" each precision keeps. */
const lengths = { year: 4, month: 7, day: 10, minute: 16, second: 19 }
const columnCounts = { year: 1, month: 2, day: 3, minute: 5, second: 6 }

/** Makes the wheel for a date or time. Without a readable preset it stands at the present time. */
export function momentWheel(settings: WheelSettings, preset: string): DateWheel {
  const [year, ...others] = preset.match(/\d+/g) ?? []
  if (year?.length !== 4) return standing(settings, timeText(new Date()))
  // Missing parts start at their lowest value and short ones are padded: "2026-3" becomes
  // "2026-03-01 00:00:00".
  const [month = '01', day = '01', ...clock] = others.map((part) => part.padStart(2, '0'))
  const [hour = '00', minute = '00', second = '00'] = clock
  return standing(settings, `${year}-${month}-${day} ${hour}:${minute}:${second}`)
}

function standing(settings: WheelSettings, moment: string): DateWheel {
  const { fields, startYear, endYear } = settings
  const first = `${startYear}-01-01`
  // A year outside the columns becomes the first one offered: with `startYear` 2012, "1999-05-06"
  // turns into "2012-05-06".
  const day = offeredDay(first, endYear, moment.slice(0, 10))
  const clock = moment.slice(11).split(':')
  const parts = [...day.split('-'), ...clock]
  const columns: WheelColumn[] = [
    ...dayColumns(first, endYear, parts[0]!, parts[1]!),
    { unit: 'hour' as const, entries: series(0, 23) },
    { unit: 'minute' as const, entries: series(0, 59) },
    { unit: 'second' as const, entries: series(0, 59) },
  ].slice(0, columnCounts[fields])
  const text = `${day} ${clock.join(':')}`.slice(0, lengths[fields])
  return {
    columns,
    positions: positionsOf(columns, parts),
    result: { result: text, value: text, obj: Object.fromEntries(columns.map(({ unit }, column) => [unit, parts[column]])) },
    move(positions) {
      const chosen = chosenParts(columns, positions)
      // Parts without a column are carried over from the current moment, so a wheel to the minute
      // keeps its seconds.
      const [year, month, date, ...time] = [...chosen, ...parts.slice(chosen.length)] as [string, string, string]
      return standing(settings, `${existingDay(year, month, date)} ${time.join(':')}`)
    },
  }
}
