import { phrase } from '@/locale/phrase'
import { showToast } from '@/shell/overlay'

/** Puts a text on the clipboard and says so, without holding up the next tap. */
export async function copyText(text: string) {
  try {
    await navigator.clipboard.writeText(text)
  } catch {
    // Browsers offer the clipboard on safe connections only; the old way works on all.
    copyBySelection(text)
  }
  showToast({ text: phrase('system.copy', 'system.success'), icon: 'success', masked: false }, 1500)
}

function copyBySelection(text: string) {
  const field = document.createElement('textarea')
  field.value = text
  field.readOnly = true
  document.body.append(field)
  field.select()
  document.execCommand('copy')
  field.remove()
}
