/*
 * Captions for contacts and delivery addresses. The hyphen in a quoted name stays in the key, as
 * in `contact.pos-info`.
 */
import { texts } from './texts'

export default texts({
  people: ['联系人', 'contacts'],
  consignee: ['收货人', 'Consignee'],
  phone: ['联系电话', 'Contact phone'],
  addPeople: ['新增联系人', 'Add contact'],
  trans: ['货运', 'transport'],
  'pos-info': ['到站信息', 'Arrival info'],
  transAddress: ['收货地址', 'Delivery address'],
  'trans-input': ['手动输入', 'ManualInput'],
  changeModel: ['切换模式', 'Switch mode'],
})
