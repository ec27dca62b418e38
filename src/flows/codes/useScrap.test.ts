import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { ref } from 'vue'
import { getStockQrCode, validCode } from '@/api/stock'
import { dialog, hideToast, toast } from '@/shell/overlay'
import { onPage, playServer } from '../../../tests/page'
import { useScrap } from './useScrap'

it.each([[true, '操作成功'], [false, undefined]])('asks for the codes themselves after a lost answer, also when they no longer stand in the loaded rows (gone: %s)', async (isGone, said) => {
  const sent = playServer()
  const codes = [{ id: 1, number: 'K1' }, { id: 2, number: 'K2' }]
  const { result: scrap } = onPage(() => useScrap(validCode, getStockQrCode, { found: ref({ planid: 7 }), reload: vi.fn() }, 'ids'))
  const agree = async () => {
    void scrap(codes)
    await flushPromises()
    dialog.value!.answer(true)
    await flushPromises()
  }
  await agree()
  await sent[0]!.lose()
  hideToast()
  await agree()
  expect(sent[1]).toMatchObject({ path: getStockQrCode, fields: { planid: '7', number: 'K2', limit: '-1' } })
  await sent[1]!.answer({ code: 1, data: { data: isGone ? [] : [codes[1]], total: 1 } })
  expect([sent.slice(2).map(({ fields }) => fields.ids), toast.value?.text]).toEqual([isGone ? [] : ['1,2'], said])
})
