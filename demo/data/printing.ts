/*
 * Sets up the printing side of the demo: the order fields, their places on the form, and orders
 * with the work and deliveries booked on them. Field keys tie it together, since an order stores
 * its values under them and a work entry names its step by one. Orders are made first, newest at
 * the top, and entries and deliveries are derived from an order's position in that list.
 * Customers, products and staff must be filled before this loads.
 */
import type { PrintDeliveryLine, PrintFieldType, PrintLayoutEntry, PrintOrderField, PrintValue } from '../../src/api/records/printing'
import { dayAgo, timeAgo } from '../clock'
import { Table } from '../table'
import { customers } from './customers'
import { products } from './products'
import { numbered, seeded } from './seed'
import { roleId } from './staff'

/**
 * What `more` holds is spread last over the defaults in `printFields`, so it wins.
 */
type Design = [key: string, name: string, type: PrintFieldType, more?: Partial<PrintOrderField>]
const papers = products.rows.filter(({ categorys }) => categorys.includes('印刷纸张'))
/**
 * Makes a number field into a work step that 包装工 may book by scanning.
 */
const process = (needVerify: 0 | 1): Partial<PrintOrderField> => ({ scan: 1, roleIds: String(roleId('包装工')), roleNames: '包装工', needVerify, dataUpdate: 2 })
/**
 * The order matters: a field's id is its position, the first four make up module 1, the next seven
 * module 2 and the three steps module 3. The last two must stay last, because the form cuts them
 * off by count.
 */
const designs: Design[] = [
  ['number', '订单编号', 1], ['cid', '客户', 12, { rq: 1 }], ['self_pinming', '品名', 1, { rq: 1 }], ['self_shuliang', '数量', 3, { rq: 1 }],
  ['zhizhang', '纸张', 10], ['self_chicun', '尺寸', 1],
  ['self_jiaoqi', '交期', 2, { option: { date_format: 'yyyy-MM-dd' } }],
  ['supply', '制版厂', 9], ['self_fumo', '覆膜', 8], ['self_yangtu', '样图', 6], ['self_yaoqiu', '工艺要求', 7],
  ['self_yinshua', '印刷', 3, process(0)], ['self_moqie', '模切', 3, process(1)], ['self_hulun', '糊盒', 3, process(0)], ['self_shangpin', '对应商品', 10],
  ['self_wangpan', '文件链接', 11],
]
/** The fields that the company gave its printing orders. */
export const printFields = new Table<PrintOrderField>(designs.map(([key, name, type, more], index) => ({
  id: index + 1, name, key, type, rq: 0, scan: 0, roleIds: '', roleNames: '', needVerify: 0, dataUpdate: 1, priceMode: 0, option: {}, ...more,
})))
/** Where they stand on the order form: three modules; the last two fields are not on it. */
export const printLayout: PrintLayoutEntry[] = printFields.rows.slice(0, -2).map(({ id }, index) =>
  ({ id, fieldId: id, rename: '', width: 300, colClass: 4, row: index < 4 ? 1 : index < 11 ? 2 : 3 }))

export interface KnownPrintOrder { id: number; number: string; date: string; eid: number; cancel: 0 | 1; values: Record<string, PrintValue> }
/** Goods come as "pid-spid" from the order form and as "pid_spid" from a scanned order. */
export function printedGoods(value: PrintValue) {
  // "12-305" gives pid 12 and spid 305. Null, blank or otherwise shaped values do not match, and
  // the empty fallback makes the result undefined.
  const [, pid, spid] = /^(\d+)[-_](\d+)$/.exec(String(value ?? '')) ?? []
  return pid ? { pid: Number(pid), spid: Number(spid) } : undefined
}
export interface PrintEntry { id: number; oid: number; key: string; data: number; price: number; eid: number; date: string; verify: 0 | 1 }
export interface KnownDelivery extends Omit<PrintDeliveryLine, 'id' | 'oid' | 'onumber'> {
  price: number
  id: number
  oid: number
  deliveryNumber: string
  date: string
  cid: number
  sender: string
}

const random = seeded(173)
const names = ['男鞋盒', '女鞋盒', '吊牌', '合格证', '手提袋', '画册', '不干胶标']
/**
 * Index 0 is the newest order and has id 46. Indexes 14, 29 and 44 are cancelled. Paper is stored
 * with spid 0 because paper products have no specs, and the due day lies seven days after the
 * order, so the newest are still to come.
 */
export const printOrders = new Table<KnownPrintOrder>(Array.from({ length: 46 }, (_, index) => {
  const id = 46 - index
  return {
    id, number: numbered('YS', id, 5), date: timeAgo(index * 4, 10, index), eid: 4, cancel: index % 15 === 14 ? 1 : 0,
    values: {
      cid: random.pick(customers.rows.slice(0, 20)).id, self_pinming: random.pick(names), self_shuliang: random.whole(2, 40) * 500,
      zhizhang: `${random.pick(papers).id}-0`,
      self_chicun: random.pick(['33*21*12', '29*18*10', '9*5']), self_jiaoqi: dayAgo(index * 4 - 7), supply: 709, self_fumo: index % 2,
      self_yangtu: [], self_yaoqiu: index % 4 ? '' : '专色按上次样张',
    },
  }
}))
/**
 * In working order, and the position also picks the price and the employee below. The keys must
 * match those in `designs`. Indexes 0 and 1 have no step booked, 2 and 3 have one, 4 and 5 two,
 * and from 6 on all three are done.
 */
const steps = ['self_yinshua', 'self_moqie', 'self_hulun']
let entryId = 0
/** The newest orders wait for their first step. */
export const printEntries = new Table<PrintEntry>(printOrders.rows.flatMap(({
  id, values,
}, index) => steps.slice(0, Math.min(3, Math.floor(index / 2))).map((key, step): PrintEntry => ({
  id: ++entryId, oid: id, key, data: Number(values.self_shuliang), price: [0.02, 0.015, 0.03][step]!, eid: 27 + step,
  date: timeAgo(Math.max(0, index * 4 - step - 1), 15, step), verify: index > 10 ? 1 : 0,
}))))
/**
 * Takes 30 orders from index 8 on, all with their three steps booked, and leaves out the newest
 * and the oldest eight. Index restarts at 0 here: the first was ordered 32 days ago and delivered
 * 20 days ago.
 */
export const printDeliveries = new Table<KnownDelivery>(printOrders.rows.slice(8, 38).map(({ id, values }, index) => ({
  id: 30 - index, oid: id, deliveryNumber: numbered('2611', 30 - index, 9), date: dayAgo(index * 4 + 20), cid: Number(values.cid), sender: '薛立新',
  name: String(values.self_pinming),
  type: 0, amount: Number(values.self_shuliang), price: 0.35, note: '',
})))
