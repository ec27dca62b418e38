import type { CompanyAccount } from '../../src/api/records/system'
import type { Advance, Lock } from '../../src/api/records/payment'
import { timeAgo } from '../clock'
import { Table } from '../table'

const cleared = timeAgo(401, 0)
/** What went through an account since `date` comes on top of its clearing balance. */
export const accounts = new Table<Omit<CompanyAccount, 'balance'> & { money: number }>([
  { id: 1, name: '工商银行鹿城支行', account: '6222021203001234567', money: 2685000, date: cleared, isdefault: 1 },
  { id: 2, name: '农业银行双屿支行', account: '6228480330012345678', money: 620000, date: cleared, isdefault: 0 },
  { id: 3, name: '支付宝', account: 'caiwu@ruibu.example', money: 23000, date: '', isdefault: 0 },
  { id: 4, name: '微信', account: 'ruibu-shoes', money: 8600, date: '', isdefault: 0 },
  { id: 5, name: '现金', account: '', money: 35000, date: '', isdefault: 0 },
])

interface Entry { id: number; date: string; accountId: number; eid: number; remark: string; img: string[]; plock: Lock }

/** Money of a customer: received, refunded, waived, or credited for goods that came back one by one. */
export interface Receipt extends Entry {
  cid: number
  /** The order that it was booked on, 0 for none, and the return that it was refunded for. */
  oid: number
  backId: number
  pay: number
  back: number
  free: number
  otherBack: number
  /** When it was entered. */
  cdate: string
  /** 2 = settled. */
  checked: 0 | 2
}
export const receipts = new Table<Receipt>()

/** Income (2) and expenses (3) beside the customers'. */
export interface OtherPay extends Entry { type: 2 | 3; amount: number; category: number; supply: number }
export const otherPays = new Table<OtherPay>()

/** What a customer owes apart from goods. */
export interface Fee { id: number; cid: number; title: string; amount: number; date: string; remark: string; eid: number; plock: Lock }
export const fees = new Table<Fee>()

export const advances = new Table<Omit<Advance, 'enumber' | 'ename'>>()
