import type { CompanyName, SignInAnswer } from '../src/api/records/system'
import { books } from './books'
import { rightNames } from './data/rights'
import { refuse } from './server'

export const company: CompanyName = { id: 9371, name: '瑞步鞋业' }
/** Keeps no books of its own. */
const branch: CompanyName = { id: 1002, name: '瑞步鞋业杭州分公司' }
const versionName = '旗舰版【演示】'

type Kind = SignInAnswer['type']
export interface Account { type: Kind; id: number; username: string }

/** One password for everybody who has not changed it: this company exists in memory only. */
export const demoPassword = 'demo123'
const passwords = new Map<string, string>()
const keyOf = ({ type, id }: Account) => `${type}/${id}`
export const passwordOf = (account: Account) => passwords.get(keyOf(account)) ?? demoPassword
export const setPassword = (account: Account, password: string) => void passwords.set(keyOf(account), password)

/** Those with a short name of their own; `hint` is what `npm start` prints beside them. */
export const accounts: (Account & { hint: string })[] = [
  { type: 0, id: 1, username: 'boss', hint: '陈晓东 管理员 / administrator, all rights' },
  { type: 0, id: 2, username: 'worker', hint: '李秀英 车工 / piece worker' },
  { type: 0, id: 3, username: 'packer', hint: '王建国 仓管 / warehouse' },
  { type: 0, id: 4, username: 'seller', hint: '赵敏 业务员 / sales, also in the branch' },
  { type: 1, id: 501, username: 'customer', hint: '杭州金履鞋城 客户 / customer' },
  { type: 3, id: 701, username: 'supplier', hint: '温州宏达皮革 供应商 / supplier' },
]

/** Everybody else signs in with the phone number that the company knows, customers also with the account that was typed for them. */
export function accountOf(type: Kind, username: string): Account | undefined {
  const named = accounts.find((account) => account.type === type && account.username === username)
  if (named) return named
  const people: { id: number; phone: string; username?: string; valid?: 0 | 1 }[] =
    { 0: books.employees.rows, 1: books.customers.rows, 3: books.suppliers.rows }[type] ?? []
  const person = people.find((one) => [one.phone, one.username].includes(username) && one.valid !== 0)
  return person && { type, id: person.id, username }
}

/** The code on an employee's badge is "emp-" and the employee's number. */
export const badgeOwner = (code: string | undefined) => books.employees.rows.find(({ number, valid }) => valid && code === `emp-${number}`)

export const companiesOf = ({ type, id }: Account) => (type === 0 && id === 4 ? [company, branch] : [company])

const gone = () => refuse('账号已被删除')
/** Who that is now, with the rights of the roles as they stand. */
export function userOf(account: Account, cmp = company.id): SignInAnswer {
  const companies = companiesOf(account)
  const current = companies.find(({ id }) => id === cmp) ?? company
  if (account.type === 0) {
    const { id, name, number, phone, email, mid, img = '', rank, roleIds, roleNames } = books.employees.find(account.id) ?? gone()
    const machine = { mid, mname: books.machines.find(mid)?.name ?? '' }
    const rights = books.roles.rows.filter((role) => roleIds.includes(role.id)).flatMap((role) => role.permissions.mobileP)
    return {
      type: 0, id, name, number, phone, email, img, rank, roleIds, roleNames, permissions: rightNames(rights),
      company: [current, ...companies.filter((one) => one !== current)], versionName, usePos: 1, ...machine,
    }
  }
  if (account.type === 1) {
    const customer = books.customers.find(account.id) ?? gone()
    const { id, cname, cnumber, username, phone, contact } = customer
    const { invoice, taxIdentification, invoiceaddress, invoicephone, bankname, bankaccountnumber } = customer
    return {
      type: 1, id, cmp: current.id, cmpName: current.name, cname, cnumber, username, phone, img: '', showSend: 1, versionName, contact,
      invoice, taxIdentification, invoiceaddress, invoicephone, bankname, bankaccountnumber,
    }
  }
  const { id, name, number, phone } = books.suppliers.find(account.id) ?? gone()
  return { type: 3, id, cmp: current.id, cpname: current.name, name, number, phone }
}

export function hasRight(account: Account, right: string): boolean {
  const user = userOf(account)
  return user.type === 0 && user.permissions.includes(right)
}
