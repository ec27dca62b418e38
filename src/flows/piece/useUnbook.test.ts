/*
 * Drives the deletion of a booking against a played server and checks when the user is asked
 * first. A round looks up the work on the code, then either reaches the delete request at once or
 * stops at a dialog. All rounds share one booked row, so none of them may really remove it.
 */
import { flushPromises } from '@vue/test-utils'
import { ref } from 'vue'
import { expect, it } from 'vitest'
import { cancelQrCodeScanRecord } from '@/api/process'
import { dialog } from '@/shell/overlay'
import { onPage, playServer } from '../../../tests/page'
import { bookedRows } from './pieceRows'
import { useUnbook } from './useUnbook'

it('asks before a booking is deleted only if later work on the same code goes with it, or may do so', async () => {
  const sent = playServer()
  const booked = { all: [{ data: [{ id: 7 }] }], data: [{ siid: 1, siNumber: 'J1', code: 'P1' }] }
  const rows = ref(bookedRows(booked as never, '针车'))
  const { result: unbook } = onPage(() => useUnbook(rows))
  const record = (id: number, siid = 1) => ({ id, siid, processName: '套楦', ename: '王建国' })
  for (const [records, later] of [
    [[record(6), record(7)], false],
    // A plate's code also finds the work on its other bundles.
    [[record(7), record(8, 2)], false],
    [[record(7), record(8)], true],
  ] as const) {
    void unbook(rows.value[0]!)
    await sent.at(-1)!.answer({ code: 1, data: { data: records } })
    expect(dialog.value?.text.includes('套楦 王建国') ?? false).toBe(later)
    dialog.value?.answer(false)
    await flushPromises()
    expect(sent.at(-1)!.path === cancelQrCodeScanRecord).toBe(!later)
    // The deletion is refused, so the row is still there for the next round.
    if (!later) await sent.at(-1)!.answer({ code: 0, msg: '' })
  }
  void unbook(rows.value[0]!)
  // A refused lookup leaves it open whether later work exists, so the question has to come up
  // anyway.
  await sent.at(-1)!.answer({ code: 0, msg: '没有权限' })
  expect(dialog.value).toBeDefined()
  dialog.value!.answer(false)
})
