import type { OrderInvoice } from '../../src/api/records/order'
import { Table } from '../table'

/** A sales order, or a draft when its `type` is 0. What was shipped and paid follows from shipments and receipts. */
export interface KnownOrder extends OrderInvoice {
  id: number
  type: 0 | 1
  number: string
  date: string
  expect: string
  /** What the office decided: -1 = closed, 0 = to be confirmed, 1 = passed, 5 = locked. */
  decided: -1 | 0 | 1 | 5
  cid: number
  emp: number
  contact: number
  accountid: number
  /** Whether it is settled, where the office says otherwise than the money. */
  payed?: 0 | 1
  remark: string
  method: string
  address: string
  sign: string
  signDate: string
  attach: { path: string }[]
}

export interface OrderLine {
  id: number
  oid: number
  pid: number
  spid: number
  unit: number
  /** Units per pack when it was ordered. */
  punit: number
  price: number
  valid: 0 | 1
  remark: string
}

export const orders = new Table<KnownOrder>()
export const orderLines = new Table<OrderLine>()
