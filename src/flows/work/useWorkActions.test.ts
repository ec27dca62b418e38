import { flushPromises } from '@vue/test-utils'
import { ref, shallowRef } from 'vue'
import { expect, it, vi } from 'vitest'
import { listScanRecord, setQrCodeScanRecordCalculated } from '@/api/process'
import { dialog, sheet } from '@/shell/overlay'
import { onPage, playServer } from '../../../tests/page'
import { useWorkActions } from './useWorkActions'

it('settles all that were found and not only the loaded rows, names their number, and says where it had to stop', async () => {
  const sent = playServer()
  const then = vi.fn()
  const list = { rows: shallowRef([]), found: shallowRef({ code: 'M00001', displayAll: 0 }), searches: ref(1), isOutdated: ref(false) }
  const { result: { act, canAct } } = onPage(() => useWorkActions({ list: () => list, listAt: () => listScanRecord, hideAt: false, settleAt: setQrCodeScanRecordCalculated, then }))

  // None is in sight while all are hidden.
  expect(canAct('')).toBe(true)
  void act('')
  expect(sent[0]!.fields).toMatchObject({ code: 'M00001', displayAll: '1', page: '1', limit: '-1' })
  await sent[0]!.answer({ code: 1, data: { data: Array.from({ length: 1802 }, (_, at) => ({ id: at + 1 })), total: 1802 } })
  expect(dialog.value?.text).toContain('1802')
  dialog.value!.answer(true)
  await flushPromises()
  sheet.value!.answer(1)
  await flushPromises()
  await sent[1]!.answer({ code: 1 })
  await sent[2]!.lose()
  expect(sent.slice(1).map(({ fields }) => [fields.srid!.split(',').length, fields.calculate])).toEqual([[1000, '1'], [802, '1']])
  expect(dialog.value?.text).toContain('1000/1802')
  expect(then).toHaveBeenCalledOnce()
})
