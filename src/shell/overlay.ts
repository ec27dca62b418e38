import { computed, shallowReactive, shallowRef } from 'vue'
import { topPage, type PageEntry } from './pages'

/** Toasts, loading masks: what lies over every page. `OverlayLayer` draws it. */
interface Toast { text: string; icon?: 'success'; masked: boolean }
interface Mask { text: string; reader?: PageEntry }

export const toast = shallowRef<Toast>()
const masks = shallowReactive<Mask[]>([])
/** What a page only reads masks that page alone: others have no part in it. */
const shownMasks = computed(() => masks.filter(({ reader }) => !reader || reader === topPage.value))
export const mask = computed(() => shownMasks.value.at(-1))
/** While it holds, taps and keys reach no page: pages rely on that against double saves. */
export const isBlocked = computed(() => !!mask.value || !!toast.value?.masked)
/** Nobody has to wait for what is only being read: the page may be left. */
export const isReading = computed(() => !!mask.value && shownMasks.value.every(({ reader }) => reader))

let toastTimer: ReturnType<typeof setTimeout> | undefined
let toastSince = 0

export function showToast(next: Toast, ms: number) {
  clearTimeout(toastTimer)
  toast.value = next
  toastSince = performance.now()
  toastTimer = setTimeout(hideToast, ms)
}

export function hideToast() {
  clearTimeout(toastTimer)
  toast.value = undefined
}

/** Whoever has read an error goes on with a tap. One in the first half second was meant for the button below. */
export const isRead = (since: number, { timeStamp }: Event) => timeStamp - since > 500
export function tapToast(tap: Event) {
  if (!toast.value?.icon && isRead(toastSince, tap)) hideToast()
}

/** Masks the screen until the returned function is called; it goes with the last of several. */
export function showMask(text: string, isReading = false): () => void {
  const own = { text, reader: isReading ? topPage.value : undefined }
  masks.push(own)
  return () => {
    const at = masks.indexOf(own)
    if (at >= 0) masks.splice(at, 1)
  }
}

/**
 * Drops keys while the screen is masked; the browser's own pass. So do those of an input that waits for a scanner
 * (`data-keys="always"`): the next code may well come while the last one's success still shows, and half a code is
 * another code.
 */
export function blockKeys() {
  const block = (event: KeyboardEvent) => {
    const isScanner = event.target instanceof HTMLElement && event.target.dataset.keys === 'always'
    if (!isBlocked.value || isScanner || event.ctrlKey || event.metaKey || event.altKey || /^F\d+$/.test(event.key)) return
    event.preventDefault()
    event.stopImmediatePropagation()
  }
  for (const name of ['keydown', 'keypress', 'keyup'] as const) addEventListener(name, block, { capture: true })
}

export interface Question { title?: string; text: string; sure: string; cancel?: string }
interface Dialog extends Question { answer: (sure: boolean) => void }
export const dialog = shallowRef<Dialog>()

/** Settles with the button that was tapped; leaving the page counts as "cancel". */
export function askQuestion(question: Question): Promise<boolean> {
  dialog.value?.answer(false)
  return new Promise((resolve) => {
    dialog.value = {
      ...question,
      answer(sure) {
        dialog.value = undefined
        resolve(sure)
      },
    }
  })
}

interface Sheet { title?: string; options: string[]; cancel: string; answer: (position?: number) => void }
export const sheet = shallowRef<Sheet>()

/** Settles with the position of the option that was tapped, or with nothing. */
export function chooseOption(options: string[], cancel: string, title?: string): Promise<number | undefined> {
  sheet.value?.answer()
  return new Promise((resolve) => {
    sheet.value = {
      title,
      options,
      cancel,
      answer(position) {
        sheet.value = undefined
        resolve(position)
      },
    }
  })
}

export function closeDialogs() {
  dialog.value?.answer(false)
  sheet.value?.answer()
}
