import { onScopeDispose, ref, shallowRef } from 'vue'
import type { Endpoint } from '@/api/endpoint'
import { $api, $Show } from '@/common'

/**
 * What a page shows when it is no list. `isLost` after a refusal or a lost request: what was there before stays, and
 * `<ReadAgain v-if="isLost" @click="load" />` offers another try.
 */
export function useRecord<Fields, Data>(endpoint: Endpoint<Fields, Data>, fields?: NoInfer<Fields> & { cmp?: number | string }) {
  const record = shallowRef<Data>()
  const isLost = ref(false)
  let newest = 0

  async function load() {
    const own = ++newest
    const answer = await $api.postForm(endpoint, fields).catch(() => undefined)
    if (own !== newest) return
    isLost.value = answer?.code !== 1
    if (answer?.code === 1) record.value = answer.data
    else if (answer) $Show.error(answer.msg)
  }

  onScopeDispose(() => { newest++ })
  void load()
  return { record, isLost, load }
}
