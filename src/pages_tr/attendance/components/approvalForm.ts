/*
 * Converts applications between the server's records and the form that is filled in, and finds the
 * work time of a day. A draft carries its pictures as objects, and `sentApproval` turns them back
 * into the lists of ids that the server takes.
 */
import type { ApprovalDetail, ApprovalForm, WorkTimeEntry } from '@/api/records/attendance'

/** An application while it is filled in. */
type ApprovalDraft = ApprovalForm & { pictures: { id: number; path: string }[] }

export const newApproval = (): ApprovalDraft => ({
  id: '', type: '', start: '', end: '', account: '', attachid: '', addattach: '', amount: 0, matter: '', send: 0, sendEid: '',
  cid: '', appfpid: '', appfid: '', pictures: [],
})

/**
 * People and files become comma-separated ids, and empty references become empty texts, as in a
 * new draft.
 */
export const loadedApproval = ({
  id, type, start, end, account, amount, matter, send, sendEmp, cid, fpid, fid, fileList,
}: ApprovalDetail): ApprovalDraft => ({
  id, type, start, end, account: account ?? '', amount, matter, send, sendEid: sendEmp.map(({ eid }) => eid).join(),
  cid: cid || '', appfpid: fpid || '', appfid: fid || '', attachid: fileList.map((file) => file.id).join(), addattach: '',
  pictures: fileList,
})

export function sentApproval({ pictures, ...fields }: ApprovalDraft): ApprovalForm {
  // For a stored request, `attachid` keeps the ids it was loaded with, and `addattach` names all
  // current pictures, not just new ones.
  const files = pictures.map((one) => one.id).join()
  return { ...fields, ...(fields.id ? { addattach: files } : { attachid: files }) }
}

/** Returns when work begins and ends on a day. Before the year's first entry, the last one still applies. */
export function workTime(entries: readonly WorkTimeEntry[], day: string) {
  // Entries have only month and day, so '2026-03-01' is compared as '03-01'. They must be in
  // ascending order, as the last match wins.
  const entry = entries.filter(({ date }) => date <= day.slice(5)).at(-1) ?? entries.at(-1)
  return { start: entry?.morning?.[0] ?? '00:00', end: entry?.afternoon?.[1] ?? '23:59' }
}
