import type { Approval } from '@/api/records/attendance'

type Audited = Pick<Approval, 'typeorder' | 'allProcess' | 'logInfo'>

/** Whether a user with these roles may audit the current step of a request. */
export function mayAudit({ typeorder, allProcess: steps, logInfo }: Audited, roles: readonly number[]): boolean {
  const passed = logInfo.filter(({ state }) => state === 1)
  const step = typeorder === 1
    ? passed.length < steps.length && steps.find(({ sort }) => sort === passed.length + 1)
    // If the order does not matter, the last open step counts.
    : typeorder === 0 && steps.filter(({ name }) => !passed.some(({ apptiname }) => apptiname === name)).at(-1)
  return !!step && String(step.rid).split(',').some((role) => roles.includes(parseInt(role)))
}

/** Whether a request can be edited: it has no audits yet, or was rejected. */
export const mayEdit = ({ logInfo }: Audited) => !logInfo.length || logInfo.some(({ state }) => state === 0)

export const approvalStates = {
  0: ['filter.as0', 'default'], 1: ['filter.as1', 'primary'], 2: ['filter.as2', 'success'], 3: ['system.unpass', 'danger'], 4: ['filter.as4', 'success'],
} as const

export const applicant = ({ enumber, ename }: { enumber: string; ename: string }) => `[${enumber}]${ename}`

/** Returns the time of a request. Requests for an amount are for one day. */
export const timeOf = ({ start, end, ttype }: Approval) => (end && ttype !== 1 ? `${start} ~ ${end}` : start)
