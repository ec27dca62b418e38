/*
 * Tests that the unanswered order is stored per user.
 */
import { expect, it } from 'vitest'
import type { OrderForm } from '@/api/order'
import { storage } from '@/shell/storage'
import { sentOrder } from './sentOrder'

it('keeps an order without an answer for whoever sent it, and from everybody else', () => {
  storage.set('owner', '0/31/1 token')
  const sent = { endpoint: '/addOrder', fields: { number: 'XS1' } as OrderForm }
  sentOrder.value = sent
  storage.set('owner', '0/32/1 other')
  expect(sentOrder.value).toBeUndefined()
  // Only the end of the owner text differs from the first sign-in, so the same order is found
  // again.
  storage.set('owner', '0/31/1 renewed')
  expect(sentOrder.value?.fields.number).toBe('XS1')
})
