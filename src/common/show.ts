import { t } from '@/locale/translate'
import { askQuestion, showToast } from '@/shell/overlay'

export const $Show = {
  success: (text: string) => showToast({ text, icon: 'success', masked: true }, 1500),
  error: (text: string, mask = true) => showToast({ text, masked: mask }, 3000),
  /** Settles with true when the user agrees. */
  ask: (text: string) => askQuestion({ title: t('info.tips'), text, sure: t('system.sure'), cancel: t('system.cancel') }),
}
