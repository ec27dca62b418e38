import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { ref, shallowRef } from 'vue'
import { validCode } from '@/api/stock'
import { dialog } from '@/shell/overlay'
import { onPage, playServer } from '../../../tests/page'
import { useScrap } from './useScrap'

it('shows what went with a lost answer instead of scrapping it again', async () => {
  const sent = playServer()
  const codes = [{ id: 1, number: 'K1' }, { id: 2, number: 'K2' }]
  const rows = shallowRef(codes)
  const isOutdated = ref(true)
  const reload = () => {
    if (!isOutdated.value) rows.value = []
    return Promise.resolve()
  }
  const { result: scrap } = onPage(() => useScrap(validCode, { rows, reload, isOutdated }, 'ids'))
  const agree = async () => {
    void scrap(codes)
    await flushPromises()
    dialog.value!.answer(true)
    await flushPromises()
  }
  await agree()
  expect(sent.map(({ fields }) => fields.ids)).toEqual(['1,2'])
  await sent[0]!.lose()
  // Nor when the list could not be read again either.
  await agree()
  expect([sent.length, rows.value]).toEqual([1, codes])
  isOutdated.value = false
  await agree()
  expect([sent.length, rows.value]).toEqual([1, []])
})
