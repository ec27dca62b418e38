import { $Show, t } from '@/common'
import { RequestFailed } from '@/common/request'

/** Tells the user that data has changed since. */
export const tellChanged = () => $Show.tell(t('app.changedSince'))

/** Ends a save, and tells the user that the record has changed since: saving would undo that change. */
export function stopChanged(): never {
  void tellChanged()
  throw new RequestFailed()
}

/**
 * Ends a save if the record has changed since the user saw it. `now` is the record as read right before the save. `refresh` reads
 * again, or closes, what still shows the old values.
 */
export function expectSame(seen: unknown, now: unknown, refresh?: () => unknown) {
  if (JSON.stringify(seen) === JSON.stringify(now)) return
  refresh?.()
  stopChanged()
}
