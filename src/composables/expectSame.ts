import { $Show, t } from '@/common'
import { RequestFailed } from '@/common/request'

/** Ends a save, and tells the user that a colleague has changed the record since: saving would undo that change. */
export function stopChanged(): never {
  void $Show.tell(t('app.changedSince'))
  throw new RequestFailed()
}

/**
 * Ends a save if the record has changed since the user saw it. `now` is the record as read right before the save. `renew` reads again,
 * or closes, what still shows the old values.
 */
export function expectSame(seen: unknown, now: unknown, renew?: () => unknown) {
  if (JSON.stringify(seen) === JSON.stringify(now)) return
  renew?.()
  stopChanged()
}
