import type { NotSendOrderDetail, SendLineForm } from '@/api/records/order'
import { $user } from '@/common'
import { sum } from '@/plain/money'
import { countOf, recount, totalUnits, type Count, type CountField } from '@/plain/quantity'
import { sameId } from '@/plain/records'

type Place = NotSendOrderDetail['posW'][number]
/** Goods at one position in a warehouse, and how many of them are shipped. */
export interface PlaceLine extends Place, Count {}

/** An order line, and how much of it is shipped. */
export interface ShipLine extends Count {
  detail: NotSendOrderDetail
  wid: number | ''
  /** 1 = the user may ship more than the warehouse holds. */
  negative: 0 | 1
  /** The user may ship more than was ordered. */
  isFree: boolean
  /** Positions to choose from. */
  places: PlaceLine[]
}

export const shipLine = (detail: NotSendOrderDetail, own: Partial<ShipLine> = {}): ShipLine =>
  ({ detail, wid: detail.wid ?? '', negative: detail.negative, isFree: false, places: [], count: 0, num: 0, ...own })

/**
 * Makes a line whose goods are taken from positions. It ships from the warehouse that the card shows, even if the user has not
 * chosen one.
 */
export function placedLine(detail: NotSendOrderDetail, own: Partial<ShipLine> = {}): ShipLine {
  const line = shipLine(detail, own)
  const shown = warehouseOf(line) ?? detail.stockW[0]
  if (!detail.posW.length || !shown) return line
  return { ...line, wid: shown.id, negative: shown.negative, places: detail.posW.map((place) => ({ ...place, count: 0, num: 0 })) }
}

/**
 * Returns a line's positions with their present stock, and with the quantities that the user has typed. Positions that are empty now stay,
 * since the user may have to correct what is typed there.
 */
export function renewedPlaces(places: readonly PlaceLine[], now: readonly Place[]): PlaceLine[] {
  const isAt = (place: Place) => ({ wid, pos }: Place) => sameId(wid, place.wid) && pos === place.pos
  return [
    ...places.map((place) => ({ ...place, astkAmount: 0, astkParts: 0, astkUnit: 0, ...now.find(isAt(place)) })),
    ...now.filter((place) => !places.some(isAt(place))).map((place) => ({ ...place, count: 0, num: 0 })),
  ]
}

export const unitsOf = ({ count, num }: Count, { detail }: ShipLine) => totalUnits(count, num, detail.punit)
export const warehouseOf = ({ detail, wid }: ShipLine) => detail.stockW.find(({ id }) => sameId(id, wid))
/**
 * Returns the warehouse that the card shows: the line's own, or the first if it has none. An own one that holds none of the goods is not
 * offered. No other may seem chosen then, since the goods are booked out of their own.
 */
export const shownWarehouse = (line: ShipLine) => (line.wid ? warehouseOf(line) : line.detail.stockW[0])
/** Returns the positions in the line's warehouse. If there are none, its goods have no fixed places. */
export const placesOf = (line: ShipLine) => line.places.filter(({ wid }) => sameId(wid, line.wid))

export function setWarehouse(line: ShipLine, id: number) {
  line.wid = id
  line.negative = warehouseOf(line)?.negative ?? 0
}

export function empty(line: ShipLine) {
  for (const counted of [line, ...line.places]) Object.assign(counted, { count: 0, num: 0 })
}

/** Returns how many of the units that are still to be shipped the chosen warehouse can provide. */
export function sendable(line: ShipLine): number {
  const { notSendUnit } = line.detail
  return Math.max(0, line.negative ? notSendUnit : Math.min(notSendUnit, warehouseOf(line)?.stock ?? notSendUnit))
}

/**
 * Changes the quantity of a line. If the user types packs, loose units beyond the ordered quantity are dropped; a step of one
 * pack leaves them alone.
 */
export function setCount(line: ShipLine, field: CountField, value: number, isTyped = false) {
  const { punit: perPack, notSendUnit: most } = line.detail
  if (isTyped && field === 'count') line.num = Math.min(line.num, Math.max(0, most - totalUnits(value, 0, perPack)))
  Object.assign(line, recount(line, field, value, $user.buyType, { perPack, most, isFree: line.isFree }))
}

/** Reduces the quantity to what the warehouse holds. */
export function fitStock(line: ShipLine) {
  const stock = Math.max(0, warehouseOf(line)?.stock ?? 0)
  if (!line.negative && stock < unitsOf(line, line)) Object.assign(line, countOf(stock, $user.buyType, line.detail.punit))
}

/** Returns how many units can still be taken from a position, after what the other positions give. */
export function leftFor(line: ShipLine, place: PlaceLine): number {
  const others = sum(placesOf(line).filter((one) => one !== place).map((one) => unitsOf(one, line)))
  const left = line.detail.notSendUnit - others
  return Math.max(0, line.negative ? left : Math.min(left, place.astkUnit))
}

export function setCountAt(line: ShipLine, place: PlaceLine, field: CountField, value: number) {
  const { punit: perPack } = line.detail
  Object.assign(place, recount(place, field, value, $user.buyType, { perPack, most: leftFor(line, place) }))
  Object.assign(line, countOf(sum(placesOf(line).map((one) => unitsOf(one, line))), $user.buyType, perPack))
}

/**
 * Ships as much as possible. The positions give what they hold, in their order. If stock may go below zero, the first position
 * gives the rest.
 */
export function sendAll(line: ShipLine) {
  const all = sendable(line)
  if (!all) return
  const places = placesOf(line)
  const lying = places.map(({ astkUnit }) => Math.max(0, astkUnit))
  if (line.negative && places.length) lying[0]! += Math.max(0, all - sum(lying))
  let left = places.length ? Math.min(all, sum(lying)) : all
  const asCount = (units: number) => countOf(units, $user.buyType, line.detail.punit)
  empty(line)
  Object.assign(line, asCount(left))
  places.forEach((place, at) => {
    const units = Math.min(left, lying[at]!)
    Object.assign(place, asCount(units))
    left -= units
  })
}

/** Returns a line as the server takes it. `withStock`: the goods leave the stock, so the warehouse is sent too. */
export function lineForm(line: ShipLine, withStock: boolean): SendLineForm {
  const { detail: { odid }, wid } = line
  const sendUnit = unitsOf(line, line)
  if (!line.places.length) return { odid, sendUnit, ...withStock && wid && { wid } }
  const [first = { pos: '', sendUnit }, ...otherPos] =
    placesOf(line).map((place) => ({ pos: place.pos, sendUnit: unitsOf(place, line) })).filter((place) => place.sendUnit)
  return { odid, wid: Number(wid), ...first, otherPos }
}
