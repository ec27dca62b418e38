/*
 * Captions for the states of an order, its delivery and its invoice. `method1` to `method3` are
 * also listed in `valueKeys`: `serverText` returns their Chinese text as the stored value, so
 * rewording it changes what is sent and stops older records from being recognised.
 */
import { texts } from './texts'

export default texts({
  pay: ['付款', 'pay'],
  payed: ['已付款', 'payed'],
  notpayed: ['未付款', 'notpayed'],
  state0: ['待确认', 'ToBeConfirmed'],
  state1: ['已确认', 'Confirmed'],
  state3: ['部分开单', 'PartialInvoicing'],
  state4: ['已开单', 'Invoiced'],
  state5: ['已锁定', 'locked'],
  'state-1': ['已关闭', 'closed'],
  check1: ['未审核', 'Unaudited'],
  check2: ['已审核', 'Audited'],
  'set-no': ['未结算', 'Unsettled'],
  'set-yes': ['已结算', 'Settled'],
  method1: ['自提', 'SelfPickup'],
  method2: ['车辆运送', 'VehicleTransportation'],
  method3: ['物流', 'logistics'],
  invoice0: ['不开发票', 'NotInvoicing'],
  invoice1: ['增值税普通发票', 'VATOrdinaryInvoice'],
  invoice2: ['增值税专用发票', 'VATInvoice'],
})
