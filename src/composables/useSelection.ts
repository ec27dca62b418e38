import { computed, ref, toRaw, unref, watch, type MaybeRef, type Ref } from 'vue'
import { sum } from '@/plain/money'

/**
 * The ticked rows of a list. A tick belongs to the record, so it survives a reload and disappears with its row. A new search or
 * another list clears all ticks, so that the user never changes rows that are out of sight.
 */
export function useSelection<Row>(
  list: MaybeRef<{ rows: Ref<readonly Row[]>; searches?: Ref<number> }>, idOf: (row: Row) => number | string,
) {
  const rows = computed(() => unref(list).rows.value)
  const ticked = ref(new Set<string>())
  const clear = () => ticked.value.clear()
  watch([() => unref(list), () => unref(list).searches?.value], clear)
  const key = (row: Row) => String(idOf(row))
  /** Watches the set of ticks as a whole: with thousands of rows, watching each tick takes longer than going through them. */
  const selected = computed(() => {
    const all = ticked.value.size ? toRaw(ticked.value) : undefined
    return all ? rows.value.filter((row) => all.has(key(row))) : []
  })
  const isAll = computed(() => rows.value.length > 0 && selected.value.length === rows.value.length)

  return {
    selected,
    isAll,
    count: computed(() => selected.value.length),
    /** Joined by ",", as the server takes them. */
    ids: computed(() => selected.value.map(idOf).join(',')),
    has: (row: Row) => ticked.value.has(key(row)),
    toggle(row: Row) {
      if (!ticked.value.delete(key(row))) ticked.value.add(key(row))
    },
    toggleAll() {
      ticked.value = new Set(isAll.value ? [] : rows.value.map(key))
    },
    clear,
    sum: (amount: (row: Row) => number | string) => sum(selected.value.map(amount), 4),
  }
}
