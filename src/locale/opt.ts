/*
 * Captions for the areas of work. `opt.process` stands for piecework and `opt.product` for
 * production, so the two are easily mixed up.
 */
import { texts } from './texts'

export default texts({
  order: ['订货管理', 'Order Manage'],
  finance: ['财务管理', 'Finance Manage'],
  customer: ['客户管理', 'Customer Manage'],
  stock: ['库存管理', 'Stock Manage'],
  process: ['计件管理', 'Process Manage'],
  product: ['生产管理', 'Product Manage'],
  purchase: ['采购管理', 'Purchase Manage'],
  material: ['资料', 'Information'],
  office: ['办公', 'Official'],
  tparty: ['第三方接口', 'Third Party'],
  print: ['印刷', 'Print'],
  other: ['其他', 'Other'],
})
