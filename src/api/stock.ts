import { post } from './endpoint'
import type { Choice, Ids, Json, NestedList, NoFields, Paging, Period, Sorting, SummedList } from './endpoint'
import type {
  AreaChoice, BookedStock, BookedStockOut, CustomerStockOutRow, CustomerStockOutSums, JuBranchWarehouse,
  JuPurchaseOrder, JuWarehouseKind, KuaiWarehouse, SpecStock, StockCode, StockRecord, StockRecordSums,
  StockReportDetailRow, StockReportRow, StockSummaryRow, StockSummarySums, UncodedOrderLine, Warehouse, WarehouseArea,
  WarehouseChoice, WarehouseDetail,
} from './records/stock'

// Goods warehouses with their areas and storage positions
export const listWarehouse = post<Partial<Paging> & { name?: string }, WarehouseChoice[]>('/emp/product/listWarehouse')
export const listWarehousePosition = post<{ wid: number }, { data: AreaChoice[] }>('/emp/product/listWarehousePosition')
/** The total is the answer's `count`. */
export const listWareD = post<Paging & { name?: string }, { data: Warehouse[] }>('/emp/product/listWareD')
export const wareDDetail = post<{ id: number }, WarehouseDetail>('/emp/product/wareDDetail')
export const addWareD = post<WarehouseForm>('/emp/product/addWareD')
export const editWareD = post<WarehouseForm & { id: number }>('/emp/product/editWareD')
export const deleteWare = post<{ deleteId: number }>('/emp/product/deleteWare')
export const setChangeNegative = post<{ id: number; negative: 0 | 1 }>('/emp/product/changeNegative')

// Stock movements. They are booked by the text of a scanned code, or by the ids of chosen codes (`Sp`).
export const scanInRecord = post<ScanIn, BookedStock[]>('/mobile/stock/scanInRecord')
export const scanOutRecord = post<ScanOut, BookedStockOut[]>('/mobile/stock/scanOutRecord')
export const scanInSpRecord = post<BulkIn>('/emp/product/scanInRecord')
export const scanOutSpRecord = post<BulkOut>('/emp/product/scanOutRecord')
export const cancelScanRecord = post<{ srid: number }>('/mobile/stock/cancelScanRecord')
export const editScanRecord = post<StockRecordEdit>('/mobile/stock/editScanRecord')
export const getCollectionDetails = post<
  Paging & StockRecordSearch, SummedList<StockRecord, { total: StockRecordSums }>
>('/mobile/stock/getCollectionDetails')
export const sumRecord =
  post<Paging & StockSummarySearch, SummedList<StockSummaryRow, { sum: StockSummarySums }>>('/mobile/stock/sumRecord')

// Stock figures
export const getSpecStock = post<{ pid: number; spid: number }, SpecStock[]>('/mobile/stock/getSpecStock')
export const getProductStock =
  post<Paging & StockReportSearch, NestedList<StockReportRow>>('/mobile/stock/getProductStock')
export const getProductStockDetail =
  post<Paging & StockReportSearch, StockReportDetailRow[]>('/mobile/stock/getProductStockDetail')
export const getCustomerStockOutProduct = post<
  Paging & CustomerStockOutSearch, NestedList<CustomerStockOutRow, { sumData: CustomerStockOutSums }>
>('/emp/product/getCustomerStockOutProduct')

// Stock codes
export const getStockQrCode = post<Paging & StockCodeSearch, NestedList<StockCode>>('/emp/product/getStockQrCode')
/** Scraps codes that are not yet in stock. */
export const validCode = post<{ ids: Ids }>('/emp/product/validCode')
export const editScanItem = post<StockCodeEdit>('/emp/product/editScanItem')
export const generateSingleCode = post<PlanCodes | ProductCodes, StockCode[]>('/emp/product/generateSingleCode')
export const generateMixCodeByOrder = post<ProductCodes, StockCode[]>('/emp/product/generateMixCodeByOrder')
export const getNotGeneratedStockItem =
  post<{ oid: number }, { data: UncodedOrderLine[] }>('/emp/order/getNotGeneratedStockItem')

// KuaiMai, an outside warehouse service
export const kuaiListWarehouse = post<NoFields, KuaiWarehouse[]>('/kuai/listWarehouse')
export const kuaiStockIn = post<KuaiStockIn>('/kuai/stockIn')

// JuShuiTan, an outside warehouse service. Its lists have the form that the service gives them.
export const isJuAuth = post<NoFields, { auth: boolean }>('/jushuitan/isJuAuth')
export const listJuWms = post<Paging, JuList<JuBranchWarehouse>>('/jushuitan/listJuWms')
export const otherScanIn = post<JuScan & { wid: number; cid: number | '' }, BookedStock[]>('/jushuitan/otherScanIn')
export const otherScanOut = post<JuScan & { sdid: number | '' }, BookedStockOut[]>('/jushuitan/otherScanOut')
export const juScanIn = post<JuPurchaseScan, BookedStock[]>('/jushuitan/juScanIn')
export const listJuPurchase =
  post<Paging & Required<Period> & { soid: string }, JuList<JuPurchaseOrder>>('/jushuitan/listJuPurchase')

export interface WarehouseForm {
  name: string
  wauth: 0 | 1
  /** Ids of the authorised employees. */
  emps: Ids
  negative: 0 | 1
  priority: number | null
  remark: string
  directory: Json<WarehouseArea[]>
}

export interface ScanIn {
  code: string
  /** Empty: each product goes to its own default warehouse. */
  wid: number | ''
  cid: number | ''
  pos: string
  /** 1 = a code that already left stock may come in again. */
  a: 1 | ''
  remark: string
}

export interface ScanOut {
  code: string
  /** Empty or -1: each product comes from its own default warehouse. */
  wid?: number | ''
  cid?: number
  remark?: string
  /** Takes only this many units off the code. Never sent as 0. */
  outUnit?: number
  /** 1 = a sale, against the customer's orders or the shipment `sdid`. */
  send?: 1
  /** A sale matches order lines by product number (0), or by product number and spec (1). */
  strict?: 0 | 1
  /** 1 = the goods are stocked in first, and out at once. */
  autoIn?: 1
  /** The shipment being scanned out. */
  sdid?: number
}

export interface BulkIn {
  /** Ids of the stock codes. */
  siid: Ids
  wid: number | ''
  cid: number | ''
  pos: string
  /** 1 = codes that already left stock may come in again. */
  a: 1 | ''
}

export interface BulkOut {
  /** Ids of the stock codes. */
  siid: Ids
  cid: number | ''
  /** The day, "YYYY-MM-DD". */
  date: string
  /** 1 = a sale. */
  send: 0 | 1
  /** 1 = direct stock-out, from the warehouse `wid` and the position `pos`. */
  a: 0 | 1
  wid?: number | ''
  pos?: string
}

export interface StockRecordEdit {
  srid: number
  pid: number
  /** 0 for a product without specs. */
  spid: number
  /** The new total units, never negative. */
  srUnit: number
  price: number | null
  note: string
  pos: string
  wid: number | ''
}

export interface StockRecordSearch extends Period, Sorting {
  pnumber?: string
  pname?: string
  cnumber?: string
  cname?: string
  ename?: string
  note?: string
  sinumber?: string
  category?: Ids
  eid?: Ids
  label?: string
  color?: string
  size?: string
  /** 1 = stock-in, 2 = stock-out, 3 = stock count. */
  type?: Choice<1 | 2 | 3>
  oper?: string
  wid?: Ids
  /** 1 = not yet handed over to KuaiMai, 2 = handed over. */
  toKuaiIn?: Choice<1 | 2>
  /** Only the movements of this shipment. */
  sdid?: number
}

export interface StockSummarySearch extends Period, Sorting {
  pnumber?: string
  pname?: string
  eid?: Ids
  color?: string
  size?: string
  wid?: Ids
  oper?: string
}

export interface StockReportSearch extends Sorting {
  /** Empty for all products. */
  pid?: Ids
  cid?: number | ''
  /** 1 = by spec, warehouse and position, 0 = by spec alone. */
  group?: 0 | 1
  pnumber?: string
  pname?: string
  category?: Ids
  /** 1 = counts confirmed orders only. */
  confirmed?: Choice<0 | 1> | ''
  /** -1 = only what is not fully shipped. */
  send?: Choice<-1 | 0> | ''
  /** 1 = leaves out products without stock. */
  hide?: Choice<0 | 1> | ''
  color?: string
  size?: string
  label?: string
  wid?: Ids
}

export interface CustomerStockOutSearch extends Period, Sorting {
  pnumber?: string
  pname?: string
  cnumber?: string
  cname?: string
  color?: string
  size?: string
}

export interface StockCodeSearch {
  planid?: number
  onumber?: string
  snumber?: string
  number?: string
  pnumber?: string
  pname?: string
  color?: string
  size?: string
  remark?: string
  pos?: string
  category?: Ids
  /** When the code was made. */
  cstart?: string
  cend?: string
  state?: Choice<StockCode['state']>
}

export interface StockCodeEdit {
  id: number
  cid: number | ''
  spid: number | ''
  unit: number
  remark: string
}

/** Codes for the lines of a production plan. */
export interface PlanCodes {
  planId: number
  /** Number of the plan. */
  snumber: string
  cid: number | ''
  data: Json<PlanCodeLine[]>
}
export interface PlanCodeLine {
  pid: number
  spid: number | ''
  /** Units on each code, the same in both fields. */
  unit: number
  amount: number
  /** Number of codes, the same in both fields. */
  copies: number
  count: number
}

/** Codes for chosen products, or for the lines of a sales order. */
export interface ProductCodes {
  /** The sales order; empty for chosen products. */
  oid: number | ''
  snumber: string
  mnumber: string
  cid: number | ''
  stockIn: 0
  wid: ''
  back: ''
  data: Json<ProductCodeLine[]>
}
export interface ProductCodeLine {
  pid: number
  odid: number | ''
  spid: number
  /** Units on each code. Typed numbers may be sent as text, here and in `copies`. */
  amount: number | string
  /** How many codes. */
  copies: number | string
  remark: string
}

export interface KuaiStockIn {
  srid: number
  /** The KuaiMai warehouse's `externalCode`. */
  warehouseCode: string
  /** 1 = audited. */
  status: 0 | 1
}

interface JuList<Row> { datas: Row[]; data_count: number }

export interface JuScan {
  code: string
  juWarehouse: JuWarehouseKind
  /** The branch warehouse. */
  wms_co_id: number
  note: string
}

export interface JuPurchaseScan {
  code: string
  wid: number
  cid: number | ''
  /** The purchase order's `po_id`, `so_id` and supplier; empty if no order is chosen. */
  poid: number | ''
  soid: string
  supplier_id: number | ''
  wms_co_id: number
}
