import { $user } from '@/common'
import { storage } from '@/shell/storage'

/** A column of a printed document, in the form in which the device stores the user's choice. */
export interface DocumentColumn {
  label: string
  /** The server's name of the column. */
  col: string
  check: boolean
  /** Its place in the new order, while the user edits that. */
  key: number | ''
}

type Field = 'id' | 'cid' | 'agent' | 'columns' | 'token' | 'cmp' | 'showDetail'
interface PrintDocument {
  /** In the order that the server's print page expects. */
  fields: Field[]
  /** The headings that the server prints, by its names of the columns. */
  columns: Record<string, string>
  /** Columns that are printed only if the user chooses them. */
  unchosen?: string[]
  /** The right that shows employees its prices, if it is not the one for those of products. */
  priceRight?: string
}

/** The documents, by the names of their print pages. */
const documents = {
  printOrder: {
    fields: ['id', 'agent', 'columns'],
    columns: {
      index: '序号', label: '标签', pnumber: '货号', img: '图片', code: '条码', prod: '品名', color: '颜色', size: '尺码',
      punit: '装箱数', sendstate: '已发', amount: '数量', cancel: '退货', parts: '零头', unit: '总数', price: '单价',
      money: '总金额', box: '纸箱', remark: '备注', udate: '修改日期',
    },
    unchosen: ['img', 'udate'],
  },
  printOrderGroup: {
    fields: ['id', 'agent', 'columns'],
    columns: {
      index: '序号', prod: '品名规格', detail: '详情', unit: '数量', basePack: '单位', price: '单价', money: '金额',
      sendstate: '已发', cancel: '退货', remark: '备注',
    },
  },
  printCustomerPayment: {
    fields: ['cid', 'agent', 'columns'],
    columns: {
      index: '序号', sdate: '开单时间', completeDate: '发货时间', sdnumber: '发货单号', pnumber: '货号', pname: '品名',
      color: '颜色', size: '尺码', amount: '数量', punit: '装箱数量', unit: '发货双数', cancelUnit: '退货', price: '单价',
      money: '总价', remark: '备注', oremark: '订单备注',
    },
    unchosen: ['completeDate', 'sdnumber', 'unit', 'cancelUnit', 'remark'],
  },
  printOrderSend: {
    fields: ['id', 'agent', 'token', 'columns'],
    priceRight: 'showSendPrice',
    columns: {
      index: '序号', pnumber: '货号', code: '条码', prod: '品名', color: '颜色', size: '尺码', punit: '装箱数', complete: '状态',
      amount: '件数', parts: '零头', price: '单价', unit: '数量', cancelUnit: '退货', money: '总金额', oremark: '订单备注',
      wname: '仓库', pos: '库位', signed: '签收', remark: '备注',
    },
  },
  printPlan: { fields: ['id', 'token', 'showDetail'], columns: {} },
  printStockDetail: {
    fields: ['showDetail', 'token', 'columns', 'cmp'],
    priceRight: 'showStockPrice',
    columns: {
      index: '序号', date: '日期', ename: '操作人员', cname: '指定客户', wname: '仓库', prod: '商品', spec: '辅助属性',
      packing: '装箱数', price: '单价', oper: '业务类型', inAmount: '入库数量', inPrice: '入库金额', outAmount: '出库数量',
      outPrice: '出库金额', editAmount: '库存更改', editPrice: '更改金额', oremark: '订单备注', note: '备注',
    },
  },
  printStockReport: {
    fields: ['showDetail', 'token', 'columns', 'cmp'],
    priceRight: 'showStockPrice',
    columns: {
      index: '序号', cname: '客户', pnumber: '商品编号', pname: '商品名称', spec: '辅助属性', price: '单价', packing: '装箱数',
      wname: '仓库', backInAmount: '退货入库数量', backOutAmount: '退货出库数量', inAmount: '入库数量', inPrice: '入库金额',
      outAmount: '出库数量', outUnit: '出库双数', outPrice: '出库金额', editAmount: '库存更改', editPrice: '更改金额',
    },
  },
} satisfies Record<string, PrintDocument>
export type DocumentName = keyof typeof documents

const moneyColumns = ['price', 'money', 'inPrice', 'outPrice', 'editPrice']

/** Returns the columns with prices, unless the user may see them. The pages that lead to the document hide them, too. */
export function hiddenColumns(name: DocumentName): string[] {
  const { priceRight = 'showProductPrice' }: PrintDocument = documents[name]
  // Customers have one right for all prices.
  return $user.checkLimits($user.userType === 1 ? 'showProductPrice' : priceRight) ? [] : moneyColumns
}

/** The documents, by the `type` with which other pages open the document page. */
const names: Partial<Record<string, DocumentName>> = {
  1: 'printOrder', 2: 'printCustomerPayment', 3: 'printOrderSend', 4: 'printPlan', 5: 'printStockDetail', 6: 'printStockReport',
}
export const documentName = (type = '', isGrouped = false): DocumentName | undefined =>
  (type === '1' && isGrouped ? 'printOrderGroup' : names[type])

/** What sales orders show in addition to their columns, 1 = yes. */
export const orderSwitches = {
  hidePacking: '隐藏单位', showText: '合计金额大写', hideDistrict: '隐藏省市区', hideT: '隐藏货运信息', showBox: '打印纸箱体积',
  hideC: '隐藏客户信息', showCustRemark: '打印客户备注', hideLogo: '隐藏logo图片', totalFoot: '底部信息只显示在最后页',
}
const switchNames = Object.keys(orderSwitches)
const switchKey = 'app_printOrder_set'

export function readSwitches(): Record<string, 0 | 1> {
  const stored = storage.read<(0 | 1)[]>(switchKey, [])
  return Object.fromEntries(switchNames.map((name, index) => [name, stored[index] ? 1 : 0]))
}
export const keepSwitches = (switches: Record<string, 0 | 1>) =>
  storage.set(switchKey, JSON.stringify(switchNames.map((name) => switches[name])))

/** Returns the columns as the user has last set them on this device. */
export function readColumns(name: DocumentName): DocumentColumn[] {
  const stored = storage.read<DocumentColumn[]>(`h5_${name}`, [])
  if (stored[0]?.label) return stored.map((column) => ({ ...column, key: '' }))
  const { columns, unchosen = [] }: PrintDocument = documents[name]
  return Object.entries(columns).map(([col, label]) => ({ label, col, check: !unchosen.includes(col), key: '' }))
}
export const keepColumns = (name: DocumentName, columns: DocumentColumn[]) =>
  storage.set(`h5_${name}`, JSON.stringify(columns))

interface Printed {
  id: string
  /** The filter of the page that opened the document. */
  search: Record<string, unknown>
  columns: DocumentColumn[]
  switches: Record<string, 0 | 1>
  /** Id of the footer. */
  template?: number
}

/** Returns the address of the server's print page. */
export function documentAddress(server: string, name: DocumentName, { id, search, columns, switches, template }: Printed) {
  const values: Record<Field, string | number> = {
    id, cid: id, agent: 1, showDetail: 0, token: storage.get('token2'), cmp: storage.get('cmp2'),
    columns: columns.filter(({ check }) => check).map(({ col }) => col).join(','),
  }
  const parameters = [
    ...Object.entries(name === 'printPlan' ? {} : search),
    ...documents[name].fields.map((field) => [field, values[field]]),
    ...(name === 'printOrder' ? Object.entries(switches).filter(([, isOn]) => isOn) : []),
    ...(template ? [['template', template]] : []),
  ]
  const query = parameters.map((parameter) => parameter.map((text) => encodeURIComponent(String(text))).join('='))
  return `${server}/emp/print/${name}?${query.join('&')}`
}
