/*
 * Tests how a new order's form takes over a customer, which invoice details it asks for, when an
 * order counts as paid and which account its money goes through. The form cases work on plain
 * objects. The last one runs the composable on a page, with a played server whose answers the test
 * gives itself.
 */
import { flushPromises } from '@vue/test-utils'
import { expect, it } from 'vitest'
import type { Contact, Customer } from '@/api/records/customer'
import type { InvoiceType } from '@/api/records/order'
import { onPage, playServer } from '../../../../tests/page'
import { checkInvoiceRight, newOrderForm, setCustomer } from './orderForm'
import { isPaid } from './orderStates'
import { useOrderMoney } from './useOrderMoney'

const customer = { id: 7, cname: '金履', invoice: '金履鞋业', taxIdentification: '9133', contact: [] as Contact[] } as Customer

it('takes the first contact and the invoice of its customer over', () => {
  const form = newOrderForm()
  const contact = { id: 3, name: '李雷', phone: '', district: ['浙江省', '温州市', '鹿城区'], address: '1号', main: 0 } as Contact
  // The contact goes into a copy, so the shared customer still has none for the second call below,
  // which must clear the first contact from the same form.
  setCustomer(form, { ...customer, contact: [contact] })
  expect(form).toMatchObject({
    cid: 7, contact: 3, contactValue: '客户名称:金履,收货人:李雷,联系电话:无,地址:浙江省温州市鹿城区1号', taxidentification: '9133',
  })
  setCustomer(form, customer)
  expect(form).toMatchObject({ contact: '', contactValue: '暂无收货信息' })
})

// Kind 0 asks for nothing and kind 1 for the first two details, which the customer has. Kind 2
// asks for all six, so the address is the first one lacking.
it.each<[InvoiceType, string | undefined]>([
  [0, undefined], [1, undefined], [2, 'info.error-tips106'],
])('an invoice of kind %d lacks %s', (invoicetype, missing) => {
  const form = newOrderForm()
  setCustomer(form, customer)
  expect(checkInvoiceRight({ ...form, invoicetype })).toBe(missing)
})

// As plain floating-point numbers, 0.7 + 0.1 comes to just under 0.8, so an unrounded comparison
// would call the first order unpaid.
it('is paid to the cent', () => {
  expect(isPaid({ sum: 0.8, paySum: 0.7, freeSum: 0.1 })).toBe(true)
  expect(isPaid({ sum: 0.8, paySum: 0.79, freeSum: 0 })).toBe(false)
})

it('goes through the default account, and through none when there is none', async () => {
  const sent = playServer()
  const { result: money } = onPage(useOrderMoney)
  expect(money.fields()).toMatchObject({ accountid: '', accountname: '', paydata: '' })
  void money.loadAccounts()
  await flushPromises()
  await sent[0]!.answer({ code: 1, data: [{ id: 1, name: '现金', isdefault: 0 }, { id: 2, name: '工行', isdefault: 1 }] })
  money.payment.value.money = 12.5
  // Loading sets account 2 for payment and waiver alike: the order's own account comes from the
  // waiver, the one within paydata from the payment.
  expect(money.fields()).toMatchObject({ accountid: 2, accountname: '工行', paydata: '[{"pay":12.5,"paydate":"","accountid":2}]' })
})
