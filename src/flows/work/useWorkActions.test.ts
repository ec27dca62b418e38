/*
 * Checks how settling collects the records that a search found, in pages of up to 1000, and then
 * changes them in batches. The answers shift between the pages, as when others book or delete
 * meanwhile. Totals and ids are chosen so that a record counted twice or missed would show.
 */
import { flushPromises } from '@vue/test-utils'
import { ref, shallowRef } from 'vue'
import { expect, it, vi } from 'vitest'
import { listScanRecord, setQrCodeScanRecordCalculated } from '@/api/process'
import { RequestFailed } from '@/common/request'
import { dialog, sheet } from '@/shell/overlay'
import { onPage, playServer } from '../../../tests/page'
import { useWorkActions } from './useWorkActions'

/** Records from the newest to the oldest of a thousand, or to the first. */
const records = (newest: number, total: number) =>
  ({ code: 1, data: { data: Array.from({ length: Math.min(1000, newest) }, (_, at) => ({ id: newest - at })), total } })

function foundWork(then = vi.fn()) {
  const sent = playServer()
  // The search is done but no row is loaded, so the ids can come only from the server's answers.
  const list = { rows: shallowRef([]), found: shallowRef({ code: 'M00001', displayAll: 0 }), searches: ref(1), isOutdated: ref(false) }
  const { result } = onPage(() => useWorkActions({ list: () => list, listAt: () => listScanRecord, hideAt: false, settleAt: setQrCodeScanRecordCalculated, then }))
  return { sent, then, ...result }
}

it('settles all that were found and not only the loaded rows, names their number, and says where it had to stop', async () => {
  const { sent, then, act, canAct } = foundWork()
  // None is in sight while all are hidden.
  expect(canAct('')).toBe(true)
  void act('')
  expect(sent[0]!.fields).toMatchObject({ code: 'M00001', displayAll: '1', page: '1', limit: '1000' })
  await sent[0]!.answer(records(1802, 1802))
  // Booked meanwhile, three have pushed others to this page.
  await sent[1]!.answer(records(805, 1805))
  // The first page ends at id 803 and the second begins at 805, so 803 to 805 come twice: 1000 +
  // 805 - 3 = 1802.
  expect(dialog.value?.text).toContain('1802')
  dialog.value!.answer(true)
  await flushPromises()
  sheet.value!.answer(1)
  await flushPromises()
  await sent[2]!.answer({ code: 1 })
  await sent[3]!.lose()
  // The ids go out joined by commas, at most 1000 a request, so 1802 records take two.
  expect(sent.slice(2).map(({ fields }) => [fields.srid!.split(',').length, fields.calculate])).toEqual([[1000, '1'], [802, '1']])
  // Only the first batch was confirmed, so 1000 count as done. `then` still runs, since those have
  // changed.
  expect(dialog.value?.text).toContain('1000/1802')
  expect(then).toHaveBeenCalledOnce()
  dialog.value!.answer(true)
})

it('leaves none out when others are deleted meanwhile, and changes nothing without the whole list', async () => {
  const { sent, act } = foundWork()
  // The expectation is attached before any answer is played, so that the rejection finds a
  // handler; it is awaited further down.
  const failure = expect(act('')).rejects.toThrow(RequestFailed)
  await sent[0]!.answer(records(1802, 1802))
  // 802 stands on the first page now.
  await sent[1]!.answer(records(801, 1801))
  // The pages add up to the new total of 1801 although 802 is missing, so a matching sum is not
  // enough and the reading starts over.
  expect(sent[2]!.fields.page).toBe('1')
  await sent[2]!.answer(records(1801, 1801))
  await sent[3]!.lose()
  await failure
  // All four requests were for the list: with a page lost, the user is asked nothing and no record
  // is settled.
  expect([sent.length, dialog.value]).toEqual([4, undefined])
})
