/*
 * Captions for the amounts paid, waived and still unpaid on an order.
 */
import { texts } from './texts'

export default texts({
  pay: ['本单已付', 'Paid on this order'],
  free: ['本单免除', 'Waived on this order'],
  need: ['本单未付', 'Unpaid on this order'],
})
