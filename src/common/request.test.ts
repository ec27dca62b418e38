import { flushPromises } from '@vue/test-utils'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { post } from '@/api/endpoint'
import { hideToast, mask, toast } from '@/shell/overlay'
import { pages } from '@/shell/pages'
import { storage } from '@/shell/storage'
import { playServer, type Sent } from '../../tests/page'
import { $api, entry, SessionEnded } from './request'

const save = post<{ name?: string | null; count?: number; note?: string }, string>('/save')
let sent: Sent[]
beforeEach(() => {
  sent = playServer()
  hideToast()
  vi.spyOn(pages, 'relaunch').mockResolvedValue()
  storage.set('token2', 'T1')
  storage.set('cmp2', 7)
})

describe('a request', () => {
  it('carries the session, and no "null" or "undefined" as text', async () => {
    void $api.postUnshown(save, { name: null, count: 0, note: undefined })
    expect(sent[0]).toMatchObject({ path: '/save', fields: { name: '', count: '0', cmp: '7' }, headers: { 'X-Token': 'T1', agent: 'APP2.0' } })
    expect(sent[0]!.fields).not.toHaveProperty('note')
    void $api.postShareForm(save, { cmp: 9 }, { 'X-Token': 'other' })
    expect(sent[1]).toMatchObject({ fields: { cmp: '9' }, headers: { 'X-Token': 'other' } })
    for (const request of sent) await request.answer({ code: 1 })
  })

  it('keeps the mask until the last of several has ended, and tells a lost one', async () => {
    const first = $api.postForm(save)
    const second = $api.postForm(save).catch(() => 'told')
    await sent[0]!.answer({ code: 1, data: 'ok' })
    expect((await first).code).toBe(1)
    expect(mask.value).toBeDefined()
    await sent[1]!.lose()
    expect([await second, mask.value, toast.value?.text]).toEqual(['told', undefined, expect.stringContaining('网络异常')])
  })

  it('ends with its session, without a word, and never ends the next one', async () => {
    const ends = [1, 2, 3].map(() => $api.postForm(save).catch((error: unknown) => error))
    await sent[1]!.answer({ code: 301 })
    for (const end of ends) expect(await end).toBeInstanceOf(SessionEnded)
    expect([storage.get('token2'), storage.get('cmp2'), mask.value, toast.value]).toEqual(['', '', undefined, undefined])
    storage.set('token2', 'T2')
    await sent[0]!.answer({ code: 301 })
    await sent[2]!.lose()
    expect([storage.get('token2'), toast.value]).toEqual(['T2', undefined])
    expect(pages.relaunch).toHaveBeenCalledExactlyOnceWith('/pages/index/index')
  })

  it('takes an error page of the server for a refusal', async () => {
    const answer = $api.postUnshown(save)
    await sent[0]!.answer('<html>' as never)
    expect((await answer).code).not.toBe(1)
  })
})

it('applies the answers of a batch in the order of its list', async () => {
  const order: string[] = []
  const ask = (name: string) => entry(save, { name }, () => order.push(name))
  void $api.mutiPostForm([ask('a'), ask('b'), ask('c')], () => order.push('done'))
  for (const index of [2, 0, 1]) await sent[index]!.answer({ code: 1, data: '' })
  await flushPromises()
  expect(order).toEqual(['a', 'b', 'c', 'done'])
})
