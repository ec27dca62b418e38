import { $user, t } from '@/common'
import { joined } from '@/locale/phrase'

/** Returns a caption for the second piece rate. The company may have its own name for it. */
const caption = (first: string, own = $user.changeScanPrice2Text) => own || `${first}2`
const ownSum = () => $user.changeScanPrice2Text && joined(t('system.sum'), $user.changeScanPrice2Text)

export const secondPrice = () => caption(t('system.price'))
export const secondWage = () => caption(t('system.salary'), ownSum())
export const secondTotal = (usual = t('system.totalprice')) => caption(usual, ownSum())
