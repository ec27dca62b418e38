/** What nearly every page uses. The printer services, `$move` and the session stand in files of their own. */
export { $api } from './request'
export { $common } from './common'
export { $Show } from './show'
export { $user } from './user'
export { $OuterScan, $ScanEquip } from './scan'
export { t } from '@/locale/translate'
