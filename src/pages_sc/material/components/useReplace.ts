import { shallowRef, watch, type Ref } from 'vue'
import type { Endpoint } from '@/api/endpoint'
import { $api, $Show, t } from '@/common'
import { useMerge } from '@/composables/useEdits'
import { needed } from '@/composables/useSave'
import { usePage } from '@/shell/pages'

/**
 * Replaces stored lists by those on screen, together with what colleagues have changed since, then reads them again. It does so
 * even after a refusal: a refused change must not stay on screen, since the next save would send it again.
 */
export function useReplace<Fields, Stored>(
  endpoint: Endpoint<Fields, unknown>, stored: Endpoint<object, Stored>, record: Ref<NoInfer<Stored> | undefined>, read: () => void,
) {
  const page = usePage()
  const lists = shallowRef<Stored>()
  const { start, renew } = useMerge(lists, () => needed($api.postForm(stored, {})))
  watch(record, () => start(record.value))
  return async (changed: NoInfer<Stored>, fieldsOf: (merged: NoInfer<Stored>) => NoInfer<Fields> & { cmp?: number }) => {
    lists.value = changed
    await renew()
    const answer = await $api.postForm(endpoint, fieldsOf(lists.value))
    if (answer.code === 1) {
      record.value = lists.value
      $Show.success(t('info.handle-succ'))
    } else {
      $Show.error(answer.msg)
    }
    page.after(1200, read)
  }
}
