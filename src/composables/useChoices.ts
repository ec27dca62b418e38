import { computed } from 'vue'
import type { Endpoint } from '@/api/endpoint'
import { sameId } from '@/plain/records'
import { useRecord, type Asked } from './useRecord'

export type Choice<Value> = readonly [value: Value, text: string]

interface Options<Fields, Data, Value> {
  fields?: Asked<Fields> | (() => Asked<Fields> | undefined)
  /** Makes the values and their texts from the server's answer. */
  read: (data: Data) => readonly Choice<Value>[]
  /** The choice that the form's record holds. It stays in the list even if the server no longer offers it. */
  stored?: () => Choice<Value> | undefined
}

/**
 * Loads the choices of a form field, such as for a `ChoiceRow`. Each list loads on its own in the background, so that a refused
 * one does not affect the others. If `isLost`, `load` asks again.
 */
export function useChoices<Fields, Data, Value extends number | string>(
  endpoint: Endpoint<Fields, Data>, { fields, read, stored }: Options<NoInfer<Fields>, NoInfer<Data>, Value>,
) {
  const { record, isLost, load } = useRecord(endpoint, fields, { quiet: true })
  const choices = computed(() => {
    const listed = record.value ? read(record.value) : []
    const kept = stored?.()
    return kept && !listed.some(([value]) => sameId(value, kept[0])) ? [...listed, kept] : listed
  })
  return { choices, isLost, load }
}
