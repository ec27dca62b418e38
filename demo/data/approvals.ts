import type { ApproveModel } from '../../src/api/records/attendance'

/** What employees can ask for; `business` 1 = the template approves purchases. */
export const approvalTemplates: (ApproveModel & { business: 0 | 1 })[] = [
  { id: 1, name: '请假申请', type: 0, num: 0, business: 0 },
  { id: 2, name: '加班申请', type: 0, num: 1.5, business: 0 },
  { id: 3, name: '外勤申请', type: 2, num: 1, business: 0 },
  { id: 4, name: '年假申请', type: 3, num: 1, available: 5, used: 1, business: 0 },
  { id: 5, name: '报销申请', type: 1, num: 0, business: 0 },
  { id: 6, name: '采购审批', type: 1, num: 0, business: 1 },
]
