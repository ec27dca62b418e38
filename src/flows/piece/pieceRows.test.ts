/*
 * Checks the ids that `bookedRows` gives to rows, and which rows `withoutBooking` leaves.
 */
import { expect, it } from 'vitest'
import type { BookedPiece } from '@/api/records/process'
import { bookedRows, withoutBooking } from './pieceRows'

/**
 * The id joins the first record of each list: 10 gives `10,11`, while 99 and the empty list add
 * nothing.
 */
function booked(id: number, ...codes: number[]) {
  const all = [{ data: [{ id }, { id: 99 }] }, { data: [] }, { data: [{ id: id + 1 }] }]
  return bookedRows({ planComplete: 0, all, data: codes.map((siid) => ({ siid }) as BookedPiece) }, '裁断')
}

it('deletes a booking with all its rows and with the later ones on the same code', () => {
  const rows = [booked(10, 7), booked(20, 7, 7), booked(30, 8), booked(40, 7)].flat()
  expect(rows.map(({ id }) => id)).toEqual(['10,11', '20,21', '20,21', '30,31', '40,41'])
  const left = (at: number, shown = rows) => withoutBooking(shown, rows[at]!).map(({ srId, id }) => `${srId}: ${id}`)
  // Both rows of booking 20 go, and so does 40 as a later one on code 7.
  expect(left(2)).toEqual(['7: 10,11', '8: 30,31'])
  // Its label was printed meanwhile, so that it had left the list.
  expect(left(1, rows.filter((_, at) => at !== 1 && at !== 2))).toEqual(['7: 10,11', '8: 30,31'])
})
