import { phrase } from '@/locale/phrase'
import { showToast } from '@/shell/overlay'
import { $Show } from './show'

/** Copies a text to the clipboard and says so, without blocking the next tap. If that fails, shows the text instead. */
export async function copyText(text: string) {
  try {
    await navigator.clipboard.writeText(text)
  } catch {
    // Browsers offer the clipboard on https pages only. The old way works on all pages.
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
  // iPhones select nothing in a read-only field without an explicit range.
  field.setSelectionRange(0, text.length)
  const isCopied = document.execCommand('copy')
  field.remove()
  return isCopied
}
