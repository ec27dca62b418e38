import { computed, shallowReactive, shallowRef } from 'vue'
import { tapInVain, topPage, type PageEntry } from './pages'

/** Toasts and loading masks, which lie over every page. `OverlayLayer` draws them. */
interface Toast { text: string; icon?: 'success'; masked: boolean }
interface Mask { text: string; reader?: PageEntry }

export const toast = shallowRef<Toast>()
const masks = shallowReactive<Mask[]>([])
/** The masks on screen. While a page only reads data, its mask covers that page and no other. */
const shownMasks = computed(() => masks.filter(({ reader }) => !reader || reader === topPage.value))
export const mask = computed(() => shownMasks.value.at(-1))
/** While true, taps and keys reach no page. Pages rely on that to prevent double saves. */
export const isBlocked = computed(() => !!mask.value || !!toast.value?.masked)
/** True while the page only reads data. The user may leave it without waiting. */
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

/** Whether a tap may close an error that shows since `since`. In the first half second, the tap was meant for the button below. */
export const isRead = (since: number, { timeStamp }: Event) => timeStamp - since > 500
export function tapToast(tap: Event) {
  if (toast.value && !toast.value.icon && isRead(toastSince, tap)) hideToast()
  else tapInVain()
}

/** Masks the screen until the returned function is called. Several masks may be open: the screen is free when all are gone. */
export function showMask(text: string, isReading = false): () => void {
  const own = { text, reader: isReading ? topPage.value : undefined }
  masks.push(own)
  return () => {
    const at = masks.indexOf(own)
    if (at >= 0) masks.splice(at, 1)
  }
}

/**
 * Ignores keys while the screen is masked, except for the browser's shortcuts and for keys in an input that waits for a scanner
 * (`data-keys="always"`). The next code may come while the last one's success still shows, and a code that lost its first
 * characters is a different code.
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

/** Resolves with true if the user agrees, or with false after "cancel" or when the page is left. */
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

/** Resolves with the position of the chosen option, or with `undefined` if the user cancels. */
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
