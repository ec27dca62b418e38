import { computed, nextTick, ref, shallowRef, type ShallowRef } from 'vue'
import { sameId } from '@/plain/records'

type Id = number | string

/** Returns the ids that a field holds. The server writes "none" as an empty text, 0 or -1. */
export const chosenIds = (value: Id) => String(value).split(',').filter((id) => id && !(Number(id) <= 0))

/** Returns the text for a choice whose name is unknown or still loading. Without it the field would look empty. */
export const idText = (ids: readonly string[]) => (ids.length ? `ID ${ids.join()}` : '')

/** Returns the name of a choice: the one from the picker if the user has picked it, otherwise the one that the page passes. */
export function useChosenName(chosen: { modelValue: Id; name?: string }) {
  const picked = shallowRef<{ id: Id; name: string }>()
  const name = computed(() => {
    if (chosen.modelValue === '') return ''
    return picked.value && sameId(picked.value.id, chosen.modelValue) ? picked.value.name : chosen.name
  })
  return { name, remember: (id: Id, text: string) => { picked.value = { id, name: text } } }
}

/** Builds a picker only at the first tap. A form may have many, and each loads its list as soon as it is built. */
export function useLatePicker<Picker>(picker: Readonly<ShallowRef<Picker | null>>) {
  const isNeeded = ref(false)
  async function build() {
    isNeeded.value = true
    await nextTick()
    return picker.value
  }
  return { isNeeded, build }
}
