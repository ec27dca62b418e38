import { computed, ref, shallowReactive } from 'vue'

/**
 * The ticked rows of a picker, in the order of the taps. They are kept separate from the rows on the screen: a search or a
 * further page does not change them, and an id can be ticked before its row has loaded.
 */
export function usePicked<Row>(idOf: (row: Row) => string) {
  const ids = ref<string[]>([])
  /** All rows that have loaded, in the order of the list. */
  const known = shallowReactive(new Map<string, Row>())
  /** The rows that were ticked when the picker opened. The list may no longer have them. */
  const given = shallowReactive(new Map<string, Row>())
  const rowOf = (id: string) => known.get(id) ?? given.get(id)
  const place = (row: Row) => ids.value.indexOf(idOf(row))
  const has = (row: Row) => place(row) >= 0
  /** Rows that were ticked when the picker opened, and are not among the loaded rows. */
  const unlisted = computed(() => [...given].flatMap(([id, row]) => (known.has(id) ? [] : [row])))

  return {
    ids,
    count: computed(() => ids.value.length),
    /** -1 if the row is not ticked. */
    place,
    has,
    toggle(row: Row) {
      const at = place(row)
      if (at >= 0) ids.value.splice(at, 1)
      else ids.value.push(idOf(row))
    },
    /** Ticks these rows, or ids whose rows have not loaded yet. */
    begin(chosen: readonly (Partial<Row> | number | string)[]) {
      given.clear()
      ids.value = chosen.map((one) => {
        if (typeof one !== 'object') return String(one)
        const id = idOf(one as Row)
        given.set(id, one as Row)
        return id
      })
    },
    unlisted,
    learn: (rows: readonly Row[]) => rows.forEach((row) => known.set(idOf(row), row)),
    forget: () => known.clear(),
    isMissing: () => ids.value.some((id) => !rowOf(id)),
    /** Unticks ids that the list does not have. */
    dropMissing: () => { ids.value = ids.value.filter(rowOf) },
    inOrderOfTaps: () => ids.value.flatMap((id) => rowOf(id) ?? []),
    inOrderOfList: () => [...known.values(), ...unlisted.value].filter(has),
  }
}
