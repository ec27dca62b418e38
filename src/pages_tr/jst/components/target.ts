import type { JuWarehouseKind } from '@/api/records/stock'

/** Where at JuShuiTan scanned goods are booked. Applies to every code until the user changes it. */
export interface Target { juWarehouse?: JuWarehouseKind; wms_co_id: number | ''; note: string }
export const noTarget = (): Target => ({ wms_co_id: '', note: '' })

/** Returns the target in the server's form, or `undefined` while a warehouse is missing. */
export function chosen({ juWarehouse, wms_co_id: branch, note }: Target) {
  return juWarehouse && branch ? { juWarehouse, wms_co_id: branch, note } : undefined
}
