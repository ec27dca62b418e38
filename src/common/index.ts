/** What nearly every page uses. Import the printer services, `$move` and the session from their own files. */
export { $api } from './request'
export { $common } from './common'
export { $Show } from './show'
export { $user } from './user'
export { $OuterScan, $ScanEquip } from './scan'
export { t } from '@/locale/translate'
