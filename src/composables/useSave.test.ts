import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { post } from '@/api/endpoint'
import { $api } from '@/common'
import { dialog, toast } from '@/shell/overlay'
import { onPage, playServer } from '../../tests/page'
import { useAction } from './useAction'
import { needed, useSave } from './useSave'

const saveShoe = post<{ name: string }>('/shoe/save')
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

it('saves once until the page is gone, and again after a refusal or a lost request', async () => {
  const sent = playServer()
  const then = vi.fn()
  const { result: form } = onPage(() => useSave({ endpoint: () => saveShoe, fields: () => ({ name: 'boot' }), then }))
  const saveAnd = async (end: 'lose' | 'refuse' | 'accept') => {
    void form.save()
    await vi.advanceTimersByTimeAsync(0)
    const request = sent.at(-1)!
    if (end === 'lose') void request.lose()
    else void request.answer({ code: end === 'accept' ? 1 : 0, msg: '重名' })
    await vi.advanceTimersByTimeAsync(0)
  }
  await saveAnd('lose')
  await saveAnd('refuse')
  expect(toast.value?.text).toBe('重名')
  await saveAnd('accept')
  void form.save()
  expect(sent).toHaveLength(3)
  expect(then).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(1000)
  expect(then).toHaveBeenCalledOnce()
})

it('does not save a record that has not arrived, nor a form that is wrong', () => {
  const sent = playServer()
  let isReady = false
  const { result: form } = onPage(() => useSave({
    isReady: () => isReady, checks: () => 'info.error-tips003', endpoint: () => saveShoe, fields: () => ({ name: '' }),
  }))
  void form.save()
  isReady = true
  void form.save()
  expect(sent).toHaveLength(0)
  expect(toast.value?.text).toBe('请输入账号')
})

it('ends with the reason when something that the form needs is refused', async () => {
  const sent = playServer()
  const number = post<{ cmp?: number }, string>('/shoe/number')
  const { result: form } = onPage(() => useSave({ endpoint: () => saveShoe, fields: async () => ({ name: await needed($api.postForm(number)) }) }))
  void form.save()
  await sent[0]!.answer({ code: 0, msg: '没有编号' })
  expect([toast.value?.text, form.isBusy.value]).toEqual(['没有编号', false])
  expect(sent).toHaveLength(1)
})

it('asks before an action, runs it once and follows up only a success', async () => {
  const sent = playServer()
  const then = vi.fn()
  const { result: remove } = onPage(() => useAction({ ask: 'info.check-del', endpoint: saveShoe, fields: (name: string) => ({ name }), then }))
  void remove('boot')
  void remove('boot')
  dialog.value!.answer(false)
  await vi.advanceTimersByTimeAsync(0)
  expect(sent).toHaveLength(0)
  for (const code of [0, 1]) {
    void remove('boot')
    dialog.value!.answer(true)
    await vi.advanceTimersByTimeAsync(0)
    void sent.at(-1)!.answer({ code, msg: '不能删除' })
    await vi.advanceTimersByTimeAsync(0)
  }
  expect(then).toHaveBeenCalledOnce()
})
