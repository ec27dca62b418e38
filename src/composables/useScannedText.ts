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
  begunAt: number
  writtenAt: number
}

/** Milliseconds for each key. Scanners need 30 at most. Hands are as fast for a few letters, but not for a whole text. */
const pace = 45
/** After so many milliseconds without a key something else begins, such as a code after a remark. */
export const pause = 300
/** What scanners write at once, if they type no single keys. The phone's keyboard writes whole words in this way. */
const wholeCode = /^[!-~]*\d[!-~]*\n?$/
/** A fast hand may write a short word, but doesn't reach Enter as fast. */
const isCode = (text: string) => text.trimEnd().length > 3 && /\d|\n$|.{6}/.test(text)

/**
 * Follows what is written into fields, and tells scanners from hands. The returned function ends a text: it returns what a scanner
 * has typed, or `undefined` if a user wrote it.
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
    writing.writtenAt = timeStamp
  })

  useWindowEvent('beforeinput', ({ inputType, data, target, timeStamp }) => {
    // Letters that were typed while the page was busy arrive all at once, but still know when their keys were pressed.
    const now = pressedAt || timeStamp
    pressedAt = 0
    if (inputType === 'insertLineBreak') return

    const isComposed = inputType === 'insertCompositionText'
    const replaced = isComposed ? composed.length : 0
    composed = isComposed && data || ''
    const isField = target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement
    const isTyped = isComposed || inputType === 'insertText'
    if (!isField || !isTyped || !data || (data.length > replaced + 1 && (isComposed || !wholeCode.test(data)))) {
      writing = undefined
      return
    }
    if (writing?.field !== target || now - writing.writtenAt > pause) {
      const { value: before, selectionStart, selectionEnd } = target
      const isAlone = !before || (selectionStart === 0 && selectionEnd === before.length)
      writing = { field: target, before, isAlone, text: '', begunAt: now, writtenAt: now }
    }
    writing.text = writing.text.slice(0, writing.text.length - replaced) + data
    writing.writtenAt = now
  })
  useWindowEvent('compositionend', () => { composed = '' })

  return () => {
    const ended = writing
    writing = undefined
    const isFast = ended && ended.writtenAt - ended.begunAt <= (ended.text.length - 1) * pace
    return isFast && isCode(ended.text) ? ended : undefined
  }
}
