/*
 * Tests that an employee's choice of a new name outlasts both a return to the page and the start
 * of another order.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { ref } from 'vue'
import { $user } from '@/common'
import { onPage, playServer } from '../../../../tests/page'
import { newOrderForm } from './orderForm'
import { useOrderCustomer } from './useOrderCustomer'

it('never falls back from a new name to the customer before, neither on return nor on the next order', async () => {
  $user.userType = 0
  const sent = playServer()
  const takeOrder = () => {
    const form = ref(newOrderForm())
    return { form, ...onPage(() => useOrderCustomer(form)).result }
  }
  const order = takeOrder()
  void order.choose({ id: 501 })
  await flushPromises()
  await sent[0]!.answer({ code: 1, data: { id: 501, cname: '杭州金履鞋城', contact: [] } })
  expect(order.form.value.cid).toBe(501)
  // Id 0 also clears the remembered customer, which the next form would otherwise read.
  // readOnReturn then leaves the form alone because its cid is 0.
  await order.choose({ id: 0, name: '新街口鞋店' })
  order.readOnReturn()
  void order.load()
  await flushPromises()
  expect(order.form.value).toMatchObject({ cid: 0, cname: '新街口鞋店' })

  const next = takeOrder()
  void next.load()
  await flushPromises()
  // The one request is the first read of customer 501.
  expect(sent).toHaveLength(1)
})
