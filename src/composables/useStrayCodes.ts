import { $Show, t } from '@/common'
import { pause, useScannedText } from './useScannedText'
import { useWindowEvent } from './useWindowEvent'

/**
 * Takes scanned codes out of the fields that users type into, and passes them to `take`. `isWhole` is false if no Enter came: the rest
 * may be late. A code that stands alone stays in a field for codes, which is in a form or has `data-codes`. A text that the phone's
 * keyboard may have offered stays in any field, and a message says that it was not counted.
 */
export function useStrayCodes(isListening: () => boolean, take: (code: string, isWhole: boolean) => void) {
  const scannedText = useScannedText()
  let quiet: ReturnType<typeof setTimeout> | undefined

  function takeOut(): boolean {
    clearTimeout(quiet)
    const scanned = scannedText()
    if (!scanned || !isListening()) return false
    const { field, before, isAlone, text, isSure } = scanned
    if (isAlone && field.closest('form, [data-codes]')) {
      // Enters the code if the scanner has not: it would stay there unnoticed, while the next ones are booked.
      if (!text.endsWith('\n')) field.form?.dispatchEvent(new Event('submit', { cancelable: true }))
      return false
    }
    if (!isSure) {
      $Show.error(t('app.notCounted', { codes: text }), false)
      return false
    }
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
