/*
 * Plays the server's answer about a signed-in user to `useViewer`, for a document of customer 501,
 * and checks what that user may see and sign.
 */
import { expect, it } from 'vitest'
import { storage } from '@/shell/storage'
import { onPage, playServer } from '../../../tests/page'
import { useViewer } from './useViewer'

it.each([
  ['its own customer', { type: 1, id: 501 }, { showPrice: true, showBill: true, canSign: true }],
  ['another customer, to whom the link was sent on', { type: 1, id: 502 }, { showPrice: false, showBill: false, canSign: false }],
  ['an employee, as far as his rights go', { type: 0, id: 501, permissions: ['showSendBill'] }, { showPrice: false, showBill: true, canSign: true }],
])('shows a document to %s', async (_name, user, shown) => {
  // With no token, `recognise` would go by the document alone and send no request that could be
  // answered.
  storage.set('token2', 'T')
  const sent = playServer()
  const { result: { viewer, recognise } } = onPage(() => useViewer(() => 501))
  void recognise({})
  await sent.find(({ path }) => path.endsWith('/getLoginUser'))!.answer({ code: 1, data: user })
  expect(viewer.value).toMatchObject(shown)
})
