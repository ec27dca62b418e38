/** 1 = the material is counted in whole numbers only. */
export type WholeOnly = 0 | 1

// Warehouses and suppliers

/** A material warehouse. Elsewhere its id is called `mwid`, `wid` or `ware`. */
export interface MaterialWarehouse {
  id: number
  name: string
  sort: number | null
  remark: string
}

/** A supplier in the list. */
export interface Supplier {
  id: number
  number: string
  name: string
  contact: string
  phone: string
  /** Province, city and district. They are saved joined by ",". */
  district: string[]
  address: string
}

export interface SupplierDetail extends Supplier {
  mail: string
  remark: string
  /** Opening payable. */
  beginBill: number | null
  /** Opening receivable. */
  beginReceive: number | null
  category: number | ''
  categoryStr: string
}

// Raw materials and their specs

/** A raw material in the list. Elsewhere its id is called `mid`. */
export interface Material extends MaterialBase {
  /** The supplier's name. */
  sname: string
  cdate: string
}

export interface MaterialDetail extends MaterialBase {
  /** The supplier's id. */
  supply: number | ''
  cate: number | ''
  /** The values of the two spec dimensions. */
  spec1: string[]
  spec2: string[]
}

interface MaterialBase {
  id: number
  number: string
  name: string
  /** Names of its categories. */
  cateStr: string[]
  barCode: string
  /** The unit word. */
  packing: string
  price: number
  /** Brand. */
  pinpai: string
  /** Origin. */
  chandi: string
  remark: string
  inter: WholeOnly
  img: string[]
  specs: MaterialSpec[]
}

/** One variant of a material. Elsewhere its id is called `msid` or `sid`. Either spec value may be empty. */
export interface MaterialSpec {
  id: number
  spec1: string
  spec2: string
  barCode: string
  price: number | null
  img: string[]
}

/** One material spec to choose from. */
export interface MaterialSpecRow {
  /** The material's id. */
  id: number
  /** The spec's id. */
  sid: number
  /** Number and name of the material. */
  number: string
  name: string
  spec1: string
  spec2: string
  price: number
  packing: string
  inter: WholeOnly
}

/** A material spec of one supplier, with its last price. */
export interface PurchaseSpecRow extends MaterialSpecRow {
  lastPrice: number
  img: string[]
}

/** A material spec with its stock over all material warehouses. */
export interface StockedSpecRow extends MaterialSpecRow {
  amount: number
  /** The usual quantity per material code. */
  punit: number
  /** The supplier's name. */
  sname?: string
  remark: string
}

// Purchase orders and returns

/** The fields that lines of all material documents share. */
interface MaterialLine {
  id: number
  mid: number
  msid: number
  mnumber: string
  mname: string
  /** The two spec values; either may be empty. */
  mspec1: string
  mspec2: string
  inter: WholeOnly
  amount: number
  /** Unit price. */
  price: number | null
  remark: string
}

/** 0 = not approved, 1 = waiting for review, 2 = approved, 3 = partly received, 4 = received, 5 = locked. */
export type MaterialOrderState = 0 | 1 | 2 | 3 | 4 | 5

/** A material purchase order in the list. Elsewhere its id is called `moid`. */
export interface MaterialOrder {
  id: number
  number: string
  date: string
  state: MaterialOrderState
  /** The state's text, made by the server. */
  stateName: string
  supplyName: string
  /** The customer and the product that the material is bought for; empty if there are none. */
  cname: string
  pname: string
  /** The employee who made the order. */
  ename: string
  money: number
  /** Payment method, as text in the language of the employee who saved the order. */
  premark: string
  remark: string
  detail: MaterialOrderLine[]
}

/** An order as its supplier sees it in the list. */
export interface SupplierMaterialOrder extends MaterialOrder {
  /** 1 = some lines are still to be delivered. */
  needSend: number
  /** Latest delivery: -2 = not sent, -1 = refused, 0 = not yet reviewed, 1 = reviewed. */
  sendState: number | null
}

/** A purchase order or a purchase return. A return has no customer, product, payment method, discount or state. */
export interface MaterialOrderDetail {
  id: number
  number: string
  /** The document's date. It is saved as `date`. */
  cdate: string
  state?: MaterialOrderState
  supply: number
  supplyNumber: string
  supplyName: string
  /** The material warehouse. It is saved as `mwid`. */
  wid: number
  /** -1 = none. */
  cid?: number
  cname?: string
  pid?: number
  pname?: string
  premark?: string
  /** The discount. It is saved as `free`. */
  freeSum?: number
  remark: string
  detail: MaterialOrderLine[]
  pays: MaterialOrderPay[]
}

/** A line of a purchase order or return. Only purchase lines say what was received, and at which price. */
export interface MaterialOrderLine extends MaterialLine {
  packing: string
  lastPrice?: number
  money: number
  /** Quantity received so far. */
  complete?: number
  /** Cash unit price of what was received. */
  present?: number
  presentMoney?: number
  img?: string[]
}

/** A purchase or return line in the list of lines of all documents. */
export interface MaterialOrderLineRow extends Omit<MaterialOrderLine, 'id' | 'lastPrice' | 'presentMoney'> {
  /** The line's id. */
  modid: number
  /** 1 = purchase, 2 = return. */
  type: 1 | 2
  /** Number and date of the document. */
  number: string
  cdate: string
  supplyName: string
  ename: string
}

/** A payment from a company account or a refund to it (`type` 1), or the discount of an order (`type` 2). */
export interface MaterialOrderPay {
  id: number
  type: 1 | 2
  accountId?: number
  /** The account's name, or the word for a discount. */
  way: string
  money: number
}

/** An order that a supplier wrote for a production plan. */
export interface SupplierOrderDetail {
  /** The material warehouse. It is saved as `mwid`. */
  wid: number
  date: string
  remark: string
  detail: SupplierOrderLine[]
}
export interface SupplierOrderLine extends MaterialLine {
  weight: number | null
  /** In metres. */
  len: number | null
}

/** A purchase return in the list. */
export interface MaterialReturn {
  id: number
  number: string
  cdate: string
  /** The material warehouse. */
  wname: string
  supplyName: string
  ename: string
  money: number
  remark: string
}

// Movements

/** A material in-record in the list. It books material that came in without a purchase order. */
export interface MaterialInRecord {
  id: number
  number: string
  date: string
  empName: string
  wareName: string
  remark: string
}

export interface MaterialInRecordDetail extends MaterialInRecord {
  /** The material warehouse. It is saved as `mwid`. */
  ware: number
  /** The document's date. It is saved as `date`. */
  cdate: string
  detail: MaterialMoveLine[]
}

/** A requisition in the list. Its QR code holds its id. */
export interface MaterialOutRecord extends Omit<MaterialInRecord, 'date' | 'empName'> {
  /** Both are empty until the material is picked. */
  date?: string
  empName?: string
}

export interface MaterialOutRecordDetail extends MaterialOutRecord {
  ware: number
  cdate: string
  detail: MaterialPickLine[]
}

/** A line of an in-record or a requisition. */
export interface MaterialMoveLine extends MaterialLine {
  packing: string
}

export interface MaterialPickLine extends MaterialMoveLine {
  /** Stock of the spec in the requisition's warehouse. */
  stockAmount: number
  money: number
}

/** One movement of the material journal. */
export interface MaterialRecord {
  id: number
  /** When it was recorded. */
  cdate: string
  /** The date of the movement. */
  date: string
  /** The kind of movement, as the text that pages show. */
  oper: string
  /** Number of the document that the movement belongs to. */
  onumber: string
  mnumber: string
  mname: string
  mspec1: string
  mspec2: string
  /** Serial number of the scanned material code; empty if no code was scanned. */
  qrNumber: string
  /** Name of the material warehouse. */
  ware: string
  supplyName: string
  ename: string
  amount: number
  packing: string
  inter: WholeOnly
  price: number | null
  money: number
  remark: string
}

// Material codes

/** The QR label of a quantity of one material spec. */
export interface MaterialCode {
  id: number
  /** Text of the QR code. */
  code: string
  /** Serial number. */
  number: string
  mnumber: string
  mname: string
  spec1: string
  spec2: string
  amount: number
  packing: string
  /** Number of the purchase order. Like supplier and warehouse, it is empty if there is none. */
  monumber: string
  supplyName: string
  wName: string
  cdate: string
  note: string
  /** 0 = not yet in stock, 1 = in stock, 2 = out of stock. */
  state: 0 | 1 | 2
}

/** What scanning a material code booked. */
export interface BookedMaterial {
  msid: number
  mname: string
  mspec1: string
  mspec2: string
  amount?: number
  packing: string
}

// Delivery notes

/** A supplier's delivery note for one purchase order, in the order's list of notes. */
export interface MaterialSend {
  id: number
  number: string
  /** Number of the purchase order. */
  monumber: string
  date: string
  remark: string
  /** 0 = the supplier may still change or delete it. */
  state: number
  detail: MaterialSendLine[]
}

/** A delivery note as its form loads it. The lines are in `data` here. */
export interface MaterialSendDetail extends Pick<MaterialSend, 'id' | 'monumber' | 'date' | 'remark'> {
  data: MaterialSendLine[]
}

/** An order line with a quantity that is still to be delivered. */
export interface MaterialLineToSend {
  /** The order line's id. */
  modid: number
  mname: string
  mspec1: string
  mspec2: string
  /** Quantity ordered. */
  amount: number
  /** Already received into stock. */
  complete?: number
  /** Quantity on delivery notes that is not yet received. */
  sumSendAmount: number
  price: number | null
  /** Cash unit price. */
  present: number | null
}

export interface MaterialSendLine extends MaterialLineToSend {
  /** Quantity on this delivery note. */
  sendAmount: number
}

// Bills of materials

/** One material in the bill of one product spec. */
export interface BomLine {
  id: number
  mid: number
  msid: number
  /** Number and name of the material. */
  number: string
  name: string
  spec1: string
  spec2: string
  /** The supplier's name. */
  sname: string
  amount: number
  packing: string
  price: number | null
  remark: string
  /** Where on the product the material is used. */
  use: string
  inter: WholeOnly
}

/** The bill of one product spec; `sid` is 0 for a product without specs. */
export interface BomSpec {
  sid: number
  color: string
  size: string
  array: BomLine[]
}

// Supplier statements

/** What the company owes a supplier, with the four lists that it results from. Each list has its own pages. */
export interface SupplierStatement {
  total: number
  /** Payable from the time before the chosen period, and from the period itself. */
  lmoney: number
  money: number
  /** Opening payable and opening receivable. */
  beginBill: number
  beginReceive: number
  /** Discounts. */
  freeSum: number
  /** Money paid for purchases, and money received for returns. */
  paySum: number
  backSum: number
  orderSum?: { orderPresentMoneySum: number }
  returnSum?: { returnMoneySum: number }
  /** Row counts of the four lists below, in their order. */
  total1: number
  total2: number
  total3: number
  total4: number
  orderDetail: StatementPurchase[]
  returnDetail: StatementReturn[]
  payData: StatementPayment[]
  backData: StatementPayment[]
}
export interface StatementReturn {
  number: string
  mname: string
  mspec1: string
  mspec2: string
  price: number
  amount: number
  money: number
  remark?: string
}
export interface StatementPurchase extends StatementReturn {
  date: string
  packing: string
  complete: number
  /** Cash unit price, and the line's total at that price. */
  present: number
  presentMoney: number
  /** Remark of the order. */
  oremark?: string
}
export interface StatementPayment {
  accountName: string
  date: string
  money: number
  remark?: string
}
