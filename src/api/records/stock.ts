import type { StockSums } from './order'
import type { Goods, Packing } from './product'

// Warehouses

/** A goods warehouse as the pickers and filters see it. */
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
  /** Orders the warehouses on the server; 10 for a new one. */
  priority: number | null
  remark: string
  directory: WarehouseArea[]
}

/** One warehouse as its form loads it. Servers may leave the negative-stock switch out. */
export interface WarehouseDetail extends Omit<Warehouse, 'negative'>, Partial<Pick<Warehouse, 'negative'>> {
  /** The authorised employees; the server may list one twice. */
  emps: { id: number; name: string }[]
}

/** An area and its storage positions. Both keep their `id` when they are sent back; new ones have none. */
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
 * An area with the positions to choose from; one without positions may lack `pos`.
 * A chosen position travels as text: area name + "-" + position name, or the area name alone.
 */
export interface AreaChoice {
  name: string
  pos?: WarehousePosition[]
}

/** The stock of one product spec in one warehouse. */
export interface SpecStock extends WarehouseChoice {
  /** Total units; below zero where the warehouse allows it. */
  stock: number
}

// Movements

/** One stock movement of one product spec. Its id travels as `srid`. */
export interface StockRecord extends Goods {
  id: number
  pid: number
  /** 0 or missing for a product without specs. */
  spid?: number
  /** Units per pack, as `punit`. In `BookedStock` the same name means the units moved. */
  unit: number
  punit: number
  /** Price of one unit. */
  price: number | null
  /** The moved quantity in packs, loose units and total units; negative when goods went out. */
  srAmount: number
  srParts: number
  srunit: number
  /** Total units moved in; 0 when none. */
  in: number
  /** Total units moved out, negative; 0 when none. */
  out: number
  /** The quantity of a shipment's scan stock-out, negative; other records lack it. */
  srStateAmount?: number
  srStateParts?: number
  srstateunit?: number
  /** The record type as its shown text. */
  oper: string
  date: string
  /** Who booked it. */
  ename: string
  cnumber: string
  cname: string
  /** 0 or missing when the record has no warehouse. */
  wid?: number
  wname: string
  pos: string
  note: string
  /** Serial number of the stock code it was booked from. */
  sinumber: string
  /** 0 = fixed, 1 = quantity, price, place and remark, 2 = the product too. */
  editable: 0 | 1 | 2
}

/** What a scan answers for each movement that it booked. */
export interface BookedStock extends Goods {
  /** Id of the stock record, its `srid`. */
  id: number
  /** Total units moved. In `StockRecord` the same name means units per pack. */
  unit: number
  /** Units per pack. */
  punit: number
}
export interface BookedStockOut extends BookedStock {
  date: string
}

/** Sums of a whole movement search; those of goods that went out are negative. */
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

/** What went in and out of one warehouse for one product spec; the out figures are negative. */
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

/** What every row of the stock report tells: packs, loose units and total units. */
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
 * One spec of a product in the stock report, or one spec in one storage position when the report is grouped.
 */
export interface StockReportDetailRow extends StockReportFigures {
  /** Both empty for a product without specs. */
  color: string
  size: string
  /** Units per pack. */
  punit: number
  /** Filled when the report is grouped by warehouse. */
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
  /** Available: stock less what awaits stock-out. */
  astkAmount: number
  astkParts: number
  astkUnit: number
  /** What may still be ordered: available less ordered and not shipped. */
  toOrderAmount: number
  toOrderParts: number
  toOrderUnit: number
}

/** What one customer got of one product spec, and the balance. */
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

/** The QR code of a quantity of one product spec, as a rule one pack. Its id travels as `siid`. */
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
  /** Units on the code; one decimal where the company weighs its stock. */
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
  /** Above 0 when the code is meant for a customer. */
  cid: number
  cnumber: string
  cname: string
  cdate: string
  remark: string
}

/** An order line with units that have no stock code yet. */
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

/** A warehouse of the company at KuaiMai. Without `externalCode` nothing can be handed over to it. */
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
  /** Empty until the order is complete. */
  confirm_date?: string
  items: { name: string; properties_value: string; price: number; qty: number }[]
}
