import { employee } from './staff'

/** What employees can ask for, and whether buying is approved that way. */
export const approvalTemplates = [
  ['请假申请', 0], ['加班申请', 0], ['外出申请', 0], ['报销申请', 0], ['补卡申请', 0], ['采购审批', 1],
] as const
export const approver = employee('陈晓东')
