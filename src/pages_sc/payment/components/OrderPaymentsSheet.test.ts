import { mount } from '@vue/test-utils'
import { expect, it } from 'vitest'
import { pageAt, playServer, typeNumber } from '../../../../tests/page'
import OrderPaymentsSheet from './OrderPaymentsSheet.vue'

it('does not save a payment of 0, which its order would lose', async () => {
  const sent = playServer()
  const panel = mount(OrderPaymentsSheet, { global: { provide: pageAt('/pages_sc/payment/record') } })
  const open = panel.vm.open as (oid: number) => Promise<void>
  void open(3)
  const payment = { id: 7, money: 12, accountId: 1, accountName: '现金', date: '2026-03-05 09:00', img: [] }
  const stored = { code: 1, data: { pay: [payment], free: [], remark: '' } }
  await sent[0]!.answer(stored)
  await panel.findAll('.card .van-field')[1]!.trigger('click')
  await typeNumber('0')
  await panel.get('footer button').trigger('click')
  await sent[1]!.answer(stored)
  expect(JSON.parse(String(sent[2]!.fields.paydata))).toMatchObject([{ id: 7, money: 12 }])
})
