import type { JuWarehouseKind } from '@/api/records/stock'

/** Where at JuShuiTan scanned goods are booked. It holds for every code until it is changed. */
export interface Target { juWarehouse?: JuWarehouseKind; wms_co_id: number | ''; note: string }
export const noTarget = (): Target => ({ wms_co_id: '', note: '' })

/** As it is sent, or nothing while a warehouse is missing. */
export function chosen({ juWarehouse, wms_co_id: branch, note }: Target) {
  return juWarehouse && branch ? { juWarehouse, wms_co_id: branch, note } : undefined
}
