/*
 * Checks who may audit a request, when it can be edited, which work times hold on a day and how
 * pictures are sent. All of it runs on plain objects, without a page or a server.
 */
import { expect, test } from 'vitest'
import type { ApprovalAudit, ApprovalStep } from '@/api/records/attendance'
import { newApproval, sentApproval, workTime } from './approvalForm'
import { mayAudit, mayEdit } from './approvalRules'

const step = (sort: number, name: string, rid: string): ApprovalStep => ({ sort, name, rid })
const audit = (apptiname: string, state: 0 | 1): ApprovalAudit => ({ id: 1, apptiname, state, ename: '', date: '' })
/**
 * The steps are out of order on purpose, so the current one must be found by its `sort` and not by
 * its position. B can be audited by two roles.
 */
const steps = [step(3, 'C', '9'), step(1, 'A', '5'), step(2, 'B', '3,7')]

// The columns are the title, the type of order, the steps, the audits so far, the roles of the
// user and whether they may audit. Type 1 goes through the steps by number, type 0 takes the last
// one not passed.
test.each([
  ['the first step waits for its role', 1, steps, [], [5], true],
  ['nobody else may', 1, steps, [], [7], false],
  ['one passed, the second is due', 1, steps, [audit('A', 1)], [7], true],
  ['a refusal is no pass', 1, steps, [audit('A', 0)], [5], true],
  ['all have passed', 1, steps, [audit('A', 1), audit('B', 1), audit('C', 1)], [3, 5, 7, 9], false],
  ['in any order the last open step decides', 0, [step(1, 'A', '5'), step(2, 'B', '6')], [], [5], false],
  ['which is the first once the last has passed', 0, [step(1, 'A', '5'), step(2, 'B', '6')], [audit('B', 1)], [5], true],
  ['a request without steps', 1, [], [], [5], false],
] as const)('Who may audit: %s', (_name, typeorder, allProcess, logInfo, roles, expected) => {
  expect(mayAudit({ typeorder, allProcess: [...allProcess], logInfo: [...logInfo] }, roles)).toBe(expected)
})

test('A request can be edited until somebody agrees, and again once somebody refuses', () => {
  const editable = (...logInfo: ApprovalAudit[]) => mayEdit({ typeorder: 1, allProcess: steps, logInfo })
  // The first audit alone locks the request. The refusal after it opens the request again,
  // although A's consent is still in the log.
  expect([editable(), editable(audit('A', 1)), editable(audit('A', 1), audit('B', 0))]).toEqual([true, false, true])
})

test('Work times hold from their day on, the last ones into the new year', () => {
  const entries = [{ date: '03-01', morning: ['08:00', '12:00'], afternoon: ['13:00', '17:30'] }, { date: '10-01', morning: ['08:30', '12:00'], afternoon: ['13:00', '17:00'] }]
  // The day in January comes before the first entry, so the one from October still applies and
  // gives 08:30.
  expect(['2026-01-15', '2026-03-01', '2026-12-31'].map((day) => workTime(entries, day).start)).toEqual(['08:30', '08:00', '08:30'])
  expect(workTime([], '2026-03-01')).toEqual({ start: '00:00', end: '23:59' })
})

test('A changed request names the pictures it had apart from those it has now', () => {
  // Picture 1 was removed and 3 was added. The stored request sends both the old and the current
  // list, while a new one sends only the current one, under `attachid`.
  const changed = { ...newApproval(), id: 5, attachid: '1,2', pictures: [{ id: 2, path: '' }, { id: 3, path: '' }] }
  expect(sentApproval(changed)).toMatchObject({ attachid: '1,2', addattach: '2,3' })
  expect(sentApproval({ ...changed, id: '' })).toMatchObject({ attachid: '2,3' })
})
