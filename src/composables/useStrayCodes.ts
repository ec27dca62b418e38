import { pause, useScannedText } from './useScannedText'
import { useWindowEvent } from './useWindowEvent'

/**
 * Takes codes out of the fields that they were scanned into, which are then as before, and passes them to `take`. `isWhole` is
 * false if no Enter came: the rest may be late. Only forms keep their codes, and empty fields with `data-codes`. Empty fields for
 * phone numbers keep them, too: the phone's keyboard can write a copied number at once.
 */
export function useStrayCodes(isListening: () => boolean, take: (code: string, isWhole: boolean) => void) {
  const scannedText = useScannedText()
  let quiet: ReturnType<typeof setTimeout> | undefined

  function takeOut(): boolean {
    clearTimeout(quiet)
    const scanned = scannedText()
    if (!scanned || !isListening()) return false
    const { field, before, text } = scanned
    if (field.form || (!before && field.closest('[data-codes], [type=tel]'))) return false
    field.value = before
    field.dispatchEvent(new Event('input'))
    take(text.trimEnd(), text.endsWith('\n'))
    return true
  }

  useWindowEvent('beforeinput', ({ data }) => {
    clearTimeout(quiet)
    quiet = setTimeout(takeOut, data?.endsWith('\n') ? 0 : pause)
  })
  useWindowEvent('keydown', (event) => {
    if (event.key === 'Enter' && !event.isComposing && takeOut()) event.preventDefault()
  })
}
