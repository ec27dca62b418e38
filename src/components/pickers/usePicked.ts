import { computed, ref } from 'vue'

/**
 * What is ticked in a picker, in the order of the taps. It is kept apart from the rows on the screen: a search or a
 * further page changes nothing in it, and an id can be ticked before its row has come.
 */
export function usePicked<Row>(idOf: (row: Row) => string) {
  const ids = ref<string[]>([])
  /** Every row that has come, in the order of the list. */
  const known = new Map<string, Row>()
  const place = (row: Row) => ids.value.indexOf(idOf(row))

  return {
    ids,
    count: computed(() => ids.value.length),
    /** -1 when the row is not ticked. */
    place,
    has: (row: Row) => place(row) >= 0,
    toggle(row: Row) {
      const at = place(row)
      if (at >= 0) ids.value.splice(at, 1)
      else ids.value.push(idOf(row))
    },
    learn: (rows: readonly Row[]) => rows.forEach((row) => known.set(idOf(row), row)),
    forget: () => known.clear(),
    isMissing: () => ids.value.some((id) => !known.has(id)),
    inOrderOfTaps: () => ids.value.flatMap((id) => known.get(id) ?? []),
    inOrderOfList: () => [...known].flatMap(([id, row]) => (ids.value.includes(id) ? [row] : [])),
  }
}
