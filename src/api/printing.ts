import { post } from './endpoint'
import type { FieldValue, Json, NestedList, NoFields, Paging, Period } from './endpoint'
import type {
  PrintDeliveryLine, PrintDeliveryNote, PrintDeliveryRow, PrintFieldForm, PrintFieldSettings, PrintFormField,
  PrintFormLayout, PrintLayoutEntry, PrintOrder, PrintOrderField, PrintProcessRecord, PrintStock, ScannedPrintOrder,
  StoredDeliveryLine,
} from './records/printing'

/** The values of an order's fields, by the field's key. */
export type OrderValues = Record<string, FieldValue>

// Scanning work orders. `code` is the scanned text, `data` a quantity and `key` the process.
export const scanOrder = post<{ code: string }, ScannedPrintOrder>('/printing/scanOrder')
export const scanOrderZhizhang = post<{ code: string }, PrintStock>('/printing/scanOrderZhizhang')
export const updateOptionStock = post<{ value: string | number | null; stock: number }>('/printing/updateOptionStock')
export const addOrderDetail =
  post<{ oid: number; key: string; data: number | string; price: number | string }>('/printing/addOrderDetail')
export const editOrderDetail =
  post<{ id: number; data: number | string; price: number | string }>('/printing/editOrderDetail')
export const deleteOrderDetail = post<{ id: number }>('/printing/deleteOrderDetail')
export const listOrderFieldDetail = post<
  Paging & Period & { oid?: number | string; eid?: number },
  NestedList<PrintProcessRecord, { sumAmount: number; sumMoney: number }>
>('/printing/listOrderFieldDetail')

// Fields that the company defines
export const listField = post<{ edit?: 1; self?: 1; show?: 1 }, { data: PrintOrderField[] }>('/printing/listField')
export const addField = post<{ data: Json<PrintFieldForm[]> }>('/printing/addField')
export const editField = post<PrintFieldForm<Json<PrintFieldSettings>>>('/printing/editField')
export const deleteField = post<{ id: number }>('/printing/deleteField')
/** Returns the name in Latin letters, from which the field's key is made. */
export const getFieldPinyin = post<{ name: string }, { data: string }>('/printing/getFieldPinyin')

// Layout of the order form. With `edit`, it returns the form's fields in their order.
export const getOrderFieldSet =
  post<{ edit?: 1 }, PrintFormLayout | { row?: undefined; data: PrintFormField[] }>('/printing/getOrderFieldSet')
export const setOrderFieldSet = post<{ data: Json<PrintLayoutEntry[]> }>('/printing/setOrderFieldSet')

// Work orders
export const getOnumber = post<NoFields, string>('/printing/getOnumber')
export const addOrder = post<OrderValues & { number: string }>('/printing/addOrder')
export const editOrder = post<OrderValues & { id: number; number: string }>('/printing/editOrder')
export const deleteOrder = post<{ id: number }>('/printing/deleteOrder')
export const orderDetail = post<{ id: number }, PrintOrder>('/printing/orderDetail')
export const listOrder = post<
  Paging & Period & { number?: string; eid?: number; cid?: number; cancel?: 0 }, NestedList<PrintOrder>
>('/printing/listOrder')
/** Changes only fields that the user's roles may change. */
export const editPrintingOrderByRole = post<OrderValues & { id: number }>('/printing/editPrintingOrderByRole')

// Delivery notes, which are identified by their number
export const getDeliveryNumber = post<{ deliveryNumber: string }, string>('/printing/getDeliveryNumber')
export const listOrderDelivery = post<
  Paging & Period & { deliveryNumber?: string; onumber?: string; cid?: number }, NestedList<PrintDeliveryRow>
>('/printing/listOrderDelivery')
export const addOrderDelivery = post<PrintDeliveryNote<Json<PrintDeliveryLine[]>>>('/printing/addOrderDelivery')
export const editOrderDelivery = post<PrintDeliveryNote<Json<PrintDeliveryLine[]>>>('/printing/editOrderDelivery')
export const deleteOrderDelivery = post<{ id: number }>('/printing/deleteOrderDelivery')
export const orderDeliveryDetail =
  post<{ deliveryNumber: string }, PrintDeliveryNote<StoredDeliveryLine[]>>('/printing/orderDeliveryDetail')
