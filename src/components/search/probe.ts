/*
 * Opens three dialogs in turn, each imported through its own loader and skipped if `get` yields
 * nothing.
 */
import { useLateDialog } from './useLateDialog'
const a = useLateDialog(() => import('../ListCommonPicker.vue'))
const b = useLateDialog(() => import('../Calculate.vue'))
const c = useLateDialog(() => import('../DatePicker.vue'))
export async function f() {
  (await a.get())?.open(5);
  (await b.get())?.openDialog(5, 6);
  (await c.get())?.quickSelect('5')
}
