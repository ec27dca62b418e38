import type { Back } from '../../src/api/records/order'
import { Table } from '../table'

/** Goods that a customer gave back. The refund stands among the receipts. */
export interface Return extends Pick<Back, 'id' | 'cid' | 'number' | 'date' | 'remark' | 'stock' | 'addToOrder'> { eid: number }
export interface ReturnLine { id: number; backId: number; sdiid: number; unit: number; wid: number }

export const returns = new Table<Return>()
export const returnLines = new Table<ReturnLine>()
