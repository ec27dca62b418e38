import { Table } from '../table'

/** Units that entered a warehouse, or left it when `unit` is below 0. The stock is the sum of them. */
export interface Movement {
  id: number
  pid: number
  spid: number
  unit: number
  price: number
  oper: string
  date: string
  eid: number
  cid: number
  wid: number
  pos: string
  note: string
  /** What it was booked for, 0 for none: stock code, piece code, line of a shipment, line of a return. */
  siid: number
  piid: number
  sdiid: number
  blid: number
  /** What left and what came by one transfer has the same number, 0 for none. */
  transfer: number
  /** 1 = handed over to the outside warehouse service. */
  kuai: 0 | 1
}

export const movements = new Table<Movement>()
