import { phrase } from '@/locale/phrase'
import { showToast } from '@/shell/overlay'
import { $Show } from './show'

/** Puts a text on the clipboard and says so, without holding up the next tap. Where that fails, the user can mark it himself. */
export async function copyText(text: string) {
  try {
    await navigator.clipboard.writeText(text)
  } catch {
    // Browsers offer the clipboard on safe connections only; the old way works on all.
    if (!copyBySelection(text)) return void $Show.tell(`${phrase('system.copy', 'system.fail')}\n${text}`)
  }
  showToast({ text: phrase('system.copy', 'system.success'), icon: 'success', masked: false }, 1500)
}

function copyBySelection(text: string): boolean {
  const field = document.createElement('textarea')
  field.value = text
  field.readOnly = true
  document.body.append(field)
  field.select()
  // iPhones select nothing of a field that can't be changed, unless they are told from where to where.
  field.setSelectionRange(0, text.length)
  const isCopied = document.execCommand('copy')
  field.remove()
  return isCopied
}
