import type { BookedPieces } from '@/api/process'
import type { BookedPiece } from '@/api/records/process'
import { specName } from '@/plain/records'

/** A booked piece code, with what its bag label shows. */
export interface PieceRow extends Omit<BookedPiece, 'siid' | 'siNumber'> {
  /** Tells rows apart and in which order they came: those of one booking share their ids. */
  key: number
  /** The records that the booking made, joined by ",". */
  id: string
  /** The piece code, and its serial number. */
  srId: number
  number: string
  processName: string
  spec: string
  /** 0 not printed, 1 label sent, 2 sending failed. */
  autoPrintState: 0 | 1 | 2
}

let lastKey = 0

export function bookedRows({ all, data }: BookedPieces, processName: string): PieceRow[] {
  const id = all.flatMap((made) => made.data.slice(0, 1)).map((record) => record.id).join()
  return data.map(({ siid, siNumber, ...label }) => ({
    ...label, key: ++lastKey, id, srId: siid, number: siNumber, processName,
    spec: specName(label), autoPrintState: 0,
  }))
}

/** What is left when a booking is deleted: with it go the later ones on the same code. */
export const withoutBooking = (rows: PieceRow[], gone: PieceRow) =>
  rows.filter((row) => row.id !== gone.id && !(row.srId === gone.srId && row.key > gone.key))
