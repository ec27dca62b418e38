import { flushPromises } from '@vue/test-utils'
import { ref, shallowRef } from 'vue'
import { expect, it, vi } from 'vitest'
import { listProcessScanRecord, setScanRecordsCalculated } from '@/api/process'
import { dialog, sheet } from '@/shell/overlay'
import { onPage, playServer } from '../../../tests/page'
import { useWorkActions } from './useWorkActions'

it('settles all that were found, also more than the server takes at once, and says where it had to stop', async () => {
  const sent = playServer()
  const then = vi.fn()
  const total = ref(1000)
  const list = { rows: shallowRef([{ id: 1 }]), total, found: shallowRef({ pid: 5 }), isOutdated: ref(false) }
  const { result: { act } } = onPage(() => useWorkActions({ list: () => list, listAt: listProcessScanRecord, hideAt: false, settleAt: setScanRecordsCalculated, then }))
  async function settleAll() {
    void act('')
    dialog.value!.answer(true)
    await flushPromises()
    sheet.value!.answer(1)
    await flushPromises()
  }
  await settleAll()
  expect(sent[0]!.fields).toMatchObject({ pid: '5', page: '1', limit: '1000', calculate: '1', displayAll: '1' })
  await sent[0]!.answer({ code: 1 })

  total.value = 1802
  await settleAll()
  await sent[1]!.answer({ code: 1, data: { data: Array.from({ length: 1802 }, (_, at) => ({ id: at + 1 })), total: 1802 } })
  await sent[2]!.answer({ code: 1 })
  await sent[3]!.lose()
  expect(sent.slice(2).map(({ fields }) => [fields.srid!.split(',').length, fields.calculate])).toEqual([[1000, '1'], [802, '1']])
  expect(dialog.value?.text).toContain('1000/1802')
  expect(then).toHaveBeenCalledOnce()
})
