import { post } from './endpoint'
import type { Choice, Ids, Json, NestedList, NoFields, Paging, Period, Sorting } from './endpoint'
import type {
  BomLine, BomSpec, BookedMaterial, Material, MaterialCode, MaterialDetail, MaterialInRecord, MaterialInRecordDetail,
  MaterialLineToSend, MaterialOrder, MaterialOrderDetail, MaterialOrderLineRow, MaterialOrderPay, MaterialOutRecord,
  MaterialOutRecordDetail, MaterialRecord, MaterialReturn, MaterialSend, MaterialSendDetail, MaterialSendLine,
  MaterialSpecRow, MaterialWarehouse, PurchaseSpecRow, StockedSpecRow, Supplier, SupplierDetail, SupplierMaterialOrder,
  SupplierStatement,
} from './records/material'
import type { CategoryForm, CategoryNode } from './records/product'

// Purchase orders and their lines
export const materialListOrder = post<Paging & OrderSearch, NestedList<MaterialOrder>>('/material/order/listOrder')
/** Also returns the details of a purchase return. */
export const materialOrderDetail = post<{ id: number }, MaterialOrderDetail>('/material/order/orderDetail')
export const generateNum = post<NoFields, string>('/material/order/generateNum')
export const materialCreateOrder = post<OrderForm & Partial<OrderApproval>>('/material/order/createOrder')
export const materialEditOrder = post<OrderForm & { id: number }>('/material/order/editOrder')
/** 1 = approve the order, 0 = send it back to review. */
export const materialEditOrderPass = post<{ id: number; pass: 0 | 1 }>('/material/order/editOrderPass')
export const materialDeleteOrder = post<{ deleteId: number }>('/material/order/deleteOrder')
export const orderInRecord = post<OrderStockIn>('/material/order/orderInRecord')
export const materialOrderListProduct =
  post<Paging & { name?: string; supply?: number }, NestedList<PurchaseSpecRow>>('/material/order/listProduct')
export const createPlanMaterialOrder = post<PlanOrder>('/material/order/createPlanMaterialOrder')
export const materialListDetail =
  post<Paging & LineSearch, NestedList<MaterialOrderLineRow>>('/material/order/listDetail')
export const materialEditOrderDetil = post<LineEdit>('/material/order/editOrderDetil')
export const materialDeleteDetail = post<{ deleteId: number }>('/material/order/deleteDetail')

// Purchase returns
export const listReturn = post<Paging & ReturnSearch, NestedList<MaterialReturn>>('/material/order/listReturn')
export const generateReturnNum = post<NoFields, string>('/material/order/generateReturnNum')
export const createReturn = post<ReturnForm>('/material/order/createReturn')
export const editReturn = post<ReturnForm & { id: number }>('/material/order/editReturn')
export const deleteReturn = post<{ deleteId: number }>('/material/order/deleteReturn')

// In-records, requisitions and the journal of all movements
export const listInRecord = post<Paging & MoveSearch, NestedList<MaterialInRecord>>('/material/order/listInRecord')
export const inRecordDetail = post<{ id: number }, MaterialInRecordDetail>('/material/order/inRecordDetail')
export const generateInRecordNum = post<NoFields, string>('/material/order/generateInRecordNum')
export const createInRecord = post<MoveForm>('/material/order/createInRecord')
export const editInRecord = post<MoveForm & { id: number }>('/material/order/editInRecord')
export const deleteInRecord = post<{ deleteId: number }>('/material/order/deleteInRecord')
export const listOutRecord = post<Paging & MoveSearch, NestedList<MaterialOutRecord>>('/material/order/listOutRecord')
/** The id may be the scanned text. */
export const outRecordDetail = post<{ id: number | string }, MaterialOutRecordDetail>('/material/order/outRecordDetail')
export const generateOutRecordNum = post<NoFields, string>('/material/order/generateOutRecordNum')
export const createOutRecord = post<MoveForm | PlanRequisition>('/material/order/createOutRecord')
export const editOutRecord = post<MoveForm & { id: number }>('/material/order/editOutRecord')
export const deleteOutRecord = post<{ deleteId: number }>('/material/order/deleteOutRecord')
/** Records that the signed-in user picked the requisition's material. */
export const empOutRecord = post<{ id: number | string }>('/material/order/empOutRecord')
export const listProductSpecByWare =
  post<Paging & { name?: string; ware?: number }, NestedList<MaterialSpecRow>>('/material/order/listProductSpecByWare')
/** The sums cover everything that was found, not only this page. */
export const listRecord = post<
  Paging & JournalSearch, NestedList<MaterialRecord, { amountSum: number; moneySum: number }>
>('/material/order/listRecord')
export const editRecord = post<JournalEdit>('/material/order/editRecord')
export const deleteRecord = post<{ deleteId: number }>('/material/order/deleteRecord')

// Material warehouses
export const materialListWare =
  post<Partial<Paging> & { name?: string; remark?: string }, NestedList<MaterialWarehouse>>('/material/ware/listWare')
export const addWare = post<Omit<MaterialWarehouse, 'id'>>('/material/ware/addWare')
export const editWare = post<MaterialWarehouse>('/material/ware/editWare')
export const deleteWare = post<{ deleteId: number }>('/material/ware/deleteWare')

// Raw materials, their specs and categories
export const materialListProduct = post<Paging & MaterialSearch, NestedList<Material>>('/material/product/listProduct')
export const materialProductDetail = post<{ id: number }, MaterialDetail>('/material/product/productDetail')
export const materialGenerateNum = post<NoFields, string>('/material/product/generateNum')
export const materialAddProduct = post<MaterialForm>('/material/product/addProduct')
export const materialEditProduct = post<MaterialForm & { id: number }>('/material/product/editProduct')
export const materialDeleteProduct = post<{ deleteId: number }>('/material/product/deleteProduct')
/** Takes one picture file and returns the stored paths. */
export const uploadImg = post<NoFields, string[]>('/material/product/uploadImg')
/** One row per material spec, unlike `materialListProduct`. */
export const listProductSpec =
  post<Paging & SpecSearch, NestedList<StockedSpecRow>>('/material/product/listProductSpec')
export const listProductSpecStock = post<
  { mid: number; msid: number }, { data: { wname: string; amount: number }[] }
>('/material/product/listProductSpecStock')
export const mGetProdClassify = post<NoFields, CategoryNode[]>('/material/product/getProdClassify')
export const mAddProductClassify = post<CategoryForm>('/material/product/addProductClassify')
export const mEditProductClassify = post<CategoryForm & { id: number }>('/material/product/editProductClassify')
export const mDeleteProductClassify = post<{ deleteId: number }>('/material/product/deleteProductClassify')

// Suppliers and their categories
export const listSupply = post<Partial<Paging> & SupplierSearch, NestedList<Supplier>>('/material/supply/listSupply')
export const supplyDetail = post<{ id: number }, SupplierDetail>('/material/supply/supplyDetail')
export const supplyGenerateNum = post<NoFields, string>('/material/supply/generateNum')
export const addSupply = post<SupplierForm>('/material/supply/addSupply')
export const editSupply = post<SupplierForm & { id: number }>('/material/supply/editSupply')
export const deleteSupply = post<{ deleteId: number }>('/material/supply/deleteSupply')
export const supplyPayment = post<StatementSearch, SupplierStatement>('/material/supply/supplyPayment')
export const getSupplyClassify = post<NoFields, CategoryNode[]>('/material/supply/getSupplyClassify')
export const addSupplyClassify = post<CategoryForm>('/material/supply/addSupplyClassify')
export const editSupplyClassify = post<CategoryForm & { id: number }>('/material/supply/editSupplyClassify')
export const deleteSupplyClassify = post<{ deleteId: number }>('/material/supply/deleteSupplyClassify')

// Orders as their supplier sees them, and delivery notes
export const supplyListOrder = post<Paging & OrderSearch, NestedList<SupplierMaterialOrder>>('/mobile/supply/listOrder')
/** Checks the phone number on the delivery page. The token is valid for that page only. */
export const supplyLogin =
  post<{ moid: number | string; phone: string }, { token: string }>('/mobile/supply/supplyLogin')
/** The order id may be the scanned text. If there are no lines, everything is delivered. */
export const getMaterialOrderDetailToSend = post<
  { moid: number | string }, { number: string; remark: string; data: MaterialLineToSend[] }
>('/mobile/supply/getMaterialOrderDetailToSend')
export const getMaterialSend =
  post<Paging & { moid: number | string }, NestedList<MaterialSend>>('/mobile/supply/getMaterialSend')
export const materialSendDetail = post<{ id: number }, MaterialSendDetail>('/mobile/supply/materialSendDetail')
export const addMaterialSend = post<SendForm & { moid: number | string }>('/mobile/supply/addMaterialSend')
export const editMaterialSend = post<SendForm & { id: number }>('/mobile/supply/editMaterialSend')
export const cancelMaterialSend = post<{ deleteId: number }>('/mobile/supply/cancelMaterialSend')

// Material codes
export const listMaterialCode = post<Paging & CodeSearch, NestedList<MaterialCode>>('/material/code/listMaterialCode')
export const generateMaterialCode =
  post<{ data: Json<CodeLine[]> }, MaterialCode[]>('/material/code/generateMaterialCode')
export const cancelMaterialCode = post<{ deleteId: Ids }>('/material/code/cancelMaterialCode')
/** `repeat` 1 = a code that already left stock may come in again. */
export const materialScanIn =
  post<{ code: string; mwid: number | ''; repeat: 0 | 1 }, BookedMaterial>('/material/code/scanIn')
export const materialScanOut = post<{ code: string }, BookedMaterial>('/material/code/scanOut')

// Bills of materials
export const getProductSpecBill = post<{ pid: number; spid: number }, BomLine[]>('/emp/bill/getProductSpecBill')
export const editBillMenu = post<BillForm>('/emp/bill/editBillMenu')
export const getProductBom = post<{ pid: number }, { spec: BomSpec[] }>('/emp/bill/getProductBom')

export interface OrderSearch extends Period, Sorting {
  number?: string
  mname?: string
  supplyName?: string
  cname?: string
  ename?: string
  remark?: string
  eid?: Ids
  state?: Choice<MaterialOrder['state']>
  /** The material warehouse, sent under both names. */
  ware?: Ids
  wid?: Ids
}

/** A line as it is saved. `id` names the stored line that it replaces; a new line has none. */
export interface LineForm {
  id?: number
  mid: number
  msid: number
  price: number | null
  amount: number
  remark: string
}

export interface OrderForm {
  number: string
  date: string
  remark: string
  mwid: number
  premark: string
  supply: number
  /** Product and customer that the material is for; -1 = none. */
  pid: number
  cid: number
  /** 1 = waiting for review, 2 = approved, 4 = received. */
  state: 1 | 2 | 4
  /** The discount, which is also among the payments. Missing if there is none. */
  free?: number
  pay: Json<PayForm[]>
  detail: Json<(LineForm & { lastPrice?: number })[]>
}
export type PayForm = Omit<MaterialOrderPay, 'id'> & { id?: number }

/** Sent only if the company's purchase orders need approval. */
export interface OrderApproval {
  /** The approval template. */
  appType: number
  /** The fee item, and its fee type. */
  appfpid: number | ''
  appfid: number | ''
  /** Employees in copy. `send` 1 = they get a message. */
  sendEid: Ids
  send: 0 | 1
  /** The department. */
  dept: number | ''
}

export interface OrderStockIn {
  id: number
  date: string
  mwid: number
  /** For each order line, the quantity that is received with this request, and its cash unit price. */
  data: Json<{ id: number; in: number; present: number }[]>
}

/** A line for material that a production plan needs. `spid` is copied from its `PlanMaterial`. */
export type PlanLine = LineForm & { spid: number }

export interface PlanOrder {
  planId: number
  /** The day, "YYYY-MM-DD". */
  date: string
  remark: string
  mwid: number
  state: 1 | 2 | 4
  detail: Json<PlanLine[]>
}

export interface LineSearch extends Period, Sorting {
  /** 1 = purchase lines, 2 = return lines. */
  type?: Choice<1 | 2>
  number?: string
  mname?: string
  supplyName?: string
  ename?: string
  remark?: string
}

export interface LineEdit {
  /** The line's `modid`. */
  id: number
  amount: number
  price: number | null
  /** Purchase lines only. */
  present?: number
}

export interface ReturnSearch extends Period, Sorting {
  number?: string
  supplyName?: string
  ename?: string
  remark?: string
  eid?: Ids
}

export interface ReturnForm {
  number: string
  date: string
  remark: string
  mwid: number
  supply: number
  /** Refunds to company accounts. */
  pay: Json<PayForm[]>
  detail: Json<LineForm[]>
}

export interface MoveSearch extends Period, Sorting {
  number?: string
  remark?: string
  eid?: Ids
  ware?: Ids
}

export interface MoveForm {
  number: string
  date: string
  remark: string
  mwid: number
  eid: number
  data: Json<LineForm[]>
}

/** A requisition for a production plan. The server gives it its number. */
export interface PlanRequisition extends Omit<MoveForm, 'number' | 'data'> {
  planId: number
  data: Json<PlanLine[]>
}

export interface JournalSearch extends Period, Sorting {
  onumber?: string
  mnumber?: string
  mname?: string
  mspec?: string
  remark?: string
  eid?: Ids
  oper?: string
  ware?: Ids
}

export type JournalEdit = Pick<MaterialRecord, 'id' | 'amount' | 'inter' | 'price' | 'remark' | 'date'>

export interface MaterialSearch extends Sorting {
  name?: string
  number?: string
  remark?: string
  barcode?: string
  spec?: string
  chandi?: string
  pinpai?: string
  supplyName?: string
  cate?: Ids
  /** The supplier's id. */
  supply?: number
}

export interface MaterialForm extends Pick<
  MaterialDetail,
  'number' | 'name' | 'supply' | 'cate' | 'barCode' | 'packing' | 'price' | 'pinpai' | 'chandi' | 'remark' | 'inter'
> {
  /** The values of each spec dimension, joined by ",". */
  spec1: string
  spec2: string
  specs: Json<MaterialSpecForm[]>
  /** Picture addresses joined by ",". */
  imgpath: string
}
export interface MaterialSpecForm {
  /** Empty for a new spec. */
  id: number | ''
  spec1: string
  spec2: string
  /** `spec1` + "-" + `spec2`, always with the dash. */
  result: string
  barCode: string
  price: number | null
  imgpath: string
}

export interface SpecSearch {
  number?: string
  name?: string
  spec?: string
  /** Finds by number or name. */
  query?: string
}

export interface SupplierSearch {
  name?: string
  number?: string
  phone?: string
  query?: string
  category?: Ids
}

export interface SupplierForm extends Omit<SupplierDetail, 'id' | 'district' | 'categoryStr'> {
  /** Province, city and district joined by ",". */
  district: string
}

/** Page and page size of each list: purchases, returns, payments, receipts. */
export interface StatementSearch extends Period {
  id: number
  page1: number
  page2: number
  page3: number
  page4: number
  limit1: number
  limit2: number
  limit3: number
  limit4: number
  mnumber?: string
  mname?: string
  mspec?: string
  oremark?: string
  remark?: string
}

export interface SendForm {
  date: string
  remark: string
  data: Json<MaterialSendLine[]>
}

export interface CodeSearch {
  logoCode: 1
  number?: string
  mnumber?: string
  mname?: string
  monumber?: string
  spec1?: string
  spec2?: string
  state?: Choice<MaterialCode['state']>
}

export interface CodeLine {
  mid: number
  msid: number
  /** Quantity on each code. Typed numbers may be sent as text, here and in `copies`. */
  amount: number | string
  /** How many codes. */
  copies: number | string
  note: string
}

export interface BillForm {
  pid: number
  /** The specs that get this bill; "0" for a product without specs. */
  spid: Ids
  /** Number and name of the product. */
  number?: string
  name?: string
  /** An empty list clears the bill. */
  data: Json<BillLine[]>
}
export interface BillLine {
  /** Empty for a new line. */
  id: number | ''
  /** Empty until a material is chosen. */
  mid: number | ''
  msid: number | ''
  amount: number
  price: number | null
  remark: string
  type: 1
  use: string
}
