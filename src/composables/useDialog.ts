import { ref, watch } from 'vue'

/**
 * A dialog that pages call like a function: `await open()` resolves when the dialog closes, with the value that `close` was
 * given, or with undefined if the user cancelled.
 */
export function useDialog<Result>() {
  const isOpen = ref(false)
  let settle: ((result?: Result) => void) | undefined
  watch(isOpen, (shown) => { if (!shown) close() })

  function open(): Promise<Result | undefined> {
    close()
    isOpen.value = true
    return new Promise((resolve) => { settle = resolve })
  }

  function close(result?: Result) {
    isOpen.value = false
    settle?.(result)
    settle = undefined
  }
  return { isOpen, open, close }
}
