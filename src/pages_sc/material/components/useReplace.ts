import type { Ref } from 'vue'
import type { Endpoint } from '@/api/endpoint'
import { $api, $Show, t } from '@/common'
import { needed } from '@/composables/useSave'
import { withEdits } from '@/plain/edits'
import { usePage } from '@/shell/pages'

/**
 * Replaces stored lists by those on screen, together with what colleagues have changed since, then reads them again. It does so
 * even after a refusal: a refused change must not stay on screen, since the next save would send it again.
 */
export function useReplace<Fields, Stored>(
  endpoint: Endpoint<Fields, unknown>, stored: Endpoint<object, Stored>, record: Ref<NoInfer<Stored> | undefined>, read: () => void,
) {
  const page = usePage()
  /** The lists on screen when they were last sent, until the server answers. */
  let sent: Stored | undefined
  return async (changed: NoInfer<Stored>, fieldsOf: (merged: NoInfer<Stored>) => NoInfer<Fields> & { cmp?: number }) => {
    const now = await needed($api.postForm(stored, {}))
    const merged = withEdits(record.value!, changed, now, { sent })
    sent = changed
    const answer = await $api.postForm(endpoint, fieldsOf(merged))
    sent = undefined
    if (answer.code === 1) $Show.success(t('info.handle-succ'))
    else $Show.error(answer.msg)
    page.after(1200, read)
  }
}
