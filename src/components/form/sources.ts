import * as attendance from '@/api/attendance'
import * as customer from '@/api/customer'
import type { Endpoint, Success } from '@/api/endpoint'
import * as material from '@/api/material'
import * as order from '@/api/order'
import * as process from '@/api/process'
import * as product from '@/api/product'
import type { Material, MaterialSpecRow } from '@/api/records/material'
import type { CategoryNode } from '@/api/records/product'
import * as stock from '@/api/stock'
import * as system from '@/api/system'
import type { ApproveModel } from '@/api/records/attendance'
import { $common, t } from '@/common'
import type { RowOf } from '@/composables/usePagedList'

/** The texts that a picker shows for a record. `name` is also shown in the field. */
interface Row { id: number | string; name: string; info?: string; number?: string; imgPath?: string }

export interface Source<Record> {
  getUrl: Endpoint<object, unknown>
  /** Sent with every request. */
  condition?: object
  /** The request field for the search text. Lists without one are short and load as a whole. */
  searchKey?: string
  showType: number
  setFunc(answer: Success<unknown>, rows: (Row & { record: Record })[]): void
}

/** Makes a source of choices from one of the server's lists. */
function source<Fields, Data, Record = RowOf<Data>>(list: Endpoint<Fields, Data>, { row, records, search, fixed, showType = 3 }: {
  row: (record: Record) => Row
  /** Returns the records, if the answer is not a plain list. */
  records?: (data: Data) => readonly Record[] | undefined
  search?: keyof Fields & string
  fixed?: Partial<Fields>
  /** As in `ListCommonPicker`. */
  showType?: number
}): Source<Record> {
  const read = records ?? ((data: Data) => (Array.isArray(data) ? data : (data as { data?: Record[] } | undefined)?.data))
  return {
    getUrl: list as Endpoint<object, unknown>, condition: fixed, searchKey: search, showType,
    setFunc: ({ data }, rows) => void rows.push(...(read(data as Data) ?? []).map((record) => ({ ...row(record), record }))),
  }
}

const named = ({ id, name }: { id: number; name: string }) => ({ id, name })
const numbered = ({ id, name, number }: { id: number; name: string; number: string }) => ({ id, name, info: number })
const text = (name: string) => ({ id: name, name })
/** Returns the nodes without children: records are only assigned to those. */
export const leaves = (nodes: readonly CategoryNode[]): CategoryNode[] =>
  nodes.flatMap((node) => (node.children.length ? leaves(node.children) : node))
/** The id is that of the spec, since a material may have several. */
const materialRow = ({ sid, name, number, spec1, spec2 }: MaterialSpecRow) =>
  ({ id: sid, name: [name, spec1, spec2].filter(Boolean).join('_'), info: number })
const specRows = ({ id, number, name, price, packing, inter, specs }: Material): MaterialSpecRow[] =>
  (specs.length ? specs : [{ id: 0, spec1: '', spec2: '', price }]).map((spec) =>
    ({ id, sid: spec.id, number, name, spec1: spec.spec1, spec2: spec.spec2, price: spec.price ?? 0, packing, inter }))

/** A list of texts that the company keeps in one setting. */
const companyTexts = (key: string) => source(system.getDataStorage, {
  fixed: { key, share: 1 }, records: (data) => String(data?.[key] ?? '').split(',').filter(Boolean), row: text,
})
const kinds = { 0: 'attendance.leave', 1: 'system.advance', 2: 'attendance.outwork', 3: 'attendance.annualLeave' } as const
const template = ({ id, name, type, num, used = 0, available = 0 }: ApproveModel) => ({
  id, name, info: [
    t(kinds[type] ?? kinds[0]), type !== 1 && `${t('attendance.coefficient')} ${num}`, available > 0 && `${t('system.useDays')} ${used}/${available}`,
  ].filter(Boolean).join('  '),
})

/** The lists that a `PickField` can choose from. */
export const sources = {
  employees: source(system.listEmployee, { row: numbered, search: 'name', fixed: { valid: 1 } }),
  /** Employees who can also be found by their numbers. */
  staff: source(system.listEmployee, { row: numbered, search: 'query', fixed: { valid: 1 } }),
  roles: source(system.getRoles, { row: named }),
  posts: source(system.getPostList, { row: named }),
  saleRates: source(system.listSaleRate, { row: named }),
  accounts: source(system.getCompanyAccount, { row: ({ id, name, account }) => ({ id, name, info: account }) }),
  carriers: source(customer.listTransport, {
    row: ({ id, name, phone, district }) => ({ id, name, info: [phone, ...district].filter(Boolean).join(' ') }), search: 'name',
  }),
  customerCategories: source(customer.getCustomerClassify, { records: leaves, row: ({ id, label }) => ({ id, name: label }) }),
  customerRanks: source(customer.getCustomerRanksSetting, { row: text }),
  customerStates: source(system.getCustomerState, { records: (data) => data.customer_state, row: ({ label }) => text(label) }),

  industries: companyTexts('customerhangye'),
  customerOrigins: companyTexts('customerlaiyuan'),

  orders: source(order.getListOrder, { row: ({ id, onumber, cnumber, cname }) => ({ id, name: onumber, info: `[${cnumber}]${cname}` }), search: 'number' }),

  /** Products as a whole. `ProductField` chooses one of their specs. */
  products: source(product.productGetList, {
    row: ({ id, name, number, img }) => ({ id, name, number, imgPath: $common.checkPicHttp(img) }), search: 'product', showType: 5,
  }),
  productLabels: source(product.getGeneralSetting, { records: (data) => data.label, row: text }),
  processes: source(process.getProcessList, { row: named, search: 'name', fixed: { valid: 1 } }),
  /** Instruction numbers, under which work is planned. */
  instructions: source(process.getSnumber, { row: ({ label }) => text(label), search: 'query' }),
  /** Employees who have booked piece work. */
  pieceWorkers: source(process.listScanRecordEmp, { row: named, search: 'query' }),
  machines: source(process.listMachine, { row: named }),
  warehouses: source(stock.listWarehouse, { row: named, search: 'name' }),

  suppliers: source(material.listSupply, { row: numbered, search: 'name' }),
  materialWarehouses: source(material.materialListWare, { row: named }),
  /** Materials as a whole, whatever their specs. */
  materialsOfAllSpecs: source(material.materialListProduct, { row: named, search: 'name' }),
  materials: source(material.listProductSpec, {
    row: (spec) => ({ ...materialRow(spec), info: [spec.number, spec.sname || t('system.unknow')].join('  ') }), search: 'query',
  }),
  /** A `condition` limits these to one supplier, and `warehouseMaterials` to one warehouse. */
  supplierMaterials: source(material.materialOrderListProduct, { row: materialRow, search: 'name' }),
  /** Materials that can be returned to a supplier. A material without specs has the spec 0. */
  returnMaterials: source(material.materialListProduct, { records: ({ data }) => data.flatMap(specRows), row: materialRow, search: 'name' }),
  warehouseMaterials: source(material.listProductSpecByWare, { row: materialRow, search: 'name' }),

  approvalTemplates: source(attendance.getApproveModelList, { row: named }),
  /** The templates of one employee, `condition: { eid }`, with the days that are left. */
  employeeTemplates: source(attendance.getEmpApproveModelList, { row: template }),
}

export type SourceName = keyof typeof sources
/** The server's record behind a choice. */
export type RecordFrom<Name extends SourceName> = (typeof sources)[Name] extends Source<infer Record> ? Record : never
