/*
 * Translates between the grouping chosen on the page, the search fields that ask for it, and the
 * rows that come back. A group's number is its position in `groups`, and both the label of a row
 * and the query for its records are found through it. Totals are brought into the shape of a row,
 * so that they can be shown like one. A group without units counts as not settled.
 */
import type { OutputSearch } from '@/api/chart'
import type { OutputRow, OutputSummary } from '@/api/records/chart'

/** The ways to group output and wages: a group's name, and the field that identifies its records. */
const groups = [
  { field: 'date', name: ({ date = '' }: OutputRow) => date },
  { field: 'prname', name: ({ prname = '' }: OutputRow) => prname },
  { field: 'pnumber', name: ({ pnumber = '', pname = '' }: OutputRow, isProduction: boolean) => (isProduction ? `[${pnumber}]${pname}` : pnumber) },
  { field: 'snumber', name: ({ snumber = '' }: OutputRow) => snumber },
  { field: 'eid', name: ({ ename = '' }: OutputRow) => ename },
] as const
/**
 * The position of the `eid` entry in `groups`. The two must move together.
 */
const byEmployee = 4

/**
 * The numbers are positions in `groups`, so the order there must not change alone. Grouping by
 * employee is offered to administrators only.
 */
export const groupings = (isProduction: boolean, isAdministrator: boolean) => [
  [0, 'filter.asDate'], [1, 'filter.asPrname'], [2, 'filter.asPnumber'], [3, isProduction ? 'filter.asBnumber' : 'filter.asSnumber'],
  ...isAdministrator ? [[byEmployee, 'filter.asEname'] as const] : [],
] as const

/**
 * The employee flag wins over `groupBy`. A missing or negative `groupBy` falls back to 0, the
 * grouping by date.
 */
export const groupOf = ({ groupBy, groupByEmp }: OutputSearch) => (groupByEmp ? byEmployee : Math.max(0, groupBy ?? 0))
/**
 * The reverse of `groupOf`: 4 becomes -1 with the flag set, and reads back as 4. Both fields are
 * always given, so that spreading them over an earlier search leaves nothing of its grouping.
 */
export const groupedBy = (group: number): Partial<OutputSearch> =>
  (group === byEmployee ? { groupBy: -1, groupByEmp: 1 } : { groupBy: group as 0 | 1 | 2 | 3, groupByEmp: 0 })

export const labelOf = (row: OutputRow, asked: OutputSearch, isProduction: boolean) => groups[groupOf(asked)]!.name(row, isProduction)
/** "车工 ...": the first of several roles. */
export const roleOf = ({ roleName: [first = '', ...others] = [] }: OutputRow) => (others.length ? `${first} ...` : first)

/** Returns the query that opens the records behind a row. */
export function recordsOf(row: OutputRow, asked: OutputSearch) {
  const { field } = groups[groupOf(asked)]!
  const { start, end, eid } = asked
  if (field === 'date') return { start: row.date, end: row.date, eid: eid || undefined }
  // The group's field comes last, so for employees it overrides the `eid` that was asked for. A
  // blank value becomes "#empty#", since an empty condition would be dropped on the way and open
  // the records of all groups.
  return { start, end, eid: eid || undefined, [field]: row[field] || '#empty#' }
}

/**
 * Stands in when the summary has no sums, so that the totals show zeros.
 */
const nothing = {
  sumUnit: 0, sumCalUnit: 0, sumNotCalUnit: 0, sumMoney: 0, sumCalMoney: 0, sumNotCalMoney: 0, sumMoney2: 0, sumCalMoney2: 0, sumNotCalMoney2: 0,
}
export function totalsOf({ sumData }: OutputSummary): OutputRow {
  const sums = sumData ?? nothing
  return {
    unit: sums.sumUnit, calUnit: sums.sumCalUnit, notCalUnit: sums.sumNotCalUnit,
    money: sums.sumMoney, calMoney: sums.sumCalMoney, notCalMoney: sums.sumNotCalMoney,
    money2: sums.sumMoney2, calMoney2: sums.sumCalMoney2, notCalMoney2: sums.sumNotCalMoney2,
  }
}

/** The filters for groups. A group is settled when all of its work is. */
export const states = {
  'system.all': () => true,
  'system.cal': ({ unit, notCalUnit }: OutputRow) => unit > 0 && notCalUnit === 0,
  'system.notCal': ({ unit, notCalUnit }: OutputRow) => unit === 0 || notCalUnit > 0,
} as const
