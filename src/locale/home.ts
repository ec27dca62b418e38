/*
 * Captions for a search hint and the quick actions, whose two digits are part of the key and skip
 * 03.
 */
import { texts } from './texts'

export default texts({
  searchTips: ['搜索商品、订单、客户', 'Search for products, orders, customers'],
  'quick-act00': ['未开放', 'Not Open'],
  'quick-act01': ['扫码下单', 'Scan Order'],
  'quick-act02': ['扫码计件', 'Scan Piece'],
  'quick-act04': ['扫码追溯', 'Scan Review'],
  'quick-act05': ['商品生产', 'Product Produce'],
  'quick-act06': ['生产扫码', 'Produce Scan'],
  'quick-act07': ['采购发货', 'Purchase Send'],
  'quick-act08': ['扫码采购', 'Scan Purchase'],
})
