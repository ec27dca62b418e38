import { post } from './endpoint'
import type { Json } from './endpoint'
import type { SupplierOrderDetail, SupplierOrderLine } from './records/material'
import type { PlanDetail, PlanMaterial } from './records/process'

// Orders that a supplier writes for a production plan. The plan id may be the scanned text.
export const planDetail = post<{ planId: number | string }, PlanDetail>('/mobile/supply/planDetail')
export const getPlanMaterial =
  post<{ planId: number | string }, { data: PlanMaterial[] }>('/mobile/supply/getPlanMaterial')
export const addMaterialOrder = post<OrderForm & { planId: number | string }>('/mobile/supply/addMaterialOrder')
export const materialOrderDetail = post<{ moid: number }, SupplierOrderDetail>('/mobile/supply/materialOrderDetail')
export const editMaterialOrder = post<OrderForm & { moid: number }>('/mobile/supply/editMaterialOrder')
export const deleteMaterialOrder = post<{ moid: number }>('/mobile/supply/deleteMaterialOrder')

export interface OrderForm {
  date: string
  remark: string
  /** The material warehouse that receives the goods. */
  mwid: number
  data: Json<OrderLineForm[]>
}
export interface OrderLineForm extends Pick<SupplierOrderLine, 'mid' | 'msid' | 'price' | 'amount' | 'remark'> {
  /** The stored line that this one replaces; missing on a new line. */
  id?: number
  weight: number | '' | null
  /** In metres. */
  len: number | '' | null
}
