import { computed, shallowRef, watch } from 'vue'
import type { Endpoint } from '@/api/endpoint'
import { $Show, t } from '@/common'
import { useRecord, type Asked } from '@/composables/useRecord'
import { onNewDay } from '@/shell/presentDay'

/**
 * Reads the figures for what the user chooses, such as a period. If those of a new choice can't be read, the previous choice and
 * its figures come back. `isLost` means that there are none.
 */
export function useChosenRecord<Choice, Fields, Data>(
  endpoint: Endpoint<Fields, Data>, start: Choice, fieldsOf: (choice: Choice) => Asked<NoInfer<Fields>>, { quiet = false } = {},
) {
  const wanted = shallowRef(start)
  const { record: found, isLost, load } = useRecord(endpoint, () => fieldsOf(wanted.value), { quiet })
  const last = shallowRef<{ choice: Choice; record: Data }>()
  watch(found, (record) => { if (record) last.value = { choice: wanted.value, record } }, { flush: 'sync' })
  onNewDay(() => {
    last.value = undefined
    void load()
  })

  const kept = computed(() => (isLost.value ? last.value : undefined))
  watch(kept, (before) => { if (before && quiet) $Show.error(t('app.notRead'), false) })

  const asked = () => JSON.stringify(fieldsOf(wanted.value))
  const choice = computed({
    get: () => kept.value?.choice ?? wanted.value,
    set: (chosen) => {
      const before = asked()
      wanted.value = chosen
      // Choosing the same again reads the present figures.
      if (asked() === before) void load()
    },
  })
  return {
    choice, load, record: computed(() => kept.value?.record ?? found.value),
    isLost: computed(() => isLost.value && !kept.value),
  }
}
