import type { StockSums } from './order'
import type { Goods, Packing } from './product'

// Warehouses

/** A goods warehouse, as pickers and filters list it. */
export interface WarehouseChoice {
  id: number
  name: string
  /** 1 = its stock may fall below zero. */
  negative: 0 | 1
}

/** A goods warehouse with its areas, in their order. */
export interface Warehouse extends WarehouseChoice {
  /** 1 = only its authorised employees may use it, 0 = open to all. */
  wauth: 0 | 1
  /** The server sorts the warehouses by it. 10 for a new warehouse. */
  priority: number | null
  remark: string
  directory: WarehouseArea[]
}

/** A warehouse as its form loads it. Some servers leave out `negative`. */
export interface WarehouseDetail extends Omit<Warehouse, 'negative'>, Partial<Pick<Warehouse, 'negative'>> {
  /** The authorised employees. The server may list an employee twice. */
  emps: { id: number; name: string }[]
}

/** An area and its storage positions. Both are sent back with their `id`; new ones have none. */
export interface WarehouseArea {
  id?: number
  name: string
  detail: WarehousePosition[]
}
export interface WarehousePosition {
  id?: number
  name: string
}

/**
 * An area with the positions to choose from. `pos` may be missing if there are none.
 * A chosen position is sent as text: area name + "-" + position name, or only the area name.
 */
export interface AreaChoice {
  name: string
  pos?: WarehousePosition[]
}

/** The stock of one product spec in one warehouse. */
export interface SpecStock extends WarehouseChoice {
  /** Total units; can be below zero if the warehouse allows it. */
  stock: number
}

// Movements

/** A stock movement of a product spec. Elsewhere its id is called `srid`. */
export interface StockRecord extends Goods {
  id: number
  pid: number
  /** 0 or missing for a product without specs. */
  spid?: number
  /** Units per pack, like `punit`. In `BookedStock`, `unit` means the units moved. */
  unit: number
  punit: number
  /** Price of one unit. */
  price: number | null
  /** The moved quantity in packs, loose units and total units; negative if goods went out. */
  srAmount: number
  srParts: number
  srunit: number
  /** Total units moved in, or 0. */
  in: number
  /** Total units moved out as a negative number, or 0. */
  out: number
  /** The quantity that was scanned out for a shipment, as a negative number. Other records don't have it. */
  srStateAmount?: number
  srStateParts?: number
  srstateunit?: number
  /** The kind of movement, as the text that pages show. */
  oper: string
  date: string
  /** The employee who booked it. */
  ename: string
  cnumber: string
  cname: string
  /** 0 or missing if the record has no warehouse. */
  wid?: number
  wname: string
  pos: string
  note: string
  /** Serial number of the stock code that was booked. */
  sinumber: string
  /** What can be edited: 0 = nothing, 1 = quantity, price, storage position and remark, 2 = also the product. */
  editable: 0 | 1 | 2
}

/** What the server returns for each movement that a scan booked. */
export interface BookedStock extends Goods {
  /** Id of the stock record, its `srid`. */
  id: number
  /** Total units moved. In `StockRecord`, `unit` means units per pack. */
  unit: number
  /** Units per pack. */
  punit: number
}
export interface BookedStockOut extends BookedStock {
  date: string
}

/** Sums of all movements that were found. The sums of goods that went out are negative. */
export interface StockRecordSums {
  inamountsum: number
  inpartssum: number
  inunitsum: number
  insumprice?: number
  outamountsum: number
  outpartssum: number
  outunitsum: number
  outsumprice?: number
}

/** What went in and out of one warehouse for one product spec. The quantities that went out are negative. */
export interface StockSummaryRow extends Goods {
  price: number
  /** Units per pack. */
  unit: number
  wname: string
  /** Total units, then packs and loose units. */
  in: number
  inamount: number
  inparts: number
  out: number
  outamount: number
  outparts: number
}
export interface StockSummarySums {
  sumin: number
  suminamount: number
  suminparts: number
  sumpricein: number
  sumout: number
  sumoutamount: number
  sumoutparts: number
  sumpriceout: number
}

// Stock figures

/** The figures in every row of the stock report, in packs, loose units and total units. */
interface StockReportFigures {
  stockAmount: number
  stockParts: number
  stock: number
  inStockAmount: number
  inStockParts: number
  inStock: number
  notSendAmount: number
  notSendParts: number
  notSendUnit: number
  /** Value of the stock, as money text. */
  sumPrice: string
}

/** One product of the stock report. */
export interface StockReportRow extends StockReportFigures {
  pid: number
  pnumber: string
  pname: string
}

/**
 * One spec of a product in the stock report, or one spec in one storage position if the report is grouped.
 */
export interface StockReportDetailRow extends StockReportFigures {
  /** Both are empty for a product without specs. */
  color: string
  size: string
  /** Units per pack. */
  punit: number
  /** Filled if the report is grouped by warehouse. */
  wname?: string
  pos?: string
  /** Price of one unit. */
  sprice?: number
  outStockAmount: number
  outStockParts: number
  outStock: number
  /** Returned by customers. */
  cancelAmount: number
  cancelParts: number
  cancelUnit: number
  backInStockAmount: number
  backInStockParts: number
  backInStock: number
  backOutStockAmount: number
  backOutStockParts: number
  backOutStock: number
  /** Ordered. */
  odAmount: number
  odParts: number
  odUnit: number
  sendedAmount: number
  sendedParts: number
  sendedUnit: number
  /** Awaiting stock-out. */
  needStockOutAmount: number
  needStockOutParts: number
  needStockOutUnit: number
  /** In production. */
  planAmount: number
  planParts: number
  planUnit: number
  /** Available: the stock minus what awaits stock-out. */
  astkAmount: number
  astkParts: number
  astkUnit: number
  /** What can still be ordered: the available quantity minus what is ordered and not shipped. */
  toOrderAmount: number
  toOrderParts: number
  toOrderUnit: number
}

/** What left the stock of a product spec for a customer, and the balance. */
export interface CustomerStockOutRow extends Goods, Omit<Packing, 'punit'> {
  cnumber: string
  cname: string
  stkOutAmount: number
  stkOutUnit: number
  /** The balance, in packs and in total units. */
  stkAmount: number
  stkUnit: number
}
export type CustomerStockOutSums = Omit<StockSums, 'sumStkInAmount' | 'sumStkInUnit'>

// Stock codes

/** The QR code of a quantity of one product spec, usually one pack. Elsewhere its id is called `siid`. */
export interface StockCode extends Goods {
  id: number
  /** Serial number. */
  number: string
  /** Text of the QR code. */
  code: string
  /** 0 = not yet in stock, 1 = in stock, 2 = out of stock. */
  state: 0 | 1 | 2
  pid: number
  /** Empty or 0 for a product without specs. */
  spid: number | ''
  /** Units on the code. They have one decimal if the company weighs its stock. */
  unit: number
  /** The product's unit word. */
  basePack: string
  wname: string
  pos: string
  /** Sales order number. */
  onumber: string
  /** Purchase order number. */
  mnumber: string
  /** Instruction number. */
  snumber: string
  /** The product's bar code. */
  pcode: string
  /** Above 0 if the code is meant for a customer. */
  cid: number
  cnumber: string
  cname: string
  cdate: string
  remark: string
}

/** An order line with units that don't have a stock code yet. */
export interface UncodedOrderLine extends Goods {
  pid: number
  odid: number
  spid: number
  price: number
  /** Units per pack. */
  punit: number
  /** Units without a code. */
  totalUnit: number
  remark?: string
}

// Outside warehouse services

/** A warehouse of the company at KuaiMai. Goods can be handed over to it only if it has an `externalCode`. */
export interface KuaiWarehouse {
  name: string
  externalCode?: string
}

/** Warehouse kinds at JuShuiTan: 1 = main, 2 = sales returns, 3 = goods received, 4 = defective goods. */
export type JuWarehouseKind = 1 | 2 | 3 | 4

/** A branch warehouse of the company at JuShuiTan. */
export interface JuBranchWarehouse {
  wms_co_id: number
  name: string
}

/** A purchase order kept at JuShuiTan. */
export interface JuPurchaseOrder {
  /** Shown as the order number; sent as `poid`. */
  po_id: number
  /** Sent as `soid`. */
  so_id: string
  supplier_id: number
  purchaser_name: string
  receiver_name: string
  po_date: string
  /** Empty until the order is completed. */
  confirm_date?: string
  items: { name: string; properties_value: string; price: number; qty: number }[]
}
