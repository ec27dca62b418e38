/*
 * Checks the arithmetic of a shipment line: how much may leave, from which warehouse and
 * positions, and what the server is sent. The base line has 30 units open at 12 a pack, with 26 in
 * its warehouse. The functions change a line in place, so the steps within a test build on one
 * another.
 */
import { beforeEach, expect, it } from 'vitest'
import type { NotSendOrderDetail } from '@/api/records/order'
import { $user } from '@/common'
import { empty, fitStock, leftFor, lineForm, placedLine, renewedPlaces, sendable, sendAll, setCount, setCountAt, setWarehouse, shipLine, shownWarehouse, unitsOf } from './shipLines'

const ware = (id: number, stock: number, negative: 0 | 1 = 0) => ({ id, name: `W${id}`, stock, stockAmount: 0, stockParts: stock, negative })
const place = (wid: number, pos: string, astkUnit: number) => ({ wid, pos, astkAmount: 0, astkParts: astkUnit, astkUnit })
const detail = (change: Partial<NotSendOrderDetail> = {}) => ({
  odid: 7, punit: 12, notSendUnit: 30, astkUnit: 100, wid: 1, negative: 0, stockW: [ware(1, 26), ware(2, 100), ware(3, 0, 1)], posW: [], ...change,
}) as unknown as NotSendOrderDetail

// `$user` is shared by all tests and one of them switches the unit mode, so each starts from mode
// 0 again.
beforeEach(() => { $user.buyType = 0 })

it.each([
  { mode: 0, count: 2, num: 2 },
  { mode: 1, count: 2, num: 2 },
  { mode: 2, count: 0, num: 26 },
])('sends all that its warehouse holds in unit mode $mode', ({ mode, ...typed }) => {
  $user.buyType = mode
  const line = shipLine(detail())
  // The lower of 30 open and 26 stocked units counts. At 12 a pack, 26 is 2 packs and 2 loose,
  // while mode 2 keeps them all loose.
  sendAll(line)
  expect(line).toMatchObject(typed)
  expect(lineForm(line, true)).toEqual({ odid: 7, sendUnit: 26, wid: 1 })
  expect(lineForm(line, false)).toEqual({ odid: 7, sendUnit: 26 })
})

it('bounds by the order, by stock that is known and may not go below zero, and by nothing where the company says so', () => {
  const line = shipLine(detail())
  setWarehouse(line, 3)
  expect(sendable(line)).toBe(30)
  expect(sendable(shipLine(detail({ wid: undefined })))).toBe(30)
  setCount(line, 'count', 9)
  // Nine packs would be 108 units; the 30 that are open allow 2 packs and 6 loose.
  expect(line).toMatchObject({ count: 2, num: 6 })
  const free = shipLine(detail(), { isFree: true, num: 5 })
  setCount(free, 'count', 3)
  expect(free).toMatchObject({ count: 3, num: 5 })
  // Three typed packs are 36 units, already 6 above the order, so the 5 loose units go. The same
  // change as a step, above, kept them.
  setCount(free, 'count', 3, true)
  expect(free).toMatchObject({ count: 3, num: 0 })
  // Another warehouse holds less.
  setWarehouse(line, 1)
  // The line still holds 30 units, but W1 has 26 and may not go below zero.
  fitStock(line)
  expect(line).toMatchObject({ count: 2, num: 2 })
})

it('shows no other warehouse than the one that the goods leave', () => {
  expect([1, 9, undefined].map((wid) => shownWarehouse(shipLine(detail({ wid })))?.name)).toEqual(['W1', undefined, 'W1'])
})

it('ships from positions what was typed there, once', () => {
  const posW = [place(2, 'B1', 9), place(1, 'A1', 20), place(1, 'A2', 20)]
  const line = placedLine(detail({ wid: undefined, posW }))
  // B1 lies in W2 and is skipped here: the line has no warehouse of its own, so it takes W1, the
  // first in its stock list.
  const [, first, second] = line.places
  setCountAt(line, first!, 'num', 15)
  // The first position is bound by its own 20 units, since the second gives nothing yet; the
  // second is bound by the 15 that the first leaves of 30.
  expect([first!, second!].map((one) => leftFor(line, one))).toEqual([20, 15])
  setCountAt(line, second!, 'num', 7)
  expect(lineForm(line, false)).toEqual({ odid: 7, wid: 1, pos: 'A1', sendUnit: 15, otherPos: [{ pos: 'A2', sendUnit: 7 }] })
  // A warehouse without positions still ships what is typed.
  setWarehouse(line, 3)
  empty(line)
  setCount(line, 'num', 4)
  // The line still has places, but none in W3, so the whole quantity goes out under a blank
  // position.
  expect(lineForm(line, false)).toEqual({ odid: 7, wid: 3, pos: '', sendUnit: 4, otherPos: [] })
})

it('keeps what was typed for positions whose stock has changed', () => {
  const line = placedLine(detail({ posW: [place(1, 'A1', 20), place(1, 'A2', 20)] }))
  line.places.forEach((one) => setCountAt(line, one, 'num', 5))
  const now = renewedPlaces(line.places, [place(1, 'A3', 9), place(1, 'A1', 3)])
  // Known positions come first and keep their order. A2 is gone from the new stock and stays with
  // 0 units, and A3 is added with nothing typed.
  expect(now.map(({ pos, astkUnit, num }) => [pos, astkUnit, num])).toEqual([['A1', 3, 5], ['A2', 0, 5], ['A3', 9, 0]])
})

it.each([
  { name: 'fills them in order', lie: [20, 20], sent: { A1: 20, A2: 10 } },
  { name: 'passes over an empty one', lie: [0, 40], sent: { A2: 30 } },
  { name: 'sends no more than lies there', lie: [5, 7], sent: { A1: 5, A2: 7 } },
  { name: 'takes the rest from the first where stock may go below zero', lie: [5, 7], negative: 1 as const, sent: { A1: 23, A2: 7 } },
  { name: 'takes nothing where others oversold', lie: [-3, 9], sent: { A2: 9 } },
])('sends all from positions: $name', ({ lie, negative = 0 as const, sent }) => {
  // B1 must not count, since it lies in another warehouse. The negative flag is set on the
  // warehouse too, because `placedLine` reads it there. With that flag and [5, 7], the missing 30
  // - 12 = 18 units are added to the first position, which then gives 23.
  const line = placedLine(detail({ negative, stockW: [ware(1, 40, negative)], posW: [place(2, 'B1', 99), ...lie.map((units, at) => place(1, `A${at + 1}`, units))] }))
  sendAll(line)
  const { otherPos = [], ...first } = lineForm(line, false)
  expect(Object.fromEntries([first, ...otherPos].map(({ pos, sendUnit }) => [pos, sendUnit]))).toEqual(sent)
  // The line's own quantity is stored apart from those of its positions, so the two have to agree.
  expect(unitsOf(line, line)).toBe(Object.values(sent).reduce((all, units) => all + units))
})
