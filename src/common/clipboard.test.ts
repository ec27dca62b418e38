/*
 * Checks that copyText answers with either a toast or a dialog holding the text.
 */
import { expect, test } from 'vitest'
import { dialog, toast } from '@/shell/overlay'
import { copyText } from './clipboard'

test.each([true, false])('says that a text was copied only when it was: %s', async (isCopied) => {
  document.execCommand = () => isCopied
  await copyText('XS00274')
  expect([toast.value?.text, dialog.value?.text]).toEqual(isCopied ? ['复制成功', undefined] : [undefined, '复制失败\nXS00274'])
  // The toast is shared state, so the failing case would otherwise still find this one.
  toast.value = undefined
})
