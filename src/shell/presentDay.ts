import { shallowRef, watch } from 'vue'
import { usePage } from './pages'

/** Some moment of the present day. It changes when a phone wakes on another one: what a page calls today may be of yesterday. */
export const presentDay = shallowRef(new Date())

function look() {
  const now = new Date()
  if (now.toDateString() !== presentDay.value.toDateString()) presentDay.value = now
}
addEventListener('visibilitychange', look)
// A screen that never sleeps.
addEventListener('click', look, { capture: true })

/** Reads figures of "today" again on another day, once their page is in sight: the mask would lie over the page above it. */
export function onNewDay(read: () => void) {
  const page = usePage()
  watch(presentDay, () => page.after(0, read))
}
