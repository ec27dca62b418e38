/*
 * Turns stored approval requests into the rows that pages show and records the decisions on them.
 * How far a request has come is worked out from its audits and its lock, measured against
 * approvalSteps, so a new audit moves the state by itself. Missing templates, employees or files
 * leave blanks or gaps in a row, whereas deciding on a missing request is refused.
 */
import type { Approval, ApprovalDetail } from '../src/api/records/attendance'
import { books } from './books'
import { now } from './clock'
import { approvalSteps, attachments, feeItems, type ApprovalRequest } from './data/approvals'
import { departments } from './data/categories'
import { employeeName, employeeNames } from './names'
import { refuse } from './server'
import { nodeOf } from './table'

/** 0 = untreated, 1 = in approval, 2 = completed, 3 = not passed, 4 = effective. */
export function stateOfApproval({ audits, lock }: ApprovalRequest): Approval['state'] {
  // A refusal is looked for first: one pass and one refusal make two audits, as many as there are
  // steps, and would otherwise count as completed.
  if (audits.some(({ state }) => !state)) return 3
  if (audits.length < approvalSteps.length) return audits.length ? 1 : 0
  return lock ? 4 : 2
}

export function approvalRow(request: ApprovalRequest): ApprovalDetail & { eid: number; eids: number; date: string; business: 0 | 1 } {
  const { id, eid, type, sendEids, files, cid, fpid, fid, audits, cdate } = request
  const { name = '', type: ttype = 0, business = 0 } = books.approvalTemplates.find(type) ?? {}
  const item = feeItems.find((one) => one.id === fpid)
  return {
    ...request, id, eids: eid, date: cdate, ...employeeNames(eid), typename: name, ttype, business, typeorder: 1, state: stateOfApproval(request),
    allProcess: approvalSteps,
    logInfo: audits, ecategory: books.employees.find(eid)?.categoryName ?? '', remark: '', content: '', editable: audits.length ? 0 : 1,
    sendEmp: sendEids.flatMap((one) => books.employees.find(one) ?? []).map((one) => ({ eid: one.id, ename: one.name, enumber: one.number, eimg: one.img })),
    fileList: files.flatMap((file) => attachments.find(file) ?? []), cname: nodeOf(departments, cid)?.label ?? '',
    fpname: item?.name ?? '', fname: item?.children?.find((one) => one.id === fid)?.name ?? '',
  }
}

/** Passes the next step of a request, or refuses it. Takes the place of an earlier refusal. */
export function audit(id: number, eid: number, passed: boolean, remark = '', change: Partial<ApprovalRequest> = {}) {
  const request = books.approvals.find(id) ?? refuse('审批不存在')
  // Refused audits drop out, so the passed ones alone point at the next step: after one pass and
  // one refusal, index 1 is decided again and the new audit gets id 2.
  const audits = request.audits.filter(({ state }) => state)
  const step = approvalSteps[audits.length] ?? refuse('该审批已处理')
  // The audits stand after the spread, so a change can't overwrite them.
  books.approvals.edit(id, {
    ...change,
    audits: [...audits, { id: audits.length + 1, apptiname: step.name, state: passed ? 1 : 0, ename: employeeName(eid), date: now(), remark }],
  })
}
