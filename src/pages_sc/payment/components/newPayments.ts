/*
 * Prepares batches of payments between the form and the server: it makes empty rows, checks them
 * and turns them into what is sent. A row keeps '' for an account or customer that is not chosen
 * yet, and its pictures as a list. Check a batch before converting it, because the conversion
 * turns '' into 0 without complaint.
 */
import type { NewCustomerPayment, NewOtherPayment } from '@/api/records/payment'
import type { CompanyAccount } from '@/api/records/system'
import { accountText } from './paymentCard'

/** The account of a row. */
export interface Account { id: number; name: string }
/**
 * The name includes the account number if there is one: 工行 with 622 becomes 工行(622).
 */
export const toAccount = ({ id, name, account }: CompanyAccount): Account => ({ id, name: accountText({ accountname: name, account }) })

/** Rows as they are typed: pictures one by one, amounts as numbers. */
export interface OtherRow extends Omit<NewOtherPayment, 'img' | 'amount' | 'accountid' | 'type'> { amount: number; accountid: number | ''; type: 2 | 3; img: string[] }
export interface ReceiptRow extends Omit<NewCustomerPayment, 'img' | 'pay' | 'back' | 'free' | 'otherBack' | 'cuid' | 'accountid'> {
  cuid: number | ''; pay: number; back: number; free: number; otherBack: number; accountid: number | ''; accountName: string; img: string[]
}

/**
 * Without an account, `accountid` stays '', which the check reports until the user picks one.
 */
export const newOther = (date: string, account?: Account): OtherRow => ({
  type: 2, amount: 0, date, account: account?.name ?? '', accountid: account?.id ?? '', category: '', categoryName: '', supply: '', supplyName: '', remark: '', img: [],
})
export const newReceipt = (date: string, account?: Account): ReceiptRow => ({
  cuid: '', cname: '', pay: 0, back: 0, free: 0, otherBack: 0, date, accountid: account?.id ?? '', accountName: account?.name ?? '', remark: '', img: [],
})

/**
 * Pictures are joined with commas, and an empty list becomes ''.
 */
export const sentOther = ({ img, accountid, ...row }: OtherRow): NewOtherPayment => ({ ...row, accountid: Number(accountid), img: img.join() })
/**
 * `accountName` is only for display, so it is taken out of the row here and not sent.
 */
export const sentReceipt = ({ img, accountName: _name, cuid, accountid, ...row }: ReceiptRow): NewCustomerPayment =>
  ({ ...row, cuid: Number(cuid), accountid: Number(accountid), img: img.join() })

/**
 * Gives false for a correct row, which `find(Boolean)` in the callers skips. An account of ''
 * counts as 0 and is therefore wrong.
 */
const wrongIn = ({ date, accountid }: { date: string; accountid: number | '' }) =>
  (!date && 'info.error-tips017') || (!(Number(accountid) > 0) && 'info.error-tips044')
const nothing = 'info.error-tips068'
/** Returns the message for the first mistake in a batch. */
export const wrongOther = (rows: readonly OtherRow[]) => (!rows.length && nothing)
  || rows.map((row) => (!(row.amount >= 1) && 'info.error-tips043') || wrongIn(row)).find(Boolean)
/**
 * One amount of at least 1 is enough, so a waiver of 10 without a payment passes, while 0.5 in two
 * fields does not. The comparison is negated so that NaN fails, too.
 */
export const wrongReceipt = (rows: readonly ReceiptRow[]) => (!rows.length && nothing) || rows.map((row) =>
  (!(Number(row.cuid) > 0) && 'info.error-tips037')
    || ([row.pay, row.free, row.back, row.otherBack].every((amount) => !(amount >= 1)) && 'info.error-tips043') || wrongIn(row)).find(Boolean)
