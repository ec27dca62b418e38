import { Table } from '../table'

/** Material that entered a warehouse, or left it when `amount` is below 0. */
export interface MaterialMove {
  id: number
  mid: number
  msid: number
  wid: number
  amount: number
  price: number
  oper: string
  /** The day that it counts for, and when it was entered. */
  date: string
  cdate: string
  eid: number
  remark: string
  /** Number of the document behind it; the purchase line, the in-record or requisition, and the scanned material code, 0 for none. */
  onumber: string
  modid: number
  slipId: number
  /** What of it a delivery note had told of. */
  told: number
  codeId: number
}
export const materialMoves = new Table<MaterialMove>()

export interface SlipLine { id?: number; mid: number; msid: number; amount: number; price: number; remark: string }
/** An in-record (1), whose lines are its movements, or a requisition (2), which moves its `lines` once it is `picked`. */
export interface MaterialSlip {
  id: number
  type: 1 | 2
  number: string
  cdate: string
  wid: number
  /** Who wrote an in-record, or picked the material. */
  eid: number
  picked: string
  remark: string
  planId: number
  lines: SlipLine[]
}
export const materialSlips = new Table<MaterialSlip>()

export interface MaterialLabel { id: number; number: string; code: string; mid: number; msid: number; amount: number; moid: number; note: string; cdate: string }
export const materialCodes = new Table<MaterialLabel>()
