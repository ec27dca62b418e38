import * as payment from '../../src/api/payment'
import * as system from '../../src/api/system'
import { books } from '../books'
import { financeCategories } from '../data/categories'
import { answer, page, refuse, type Received } from '../server'
import { has, search, sumOf } from '../table'
import { answerTree } from '../trees'

answerTree(financeCategories, {
  list: payment.getPaymentClassify, add: payment.addPaymentClassify, edit: payment.editPaymentClassify,
  remove: payment.deletePaymentClassify,
}, () => false)

// Company accounts

const received = (id: number) =>
  sumOf(books.orders.rows.flatMap(({ pay }) => pay).filter(({ accountId }) => accountId === id), ({ money }) => money)
answer(system.getCompanyAccount, (fields) => page(search(books.accounts.rows, fields, {
  query: has((row) => row.name, (row) => row.account),
}).map((row) => ({ ...row, balance: row.money + received(row.id) })), fields))

type AccountForm = Received<{ name: string; account: string; money: number; date: string; isdefault: 0 | 1 }>
const account = ({ name = '', account: number = '', money, date = '', isdefault }: AccountForm) =>
  ({ name, account: number, money: Number(money) || 0, date, isdefault: isdefault === '1' ? 1 as const : 0 as const })
/** There is one default account at most. */
const setDefault = (id: number) => books.accounts.rows.forEach((row) => { row.isdefault = row.id === id ? 1 : 0 })

answer(system.addCompanyAccount, (fields) => {
  const { id, isdefault } = books.accounts.add(account(fields))
  if (isdefault) setDefault(id)
})
answer(system.editCompanyAccount, (fields) => {
  const changed = books.accounts.edit(fields.id, account(fields))
  if (changed?.isdefault) setDefault(changed.id)
})
answer(system.deleteCompanyAccount, ({ deleteId }) =>
  (received(Number(deleteId)) ? refuse('该账户已有收支记录，不能删除') : books.accounts.remove(deleteId)))
answer(system.setCompanyAccountDefault, ({ id }) => setDefault(Number(id)))
