/*
 * Checks the client `$api` against a played server: what a request carries, how long the mask
 * stays, and what becomes of lost, late or unreadable answers. `sent` collects the requests in the
 * order in which they go out, and a test answers or loses them by hand, so it can choose the order
 * of the replies. Session, mask and toast outlive a single test: `beforeEach` resets the session
 * and the toast, but a masked request left open would keep its mask up for the next test.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { post } from '@/api/endpoint'
import { getListOrder, orderDetail } from '@/api/order'
import { useVisitor } from '@/composables/useVisitor'
import { hideToast, mask, toast } from '@/shell/overlay'
import { pages } from '@/shell/pages'
import { storage } from '@/shell/storage'
import { onPage, pageAt, playServer, type Sent } from '../../tests/page'
import { $api, entry, RequestFailed, SessionEnded } from './request'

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
    const uploaded = vi.fn()
    void $api.uploadImage('/upload', new Blob(), {}, uploaded)
    // One 301 rejects all four requests, since `endSession` calls `dropRequests` and the upload
    // waits in the same set as the forms.
    await sent[1]!.answer({ code: 301 })
    for (const end of ends) expect(await end).toBeInstanceOf(SessionEnded)
    expect([storage.get('token2'), storage.get('cmp2'), mask.value, toast.value]).toEqual(['', '', undefined, undefined])
    storage.set('token2', 'T2')
    // These replies belong to requests that are already rejected, so `readAnswer` never sees them.
    // Otherwise this 301 would remove T2, and the lost request would show a toast.
    await sent[0]!.answer({ code: 301 })
    await sent[2]!.lose()
    await sent[3]!.answer({ code: 1 })
    expect([storage.get('token2'), toast.value, uploaded.mock.calls]).toEqual(['T2', undefined, []])
    // No page is open here, so `endOwnSession` relaunches the sign-in page instead of pushing it
    // above another one.
    expect(pages.relaunch).toHaveBeenCalledExactlyOnceWith('/pages/index/index')
  })

  it('does without an old session where a link\'s page needs none, and then asks for a sign-in', async () => {
    const push = vi.spyOn(pages, 'push').mockResolvedValue()
    pageAt('/pages/order/detail_share', { id: '4' })
    // Each entry is the token expected in that round. The first 301 removes T1 and starts the page
    // again without it. The second finds no token left to blame and opens the sign-in page on top.
    for (const token of ['T1', '']) {
      const ended = $api.postUnshown(save).catch((error: unknown) => error)
      expect(sent.at(-1)!.headers['X-Token']).toBe(token)
      await sent.at(-1)!.answer({ code: 301 })
      expect(await ended).toBeInstanceOf(SessionEnded)
    }
    expect(pages.relaunch).toHaveBeenLastCalledWith('/pages/order/detail_share', { id: '4' })
    expect(push).toHaveBeenCalledExactlyOnceWith('/pages/index/index')
  })

  it('goes out in a visitor\'s name while the page is open, and nothing of that is stored', async () => {
    const { result, leave } = onPage(useVisitor)
    result.visitWith('V')
    const ended = $api.postUnshown(save).catch((error: unknown) => error)
    expect(sent[0]!.headers['X-Token']).toBe('V')
    // This searches everything stored for a capital V, so no other stored key or value may contain
    // that letter.
    expect(JSON.stringify(localStorage)).not.toContain('V')
    await sent[0]!.answer({ code: 301 })
    // Only the visitor's token is emptied, T1 stays stored. As the emptied token is a text and not
    // `undefined`, the `??` in `request` does not fall back to T1 until the visit is over.
    expect([await ended, storage.get('token2')]).toEqual([expect.any(SessionEnded), 'T1'])
    expect(pages.relaunch).toHaveBeenLastCalledWith('/test', {})
    result.visitWith('V')
    leave()
    void $api.postUnshown(save)
    expect(sent[1]!.headers['X-Token']).toBe('T1')
    await sent[1]!.answer({ code: 1 })
  })

  it('is answered by the ERP alone: the error page of a gateway leaves it in doubt', async () => {
    // None of the three has a numeric code: one is not JSON, one is an object with other members,
    // one is null. `readAnswer` throws a `TransportError` for each, and `told` turns it into a
    // `RequestFailed`.
    const ends = ['<html>502</html>', { status: 500, error: 'Internal Server Error' }, null].map(async (page, index) => {
      const end = $api.postUnshown(save).catch((error: unknown) => error)
      await sent[index]!.answer(page as never)
      return end
    })
    for (const end of ends) expect(await end).toBeInstanceOf(RequestFailed)
    expect(toast.value).toMatchObject({ text: expect.stringContaining('网络异常'), masked: false })
  })

  it('reads a list without anything as an empty one, and a record that has not come as a refusal', async () => {
    const rows = $api.postForm(getListOrder, { page: 1, limit: 20 })
    await sent[0]!.answer({ code: 1, data: null })
    expect((await rows).data).toEqual([])
    const gone = $api.postForm(orderDetail, { id: 2, type: 1 })
    await sent[1]!.answer({ code: 1, data: null })
    // Code 1 without a record becomes code 0, so a caller that tests the code need not test for
    // null data as well.
    expect(await gone).toEqual({ code: 0, msg: '结果不存在' })
  })
})

it('sends several forms at once, and waits for the last', async () => {
  const all = $api.postAll(save, [{ name: 'a' }, { name: 'b' }])
  await sent[0]!.lose()
  // The mask belongs to `postAll` itself, since `postUnshown` shows none. It stays because a lost
  // form becomes `undefined` instead of rejecting the whole list.
  expect(mask.value).toBeDefined()
  await sent[1]!.answer({ code: 1, data: 'ok' })
  expect(await all).toEqual([undefined, { code: 1, data: 'ok' }])
  expect(mask.value).toBeUndefined()
})

it('applies the answers of a batch in the order of its list', async () => {
  const order: string[] = []
  const ask = (name: string) => entry(save, { name }, () => order.push(name))
  void $api.mutiPostForm([ask('a'), ask('b'), ask('c')], () => order.push('done'))
  // The replies come as c, a, b, but `mutiPostForm` waits for all of them before it calls the
  // first `func`.
  for (const index of [2, 0, 1]) await sent[index]!.answer({ code: 1, data: '' })
  // The batch was not awaited, so its callbacks need this turn to run before the order is
  // compared.
  await flushPromises()
  expect(order).toEqual(['a', 'b', 'c', 'done'])
})
