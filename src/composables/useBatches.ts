import { computed, onScopeDispose, ref, watch } from 'vue'

/** How many rows fit on a phone's screen. */
const first = 8
const size = 20
const pause = 50

/**
 * Draws the rows of a sheet, which may be hundreds, in batches: the first ones appear when the sheet opens, the others follow. A
 * closed sheet has none. `<PickerSheet @open="batches.open" @closed="batches.close">`
 */
export function useBatches<Row>(rows: () => readonly Row[]) {
  const limit = ref(0)
  let timer: ReturnType<typeof setTimeout> | undefined

  function grow() {
    limit.value += size
    timer = undefined
    goOn()
  }
  function goOn() {
    if (limit.value > 0 && limit.value < rows().length) timer ??= setTimeout(grow, pause)
  }
  function close() {
    clearTimeout(timer)
    timer = undefined
    limit.value = 0
  }
  function open() {
    close()
    limit.value = first
    goOn()
  }
  watch(() => rows().length, goOn)
  onScopeDispose(close)
  return { shown: computed(() => rows().slice(0, limit.value)), open, close }
}
