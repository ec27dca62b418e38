/*
 * Builds the list of actions that a user can take on an approval request. The hook sets up the
 * server actions once and returns a function that picks the fitting ones for a request, by its
 * lock, its state and the user's rights. Checking and editing are handed to the caller's callbacks
 * instead.
 */
import { changeApproveLock, deleteApprove, newCancelApprove } from '@/api/attendance'
import type { Approval } from '@/api/records/attendance'
import { $user, t } from '@/common'
import { useAction } from '@/composables/useAction'
import { phrase } from '@/locale/phrase'
import { mayAudit, mayEdit } from './approvalRules'

interface Follow { audit: (approval: Approval) => void; edit: (approval: Approval) => void; changed: () => void; deleted: () => void }

/** Provides the actions for a request that its state and the user's rights allow. */
export function useApprovalActions({ audit, edit, changed, deleted }: Follow) {
  const may = $user.checkLimits
  const ids = ({ id }: Approval) => ({ ids: id })
  // Must be spread first in each action, so that `remove` can replace the toast with its own.
  const common = { name: ({ matter }: Approval) => matter, toast: 'info.handle-succ', delay: 1000, reread: changed } as const
  const cancel = useAction({ ...common, ask: 'info.check-cancel', endpoint: newCancelApprove, fields: ids })
  const lock = useAction({ ...common, ask: 'info.check-lock', endpoint: changeApproveLock, fields: (one: Approval) => ({ ...ids(one), lock: 1 }) })
  const unlock = useAction({ ...common, ask: 'info.check-unlock', endpoint: changeApproveLock, fields: (one: Approval) => ({ ...ids(one), lock: 0 }) })
  const remove = useAction({
    ...common, ask: 'info.check-del', endpoint: deleteApprove, fields: ids, toast: 'info.del-succ', then: deleted,
  })

  return (one: Approval) => {
    const isLocked = one.lock === 1
    // A locked request offers at most its unlocking, as every other action requires `!isLocked`.
    // In state 0 it can be deleted but not cancelled; in state 2 it can be cancelled but not
    // checked.
    const actions = [
      { text: phrase('system.cancel', 'system.check'), run: cancel, isShown: !isLocked && one.state !== 0 && may('approveAudit') },
      { text: t('system.check'), run: audit, isShown: !isLocked && one.state !== 2 && may('approveAudit') && mayAudit(one, $user.roleIds) },
      { text: t('system.edit'), run: edit, isShown: !isLocked && may('approveEdit') && mayEdit(one) },
      { text: t(isLocked ? 'system.unlock' : 'system.lock'), run: isLocked ? unlock : lock, isShown: may('approveLock') },
      { text: t('system.del'), run: remove, isShown: !isLocked && one.state === 0 && may('approveDelete'), isDanger: true },
    ]
    return actions.filter(({ isShown }) => isShown)
  }
}
