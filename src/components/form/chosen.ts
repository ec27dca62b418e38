import { computed, nextTick, ref, shallowRef, type ShallowRef } from 'vue'
import { sameId } from '@/plain/records'

type Id = number | string

/** The ids that a field holds. The server says "none" with an empty text, 0 or -1. */
export const chosenIds = (value: Id) => String(value).split(',').filter((id) => id && !(Number(id) <= 0))

/** What stands for a choice whose name is not known, or not yet: it must not read as if nothing was chosen. */
export const idText = (ids: readonly string[]) => (ids.length ? `ID ${ids.join()}` : '')

/** What the user reads of a choice: what it was picked as, else what its page calls it. */
export function useChosenName(chosen: { modelValue: Id; name?: string }) {
  const picked = shallowRef<{ id: Id; name: string }>()
  const name = computed(() => {
    if (chosen.modelValue === '') return ''
    return picked.value && sameId(picked.value.id, chosen.modelValue) ? picked.value.name : chosen.name
  })
  return { name, remember: (id: Id, text: string) => { picked.value = { id, name: text } } }
}

/** A picker that is built with the first tap: a form has many, and each asks the server for its list at once. */
export function useLatePicker<Picker>(picker: Readonly<ShallowRef<Picker | null>>) {
  const isNeeded = ref(false)
  async function build() {
    isNeeded.value = true
    await nextTick()
    return picker.value
  }
  return { isNeeded, build }
}
