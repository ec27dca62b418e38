import { computed } from 'vue'
import type { Endpoint } from '@/api/endpoint'
import { sameId } from '@/plain/records'
import { useRecord, type Asked } from './useRecord'

export type Choice<Value> = readonly [value: Value, text: string]

interface Options<Fields, Data, Value> {
  fields?: Asked<Fields> | (() => Asked<Fields> | undefined)
  /** Values and their texts, made of what the server answers. */
  read: (data: Data) => readonly Choice<Value>[]
  /** What the form's record holds. It stays a choice, also where the list has lost it. */
  stored?: () => Choice<Value> | undefined
}

/**
 * A list of choices of a form, such as for a `ChoiceRow`. Each is asked for on its own and in the background, so one that
 * is refused spoils no other; `load` asks again for one that `isLost`.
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
