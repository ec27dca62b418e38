import { useWindowEvent } from './useWindowEvent'

/** What is being written into a field, from its first character or the last pause on. */
interface Writing {
  field: HTMLInputElement | HTMLTextAreaElement
  /** What the field contained before. */
  before: string
  /** Nothing of that is left: the field was empty, or its text was selected. */
  isAlone: boolean
  /** Ends with a line break if Enter was pressed. */
  text: string
  /** Where it begins in `text`: an input method writes a whole word with each key, also what was there before the pause. */
  start: number
  /** How many keys that took. Phones' keyboards may write a whole word with one. */
  keys: number
  begunAt: number
  writtenAt: number
}

/** Milliseconds for each key. Scanners need 30 at most. Hands are as fast for a few letters, but not for a whole text. */
const pace = 45
/** After so many milliseconds without a key something else begins, such as a code after a remark. */
export const pause = 300
/** What a scanner types. A fast hand may write a short word, but doesn't reach Enter as fast. */
const typedCode = /\d|\n$|.{6}/
/** What it writes at once, if it types no single keys. */
const wholeCode = /^[!-~]*\d[!-~]*\n?$/

/**
 * Follows what is written into fields, and tells scanners from hands. The returned function ends a text: it returns what a scanner
 * has typed, or `undefined` if a user wrote it. `isSure` is false for a text that came at once, without Enter: it may also be a number
 * that the phone's keyboard has offered.
 */
export function useScannedText() {
  let writing: Writing | undefined
  /** The underlined text of an input method, which is written anew with each key. */
  let composed = ''
  let pressedAt = 0

  useWindowEvent('keydown', ({ key, timeStamp, repeat, isComposing }) => {
    pressedAt = timeStamp
    // A key that is held down writes as fast as a scanner.
    if (repeat) writing = undefined
    if (!writing || key !== 'Enter' || isComposing) return
    writing.text += '\n'
    writing.keys += 1
    writing.writtenAt = timeStamp
  })

  useWindowEvent('beforeinput', ({ inputType, data, target, timeStamp }) => {
    // Letters that were typed while the page was busy arrive all at once, but still know when their keys were pressed.
    const now = pressedAt || timeStamp
    pressedAt = 0
    if (inputType === 'insertLineBreak') return

    const isComposed = inputType === 'insertCompositionText'
    const replaced = isComposed ? composed : ''
    composed = isComposed && data || ''
    const isField = target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement
    // Swiped and spoken words come as a whole.
    const isTyped = isComposed ? composed.length <= replaced.length + 1 : inputType === 'insertText'
    if (!isField || !isTyped || !data) {
      writing = undefined
      return
    }
    if (writing?.field !== target || now - writing.writtenAt > pause) {
      const { value: before, selectionStart, selectionEnd } = target
      const isAlone = !before || (selectionStart === 0 && selectionEnd === before.length)
      writing = { field: target, before, isAlone, text: replaced, start: replaced.length, keys: 0, begunAt: now, writtenAt: now }
    }
    writing.text = writing.text.slice(0, writing.text.length - replaced.length) + data
    writing.keys += 1
    writing.writtenAt = now
  })
  // Not at its end, which browsers don't report for a text that was taken out of its field.
  useWindowEvent('compositionstart', () => { composed = '' })

  return () => {
    const ended = writing
    writing = undefined
    if (!ended || ended.writtenAt - ended.begunAt > (ended.keys - 1) * pace) return
    const text = ended.text.slice(ended.start)
    const isAtOnce = ended.keys < 4
    if (text.trimEnd().length < 4 || !(isAtOnce ? wholeCode : typedCode).test(text)) return
    return { ...ended, text, isSure: !isAtOnce || text.endsWith('\n') }
  }
}
