import { $user, t } from '@/common'
import { joined } from '@/locale/phrase'

/** Captions of what the second piece rate pays, which the company may have named itself. */
const caption = (first: string, own = $user.changeScanPrice2Text) => own || `${first}2`
const ownSum = () => $user.changeScanPrice2Text && joined(t('system.sum'), $user.changeScanPrice2Text)

export const secondPrice = () => caption(t('system.price'))
export const secondWage = () => caption(t('system.salary'), ownSum())
export const secondTotal = (usual = t('system.totalprice')) => caption(usual, ownSum())
