import type { ApprovalDetail, ApprovalForm, WorkTimeEntry } from '@/api/records/attendance'

export const newApproval = (): ApprovalForm => ({
  id: '', type: '', start: '', end: '', account: '', attachid: '', addattach: '', amount: 0, matter: '', send: 0, sendEid: '',
  cid: '', appfpid: '', appfid: '',
})

export const loadedApproval = ({
  id, type, start, end, account, amount, matter, send, sendEmp, cid, fpid, fid, fileList,
}: ApprovalDetail): ApprovalForm => ({
  id, type, start, end, account: account ?? '', amount, matter, send, sendEid: sendEmp.map(({ eid }) => eid).join(),
  cid: cid || '', appfpid: fpid || '', appfid: fid || '', attachid: fileList.map((file) => file.id).join(), addattach: '',
})

/** Returns when work begins and ends on a day. Before the year's first entry, the last one still applies. */
export function workTime(entries: readonly WorkTimeEntry[], day: string) {
  const entry = entries.filter(({ date }) => date <= day.slice(5)).at(-1) ?? entries.at(-1)
  return { start: entry?.morning?.[0] ?? '00:00', end: entry?.afternoon?.[1] ?? '23:59' }
}
