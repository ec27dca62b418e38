import { t } from '@/locale/translate'
import { askQuestion, showToast } from '@/shell/overlay'

export const $Show = {
  success: (text: string) => showToast({ text, icon: 'success', masked: true }, 1500),
  /** A refusal without a reason is still one. */
  error: (text: string, mask = true) => showToast({ text: text || t('system.fail'), masked: mask }, 3000),
  /** For what must not be missed: it stands until the user has read it. */
  tell: (text: string) => askQuestion({ title: t('info.tips'), text, sure: t('system.sure') }),
  /** Settles with true when the user agrees. `name`: what the question is about, so that a slip of the finger shows. */
  ask: (text: string, name = '') => askQuestion({ title: t('info.tips'), text: `${text}\n${name}`.trim(), sure: t('system.sure'), cancel: t('system.cancel') }),
}
