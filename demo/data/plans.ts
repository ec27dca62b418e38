import type { Plan } from '../../src/api/records/process'
import { Table } from '../table'

export interface KnownPlan extends Pick<Plan, 'id' | 'number' | 'date' | 'cdate' | 'note' | 'isParts'> {
  cid: number
  /** The order that it was made from, 0 for none. */
  oid: number
  eid: number
  items: { pid: number; spid: number; unit: number }[]
}

export const plans = new Table<KnownPlan>([], 100)
