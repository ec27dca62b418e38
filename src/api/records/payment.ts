import type { Choice } from '../endpoint'
import type { QuantitySums } from './order'
import type { Goods } from './product'

/** An amount of money, as a number or as text. */
export type Money = number | string

/** 1 = locked: the record can't be edited or deleted until it is unlocked. */
export type Lock = 0 | 1

/** The fields that all money movements share. */
export interface Payment {
  date: string
  /** The settlement account, 0 = none. */
  accountid: number
  accountname: string
  /** The account's number. */
  account: string
  /** Name of the employee who entered it. The spelling is the server's. */
  cteator: string
  remark: string
  /** Picture addresses. */
  img: string[]
  plock: Lock
}

// Receipts and payments

/** A receipt from a customer, or a payment or waiver booked on a sales order, which then has `oid`. */
export interface CustomerPayment extends Payment {
  uuid: number
  /** The sales order; 0 or missing for a customer receipt. */
  oid?: number
  /** Id of the order's payment or waiver that the row shows. */
  paid?: number
  onumber?: string
  /** Where it comes from, as text in the user's language: "payment.orderPay" or "payment.customerPay". */
  pfrom: string
  /** 2 = settled, 0 = not settled. */
  checked: 0 | 2
  cname: string
  creatorId: number
  pay?: number
  /** Refunded. Requests call it `back`. */
  backed?: number
  /** Waived. */
  free?: number
  /** Sporadic returns. */
  otherBack?: number
}

export interface NewCustomerPayment {
  cuid: number
  cname: string
  pay: Money
  back: Money
  free: Money
  otherBack: Money
  date: string
  accountid?: number
  remark: string
  /** Picture addresses joined by ",". */
  img: string
}

/** An income (`type` 2) or expense (`type` 3) other than customer receipts. */
export interface OtherPayment extends Payment {
  id: number
  type: 2 | 3
  /** As entered: expenses are above 0, too. */
  amount: number
  /** The supplier, 0 = none. */
  supply: number
  supplyName: string
  supplyNumber: string
  /** Name of the finance category; empty if there is none. */
  categoryStr: string
}

export interface NewOtherPayment {
  type: Choice<2 | 3>
  amount: Money
  date: string
  /** Name of the settlement account. */
  account: string
  accountid?: number
  category: number | ''
  categoryName: string
  supply: number | ''
  supplyName: string
  remark: string
  /** Picture addresses joined by ",". */
  img: string
}

/** An edited payment or waiver of a sales order. */
export interface OrderPaymentEdit {
  id: number
  money: Money
  accountId: number
  date: string
  /** Picture addresses joined by ",". */
  img: string
}

// Other fees

/** A fee charged to a customer apart from the sales orders. */
export interface OtherFee {
  id: number
  creator: string
  /** 0 if no customer was chosen. */
  cid: number
  cname: string
  cnumber: string
  title: string
  amount: number
  date: string
  remark: string
  plock: Lock
}

export interface OtherFeeForm {
  cid: number
  date: string
  amount: Money
  title: string
  remark: string
}

// Wage advances

/** Wages paid to an employee ahead of the period from `start` to `end`. */
export interface Advance {
  id: number
  eid: number
  enumber: string
  ename: string
  date: string
  money: number
  remark: string
  /** Piece-work wage of the period at the time when the advance was entered. */
  scanMoney1: number | null
  /** Wages that were already advanced at that time. */
  sumEmpMoney: number | null
  start: string
  end: string
}

export interface AdvanceForm {
  id: number | ''
  emp: number | ''
  name: string
  money: Money
  date: string
  remark: string
  scanMoney1: number | ''
  sumEmpMoney: number | ''
  start: string
  end: string
}

// What customers owe

/** What one customer owes. */
export interface ReceivableRow {
  cid: number
  cname: string
  /** Names of the customer's categories. */
  category: string[]
  /** Total receivable. */
  needPay: number
  /** Total sales. */
  total: number
  pay: number
  free: number
  /** Receivable from the period. */
  money: number
  /** Opening balance. */
  beginbill: number
  otherFee: number
  otherBack: number
}

/** The account of one customer for a period. */
export interface CustomerStatement {
  /** Opening balance at the start of the period. */
  sumBeginbill: number
  /** Total receivable. */
  sumNeedPay: number
  /** Sales of the period. */
  sumTotal: number
  sumOtherFee: number
  sumPay: number
  sumFree: number
  paydata?: { data: StatementPayment[]; sumPay: number }
  /** One page of the shipment lines. `count` and the sums cover all pages. */
  sendData?: QuantitySums & { data: StatementLine[]; count: number; customer?: { name: string } }
  otherFeeData?: { data: OtherFee[]; sumAmount: number }
}

export type StatementPayment =
  Pick<CustomerPayment, 'pfrom' | 'onumber' | 'date' | 'cteator' | 'accountname' | 'pay' | 'free' | 'backed'>

/** A shipped order line. */
export interface StatementLine extends Goods {
  onumber: string
  /** Shipment date. */
  sdate: string
  /** Packs. */
  amount: number
  /** Loose units. */
  parts: number
  /** Total units. */
  unit: number
  /** Units per pack. */
  punit: number
  /** Units returned. */
  cancelUnit: number
  price: number
  sumPrice: number
}
