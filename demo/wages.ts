import type { OutputRow } from '../src/api/records/chart'
import { books } from './books'
import { now } from './clock'
import type { Work } from './data/pieces'
import { sumOf, sums } from './lists'
import { refuse } from './server'
import type { Table } from './table'

const piecesBy = books.bookings.index(({ eid }) => eid)
const productionsBy = books.productions.index(({ eid }) => eid)
const billsBy = books.workBillRecords.index(({ eid }) => eid)
/** Work bills, and the employee's share of what a crew has made at a machine. */
const sharesOf = (eid: number) => [
  ...billsBy(eid).map(({ bill, date }) => {
    const { unit, price: price1 } = books.workBills.find(bill)!
    return { date, unit, price1 }
  }),
  ...books.machineWork.rows.filter(({ eids }) => eids.includes(eid)).map(({ date, unit, price1, eids }) => ({ date, unit, price1: price1 / eids.length })),
]
const within = (start: string, end: string) => ({ date }: { date: string }) => date >= start && date.slice(0, end.length) <= end

/** The piece-work wage is the sum of what somebody booked. */
export const wageOf = (eid: number, start: string, end: string) =>
  sumOf([...piecesBy(eid), ...productionsBy(eid), ...sharesOf(eid)].filter(within(start, end)), ({ unit, price1 }) => unit * price1)

/** Output and wages of some work: in all, settled and open. */
export function outputOf(work: readonly Work[]): OutputRow {
  const settled = work.filter(({ calculated }) => calculated)
  const open = work.filter(({ calculated }) => !calculated)
  const of = (rows: readonly Work[]) => sums(rows, { unit: 'unit', money: ({ unit, price1 }) => unit * price1, money2: ({ unit, price2 }) => unit * price2 })
  const [all, cal, not] = [of(work), of(settled), of(open)]
  return {
    ...all, calUnit: cal.unit, calMoney: cal.money, calMoney2: cal.money2, notCalUnit: not.unit, notCalMoney: not.money, notCalMoney2: not.money2,
  }
}

/** Hidden work is shown only to whoever asks for all. */
export const shown = <Row extends Work>(work: readonly Row[], { displayAll }: { displayAll?: string }) =>
  work.filter(({ display }) => display || displayAll === '1')

// Postings

/** Settles booked work, or opens it again. */
export const settle = <Row extends Work>(table: Table<Row>, work: readonly Row[], calculated: 0 | 1 = 1) =>
  work.forEach(({ id }) => table.edit(id, { calculated } as Partial<Row>))

export function checkAdvance(eid: number, money: number) {
  if (!books.employees.find(eid)) refuse('请选择员工')
  if (!(money > 0)) refuse('请填写金额')
}
/** Pays wages ahead, with the figures of the period as they stand now. */
export function advance(eid: number, money: number, { start, end, remark = '' }: { start: string; end: string; remark?: string }) {
  checkAdvance(eid, money)
  return books.advances.add({
    eid, money, date: now().slice(0, 10), remark, start, end, scanMoney1: wageOf(eid, start, end), sumEmpMoney: advancedTo(eid, start, end),
  })
}
export const advancedTo = (eid: number, start: string, end: string) =>
  sumOf(books.advances.rows.filter((one) => one.eid === eid && one.start >= start && one.end <= end), ({ money }) => money)
