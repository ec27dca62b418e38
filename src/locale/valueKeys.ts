/** Texts that the server keeps as values: kinds of stock movements, sources of payments, ways of delivery, terms, a process. */
export const valueKeys = [
  'store.entype1', 'store.entype2', 'store.extype1', 'store.sellExit', 'store.scanExit', 'store.inventoryProfit',
  'store.inventoryLosses', 'payment.orderPay', 'payment.customerPay', 'billboard.pickEnter', 'order.backExit',
  'purchase.editExit', 'purchase.editEnter', 'orderInfo.method1', 'orderInfo.method2', 'orderInfo.method3', 'purchase.CBD',
  'purchase.DBC', 'purchase.free', 'piece.taodai',
] as const
export type ValueKey = (typeof valueKeys)[number]
