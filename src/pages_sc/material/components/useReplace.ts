import type { Endpoint } from '@/api/endpoint'
import { $api, $Show, t } from '@/common'
import { usePage } from '@/shell/pages'

/**
 * Replaces a stored list by the one on screen, then reads it again. It does so even after a refusal: a refused change must not
 * stay on screen, since the next save would send it again.
 */
export function useReplace<Fields>(endpoint: Endpoint<Fields, unknown>, read: () => void) {
  const page = usePage()
  return async (fields: NoInfer<Fields> & { cmp?: number }) => {
    const answer = await $api.postForm(endpoint, fields)
    if (answer.code === 1) $Show.success(t('info.handle-succ'))
    else $Show.error(answer.msg)
    page.after(1200, read)
  }
}
