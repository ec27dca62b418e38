import type { PieceCode } from '../../src/api/records/process'
import { Table } from '../table'

/** A bundle on the shop floor; what its label and its row say of the goods is looked up. `planId` is 0 without a plan. */
export type Bundle = Pick<PieceCode, 'id' | 'number' | 'code' | 'pid' | 'spid' | 'unit' | 'snumber' | 'cuid' | 'date' | 'remark'>
  & { oid: number; planId: number }

/** What all booked work tells: the wage is units times price. */
export interface Work {
  id: number
  siid: number
  prid: number
  eid: number
  unit: number
  price1: number
  price2: number
  date: string
  /** 1 = settled, and 1 = shown. */
  calculated: 0 | 1
  display: 0 | 1
}

/** A step that somebody booked on a bundle. */
export interface Booking extends Work {
  checkUnit: number
  /** What the bundle held then: some of it may be split off later. */
  held: number
  cuid: number
  confirm: 0 | 1
  needPrint: 0 | 1
  tprint: 0 | 1
  mid: number
}

export const pieceCodes = new Table<Bundle>([], 100)
export const bookings = new Table<Booking>()

/** A bundle's label that was scrapped with its code, or printed once more because it was lost or torn. */
export interface LabelEvent { id: number; date: string; what: 'scrapped' | 'replaced' }
export const labelEvents = new Table<LabelEvent>()

/** The work of one step on a work bill, and who booked it. */
export interface WorkBill { id: number; code: string; pid: number; spid: number; prid: number; price: number; unit: number; wbnumber: string }
export const workBills = new Table<WorkBill>()
export const workBillRecords = new Table<{ id: number; bill: number; eid: number; date: string }>()
