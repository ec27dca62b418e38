import type { BookedPieces } from '@/api/process'
import type { BookedPiece, ProcessScanRecord, ProxyBooking } from '@/api/records/process'
import type { Goods } from '@/api/records/product'
import type { PieceCheckResult } from './PieceCheckPanel.vue'
import { specName } from '@/plain/records'

/** A booked piece code, with the values for its bag label. */
export interface PieceRow extends Goods, Partial<Omit<BookedPiece, keyof Goods | 'siid' | 'siNumber' | 'unit'>> {
  /** Identifies the row, and grows with each new one. Rows of one booking share their ids. */
  key: number
  /** The ids of the booking's records, joined by ",". */
  id: string
  /** The id of the piece code, and its serial number. */
  srId: number
  number: string
  processName: string
  spec: string
  unit: number
  /** 0 not printed, 1 label sent, 2 sending failed. */
  autoPrintState: 0 | 1 | 2
}

/** The part of a booking that scanning pages show. */
export type BookedRow = Pick<PieceRow, 'key' | 'id' | 'srId' | 'number' | 'code' | 'processName' | 'pname' | 'pnumber' | 'spec'>

let lastKey = 0

/** Makes rows from a booking. The server may leave out the lists in the answer to a successful booking. */
export function bookedRows(booked: Partial<BookedPieces> | null, processName: string): PieceRow[] {
  const id = (booked?.all ?? []).flatMap((made) => made.data.slice(0, 1)).map((record) => record.id).join()
  return (booked?.data ?? []).map(({ siid, siNumber, ...label }) => ({
    ...label, key: ++lastKey, id, srId: siid, number: siNumber, processName,
    spec: specName(label), autoPrintState: 0,
  }))
}

/** Makes a row from the record of a booking whose answer was lost. */
export const arrivedRow = (record: ProcessScanRecord, code: string): PieceRow => {
  const { id, siid, number, processName, unit, pname, pnumber, color, size, qcode, cname, ename, date } = record
  return {
    key: ++lastKey, id: String(id), srId: siid, number, processName, unit, pname, pnumber, color, size, qcode, cname, ename,
    code, srdate: date.slice(0, 10), spec: specName(record), autoPrintState: 0,
  }
}

/**
 * Makes rows from work that was booked for another employee. Bundles of a whole plate come with their own codes; for others the
 * scanned code is shown.
 */
export const proxyRows = (booked: { data?: ProxyBooking[] } | null, { processName, siId, number, name, spec }: PieceCheckResult, code: string): BookedRow[] =>
  (booked?.data ?? []).map((entry) => ({
    key: ++lastKey, id: String(entry.id), code, processName,
    ...entry.mixNumber
      ? { srId: entry.siid, number: entry.siNumber, pname: entry.pname, pnumber: entry.pnumber, spec: specName(entry) }
      : { srId: siId, number: '', pname: name, pnumber: number, spec },
  }))

/** Returns the rows that are left after a booking is deleted. The server also deletes the later bookings on the same code. */
export const withoutBooking = <Row extends BookedRow>(rows: Row[], gone: Row) =>
  rows.filter((row) => row.id !== gone.id && !(row.srId === gone.srId && row.key > gone.key))
