import { $Show, t } from '@/common'
import { RequestFailed } from '@/common/request'

/**
 * Ends a save if the record is no longer as the user saw it: what he sends would undo a colleague's change. `now` is read right before.
 * `renew` reads again, or closes, what still shows the old values; then the user is told.
 */
export function expectSame(seen: unknown, now: unknown, renew?: () => unknown) {
  if (JSON.stringify(seen) === JSON.stringify(now)) return
  renew?.()
  void $Show.tell(t('app.changedSince'))
  throw new RequestFailed()
}
