/*
 * Captions for printing orders, with their base prices, extra charges and work orders.
 */
import { texts } from './texts'

export default texts({
  order: ['彩印订单', 'Printing order'],
  sender: ['送货人', 'Delivered by'],
  nofill: ['不填充', 'No price'],
  basePrice: ['基础价', 'Base price'],
  basic: ['基数', 'Base quantity'],
  addPrice: ['加价', 'Extra per unit'],
  extraAddPrice: ['额外加价', 'Extra charge'],
  EditWorkOrder: ['编辑施工单', 'Edit work order'],
})
