import { computed, ref } from 'vue'
import { scanQrCode } from '@/api/process'
import type { BookedBundle } from '@/api/records/process'
import { $api, $Show, t } from '@/common'
import { journal } from '@/common/journal'
import { momentText } from '@/plain/dates'
import { bookBundles, workOn } from './bookBundles'
import { keepChoices, readBoard, startMode, type Board, type Booking, type Mode } from './board'

/** Manages the board of a scanned code: the bundles and processes in sight, and the bookings. */
export function useBoard() {
  const board = ref<Board>()
  const mode = ref<Mode>(0)
  /** Only bundles with this process are shown. */
  const filter = ref<number>()
  const place = ref(-1)
  const current = computed({
    get: () => board.value?.bundles[place.value],
    set: (bundle) => { place.value = board.value?.bundles.findIndex((one) => one === bundle) ?? -1 },
  })
  const shown = computed(() => board.value?.bundles.filter(({ prids }) => !filter.value || prids.includes(filter.value)) ?? [])
  let code = ''
  let isBusy = false
  /** Set when something was, or may have been, booked since the board was read. It must be read again before the next booking. */
  let isOutdated = false

  /** Reads the board of a code. Resolves with the reason if the server refuses. */
  async function read(text: string): Promise<string | undefined> {
    const wasOpen = !!board.value
    const answer = await $api.postForm(scanQrCode, { code: text })
    // The user has closed it meanwhile.
    if (wasOpen && !board.value) return
    if (answer.code !== 1) return answer.msg || t('system.fail')
    const next = readBoard(answer.data, mode.value)
    const lost = journal.unanswered(workOn(next.siid))
    if (board.value) keepChoices(next, board.value, !!lost)
    const scanned = next.bundles.map(({ siid }) => siid).lastIndexOf(next.scanSiid)
    code = text
    board.value = next
    filter.value = undefined
    // After a lost answer the bundle that was worked on stays in sight.
    if ((scanned >= 0 && !(lost && current.value)) || !current.value) place.value = Math.max(scanned, 0)
    isOutdated = false
    if (!lost) return
    journal.about(workOn(next.siid)).forEach(journal.strike)
    void $Show.tell(t('app.readBeforeSaving', { time: momentText(lost.at) }))
  }

  /** Reads the board again, and resolves with whether it is up to date. A closed board stays closed. */
  async function reload(): Promise<boolean> {
    if (!board.value) return false
    isOutdated = true
    const refusal = await read(code)
    if (refusal) $Show.error(refusal)
    return !refusal
  }

  /** Books units. Resolves with the new records, or with `undefined` if a part was not booked. */
  async function book(bookings: readonly Booking[]): Promise<BookedBundle[] | undefined> {
    if (isBusy) return
    if (isOutdated) return void await reload()
    isBusy = true
    isOutdated = true
    try {
      const { rows, refusal, isLost } = await bookBundles(board.value!.siid, mode.value, bookings)
      if (!refusal && !isLost) {
        $Show.success(t('info.handle-succ'))
        return rows
      }
      if (refusal) await $Show.tell(refusal)
      await reload()
    } finally {
      isBusy = false
    }
  }

  function setMode(next: Mode) {
    mode.value = next
    startMode(board.value!.bundles, next)
  }

  function setFilter(process?: number) {
    filter.value = process
    if (!current.value || !shown.value.includes(current.value)) current.value = shown.value[0]
  }

  /** Closes the board, but not while something is being booked: if the server then refuses, the selection would be lost. */
  function close() {
    if (isBusy) return
    board.value = undefined
    mode.value = 0
  }
  return { board, mode, filter, current, shown, read, reload, book, setMode, setFilter, close }
}
