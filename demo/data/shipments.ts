import type { PositionUnits } from '../../src/api/records/order'
import { Table } from '../table'

export interface Shipment {
  id: number
  number: string
  date: string
  cid: number
  eid: number
  remark: string
  /** When everything had left; empty while it waits to be scanned out. */
  completed: string
  scaned: 0 | 1
  /** 1 = written by scanning, box by box; the others name what is to be scanned out. */
  byBox: 0 | 1
  sign: string
  signDate: string
  photo: { id: number; path: string }[]
}

/** Units of one order line in a shipment. What has left the stock, and what came back, follows from movements and returns. */
export interface SendLine {
  id: number
  sdid: number
  odid: number
  unit: number
  wid: number
  /** Where they are to be taken from, when somebody said so. */
  places: PositionUnits[]
  /** 0 = the stock is left out of it. */
  stock: 0 | 1
}

export const shipments = new Table<Shipment>()
export const sendLines = new Table<SendLine>()
