import type { CustomerPayment, OtherFee, OtherPayment, ReceivableRow } from '../src/api/records/payment'
import { books } from './books'
import { dayAfter, now, today } from './clock'
import { financeCategories } from './data/categories'
import type { Fee, OtherPay, Receipt } from './data/money'
import { sumOf, sums } from './lists'
import { checkSupplier, paysOf, purchaseLinesOf, worthOfMoves } from './materials'
import { accountNames, customerNames, employeeName, supplierNames } from './names'
import { refuse } from './server'
import { linesIn, sendLineRow, worthOf } from './shipping'
import { flag, nodeOf } from './table'

const shipmentsTo = books.shipments.index(({ cid }) => cid)
export const receiptsFrom = books.receipts.index(({ cid }) => cid)
export const feesFor = books.fees.index(({ cid }) => cid)

// What went through the accounts

export interface Flow { date: string; accountId: number; money: number; kind: '收款' | '退款' | '收入' | '支出' | '采购付款' | '采购退款' }
/** Every movement of money; what was paid out is below 0. */
export const cashflow = (): Flow[] => [
  ...books.receipts.rows.flatMap(({ date, accountId, pay, back }): Flow[] => [
    ...(pay ? [{ date, accountId, money: pay, kind: '收款' as const }] : []), ...(back ? [{ date, accountId, money: -back, kind: '退款' as const }] : []),
  ]),
  ...books.otherPays.rows.map(({ date, accountId, type, amount }): Flow =>
    (type === 2 ? { date, accountId, money: amount, kind: '收入' } : { date, accountId, money: -amount, kind: '支出' })),
  ...books.supplierPays.rows.filter(({ type }) => type === 1).map(({ date, accountId, money, moid }): Flow =>
    (books.purchases.find(moid)?.type === 2 ? { date, accountId, money, kind: '采购退款' } : { date, accountId, money: -money, kind: '采购付款' })),
]
/** The accounts with their balances. */
export function accountRows() {
  const flows = cashflow()
  return books.accounts.rows.map((account) => {
    const own = flows.filter(({ accountId, date }) => accountId === account.id && date >= account.date)
    return { ...account, balance: sumOf([account, ...own], ({ money }) => money) }
  })
}

// What customers owe

const within = (start: string, end: string) => ({ date }: { date: string }) => date >= start.slice(0, date.length) && date.slice(0, end.length) <= end

/** Customers owe what is on complete shipments. `complete`: '0' for the others, empty for all. */
const linesTo = (cid: number, start: string, end: string, complete = '1') =>
  shipmentsTo(cid).filter(({ completed }) => !complete || flag(completed) === Number(complete)).filter(within(start, end)).flatMap(({ id }) => linesIn(id))
/** The lines that were shipped to a customer in a period. */
export const soldTo = (cid: number, { start = '', end = '9', sendComplete = '' }: { start?: string; end?: string; sendComplete?: string }) =>
  linesTo(cid, start, end, sendComplete).map(sendLineRow)

/** What receipts take off a debt. Refunds are money that did not stay. */
export const settledBy = (receipts: readonly Receipt[]) => sums(receipts, { pay: ({ pay, back }) => pay - back, free: 'free', otherBack: 'otherBack' })

function sumsOf(cid: number, start: string, end: string) {
  const { pay, free, otherBack } = settledBy(receiptsFrom(cid).filter(within(start, end)))
  const total = sumOf(linesTo(cid, start, end), worthOf)
  const otherFee = sumOf(feesFor(cid).filter(within(start, end)), ({ amount }) => amount)
  return { total, pay, free, otherBack, otherFee, money: sumOf([total, otherFee, -pay, -free, -otherBack], Number) }
}
/** What a customer owed at the start of a period, what came on top of it, and what it owes in the end. */
export function receivable(cid: number, start = '', end = '9'): ReceivableRow & { cnumber: string } {
  const customer = books.customers.find(cid)
  const earlier = start ? sumsOf(cid, '', dayAfter(start, -1)).money : 0
  const beginbill = sumOf([customer?.beginBill ?? 0, earlier], Number)
  const period = sumsOf(cid, start, end)
  return { cid, ...customerNames(cid), category: customer?.categoryName ?? [], beginbill, ...period, needPay: sumOf([beginbill, period.money], Number) }
}

// What suppliers are owed

const purchasesFrom = (supply: number) => books.purchases.rows.filter((one) => one.supply === supply)
interface SupplierPayment { kind: 'pay' | 'free' | 'back'; date: string; accountId: number; money: number; remark: string }
/** All money that was paid to a supplier, waived by him or paid back, wherever it was entered. */
export const paidTo = (supply: number) => [
  ...purchasesFrom(supply).flatMap(({ id, type: document }) => paysOf(id).map(({ type, date, accountId, money }): SupplierPayment =>
    ({ kind: document === 2 ? 'back' : type === 2 ? 'free' : 'pay', date, accountId, money, remark: '' }))),
  ...books.otherPays.rows.filter((one) => one.supply === supply).map(({ type, date, accountId, amount, remark }): SupplierPayment =>
    ({ kind: type === 2 ? 'back' : 'pay', date, accountId, money: amount, remark })),
]
/** What the company owes a supplier, at the end of a period, for what was received. */
export function payable(supply: number, end = '9') {
  const { beginBill = 0, beginReceive = 0 } = books.suppliers.find(supply) ?? {}
  const isPast = within('', end)
  return sumOf([
    beginBill, -beginReceive, ...purchasesFrom(supply).filter(isPast).flatMap(({ id }) => purchaseLinesOf(id)).map(worthOfMoves),
    ...paidTo(supply).filter(isPast).map(({ kind, money }) => (kind === 'back' ? money : -money)),
  ], Number)
}

// Rows

export const receiptRow = (receipt: Receipt): CustomerPayment & { cid: number; cnumber: string; cdate: string } => {
  const { id, oid, eid, back, accountId } = receipt
  return {
    ...receipt, uuid: id, paid: oid ? id : 0, onumber: books.orders.find(oid)?.number ?? '', pfrom: oid ? '订单收款' : '客户收款',
    ...customerNames(receipt.cid),
    backed: back, cteator: employeeName(eid), creatorId: eid, accountid: accountId, ...accountNames(accountId),
  }
}
export const otherPayRow = (entry: OtherPay): OtherPayment => ({
  ...entry, ...supplierNames(entry.supply), categoryStr: nodeOf(financeCategories, entry.category)?.label ?? '', cteator: employeeName(entry.eid),
  accountid: entry.accountId, ...accountNames(entry.accountId),
})
export const feeRow = (fee: Fee): OtherFee => ({ ...fee, ...customerNames(fee.cid), creator: employeeName(fee.eid) })

// Postings

/** Refuses a customer who was deleted while a page that names him stood open: his money would be missing from what customers owe. */
export function checkCustomer(cid = 0) {
  if (cid && !books.customers.find(cid)) refuse('客户已被删除')
}
/** The same for accounts: their money would be missing from what the company has. */
export function checkAccount(accountId = 0) {
  if (accountId && !books.accounts.find(accountId)) refuse('结算账号已被删除')
}
/** Money of a customer: received, refunded, waived or credited, on an order when it has an `oid`. */
export function enterReceipt(receipt: Partial<Receipt> & Pick<Receipt, 'cid' | 'eid'>): Receipt {
  const { pay = 0, back = 0, free = 0, otherBack = 0 } = receipt
  if (!pay && !back && !free && !otherBack) refuse('请填写金额')
  if (!receipt.cid) refuse('请选择客户')
  checkCustomer(receipt.cid)
  checkAccount(receipt.accountId)
  return books.receipts.add({
    oid: 0, backId: 0, date: now(), cdate: now(), accountId: 0, remark: '', img: [], plock: 0, checked: 0, ...receipt, pay, back, free, otherBack,
  })
}
/** Changes a receipt, which keeps its account even if that was deleted. */
export function changeReceipt(id: number | string | undefined, change: Partial<Receipt>) {
  if (change.accountId !== books.receipts.find(id)?.accountId) checkAccount(change.accountId)
  return books.receipts.edit(id, change)
}
export function enterOtherPay(entry: Partial<OtherPay> & Pick<OtherPay, 'type' | 'amount' | 'eid'>): OtherPay {
  if (!(entry.amount > 0)) refuse('请填写金额')
  checkSupplier(entry.supply)
  checkAccount(entry.accountId)
  return books.otherPays.add({ date: now(), accountId: 1, category: 0, supply: 0, remark: '', img: [], plock: 0, ...entry })
}
export function enterFee(fee: Partial<Fee> & Pick<Fee, 'cid' | 'title' | 'amount' | 'eid'>): Fee {
  checkCustomer(fee.cid)
  return books.fees.add({ date: today(), remark: '', plock: 0, ...fee })
}
