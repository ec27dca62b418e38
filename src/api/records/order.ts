// Quantities come as packs (`...Amount`), loose units beside them (`...Parts`) and units in all (`...Unit`).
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

/** -1 = closed, 0 = to be confirmed, 1 = confirmed, 3 = shipments made for a part, 4 = for all, 5 = locked. */
export type OrderState = -1 | 0 | 1 | 3 | 4 | 5
/** 0 = none, 1 = ordinary VAT invoice, 2 = special VAT invoice. */
export type InvoiceType = 0 | 1 | 2

/** The invoice data of an order: as the customer's, but for the spelling of the tax number. */
export interface OrderInvoice extends Omit<CustomerInvoice, 'taxIdentification'> {
  invoicetype: InvoiceType
  taxidentification: string
}

/** A sales order, or the draft of one. */
export interface Order extends OrderInvoice {
  id: number
  number: string
  /** The date that pages show; `date` only goes back to the server unchanged, as does `pri`. */
  cdate: string
  date: string
  pri: number | null
  /** When the customer expects the goods; empty when that is open. */
  expect: string
  state: OrderState
  /** Who took the order. */
  emp: number
  empName: string
  customer?: { id: number; name: string }
  contact?: { id: number; name: string; phone: string; district: string[]; address: string }
  account?: Pick<CompanyAccount, 'id' | 'name' | 'account'>
  /** The order's money, what of it was received and what was waived. */
  sum: number
  paySum: number
  freeSum: number
  /** 1 = settled. */
  payed: 0 | 1
  totalUnit: number
  remark: string
  /** How the goods travel: the text that was chosen, in the language of whoever chose it. */
  method: string
  /** Where the goods are installed. */
  address: string
  /** The signature's picture. */
  sign?: string
  signDate?: string
  attach: { path: string }[]
  /** 1 = whoever is not signed in sees prices too. */
  showPrice: 0 | 1
  pay: OrderPay[]
  free: OrderPay[]
  detail: OrderDetail[]
}

export interface OrderRow extends Omit<Order, 'attach' | 'pay' | 'free' | 'detail'> {
  totalAmount: number
  totalParts: number
  /** Units shipped, and their share of the order in percent. */
  sendUnit: number
  sendPercent: number | null
  /** Units finished in production. */
  sumMpCompleteUnit?: number
}

/** A line of an order, `odid` elsewhere. */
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
  /** 0 = taken off the order. */
  valid: 0 | 1
  /** Units that came back. */
  cancelUnit?: number
  /** Units shipped, and the same in packs and loose units. */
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
  /** 1 = not for the order's page. */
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
  /** Packs, and loose units beside them. */
  count: number
  num: number
  unselect: boolean
  /** False once somebody typed the price: it no longer follows the product's. */
  autoPrice: boolean
  remark: string
  /** The company no longer has it: it is shown, but not ordered. */
  isGone?: boolean
  /** What can be ordered, is available, is ordered but not shipped, lies in stock, and waits to leave it; missing until the product was asked for. */
  useNum?: string
  stocknum?: string
  notSendNum?: string
  realStNum?: string
  needStockOutNum?: string
  /** Whether what lies in stock, what is available and what can be ordered suffices. */
  realStockNum?: boolean
  stockPositiveNum?: boolean
  usePositiveNum?: boolean
}

/** A cart line as a new order takes it. */
export interface OrderLineForm {
  /** 1, 2, 3 ... */
  id: number
  pid: number
  spid: number
  image: string
  name: string
  price: number
  /** Packs, loose units, units per pack and units in all. */
  count: number
  small: number
  odpunit: number
  unit: number
  sum: number
  remark: string
  autoPrice: boolean
}

// Shipments

/** An order line with something left to ship. */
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
  /** What is available of the spec. */
  astkAmount: number
  astkParts: number
  astkUnit: number
  /** The warehouse it usually leaves from; `negative` 1 = that one's stock may go below zero. */
  wid?: number
  negative: 0 | 1
  /** The warehouses that hold the spec; `stock` counts units. */
  stockW: { id: number; name: string; stock: number; stockAmount: number; stockParts: number; negative: 0 | 1 }[]
  /** What is available at each position in them. */
  posW: { wid: number; pos: string; astkAmount: number; astkParts: number; astkUnit: number }[]
  remark: string
}

/** What to ship of one order line. */
export interface SendLineForm {
  odid: number
  sendUnit: number
  sendAmount?: number
  sendParts?: number
  /** The customer, when the shipment has none of its own. */
  cid?: number
  wid?: number
  /** Where `sendUnit` lies, and what is taken from further positions. */
  pos?: string
  otherPos?: { pos: string; sendUnit: number }[]
}

/** A shipment, `sdid` elsewhere. */
export interface Send extends QuantitySums {
  number: string
  senddate: string
  completeDate: string
  /** Who made it. */
  creator: string
  /** `showSend` is how the customer wants lines summed: 2 = by product, 1 = by product and colour, else by spec. */
  customer?: { id: number; name: string; showSend: number }
  /** The signature's picture, empty until the customer signs. */
  sign: string
  signDate: string
  photo: { id?: number; path: string }[]
  cmp: number
  /** 1 = whoever is not signed in sees prices too. */
  showPrice: 0 | 1
  /** What the customer owed before, paid that day and owes now (below 0: has to the good); only when asked for. */
  dayBill?: { sumLast: number; sumPay: number; sumNeedPay: number }
}

export interface SendRow extends QuantitySums {
  id: number
  /** The numbers of the orders in it, one text. */
  onumbers: string
  sdate: string
  /** 0 = waits to be scanned out; `scaned` 1 = that scanning is done. */
  complete: 0 | 1
  scaned: 0 | 1
  creator: string
  /** Orders may have none. */
  customer?: { name: string }
  remark: string
  sign: string
  /** What has left the stock. */
  sumStockOutAmount: number
  sumStockOutParts: number
  sumStockOutUnit: number
  /** What came back. */
  sumCancelAmount: number
  sumCancelParts: number
  sumCancelUnit: number
}

/** A line of a shipment, `sdiid` elsewhere. */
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
  /** Units that the order line still has to ship. */
  notSendUnit: number
  /** Units booked to leave the stock that are still there. */
  preOut: number
  stockOutAmount: number
  stockOutParts: number
  stockOutUnit: number
  /** 1 = all of it has left the stock. */
  sdicomplete: 0 | 1
  wid?: number
  wname?: string
  posData?: PositionUnits[]
  /** Where to fetch the goods. */
  toOutPos?: string
  /** The stock codes that left with the line. */
  sinumber: string[]
  creator: string
  customer?: { id: number; name: string; number: string }
  sdate: string
  completeDate: string
}

/** What lies at a storage position. */
export interface PositionUnits { pos: string; unit: number }

/** Lines of a shipment summed by spec, by product, or by product and colour. */
export interface SendGroupLine extends Goods, Omit<Packing, 'basePack'> {
  basePack?: string
  amount: number
  parts: number
  unit: number
  price: number | null
  sumPrice: number
  /** The customer, and who made the shipment. */
  name: string
  ename: string
  completeDate: string
}

// Returns

/** Goods that a customer gave back. */
export interface Back {
  id: number
  cid: number
  number: string
  date: string
  remark: string
  /** The refund, and the account that it is paid from. */
  accountId?: number
  backMoney?: number
  backMoneyRemark: string
  /** 1 = the goods go back into stock. */
  stock: 0 | 1
  /** 1 = the same quantity is to be shipped again. */
  addToOrder: 0 | 1
  /** 1 = what this return holds counts as returnable again while it is edited. */
  send: 0 | 1
  detail: BackLine[]
}

export interface BackRow extends BackSums, Pick<Back, 'id' | 'number' | 'date' | 'remark'> {
  cname: string
  /** Who made it. */
  ename: string
}
export interface BackSums {
  sumAmount: number
  sumParts: number
  sumUnit: number
  sumMoney: number
}

/** A shipped line that may come back, or did. */
export interface BackLine extends Goods, Packing {
  /** The return's own line, with the units that came back on it; both missing on an offered line. */
  id?: number
  unit?: number
  /** The shipment's line. */
  sdiid: number
  wid: number
  price: number
  sendDate: string
  sendAmount: number
  sendParts: number
  sendUnit: number
  /** What came back so far, over all returns; `sendAllCancel` counts units. */
  sendAllCancelAmount: number
  sendAllCancelParts: number
  sendAllCancel: number
}

// Statistics

/** What was ordered, how much of that is shipped and how much is not, and the money. */
export interface OrderSums extends QuantitySums {
  sumSendedAmount: number
  sumSendedParts: number
  sumSendedUnit: number
  sumNotSendAmount: number
  sumNotSendParts: number
  sumNotSendUnit: number
}

interface OrderStatistic extends OrderSums {
  /** The order lines in it. */
  detail: number[]
}
export interface ProductOrders extends OrderStatistic, Goods { pid: number }
export interface CustomerOrders extends OrderStatistic { cid: number; cname: string; cnumber: string }
export interface EmployeeOrders extends OrderStatistic { ename: string; enumber: string }

/** An order line behind such a sum. */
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
  /** One or more dates joined by ",". */
  date: string
}

/** An order line with what production still owes it. */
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

/** A customer's share of a spec, beside what the stock holds of it, took in and gave out. */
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
  /** Missing where the lines of several products are summed. */
  pnumber?: string
  pname?: string
  sendAmount: number
  sendUnit: number
  sendNote: string
}

/** The stock's movements over the period. Its balance is the difference of the two `All` sums. */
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
