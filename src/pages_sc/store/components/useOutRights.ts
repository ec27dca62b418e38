import { $common, $Show, $user, t } from '@/common'
import { usePage } from '@/shell/pages'

/** Returns how the user may take goods out. Some companies allow only sales: users who may not sell are sent back. */
export function useOutRights() {
  const page = usePage()
  const maySell = $user.checkLimits('stockOutSend')
  const salesOnly = $user.banMobileOtherOut === 1
  const isBarred = salesOnly && !maySell
  if (isBarred) {
    $Show.error(t('info.error-tips067'))
    page.after(1200, () => $common.goBack())
  }
  return { maySell, salesOnly, isBarred }
}
