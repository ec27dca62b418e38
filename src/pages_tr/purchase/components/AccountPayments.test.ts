/*
 * Mounts the field with one stored payment and answers the request for the accounts by hand, so
 * that the answer falls between choosing an account and typing its amount.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { pageAt, playServer, typeNumber } from '../../../../tests/page'
import AccountPayments from './AccountPayments.vue'

it('books an amount with the account that it was typed for, also if the other accounts arrive meanwhile', async () => {
  const sent = playServer()
  const field = mount(AccountPayments, {
    props: { modelValue: [{ id: 9, key: 2, type: 1, accountId: 2, way: '农业银行', money: 100 }] }, global: { provide: pageAt('/pages_tr/purchase/add') },
  })
  await field.get('.van-field').trigger('click')
  await field.findAll('.van-cell').find((row) => row.text().includes('农业银行'))!.trigger('click')
  // The answer puts another account in first place. An amount that is booked by its position in
  // the list would now go to id 1.
  await sent[0]!.answer({ code: 1, data: [{ id: 1, name: '工商银行' }, { id: 2, name: '农业银行' }] })
  await typeNumber('250')
  await flushPromises()
  expect(field.emitted('update:modelValue')!.at(-1)).toEqual([[{ id: 9, key: 2, type: 1, accountId: 2, way: '农业银行', money: 250 }]])
})
