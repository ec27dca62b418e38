import { t } from '@/locale/translate'
import { askQuestion, showToast } from '@/shell/overlay'

export const $Show = {
  success: (text: string) => showToast({ text, icon: 'success', masked: true }, 1500),
  /** Shows an error. The server may refuse a request without giving a reason: then the text is a general one. */
  error: (text: string, mask = true) => showToast({ text: text || t('system.fail'), masked: mask }, 3000),
  /** Shows a message that the user must not miss, until the user confirms it. */
  tell: (text: string) => askQuestion({ title: t('info.tips'), text, sure: t('system.sure') }),
  /** Resolves with true if the user agrees. `name`: what the question is about, so that the user notices a wrong tap. */
  ask: (text: string, name = '') => askQuestion({ title: t('info.tips'), text: `${text}\n${name}`.trim(), sure: t('system.sure'), cancel: t('system.cancel') }),
}
