import type { StockCode } from '../../src/api/records/stock'
import { Table } from '../table'

/** The code of a packed box. Where the box lies follows from its movements. */
export type Box = Pick<StockCode, 'id' | 'number' | 'code' | 'pid' | 'unit' | 'mnumber' | 'snumber' | 'cid' | 'cdate' | 'remark'>
  & { spid: number; oid: number; planId: number }

export const boxes = new Table<Box>([], 100)
