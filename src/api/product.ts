import { post } from './endpoint'
import type { Choice, Ids, Json, NestedList, NoFields, Paging, Period, Sorting } from './endpoint'
import type { WorkBillCode, WorkBillRecord } from './records/process'
import type {
  CategoryForm, CategoryNode, GeneralSetting, Product, ProductDetail, ProductFields, ProductSummary, SpecModule,
  StockBookingLine, TransferLine, UnsentLine,
} from './records/product'

// Products
export const productGetList = post<Partial<Paging> & ProductSearch, Product[]>('/mobile/product/getList')
export const productDetail = post<{ id: number }, Product>('/mobile/product/productDetail')
/** Returns all settings of a product, for editing, but not its stock. */
export const spProductDetail = post<{ id: number }, ProductDetail>('/emp/product/productDetail')
/** Lists the products that can have a bill of materials. */
export const listProductW = post<
  Paging & ProductFilters & { bom: 1; name?: string }, (ProductSummary & { normal: number })[]
>('/emp/product/listProductW')
export const getNeedSendOrderDetail = post<{ oid: number }, UnsentLine[]>('/emp/product/getNeedSendOrderDetail')
/** Returns the next free number. */
export const getPnumber = post<NoFields, string>('/emp/product/getPnumber')
export const addProduct = post<ProductFields & { setOdpunit?: '' }>('/emp/product/addProduct')
/** `setOdpunit` says which totals stay the same if the units per pack change: 1 = units, 2 = packs, empty = neither. */
export const editProduct = post<ProductFields & { setOdpunit: 1 | 2 | '' }>('/emp/product/editProduct')
export const deleteProduct = post<{ deleteId: number }>('/emp/product/deleteProduct')
/** Takes one picture as the file "file" and returns the stored paths. */
export const uploadImg = post<NoFields, string[]>('/emp/product/uploadImg')
export const addSpec = post<NewSpec>('/emp/product/addSpec')

// Categories
export const getProdClassify = post<NoFields, CategoryNode[]>('/mobile/product/getProdClassify')
export const addProductClassify = post<CategoryForm>('/emp/product/addProductClassify')
export const editProductClassify = post<CategoryForm & { id: number }>('/emp/product/editProductClassify')
export const deleteProductClassify = post<{ deleteId: number }>('/emp/product/deleteProductClassify')

// Attributes
export const getGeneralSetting = post<NoFields, GeneralSetting>('/emp/product/getGeneralSetting')
/** Replaces only the list that is sent. Texts are joined by ",". */
export const setGeneralSetting =
  post<{ label?: string; color?: string; size?: string; other?: Json<SpecModule[]> }>('/emp/product/setGeneralSetting')

// Stock movements typed by hand
export const addInboundRecord = post<Movement>('/emp/product/addInboundRecord')
export const addOutboundRecord = post<Movement>('/emp/product/addOutboundRecord')
export const stockTransfer = post<{ date: string; data: Json<TransferLine[]> }>('/emp/product/stockTransfer')

// Work bills
export const scanWorkBillCode = post<{ code: string }, WorkBillCode>('/emp/workBill/scanWorkBillCode')
/** Returns the id of the new record. */
export const scanWorkBillCodeConfirm = post<{ codeId: number }, { id: number }>('/emp/workBill/scanWorkBillCodeConfirm')
export const listWorkBillRecord = post<
  Partial<Paging> & WorkBillSearch, NestedList<WorkBillRecord, { sumUnit: number; sumPrice: number }>
>('/emp/workBill/listWorkBillRecord')
export const deleteWorkBillRecord = post<{ id: number }>('/emp/workBill/deleteWorkBillRecord')

export interface ProductFilters extends Sorting {
  number?: string
  /** Bar code. */
  code?: string
  spec?: string
  remark?: string
  /** Category id. */
  category?: number | string
  /** 1 = commonly used. */
  normal?: number | string
  label?: string
  color?: string
  size?: string
}

export interface ProductSearch extends ProductFilters {
  /** Name. */
  product?: string
  id?: Ids
  /** A scanned bar code. */
  barCode?: string
  /** Only what is enabled for: 1 = orders, 2 = stock, 4 = piece-work. */
  valid?: number | ''
  /** Sent by the product pickers of piece-work pages. */
  hide?: 1
  /** Only what this warehouse holds. */
  warehouse?: number
  /** The rows carry this customer's prices. */
  cid?: number
  /** 1 = the rows carry their instruction numbers. */
  showSnumber?: Choice<0 | 1>
  /** Only products with this instruction number. */
  snumber?: string
  /** Creation dates. */
  cstart?: string
  cend?: string
}

export interface NewSpec {
  pid: number
  color: string
  size: string
  /** Units per pack. */
  unit: number
  price: number
  /** Bar code. */
  code: string
  /** Enabled for orders, stock and piece-work. */
  valid: 0 | 1
  svalid: 0 | 1
  jvalid: 0 | 1
  /** Preferred warehouse. */
  wid: number
}

export interface Movement {
  date: string
  /** The kind of movement, as the text that the page shows. */
  oper: string
  detail: Json<StockBookingLine[]>
  /** The customer, if one is chosen. */
  cid?: number
  /** 1 = the goods were sold: a shipment is made for them. */
  generateSend?: 1
  /** 1 = that shipment counts as confirmed. */
  pass?: 0 | 1
}

export interface WorkBillSearch extends Period {
  /** The scanned text of one code. */
  qrcode?: string
  pnumber?: string
  pname?: string
  enumber?: string
  ename?: string
  /** Number of the label, and number of the work bill. */
  number?: string
  wbnumber?: string
  prname?: string
  color?: string
  size?: string
}
