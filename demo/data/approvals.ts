import type { ApprovalAudit, ApprovalStep, ApproveFee, ApproveModel } from '../../src/api/records/attendance'
import { Table } from '../table'
import { roleId } from './staff'

/** What employees can ask for; `business` 1 = the template approves purchases. */
export const approvalTemplates = new Table<ApproveModel & { business: 0 | 1 }>([
  { id: 1, name: '请假申请', type: 0, num: 0, business: 0 },
  { id: 2, name: '加班申请', type: 0, num: 1.5, business: 0 },
  { id: 3, name: '外勤申请', type: 2, num: 1, business: 0 },
  { id: 4, name: '年假申请', type: 3, num: 1, available: 5, used: 1, business: 0 },
  { id: 5, name: '报销申请', type: 1, num: 0, business: 0 },
  { id: 6, name: '采购审批', type: 1, num: 0, business: 1 },
])

/** First the foreman, then the office. */
export const approvalSteps: ApprovalStep[] = [
  { sort: 1, name: '主管审批', rid: [roleId('管理员'), roleId('生产主管')].join() },
  { sort: 2, name: '行政审批', rid: [roleId('管理员'), roleId('人事')].join() },
]

/** Fee items with their types, the same for every department. */
export const feeItems: ApproveFee[] = [
  { id: 1, name: '差旅费', children: [{ id: 11, name: '车票' }, { id: 12, name: '住宿' }] },
  { id: 2, name: '办公费', children: [{ id: 21, name: '文具' }, { id: 22, name: '快递' }] },
  { id: 3, name: '材料费', children: [{ id: 31, name: '面料' }, { id: 32, name: '辅料' }] },
]

/** A request. How far it is follows from its audits. */
export interface ApprovalRequest {
  id: number
  eid: number
  /** The template. */
  type: number
  matter: string
  num: number
  amount: number
  work: 0 | 1
  start: string
  end: string
  cdate: string
  lock: 0 | 1
  account: string
  send: 0 | 1
  sendEids: number[]
  files: number[]
  /** The department that bears it, fee item and fee type. */
  cid: number
  fpid: number
  fid: number
  audits: ApprovalAudit[]
}
export const approvals = new Table<ApprovalRequest>()
export const attachments = new Table<{ id: number; name: string; path: string }>()
