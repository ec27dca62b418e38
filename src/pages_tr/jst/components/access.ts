import { isJuAuth } from '@/api/stock'
import { $api, $Show, t } from '@/common'

/** Resolves with whether the company's link to JuShuiTan is authorised. Tells the user if it isn't. */
export async function hasAccess(): Promise<boolean> {
  const answer = await $api.postForm(isJuAuth, {})
  const isAllowed = answer.code === 1 && !!answer.data?.auth
  if (!isAllowed) $Show.error(answer.code === 1 ? t('info.error-tips083') : answer.msg)
  return isAllowed
}
