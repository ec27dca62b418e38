import { computed, ref, shallowReactive } from 'vue'

/**
 * What is ticked in a picker, in the order of the taps. It is kept apart from the rows on the screen: a search or a
 * further page changes nothing in it, and an id can be ticked before its row has come.
 */
export function usePicked<Row>(idOf: (row: Row) => string) {
  const ids = ref<string[]>([])
  /** Every row that has come, in the order of the list. */
  const known = shallowReactive(new Map<string, Row>())
  /** What was ticked from the start. The list may have lost it since. */
  const given = shallowReactive(new Map<string, Row>())
  const rowOf = (id: string) => known.get(id) ?? given.get(id)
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
    /** Ticks these rows, or ids whose rows are still to come. */
    begin(chosen: readonly (Partial<Row> | number | string)[]) {
      given.clear()
      ids.value = chosen.map((one) => {
        if (typeof one !== 'object') return String(one)
        const id = idOf(one as Row)
        given.set(id, one as Row)
        return id
      })
    },
    /** Ticked from the start, and not in the list as far as it has come. */
    unlisted: computed(() => [...given].flatMap(([id, row]) => (known.has(id) ? [] : [row]))),
    learn: (rows: readonly Row[]) => rows.forEach((row) => known.set(idOf(row), row)),
    forget: () => known.clear(),
    isMissing: () => ids.value.some((id) => !rowOf(id)),
    /** The list has them no more. */
    dropMissing: () => { ids.value = ids.value.filter(rowOf) },
    inOrderOfTaps: () => ids.value.flatMap((id) => rowOf(id) ?? []),
    inOrderOfList: () => [...new Map([...known, ...given, ...known])].flatMap(([id, row]) => (ids.value.includes(id) ? [row] : [])),
  }
}
