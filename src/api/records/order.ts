// Quantities are given as packs (`...Amount`) plus loose units (`...Parts`), and again as total units (`...Unit`).
import type { CustomerInvoice } from './customer'
import type { Goods, Packing } from './product'
import type { CompanyAccount } from './system'

/** Sums over lines. */
export interface QuantitySums {
  sumAmount: number
  sumParts: number
  sumUnit: number
  sumPrice: number
}

// Orders and drafts

/** -1 = closed, 0 = to be confirmed, 1 = confirmed, 3 = shipments cover a part, 4 = shipments cover all, 5 = locked. */
export type OrderState = -1 | 0 | 1 | 3 | 4 | 5
/** 0 = none, 1 = ordinary VAT invoice, 2 = special VAT invoice. */
export type InvoiceType = 0 | 1 | 2

/** The invoice data of an order. It differs from the customer's in the spelling of `taxidentification`. */
export interface OrderInvoice extends Omit<CustomerInvoice, 'taxIdentification'> {
  invoicetype: InvoiceType
  taxidentification: string
}

/** A sales order, or the draft of one. */
export interface Order extends OrderInvoice {
  id: number
  number: string
  /** The date that pages show. `date` and `pri` are only sent back to the server unchanged. */
  cdate: string
  date: string
  pri: number | null
  /** When the customer expects the goods; empty if that is open. */
  expect: string
  state: OrderState
  /** The employee who took the order. */
  emp: number
  empName: string
  customer?: { id: number; name: string }
  contact?: { id: number; name: string; phone: string; district: string[]; address: string }
  account?: Pick<CompanyAccount, 'id' | 'name' | 'account'>
  /** The order's total, the amount received, and the amount waived. */
  sum: number
  paySum: number
  freeSum: number
  /** 1 = settled. */
  payed: 0 | 1
  totalUnit: number
  remark: string
  /** Shipping method, as text in the language of the user who chose it. */
  method: string
  /** The address where the goods are installed. */
  address: string
  /** The picture of the signature. */
  sign?: string
  signDate?: string
  attach: { path: string }[]
  /** 1 = visitors who are not signed in also see prices. */
  showPrice: 0 | 1
  pay: OrderPay[]
  free: OrderPay[]
  detail: OrderDetail[]
}

export interface OrderRow extends Omit<Order, 'attach' | 'pay' | 'free' | 'detail'> {
  totalAmount: number
  totalParts: number
  /** Units shipped, and their percentage of the order. */
  sendUnit: number
  sendPercent: number | null
  /** Units finished in production. */
  sumMpCompleteUnit?: number
}

/** A line of an order. Elsewhere its id is called `odid`. */
export interface OrderDetail extends Goods, Packing {
  id: number
  pid: number
  /** 0 or missing for a product without specs. */
  spid?: number
  img: string[]
  pspec: string
  amount: number
  parts: number
  unit: number
  price: number | null
  retail: number
  /** 0 = removed from the order. */
  valid: 0 | 1
  /** Units that came back. */
  cancelUnit?: number
  /** Units shipped, and the same quantity in packs and loose units. */
  sended: number
  sendedAmount: number
  sendedParts: number
  remark: string
  /** Units finished in production. */
  sumMpCompleteUnit?: number
  sumPrice?: number
}

/** A payment on an order, or a waiver. */
export interface OrderPay {
  id: number
  date: string
  money: number
  img: string[]
  accountId: number
  accountName: string
  /** 1 = not shown on the order's page. */
  balanced: 0 | 1
}

// The shopping cart

/** A line of the shopping cart, as the phone stores it. */
export interface CartLine {
  /** The product. */
  id: number
  spid: number
  imgpath: string
  number: string
  name: string
  spec: string
  color: string
  size: string
  /** The words for a pack and a unit. */
  packing: string
  basePack: string
  price: number
  retail: number
  /** Units per pack. */
  unit: number
  /** Packs, and additional loose units. */
  count: number
  num: number
  unselect: boolean
  /** true = the price follows the product's price. false = the user typed it. */
  autoPrice: boolean
  remark: string
  /** true = the company no longer has the product: the line is shown, but not ordered. */
  isGone?: boolean
  /**
   * Quantities as text: what can still be ordered, available, ordered but not shipped, in stock, and awaiting stock-out.
   * They are missing until the product is loaded.
   */
  useNum?: string
  stocknum?: string
  notSendNum?: string
  realStNum?: string
  needStockOutNum?: string
  /** Whether the stock and the available quantity are above the minimum stock, and whether any can still be ordered. */
  realStockNum?: boolean
  stockPositiveNum?: boolean
  usePositiveNum?: boolean
}

/** A cart line as a new order sends it. */
export interface OrderLineForm {
  /** 1, 2, 3 ... */
  id: number
  pid: number
  spid: number
  image: string
  name: string
  price: number
  /** Packs, loose units, units per pack, and total units. */
  count: number
  small: number
  odpunit: number
  unit: number
  sum: number
  remark: string
  autoPrice: boolean
}

// Shipments

/** An order line with units that are still to be shipped. */
export interface NotSendOrderDetail extends Goods {
  odid: number
  onumber: string
  odate: string
  cid: number
  cname: string
  cnumber: string
  img: string[]
  /** Units per pack. */
  punit: number
  notSendAmount: number
  notSendParts: number
  notSendUnit: number
  /** The available quantity of the spec. */
  astkAmount: number
  astkParts: number
  astkUnit: number
  /** The warehouse that it is usually shipped from. `negative` 1 = the stock there may go below zero. */
  wid?: number
  negative: 0 | 1
  /** The warehouses that hold the spec. `stock` is in units. */
  stockW: { id: number; name: string; stock: number; stockAmount: number; stockParts: number; negative: 0 | 1 }[]
  /** The available quantity at each position of these warehouses. */
  posW: { wid: number; pos: string; astkAmount: number; astkParts: number; astkUnit: number }[]
  remark: string
}

/** The quantity to ship of one order line. */
export interface SendLineForm {
  odid: number
  sendUnit: number
  sendAmount?: number
  sendParts?: number
  /** The customer, if the shipment as a whole does not name one. */
  cid?: number
  wid?: number
  /** The position that `sendUnit` is taken from, and the quantities from further positions. */
  pos?: string
  otherPos?: { pos: string; sendUnit: number }[]
}

/** A shipment. Elsewhere its id is called `sdid`. */
export interface Send extends QuantitySums {
  number: string
  senddate: string
  completeDate: string
  /** The employee who made it. */
  creator: string
  /** `showSend`: how the customer wants lines summed. 2 = by product, 1 = by product and colour, any other = by spec. */
  customer?: { id: number; name: string; showSend: number }
  /** The picture of the signature; empty until the customer signs. */
  sign: string
  signDate: string
  photo: { id?: number; path: string }[]
  cmp: number
  /** 1 = visitors who are not signed in also see prices. */
  showPrice: 0 | 1
  /** What the customer owed before, paid that day, and owes after it; below 0 = credit. Only sent if `showBill` is 1. */
  dayBill?: { sumLast: number; sumPay: number; sumNeedPay: number }
}

export interface SendRow extends QuantitySums {
  id: number
  /** The numbers of its orders, in one text. */
  onumbers: string
  sdate: string
  /** 0 = the shipment waits to be scanned out. `scaned` 1 = the scanning is done. */
  complete: 0 | 1
  scaned: 0 | 1
  creator: string
  /** Missing if the orders have no customer. */
  customer?: { name: string }
  remark: string
  sign: string
  /** The quantity that has left the stock. */
  sumStockOutAmount: number
  sumStockOutParts: number
  sumStockOutUnit: number
  /** The quantity that came back. */
  sumCancelAmount: number
  sumCancelParts: number
  sumCancelUnit: number
}

/** A line of a shipment. Elsewhere its id is called `sdiid`. */
export interface SendDetail extends Goods, Packing {
  id: number
  sdid: number
  onumber: string
  /** The order's remark. */
  oremark: string
  img: string[]
  price: number | null
  sumPrice: number
  amount: number
  parts: number
  unit: number
  /** Units that came back. */
  cancelUnit: number
  /** Units of the order line that are still to be shipped. */
  notSendUnit: number
  /** Units that are booked for stock-out but are still in stock. */
  preOut: number
  stockOutAmount: number
  stockOutParts: number
  stockOutUnit: number
  /** 1 = all units have left the stock. */
  sdicomplete: 0 | 1
  wid?: number
  wname?: string
  posData?: PositionUnits[]
  /** The storage positions to fetch the goods from. */
  toOutPos?: string
  /** Serial numbers of the stock codes that were scanned out for the line. */
  sinumber: string[]
  creator: string
  customer?: { id: number; name: string; number: string }
  sdate: string
  completeDate: string
}

/** Units at a storage position. */
export interface PositionUnits { pos: string; unit: number }

/** Lines of a shipment summed by spec, by product, or by product and colour. */
export interface SendGroupLine extends Goods, Omit<Packing, 'basePack'> {
  basePack?: string
  amount: number
  parts: number
  unit: number
  price: number | null
  sumPrice: number
  /** Names of the customer and of the employee who made the shipment. */
  name: string
  ename: string
  completeDate: string
}

// Returns

/** A return of goods by a customer. */
export interface Back {
  id: number
  cid: number
  number: string
  date: string
  remark: string
  /** The account that the refund is paid from, and the amount. */
  accountId?: number
  backMoney?: number
  backMoneyRemark: string
  /** 1 = the goods go back into stock. */
  stock: 0 | 1
  /** 1 = the same quantity is to be shipped again. */
  addToOrder: 0 | 1
  /** 1 = while the return is edited, its own units count as not yet returned. */
  send: 0 | 1
  detail: BackLine[]
}

export interface BackRow extends BackSums, Pick<Back, 'id' | 'number' | 'date' | 'remark'> {
  cname: string
  /** The employee who made it. */
  ename: string
}
export interface BackSums {
  sumAmount: number
  sumParts: number
  sumUnit: number
  sumMoney: number
}

/** A shipped line that can be returned or was returned. */
export interface BackLine extends Goods, Packing {
  /** The return's line, and its units. Both are missing if the line is only offered for a return. */
  id?: number
  unit?: number
  /** The line of the shipment. */
  sdiid: number
  wid: number
  price: number
  sendDate: string
  sendAmount: number
  sendParts: number
  sendUnit: number
  /** The quantity that came back in all returns. `sendAllCancel` is in units. */
  sendAllCancelAmount: number
  sendAllCancelParts: number
  sendAllCancel: number
}

// Statistics

/** The quantities ordered, shipped and not yet shipped, and the money. */
export interface OrderSums extends QuantitySums {
  sumSendedAmount: number
  sumSendedParts: number
  sumSendedUnit: number
  sumNotSendAmount: number
  sumNotSendParts: number
  sumNotSendUnit: number
}

interface OrderStatistic extends OrderSums {
  /** Ids of the order lines that the sums include. */
  detail: number[]
}
export interface ProductOrders extends OrderStatistic, Goods { pid: number }
export interface CustomerOrders extends OrderStatistic { cid: number; cname: string; cnumber: string }
export interface EmployeeOrders extends OrderStatistic { ename: string; enumber: string }

/** An order line that a statistic's sums include. */
export interface StatisticLine extends Goods {
  onumber: string
  ename: string
  cname: string
  /** Units per pack. */
  punit: number
  price: number
  amount: number
  parts: number
  unit: number
  /** One date, or several joined by ",". */
  date: string
}

/** An order line, with the quantity that is still to be produced for it. */
export interface UnshippedLine extends Goods {
  id: number
  onumber: string
  cnumber: string
  cname: string
  enumber: string
  ename: string
  phone: string
  date: string
  remark: string
  amount: number
  unit: number
  sendedAmount: number
  sendedUnit: number
  notSendAmount: number
  notSendUnit: number
  needMakeAmount: number
  needMakeUnit: number
}

export interface UnshippedSums {
  sumAmount: number
  sumUnit: number
  sumSendedAmount: number
  sumSendedUnit: number
  sumNotSendAmount: number
  sumNotSendUnit: number
  sumNeedMakeAmount: number
  sumNeedMakeUnit: number
}

/** A customer's quantities of a spec, with the stock of the spec, and what went into and out of that stock. */
interface CustomerProduct {
  id: number
  cnumber: string
  cname: string
  color: string
  size: string
  stkAmount: number
  stkUnit: number
  stkInAmount: number
  stkInUnit: number
  stkOutAmount: number
  stkOutUnit: number
}
export interface CustomerOrderProduct extends CustomerProduct, Goods {
  orderAmount: number
  orderUnit: number
  remark: string
}
export interface CustomerSendProduct extends CustomerProduct {
  /** Missing if the lines of several products are summed. */
  pnumber?: string
  pname?: string
  sendAmount: number
  sendUnit: number
  sendNote: string
}

/** The stock movements of the period. The stock's balance is the difference of the two `All` sums. */
export interface StockSums {
  sumStkInAmount: number
  sumStkInUnit: number
  sumStkOutAmount: number
  sumStkOutUnit: number
  sumStkAllInAmount: number
  sumStkAllInUnit: number
  sumStkAllOutAmount: number
  sumStkAllOutUnit: number
}
