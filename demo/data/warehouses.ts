/*
 * Sets up the warehouses with their areas and positions, and the kinds of movements. Areas and
 * positions draw their ids from one shared counter, so these are unique across all warehouses.
 */
import type { Warehouse, WarehouseArea } from '../../src/api/records/stock'
import { Table } from '../table'

/**
 * Last id given out; it only grows while the table below is built.
 */
let place = 0
/**
 * The area takes its id before its positions: A区 is 1 with positions 2 to 9, so B区 is 10.
 */
const area = (name: string, positions: number): WarehouseArea => ({
  id: ++place, name,
  detail: Array.from({ length: positions }, (_, index) => ({ id: ++place, name: String(index + 1).padStart(2, '0') })),
})

/** `eids`: the authorised employees. */
export const warehouses = new Table<Warehouse & { eids: number[] }>([
  { id: 1, name: '成品仓', negative: 0, wauth: 0, eids: [], priority: 10, remark: '一楼东侧', directory: ['A区', 'B区', 'C区'].map((name) => area(name, 8)) },
  { id: 2, name: '电商仓', negative: 1, wauth: 0, eids: [], priority: 10, remark: '二楼，小单发货', directory: ['D区', 'E区'].map((name) => area(name, 6)) },
  { id: 3, name: '外贸仓', negative: 0, wauth: 1, eids: [3], priority: 5, remark: '', directory: [area('F区', 10)] },
  { id: 4, name: '次品仓', negative: 0, wauth: 0, eids: [], priority: 1, remark: '待返修和处理品', directory: [] },
])

/** How goods come and go, in the words of the records. */
export const movementKinds = ['生产入库', '其他入库', '采购入库', '退货入库', '其他出库', '销售出库', '扫码出库', '调拨入库', '调拨出库', '盘盈', '盘亏']
