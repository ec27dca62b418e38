/*
 * Answers requests about money: company accounts, what customers owe, receipts, other income and
 * expenses, fees and wage advances. The entries live in the tables of `books`, and the `...Row`
 * helpers turn them into what lists show. Receipts, other payments and fees carry a lock: `lock`
 * sets it, and `open` must let an id through before the edit and cancel handlers for them here go
 * on. Lists search first, then sum everything found and cut the page from it, so totals do not
 * depend on the page.
 */
import type { Json } from '../../src/api/endpoint'
import * as payment from '../../src/api/payment'
import * as system from '../../src/api/system'
import { round } from '../../src/plain/money'
import { books } from '../books'
import { now } from '../clock'
import { financeCategories } from '../data/categories'
import type { Lock } from '../../src/api/records/payment'
import { below, from, has, quantitySums, search, sumOf, sums, until } from '../lists'
import { checkSupplier } from '../materials'
import {
  accountRows, cashflow, changeReceipt, checkCustomer, enterFee, enterOtherPay, enterReceipt, feeRow, otherPayRow, receiptRow, receivable, soldTo,
} from '../money'
import { customerNames, employeeNames } from '../names'
import { payOf } from '../orders'
import { answer, cut, nested, page, parsed, refuse, type Received } from '../server'
import { keptLine } from '../shipping'
import { listed, type Table } from '../table'
import { answerTree } from '../trees'
import { advance, advancedTo, checkAdvance, wageOf } from '../wages'

// The last argument tells whether a category is in use, which is the case as soon as one other
// payment carries its id.
answerTree(financeCategories, {
  list: payment.getPaymentClassify, add: payment.addPaymentClassify, edit: payment.editPaymentClassify,
  remove: payment.deletePaymentClassify,
}, (id) => books.otherPays.rows.some(({ category }) => category === id))

// Company accounts

answer(system.getCompanyAccount, (fields) => page(search(accountRows(), fields, { query: has((row) => row.name, (row) => row.account) }), fields))

type AccountForm = Received<{ name: string; account: string; money: number; date: string; isdefault: 0 | 1 }>
/**
 * Turns the text fields of the form into a row. A missing name is refused, an unreadable amount
 * becomes 0, and only the string '1' makes the account the default.
 */
const account = ({ name, account: number = '', money, date = '', isdefault }: AccountForm) =>
  ({ name: name || refuse('请输入名字'), account: number, money: Number(money) || 0, date, isdefault: isdefault === '1' ? 1 as const : 0 as const })
/** There is one default account at most. */
const setDefault = (id: number) => books.accounts.rows.forEach((row) => { row.isdefault = row.id === id ? 1 : 0 })

answer(system.addCompanyAccount, (fields) => {
  // The row is added before the default is moved, since `setDefault` needs the id that `add`
  // assigns.
  const { id, isdefault } = books.accounts.add(account(fields))
  if (isdefault) setDefault(id)
})
answer(system.editCompanyAccount, (fields) => {
  const changed = books.accounts.edit(fields.id, account(fields))
  // An unknown id leaves `changed` empty, and then the present default stays.
  if (changed?.isdefault) setDefault(changed.id)
})
// Any entry in the cash flow that names the account blocks its deletion, as that entry would
// otherwise point to nothing.
answer(system.deleteCompanyAccount, ({ deleteId }) =>
  (cashflow().some(({ accountId }) => accountId === Number(deleteId)) ? refuse('该账户已有收支记录，不能删除') : books.accounts.remove(deleteId)))
answer(system.setCompanyAccountDefault, ({ id }) => setDefault(Number(id)))

// What customers owe

answer(payment.getNeedPayment, (fields) => {
  // The defaults leave the period open on both sides: compared as strings, '' sorts before every
  // date and '9' after any year that begins with 2. The named fields are split off so that
  // `search` gets only the rest.
  const { start = '', end = '9', cids, showown, ...rest } = fields
  // Without a usable number in `cids` all customers are listed.
  const rows = books.customers.rows.filter(({ id }) => !Number(cids) || id === Number(cids)).map(({ id }) => receivable(id, start, end))
  // `showown` set to '1' keeps only customers who still owe something; a balance of 0 or a credit
  // is dropped.
  return nested(search(rows, rest).filter(({ needPay }) => showown !== '1' || needPay > 0), fields)
})
answer(payment.getCustomerPayment, (fields, { account }) => {
  // Customers get their own account whatever `cid` they send; only other accounts may choose.
  const cid = account.type === 1 ? account.id : Number(fields.cid)
  const { start = '', end = '9', onumber } = fields
  const { beginbill, needPay, total, otherFee, pay, free, otherBack } = receivable(cid, start, end)
  // Payments are narrowed by period and order number, the fees below by period only.
  const entries = search(books.receipts.rows.filter((row) => row.cid === cid).map(receiptRow), { start, end, onumber })
  const lines = search(soldTo(cid, fields), { onumber })
  const charged = search(books.fees.rows.filter((row) => row.cid === cid).map(feeRow), { start, end })
  // `sumFree` joins waivers and `otherBack`, rounded to 4 decimals because adding fractions leaves
  // residue, as in 0.1 + 0.2. Money paid back lowers `sumPay` in `paydata`: 100 received and 30
  // returned count as 70. `sendData` holds one page of lines, but its count and sums cover all of
  // them.
  return {
    sumBeginbill: beginbill, sumNeedPay: needPay, sumTotal: total, sumOtherFee: otherFee, sumPay: pay, sumFree: round(free + otherBack, 4),
    paydata: { data: entries, sumPay: sumOf(entries, ({ pay = 0, backed = 0 }) => pay - backed) },
    sendData: {
      data: cut(lines, fields), count: lines.length, customer: { name: customerNames(cid).cname },
      ...quantitySums(lines.map(keptLine)),
    },
    otherFeeData: { data: charged, sumAmount: sumOf(charged, ({ amount }) => amount) },
  }
})

// Customer receipts

const lock = <Row extends { id: number; plock: Lock }>(table: Table<Row>, ids: string | undefined, plock: string | undefined) =>
  listed(ids).forEach((id) => table.edit(id, { plock: Number(plock) as Lock } as Partial<Row>))
/**
 * Returns the id so that it can stand inside a call to `edit` or `remove`: arguments are evaluated
 * first, so a missing or locked record is refused before the table changes.
 */
const open = <Row extends { id: number; plock: Lock }>(table: Table<Row>, id: string | undefined) => {
  const row = table.find(id) ?? refuse('记录不存在')
  return row.plock ? refuse('记录已锁定') : row.id
}
// Amounts that are empty or unreadable become 0, and `eid` is the signed-in account rather than
// anything sent in the data.
answer(payment.batchAddCustomerPayment, ({ data }, { account }) => parsed(data, []).forEach((entry) => enterReceipt({
  cid: entry.cuid, eid: account.id, pay: Number(entry.pay) || 0, back: Number(entry.back) || 0, free: Number(entry.free) || 0,
  otherBack: Number(entry.otherBack) || 0,
  date: entry.date || now(), accountId: Number(entry.accountid) || 0, remark: entry.remark, img: listed(entry.img),
})))
answer(payment.listCustomerPayment, (fields) => {
  const found = search(books.receipts.rows.map(receiptRow), fields, {
    // Matches the exact origin or, failing that, the kind: text containing 订单 or "order" finds
    // receipts tied to an order, and any other text finds those without one.
    from: (row, sought) => row.pfrom === sought || (!!row.oid === /订单|order/i.test(sought)),
    // Only '1' narrows the list to receipts with money paid back; other values let every row pass.
    back: (row, sought) => sought !== '1' || !!row.backed,
    pacategory: below(() => financeCategories, ({ backed }) => financeCategories[backed ? 1 : 0]!.id),
    cstart: from((row) => row.cdate), cend: until((row) => row.cdate),
  })
  return { data: cut(found, fields), count: found.length, ...sums(found, { sumPay: 'pay', sumFree: 'free', sumBack: 'backed' }) }
})
// Amounts missing from the request are stored as 0 and do not keep their old value, so a caller
// has to send all four.
answer(payment.editCustomerPayment, ({ uuid, date, pay, back, free, otherBack, remark = '', img, accountId }) =>
  void changeReceipt(open(books.receipts, uuid), {
  date, pay: Number(pay) || 0, back: Number(back) || 0, free: Number(free) || 0, otherBack: Number(otherBack) || 0, remark, img: listed(img),
  accountId: Number(accountId) || 0,
}))
answer(payment.cancelCustomerPayment, ({ uuids }) => books.receipts.remove(open(books.receipts, uuids)))
// The field is renamed to `plock` because `lock` is the helper called here.
answer(payment.setCustomerPaymentLock, ({ uuids, lock: plock }) => lock(books.receipts, uuids, plock))

// Payments and waivers on sales orders

answer(payment.getOrderPayment, ({ oid }) => {
  const entries = books.receipts.rows.filter((row) => row.oid === Number(oid))
  // A receipt with both a payment and a waiver appears in both lists, and a zero amount keeps it
  // out of the respective one.
  return { pay: entries.filter(({ pay }) => pay).map(payOf), free: entries.filter(({ free }) => free).map(payOf), remark: books.orders.find(oid)?.remark ?? '' }
})
answer(payment.editOrderPayment, ({ remark, paydata, freedata }) => {
  // Changes existing receipts only. `kind` decides whether `money` is stored as `pay` or as
  // `free`, so one function serves both lists.
  const keep = (rows: Json<{ id: number; money: number | string; accountId: number; date: string; img: string }[]> | undefined, kind: 'pay' | 'free') =>
    parsed(rows, []).forEach(({ id, money, accountId, date, img }) => {
      const receipt = changeReceipt(id, { [kind]: Number(money), accountId, date, img: listed(img) })
      // The order is reached through the changed receipt, so the remark is written again with each
      // row.
      books.orders.edit(receipt?.oid, { remark })
    })
  keep(paydata, 'pay')
  keep(freedata, 'free')
})

// Other income, expenses and fees

answer(payment.batchAddOtherPayment, ({ data }, { account }) =>
  parsed(data, []).forEach(({ type, amount, date, accountid, category, supply, remark, img }) => enterOtherPay({
  type: Number(type) as 2 | 3, amount: Number(amount), date: date || now(), accountId: Number(accountid) || 0, category: Number(category) || 0,
  supply: Number(supply) || 0, remark,
  img: listed(img), eid: account.id,
})))
answer(payment.listOtherPayment, (fields) => {
  const found = search(books.otherPays.rows.map(otherPayRow), fields)
  // Type 2 counts as income and anything else as expense: 500 of type 2 and 200 of type 3 give
  // 300.
  return nested(found, fields, { sumAmount: sumOf(found, ({ type, amount }) => (type === 2 ? amount : -amount)) })
})
answer(payment.editOtherPayment, ({ id, date, amount, remark = '', img, supply }) => {
  // Runs before the edit, so a refused supplier leaves the payment unchanged.
  checkSupplier(Number(supply))
  // The supplier is written only if one was sent; spreading an empty value adds no field and keeps
  // the stored one.
  books.otherPays.edit(open(books.otherPays, id), { date, amount: Number(amount), remark, img: listed(img), ...(supply && { supply: Number(supply) }) })
})
answer(payment.cancelOtherPayment, ({ ids }) => books.otherPays.remove(open(books.otherPays, ids)))
answer(payment.setOtherPaymentLock, ({ ids, lock: plock }) => lock(books.otherPays, ids, plock))

// `amount` and `eid` follow the spread, so the number replaces the text and the signed-in account
// replaces any `eid` in the data.
answer(payment.addOtherFee, ({ data }, { account }) => parsed(data, []).forEach((fee) => enterFee({ ...fee, amount: Number(fee.amount), eid: account.id })))
answer(payment.editOtherFee, ({ id, cid, date, amount, title, remark }) => {
  checkCustomer(Number(cid))
  books.fees.edit(open(books.fees, id), { cid: Number(cid), date, amount: Number(amount), title, remark })
})
answer(payment.listOtherFee, (fields) => {
  const found = search(books.fees.rows.map(feeRow), fields)
  return nested(found, fields, sums(found, { sumAmount: 'amount' }))
})
answer(payment.cancelOtherFee, ({ deleteId }) => books.fees.remove(open(books.fees, deleteId)))
answer(payment.setOtherFeeLock, ({ ids, lock: plock }) => lock(books.fees, ids, plock))

// Wage advances

answer(payment.listAdvance, (fields) => {
  // The request calls the employee filter `emps`; it is handed on as `eid`, the name the rows use.
  const found = search(books.advances.rows.map((row) => ({ ...row, ...employeeNames(row.eid) })), { ...fields, eid: fields.emps })
  return nested(found, fields, { sumData: sums(found, { sumMoney: 'money' }) })
})
answer(payment.addAdvance, ({ emp, money, date, remark, start = '', end = '' }) => {
  const { id } = advance(Number(emp), Number(money), { start, end, remark })
  // `advance` is given no date, so the requested one is written onto the new row afterwards.
  books.advances.edit(id, { date })
})
answer(payment.editAdvance, ({ id, emp, money, date, remark, start, end, scanMoney1, sumEmpMoney }) => {
  // The limits are checked before the edit, so a refused amount changes nothing.
  checkAdvance(Number(emp), Number(money))
  // `scanMoney1` and `sumEmpMoney` are stored as sent and not computed again here.
  books.advances.edit(id, {
    eid: Number(emp), money: Number(money), date, remark, start, end, scanMoney1: Number(scanMoney1), sumEmpMoney: Number(sumEmpMoney),
  })
})
answer(payment.deleteAdvance, ({ deleteId }) => books.advances.remove(deleteId))
// Computes the two figures that an advance carries, wages and advances of the employee, both over
// the same period; without dates they are asked for with empty bounds.
answer(payment.getEmployeeScanMoney, ({ eid, start = '', end = '' }) =>
  ({ scanMoney1: wageOf(Number(eid), start, end), sumEmpMoney: advancedTo(Number(eid), start, end) }))
