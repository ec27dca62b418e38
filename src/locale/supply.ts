/*
 * Captions for a supplier's account. Payable is what the company owes the supplier, and receivable
 * is what the supplier owes back, so purchases count as payable and returns as receivable.
 * `list01` to `list04` name the matching lists of details.
 */
import { texts } from './texts'

export default texts({
  title: ['供应商登录', 'Supplier login'],
  type: ['供应商分类', 'Supplier category'],
  total: ['总计应付', 'Total payable'],
  lmoney: ['总上期应付', 'Payable before this period'],
  money: ['总本期应付', 'Payable this period'],
  beginBill: ['期初应付', 'Opening payable'],
  beginReceive: ['期初应收', 'Opening receivable'],
  freeSum: ['总优惠金额', 'Total discounts'],
  orderPresentMoneySum: ['总采购应付', 'Purchases payable'],
  paySum: ['总采购已付款', 'Purchases paid'],
  returnMoneySum: ['总退货应收', 'Returns receivable'],
  backSum: ['总退货已收款', 'Returns received'],
  list01: ['采购明细', 'Purchases'],
  list02: ['退货明细', 'Returns'],
  list03: ['付款明细', 'Payments'],
  list04: ['收款明细', 'Receipts'],
})
