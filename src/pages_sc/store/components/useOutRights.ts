import { $common, $Show, $user, t } from '@/common'
import { usePage } from '@/shell/pages'

/** Some companies let goods leave by sales only. Whoever may not sell is sent back from pages that take goods out. */
export function useOutRights() {
  const page = usePage()
  const maySell = $user.checkLimits('stockOutSend')
  const salesOnly = Number($user.banMobileOtherOut) === 1
  const isBarred = salesOnly && !maySell
  if (isBarred) {
    $Show.error(t('info.error-tips067'))
    page.after(1200, () => $common.goBack())
  }
  return { maySell, salesOnly, isBarred }
}
