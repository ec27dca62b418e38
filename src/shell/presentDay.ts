import { shallowRef, watch } from 'vue'
import { usePage } from './pages'

/** A moment of the current day. Changes when the phone wakes up on a new day: a page may still show yesterday's figures. */
export const presentDay = shallowRef(new Date())

function look() {
  const now = new Date()
  if (now.toDateString() !== presentDay.value.toDateString()) presentDay.value = now
}
addEventListener('visibilitychange', look)
// For screens that never sleep.
addEventListener('click', look, { capture: true })

/** Calls `read` on a new day, as soon as the page is on top: the loading mask would otherwise cover another page. */
export function onNewDay(read: () => void) {
  const page = usePage()
  watch(presentDay, () => page.after(0, read))
}
