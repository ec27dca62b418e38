import { $Show, t } from '@/common'
import { RequestFailed } from '@/common/request'

/**
 * Ends a save if a colleague has changed the record since the user saw it: saving would undo that change. `now` is the record as
 * read right before the save. `renew` reads again, or closes, what still shows the old values; then the user is told.
 */
export function expectSame(seen: unknown, now: unknown, renew?: () => unknown) {
  if (JSON.stringify(seen) === JSON.stringify(now)) return
  renew?.()
  void $Show.tell(t('app.changedSince'))
  throw new RequestFailed()
}
