import { post } from './endpoint'
import type { Choice, Ids, Json, NestedList, NoFields, Paging, Period, Sorting, SummedList } from './endpoint'
import type {
  Back, BackLine, BackRow, BackSums, CustomerOrderProduct, CustomerOrders, CustomerSendProduct, EmployeeOrders,
  InvoiceType, NotSendOrderDetail, Order, OrderInvoice, OrderLineForm, OrderRow, OrderSums, PositionUnits,
  ProductOrders, QuantitySums, Send, SendDetail, SendGroupLine, SendLineForm, SendRow, StatisticLine, StockSums,
  UnshippedLine, UnshippedSums,
} from './records/order'

// Orders and drafts
export const listOrder = post<Paging & OrderSearch, SummedList<OrderRow, QuantitySums>>('/mobile/order/listOrder')
/** Returns the next free number. */
export const getOnumber = post<NoFields, string>('/mobile/order/getOnumber')
export const addOrder = post<OrderForm>('/mobile/order/addOrder')
export const editOrder = post<OrderEdit>('/mobile/order/editOrder')
export const editOrderDetail = post<OrderLineEdit>('/mobile/order/editOrderDetail')
export const setOrderState = post<{ ids: Ids; state: OrderCommand }>('/mobile/order/setOrderState')
export const setOrderDetailValid = post<{ ids: Ids; valid: 0 }>('/emp/order/setOrderDetailValid')
export const orderDetail = post<{ id: number; type: OrderType }, Order>('/mobile/order/orderDetail')
export const getListOrder = post<Paging & { number?: string }, OrderChoice[]>('/emp/order/getListOrder')

// Signature and photos of an order, each one picture as the file "file"
export const signOrder = post<{ id: number }, { url: string }>('/mobile/order/signOrder')
export const addOrderPhotos = post<{ id: number }>('/mobile/order/addOrderPhotos')

// Payments on an order, and waivers
export const addOrderPay = post<OrderPayForm & { oid: number }>('/emp/order/addOrderPay')
export const editOrderPay = post<OrderPayForm & { id: number }>('/emp/order/editOrderPay')
export const addOrderFree = post<OrderPayForm & { oid: number }>('/emp/order/addOrderFree')
export const editOrderFree = post<OrderPayForm & { id: number }>('/emp/order/editOrderFree')

// Statistics
export const getCustomerOrderProduct =
  post<Paging & CustomerOrderSearch, CustomerOrderList>('/emp/order/getCustomerOrderProduct')
export const getCustomerSendProduct =
  post<Paging & CustomerSendSearch, CustomerSendList>('/emp/order/send/getCustomerSendProduct')
export const orderStatisticByProd =
  post<Paging & StatisticSearch, NestedList<ProductOrders, OrderSums>>('/mobile/order/orderStatisticByProd')
export const orderStatisticByCust =
  post<Paging & StatisticSearch, NestedList<CustomerOrders, OrderSums>>('/mobile/order/orderStatisticByCust')
export const orderStatisticByEmp =
  post<Paging & StatisticSearch, NestedList<EmployeeOrders, OrderSums>>('/mobile/order/orderStatisticByEmp')
export const getOrderStatisticDetail =
  post<Paging & UnshippedSearch, NestedList<UnshippedLine, UnshippedSums>>('/emp/order/getOrderStatisticDetail')
/** Takes at most 100 order lines. */
export const getStatisticDetail = post<{ odids: Ids }, StatisticLine[]>('/emp/order/getStatisticDetail')

// Making shipments
export const getCustomerNotSendOrderDetail =
  post<{ id: number; oid?: number }, NotSendOrderDetail[]>('/mobile/order/send/getCustomerNotSendOrderDetail')
export const getProductNotSendOrderDetail =
  post<ProductsToSend, NotSendOrderDetail[]>('/mobile/order/send/getProductNotSendOrderDetail')
export const addOrderSend = post<SendForm & { cid: number }>('/mobile/order/send/addOrderSend')
/** Ships to several customers at once. Each line names its customer. */
export const addProductSend = post<SendForm>('/mobile/order/send/addProductSend')

// Shipments
/** The total is `data.count`. */
export const listSend = post<Paging & SendSearch, SendList>('/mobile/order/send/listSend')
export const sendDetail = post<{ id: number; showBill?: 0 | 1 }, Send>('/mobile/order/send/sendDetail')
export const listSendDetail = post<
  Partial<Paging> & SendDetailSearch, NestedList<SendDetail, QuantitySums & SendHead>
>('/mobile/order/send/listSendDetail')
export const getSendDetailGroupByProd =
  post<SendGrouping, NestedList<SendGroupLine, QuantitySums>>('/mobile/order/send/getSendDetailGroupByProd')
export const editSend = post<SendEdit>('/emp/order/send/editSend')
export const editSendDetail = post<SendDetailEdit>('/mobile/order/send/editSendDetail')
/** `cancelUnit`: all units that came back on the line so far, not only the latest ones. */
export const cancelSendItemUnit = post<{ sdiid: number; cancelUnit: number }>('/mobile/order/send/cancelSendItemUnit')
export const cancelOrderDetailSend = post<SendCancel>('/mobile/order/send/cancelOrderDetailSend')
export const setSendScaned = post<{ id: number; scaned: 0 | 1 }>('/mobile/order/send/setSendScaned')
export const setOrderSendComplete = post<{ id: number; complete: 1 }>('/emp/order/send/setOrderSendComplete')
export const delSendAttachs = post<{ attachids: Ids }>('/emp/order/send/delSendAttachs')

// Signature and photos of a shipment, each one picture as the file "file"
export const signSend = post<{ sdid: number }, { url: string }>('/mobile/order/send/signSend')
export const addSendPhotos = post<{ sdid: number }>('/mobile/order/send/addSendPhotos')

// Returns
export const listBack =
  post<Paging & BackSearch, NestedList<BackRow, { sumData: BackSums }>>('/emp/order/back/listBack')
export const cancelBack = post<{ deleteId: number }>('/emp/order/back/cancelBack')
export const getOrderSendDetail = post<SoldSearch, NestedList<BackLine>>('/emp/order/back/getOrderSendDetail')
export const createBack = post<BackForm>('/emp/order/back/createBack')
export const backDetail = post<{ id: number }, Back>('/emp/order/back/backDetail')
export const editBack = post<BackForm>('/emp/order/back/editBack')

/** 0 = draft, 1 = order. */
export type OrderType = 0 | 1
/** 6 = pass or open the order, 0 = send it back to be confirmed, 5 = lock, -1 = close, -2 = delete. */
export type OrderCommand = -2 | -1 | 0 | 5 | 6

export interface OrderSearch extends Sorting<'number' | 'date'> {
  type: OrderType
  number?: string
  /** Product, customer, and a product that is not yet shipped. */
  prod?: string
  cust?: string
  notsend?: string
  remark?: string
  cuAddress?: string
  datestart?: string
  dateend?: string
  passDateStart?: string
  passDateEnd?: string
  emp?: number
  color?: string
  size?: string
  /** States joined by ",". */
  state?: string
  payed?: Choice<0 | 1>
  /** 1 = only orders with a remark. */
  existRemark?: Choice<0 | 1>
  /** 1 = only orders that are reconciled. */
  checked?: Choice<0 | 1>
  pcategory?: number
  cucategory?: number
}

/** An order as pickers list it. */
export interface OrderChoice { id: number; onumber: string; cid: number; cnumber: string; cname: string }

export interface OrderForm extends Omit<OrderInvoice, 'invoicetype'> {
  /** 0 for a draft; missing for an order. */
  type?: 0
  cid: number
  cname: string
  /** The contact's id, and the address as a text. */
  contact: number | ''
  contactValue: string
  number: string
  emp: number | ''
  empname: string
  invoicetype: InvoiceType | '0'
  detail: Json<OrderLineForm[]>
  payed: 0 | 1
  /** 1 = confirmed at once. */
  state: 0 | 1
  accountid: number | '' | '0'
  accountname: string
  date: string
  pay: ''
  /** Payments made with the order; empty if there were none. */
  paydata: Json<{ pay: number; paydate: string; accountid: number | '' }[]>
  /** The amount that is waived. */
  free: number | ''
  freedate: string
  expect: string
  remark: string
  /** How many copies the office prints. */
  toPrint: number
  address: string
  method: string
}

/** The order's head, mostly as the server sent it, with the lines that were added. */
export interface OrderEdit extends OrderInvoice, Pick<
  Order,
  'id' | 'number' | 'date' | 'cdate' | 'emp' | 'empName' | 'state' | 'sum' | 'paySum' | 'freeSum' | 'totalUnit' | 'pri'
  | 'payed' | 'remark' | 'address' | 'method'
> {
  cid?: number
  cname?: string
  accountid?: number
  accountname?: string
  adddetail: Json<AddedLine[]>
  addpay: 0
  addfree: 0
  balancePay: ''
  balanceFree: ''
  /** Missing if the order's contact has no id. */
  contact?: number | ''
  contactValue: string
}
export interface AddedLine {
  pid: number
  spid: number
  /** Units per pack. */
  odpunit: number
  price: number | null
  unit: number
  valid: 0 | 1
  remark: string
}

export interface OrderLineEdit {
  id: number
  pid: number
  /** 0 for a product without specs. */
  spid: number
  /** Total units. */
  unit: number
  price: number | null
  valid: 0 | 1
  remark: string
}

export interface OrderPayForm {
  date: string
  money: number
  /** Picture addresses joined by ",". */
  img: string
  accountId: number
}

export interface CustomerProductSearch extends Period, Sorting<'cnumber' | 'pnumber'> {
  pname?: string
  pnumber?: string
  cname?: string
  cnumber?: string
  color?: string
  size?: string
  category?: number
  cucategory?: number
}
export interface CustomerOrderSearch extends CustomerProductSearch {
  /** States joined by ",". */
  state?: string
}
export interface CustomerSendSearch extends CustomerProductSearch {
  onumber?: string
  /** When the shipment was completed. */
  cstart?: string
  cend?: string
  /** Lines summed by: 0 = nothing, 1 = article number, 2 = product. */
  group?: Choice<0 | 1 | 2>
}

export type CustomerOrderList =
  NestedList<CustomerOrderProduct, { sumData?: StockSums & { sumOrderAmount: number; sumOrderUnit: number } }>
export type CustomerSendList =
  NestedList<CustomerSendProduct, { sumData?: StockSums & { sumSendAmount: number; sumSendUnit: number } }>

export interface StatisticSearch extends Period, Sorting<StatisticColumn> {
  pnumber?: string
  pname?: string
  cnumber?: string
  cname?: string
  enumber?: string
  ename?: string
  remark?: string
  color?: string
  size?: string
  /** The product category, sent under both names. */
  category?: number
  pcategory?: number
  confirmed?: Choice<0 | 1>
  sendstate?: SendState
}
export type StatisticColumn =
  | 'pnumber' | 'pname' | 'cnumber' | 'cname' | 'enumber' | 'ename'
  | 'sumAmount' | 'sumPrice' | 'sumSendedAmount' | 'sumNotSendAmount'
/** 1 = not shipped, 2 = shipped; empty for both. */
export type SendState = Choice<1 | 2> | ''

export interface UnshippedSearch extends Period, Sorting<'cnumber' | 'pnumber'> {
  onumber?: string
  pnumber?: string
  pname?: string
  remark?: string
  color?: string
  size?: string
  pcategory?: number
  cucategory?: number
  confirmed?: Choice<0 | 1>
  sendstate?: SendState
}

export interface ProductsToSend {
  prods: Json<{ pid: number }[]>
  /** The warehouse whose stock the answer shows. */
  warehouseInStock?: number
}

export interface SendForm {
  contact: ''
  date: string
  remark: string
  /** 1 = also records that the goods leave the stock, and that they enter it. */
  stock: 0 | 1
  stockIn: 0 | 1
  /** 0 = the shipment is still to be completed. */
  complete: 0 | 1
  /** 1 = synchronise the shipping date. */
  upStockDate: 0 | 1
  detail: Json<SendLineForm[]>
}

export interface SendSearch extends Period, Sorting<'sdate'> {
  onumber?: string
  saler?: string
  salerId?: number
  cnumber?: string
  cname?: string
  remark?: string
  prod?: string
  address?: string
  province?: string
  city?: string
  district?: string
  color?: string
  size?: string
  complete?: Choice<0 | 1>
  /** 0 = only what has not left the stock yet. */
  stockOut?: 0
}

export interface SendList extends QuantitySums {
  data: SendRow[]
  count: number
  sumStockOutAmount: number
  sumStockOutParts: number
  sumStockOutUnit: number
  sumCancelUnit: number
}

/** The lines of one shipment, or of all shipments of an order. */
export interface SendDetailSearch {
  sdid?: number
  oid?: number
  /** 0 = only what has not left the stock completely. */
  stockOut?: 0
}

/** What the list of a shipment's lines says about the shipment itself. */
export interface SendHead { number: string; senddate: string; oremark: string; scaned: 0 | 1 }

export interface SendGrouping {
  id: number
  /** Lines summed by: 1 = spec, 2 = product, 4 = product and colour. */
  groupByProd: 1 | 2 | 4
}

/** Corrects a line of a shipment that waits to be scanned out. */
export interface SendEdit {
  sdid: number
  number: string
  date: string
  data: Json<{
    sdiid: number
    sendedUnit: number
    wid?: number
    stock: 0 | 1
    price: number | null
    pos?: string
    posData?: PositionUnits[]
  }[]>
}

/** Corrects a line of a completed shipment. */
export interface SendDetailEdit { sdiid: number; sendedUnit: number; wid?: number; posData?: Json<PositionUnits[]> }

export interface SendCancel {
  data: Json<{ id: number; returnAmount: number; wid: number | '' }[]>
  /** 1 = the shipment waits to be scanned out, 0 = it is completed. */
  inRecord: 0 | 1
  remark: string
}

export interface BackSearch extends Period, Sorting<'cnumber' | 'enumber' | 'date'> {
  number?: string
  cnumber?: string
  cname?: string
  pnumber?: string
  pname?: string
  color?: string
  size?: string
  enumber?: string
  ename?: string
  remark?: string
}

/** Searches what was shipped to a customer. A text that is not searched for is empty. */
export interface SoldSearch {
  cid: number
  /** First and last day with hours and minutes, "2026-03-01 00:00" to "2026-03-31 23:59". */
  start: string
  end: string
  pnumber: string
  pname: string
}

export interface BackForm extends Pick<
  Back, 'cid' | 'number' | 'date' | 'remark' | 'backMoneyRemark' | 'stock' | 'addToOrder'
> {
  /** Empty for a new return. The `id` of a new line is empty, too. */
  id: number | ''
  accountId: number | ''
  backMoney: number
  data: Json<{ id: number | ''; sdiid: number; unit: number; wid: number }[]>
}
