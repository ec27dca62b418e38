import { t } from '@/common'

/** For `overlay-props` of a popup: its mask is a button without a name. Vant's types know nothing of attributes there. */
export const closingMask = (): object => ({ 'aria-label': t('system.close') })
