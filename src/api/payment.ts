/*
 * Ties the payment paths under /emp/payment and /mobile/payment to typed callables built by
 * `post`, while the interfaces below describe the fields sent and the answers. The first type
 * argument gives the request fields and the second the answer. The answer type also matters at run
 * time: the build plugin in this folder turns it into a shape and inserts it after the path, so
 * editing an answer type changes the built call. Calls with one type argument get no shape.
 */
import { post } from './endpoint'
import type { Choice, Days, Ids, Json, NestedList, NoFields, Paging, Period, Sorting } from './endpoint'
import type { OrderPay } from './records/order'
import type {
  Advance, AdvanceForm, CustomerPayment, CustomerStatement, Lock, Money, NewCustomerPayment, NewOtherPayment,
  OrderPaymentEdit, OtherFee, OtherFeeForm, OtherPayment, ReceivableRow,
} from './records/payment'
import type { CategoryForm, CategoryNode } from './records/product'

// Finance categories
export const getPaymentClassify = post<NoFields, CategoryNode[]>('/mobile/payment/getPaymentClassify')
export const addPaymentClassify = post<CategoryForm>('/emp/payment/addPaymentClassify')
export const editPaymentClassify = post<CategoryForm & { id: number }>('/emp/payment/editPaymentClassify')
/**
 * Takes one category by `deleteId`, whereas the edit above names it by `id`.
 */
export const deletePaymentClassify = post<{ deleteId: number }>('/emp/payment/deletePaymentClassify')

// Receivables and customer statement
export const getNeedPayment = post<Paging & ReceivablesSearch, NestedList<ReceivableRow>>('/emp/payment/getNeedPayment')
/**
 * Answers with one `CustomerStatement` rather than a `NestedList` of rows as the receivables do.
 */
export const getCustomerPayment = post<Paging & StatementSearch, CustomerStatement>('/emp/payment/getCustomerPayment')

// Customer receipts
export const batchAddCustomerPayment =
  post<{ data: Json<NewCustomerPayment[]> }>('/mobile/payment/batchAddCustomerPayment')
export const listCustomerPayment =
  post<Paging & CustomerPaymentSearch, CustomerPayments>('/emp/payment/listCustomerPayment')
export const editCustomerPayment = post<CustomerPaymentEdit>('/emp/payment/editCustomerPayment')
/**
 * Takes a single number despite the plural `uuids`. The edit call names the receipt by `uuid`
 * instead, so the two field sets are not interchangeable.
 */
export const cancelCustomerPayment = post<{ uuids: number }>('/mobile/payment/cancelCustomerPayment')
export const setCustomerPaymentLock = post<{ uuids: number; lock: Lock }>('/emp/payment/setCustomerPaymentLock')

// Other income and expense
export const batchAddOtherPayment = post<{ data: Json<NewOtherPayment[]> }>('/emp/payment/batchAddOtherPayment')
export const listOtherPayment =
  post<Paging & OtherPaymentSearch, NestedList<OtherPayment, { sumAmount: number }>>('/emp/payment/listOtherPayment')
export const editOtherPayment = post<OtherPaymentEdit>('/emp/payment/editOtherPayment')
export const cancelOtherPayment = post<{ ids: number }>('/mobile/payment/cancelOtherPayment')
export const setOtherPaymentLock = post<{ ids: number; lock: Lock }>('/emp/payment/setOtherPaymentLock')

// Other fees
export const addOtherFee = post<{ data: Json<OtherFeeForm[]> }>('/emp/payment/addOtherFee')
/**
 * Sends the fields of one fee directly, plus its `id`; adding wraps a list of forms as JSON in
 * `data`.
 */
export const editOtherFee = post<OtherFeeForm & { id: number }>('/emp/payment/editOtherFee')
export const listOtherFee =
  post<Paging & OtherFeeSearch, NestedList<OtherFee, { sumAmount: number }>>('/emp/payment/listOtherFee')
export const cancelOtherFee = post<{ deleteId: number }>('/emp/payment/cancelOtherFee')
/**
 * Names the fee by `ids`, while cancelling the same fee uses `deleteId`.
 */
export const setOtherFeeLock = post<{ ids: number; lock: Lock }>('/emp/payment/setOtherFeeLock')

// Payments and waivers booked on sales orders
export const getOrderPayment =
  post<{ oid: number }, { pay: OrderPay[]; free: OrderPay[]; remark: string }>('/emp/payment/getOrderPayment')
export const editOrderPayment = post<OrderPaymentsEdit>('/emp/payment/editOrderPayment')
export const cancelOrderPayment = post<{ paids: number }>('/emp/payment/cancelOrderPayment')

// Employee wage advances
export const addAdvance = post<AdvanceForm>('/emp/payment/addAdvance')
export const deleteAdvance = post<{ deleteId: number }>('/emp/payment/deleteAdvance')
/**
 * Uses the same form type as adding, with no extra `id` joined on here as `editOtherFee` has.
 */
export const editAdvance = post<AdvanceForm>('/emp/payment/editAdvance')
/**
 * Both `sumData` and `sumMoney` are optional, so the plugin files each under "?" in its shape:
 * `sumMoney` becomes { "?": { "sumMoney": 0 } } inside `sumData`. Callers must cope with either
 * being absent.
 */
export const listAdvance =
  post<Paging & AdvanceSearch, NestedList<Advance, { sumData?: { sumMoney?: number } }>>('/emp/payment/listAdvance')
export const getEmployeeScanMoney =
  post<Days & { eid: number }, Pick<Advance, 'scanMoney1' | 'sumEmpMoney'>>('/emp/payment/getEmployeeScanMoney')

export interface ReceivablesSearch extends Period, Sorting<'cnumber' | 'total' | 'pay' | 'free' | 'needPay'> {
  cname?: string
  cnumber?: string
  /** 1 = only customers who owe something. */
  showown?: Choice<0 | 1>
  /** The customer category, sent under both names. */
  customerType?: Ids
  cucids?: Ids
  /** One customer. */
  cids?: number
}

/**
 * Unlike the other searches here, this one offers no sort column and requires a customer.
 */
export interface StatementSearch extends Period {
  cid: number | string
  sendComplete?: Choice<0 | 1>
  onumber?: string
}

export interface CustomerPaymentSearch extends Period, Sorting<'date' | 'pay' | 'free' | 'backed' | 'otherBack'> {
  cid?: number
  cnumber?: string
  cname?: string
  onumber?: string
  remark?: string
  /** When it was entered. */
  cstart?: string
  /**
   * Closes the entry-time span that `cstart` opens, apart from the fields inherited from `Period`.
   */
  cend?: string
  /** The text of "payment.orderPay" or "payment.customerPay". */
  from?: string
  creatorId?: number
  /** 2 = settled, 0 = not settled, or both joined by ",". */
  checked?: string
  /** Customer category. */
  category?: Ids
  /** Finance category. */
  pacategory?: Ids
  /** 1 = only refunds. */
  back?: Choice<0 | 1>
}

/** The total is `count` here, not `total`. */
export interface CustomerPayments {
  /**
   * As a required list it gets a one-item array as its shape, built from the row type; the
   * required plain numbers below each get 0.
   */
  data: CustomerPayment[]
  count: number
  sumPay: number
  sumFree: number
  sumBack: number
}

/**
 * No field is optional, so an edit sends the unchanged values along with the changed ones.
 */
export interface CustomerPaymentEdit {
  uuid: number
  date: string
  pay: Money
  back: Money
  free: Money
  otherBack: Money
  remark: string
  /** Picture addresses joined by ",". */
  img: string
  /** The row's `creatorId`. */
  eid: number
  accountId: number
}

export interface OtherPaymentSearch extends Period, Sorting<'date' | 'amount'> {
  supplyNumber?: string
  supplyName?: string
  type?: Choice<2 | 3>
}

/**
 * Only `supply` may be left out, and leaving it out is not the same as sending 0.
 */
export interface OtherPaymentEdit {
  id: number
  date: string
  amount: Money
  remark: string
  /** Picture addresses joined by ",". */
  img: string
  /** 0 removes the supplier. */
  supply?: number
}

export interface OtherFeeSearch extends Period, Sorting<'date' | 'title' | 'amount'> {
  cname?: string
  cnumber?: string
  title?: string
  remark?: string
}

/**
 * Carries the remark and both lists in one call, matching the `remark`, `pay` and `free` that
 * `getOrderPayment` returns. All three are required, and the form has no order id of its own.
 */
export interface OrderPaymentsEdit {
  remark: string
  paydata: Json<OrderPaymentEdit[]>
  freedata: Json<OrderPaymentEdit[]>
}

export interface AdvanceSearch extends Period, Sorting<'date' | 'enumber' | 'money'> {
  ename?: string
  enumber?: string
  /** Employees. */
  emps?: Ids
}
