/*
 * Checks how a session begins, is replaced and ends, against a played server whose requests wait
 * in `sent` until the test answers or loses them. That lets a test look at `$user` and the storage
 * while a session is still half loaded. Both are shared with the code under test, so the order of
 * sign-ins within a test matters.
 */
import { expect, it } from 'vitest'
import { playServer } from '../../tests/page'
import { storage } from '@/shell/storage'
import { getLoginUser } from '@/api/session'
import { $api, isVisiting, RequestFailed, SessionEnded, visitWith } from './request'
import { rememberedAccounts } from './accounts'
import { $move } from './move'
import { buildSession, findSession, keepToken, leaveSession, resumeSession, takeLinkSession } from './session'
import { $user } from './user'

const supplier = { type: 3, id: 7, cmp: 1, cpname: '瑞步', name: '宏达', number: 'S7', phone: '' } as const

it('signs nobody in until the whole session has come', async () => {
  const sent = playServer()
  const building = buildSession(supplier)
  // A supplier loads no menu layout, so `sent[0]` asks for the company's settings and `sent[1]` is
  // the request that may fail. Its answer alone must not set the id.
  await sent[1]!.answer({ code: 1, data: {} })
  expect($user.id).toBe(0)
  // The expectation comes first, so that the rejection is already handled when the request is
  // lost.
  await Promise.all([expect(building).rejects.toThrow(RequestFailed), sent[0]!.lose()])
  expect($user.id).toBe(0)
})

it('lets a user who signs in again go on meanwhile, and leaves the next one nothing of the last', async () => {
  Object.assign($user, { id: 7, tempcid: 501 })
  visitWith('V')
  keepToken('T1', 1, { isSameUser: true })
  expect([$user, isVisiting()]).toMatchObject([{ id: 7, tempcid: 501 }, false])
  const sent = playServer()
  const asked = $api.postForm(getLoginUser)
  keepToken('T2', 1)
  // This answer belongs to T1. The second `keepToken` has dropped its request, so the caller gets
  // `SessionEnded` instead of data.
  void sent[0]!.answer({ code: 1, data: {} })
  expect($user).toMatchObject({ id: 0, tempcid: 0 })
  await expect(asked).rejects.toThrow(SessionEnded)
})

it('gives each user the own cart, after signing out, an ended session, or a restart that has lost the session', async () => {
  const carts = []
  for (const id of [7, 8, 7, 8, 9, 8]) {
    const sent = playServer()
    const building = buildSession({ ...supplier, id })
    for (const { answer } of sent) await answer({ code: 1, data: {} })
    await building
    carts.push(storage.get('shopingcart2'))
    storage.set('shopingcart2', `goods of ${id}`)
    if (carts.length === 2) leaveSession([])
    // Without `owner`, only `cartowner` still tells that the present cart is user 8's. So user 9
    // starts with an empty one, and 8 finds "goods of 8" again.
    if (carts.length === 4) storage.remove('owner')
  }
  expect(carts).toEqual(['', '', 'goods of 7', 'goods of 8', '', 'goods of 8'])
  leaveSession([])
  expect(storage.keys().filter((key) => !key.startsWith('shopingcart2.'))).toEqual([])
})

it('keeps the session of a link as narrow as the link made it, until somebody signs in', async () => {
  const user = { type: 0, id: 1, name: '陈晓东', rank: 1, permissions: ['order', 'statistics'], company: [{ id: 5, name: '瑞步' }], roleIds: [], roleNames: [] }
  const answers: Record<string, object> = { '/mobile/login/getLoginUser': user, '/emp/system/getWxMiniMsgSet': { templateList: [] } }
  const sent = playServer()
  const whole = async (session: Promise<unknown>) => {
    // An answer can lead to further requests, as `getLoginUser` does, so the queue is read until
    // it stays empty.
    for (let next = sent.shift(); next; next = sent.shift()) await next.answer({ code: 1, data: answers[next.path] ?? {} })
    return session
  }
  expect(await whole(takeLinkSession({ token: 'L', cmp: '5' }, ['paymentList', 'order']))).toBe(true)
  // The link offers `paymentList` and `order`, the user has `order` and `statistics`: only the
  // right in both remains, and rank 1 drops to 0.
  expect($user).toMatchObject({ id: 1, rank: 0, limits: ['order'] })
  expect($move.cols.some(({ path }) => path === '/pages_sc/order/add')).toBe(false)
  await whole(resumeSession({ remember: true }))
  expect([$user.limits, rememberedAccounts()]).toEqual([['order'], []])
  keepToken('T')
  // Both calls share one request. `keepToken` has set the id to 0, so `findSession` can't return
  // early.
  await whole(Promise.all([resumeSession(), findSession({ path: '/test', query: {} })]))
  expect($user.limits).toEqual(['order', 'statistics'])
})
