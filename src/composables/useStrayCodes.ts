import { onScopeDispose, type Ref } from 'vue'

/** Milliseconds for each character. No hand is as fast, while a busy phone may delay single characters of a scanner. */
const pace = 50
/** After so many milliseconds without a character something else begins, such as a code after a remark. */
const pause = 300
/** What scanners write at once: a character, or the whole code. The phone's keyboard also writes words and sentences. */
const piece = /^(.|[!-~]*\d[!-~]*)$/su

/**
 * Text that comes into a field as fast as only a scanner types is a code: it goes on in `listener`, and the field is as it was
 * before. Only forms keep their codes, and empty fields with `data-codes`. Empty fields for phone numbers keep them, too: the
 * phone's keyboard can write a copied number at once.
 */
export function useStrayCodes(listener: Readonly<Ref<HTMLInputElement | null>>) {
  let text = ''
  let textBefore = ''
  let begunAt = 0
  let writtenAt = 0
  let pressedAt = 0

  /** Letters that were typed while the page was busy arrive all at once, but still know when their keys were pressed. */
  function notePress({ timeStamp, repeat }: KeyboardEvent) {
    pressedAt = timeStamp
    // A key that is held down writes as fast as a scanner.
    if (repeat) text = ''
  }

  function noteText(event: InputEvent) {
    const { inputType, data, target, timeStamp } = event
    const now = pressedAt || timeStamp
    pressedAt = 0
    const to = listener.value
    const isField = target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement
    if (!isField || target === to || inputType !== 'insertText' || !piece.test(data ?? '')) {
      text = ''
      return
    }
    if (!text || now - writtenAt > pause) {
      text = ''
      textBefore = target.value
      begunAt = now
    }
    text += data
    writtenAt = now
    if (text.length < 4 || now - begunAt > text.length * pace || !to?.isConnected) return
    if (target.form || (!textBefore && target.closest('[data-codes], [type=tel]'))) return

    event.preventDefault()
    target.value = textBefore
    target.dispatchEvent(new Event('input'))
    // The scanner types the rest where the focus is.
    to.focus({ preventScroll: true })
    to.value += text
    to.dispatchEvent(new Event('input'))
    text = ''
  }

  addEventListener('keydown', notePress, { capture: true })
  addEventListener('beforeinput', noteText)
  onScopeDispose(() => {
    removeEventListener('keydown', notePress, { capture: true })
    removeEventListener('beforeinput', noteText)
  })
}
