/*
 * Answers sign-in, the user's own data, company settings and the texts of printed documents.
 * Sign-in runs from `find`, which checks the password, to `session`, which opens a token. The maps
 * made here hold cards, personal values and menus, and are lost when the process ends. Settings
 * are changed inside the imported objects, never replaced, so other modules that hold them see the
 * change.
 */
import type { FieldValue } from '../../src/api/endpoint'
import type { Credentials, MenuLayout, SignInAnswer } from '../../src/api/records/system'
import * as entry from '../../src/api/session'
import * as system from '../../src/api/system'
import { accountOf, badgeOwner, companiesOf, company, passwordOf, setPassword, userOf, type Account } from '../accounts'
import { books } from '../books'
import { now } from '../clock'
import { systemLabels } from '../data/labels'
import { companyValues, footers, printing, settings, shiftTimes } from '../data/store'
import { answer, closeSession, openSession, parsed, refuse, type Caller, type Received } from '../server'
import { listed } from '../table'

// Signing in

type Kind = SignInAnswer['type']
type NewSession<Type extends Kind> = Extract<SignInAnswer, { type: Type }> & { token: string }
/**
 * One answer for an unknown name and a wrong password, so the reply does not tell which it was.
 */
const unknown = () => refuse('账号或密码错误')

/**
 * Gives undefined on failure and leaves the refusal to `signIn` and `belongsTo`.
 */
const find = (type: FieldValue, { username = '', password }: Received<Credentials>) => {
  const account = accountOf(Number(type) as Kind, username)
  return account && passwordOf(account) === password ? account : undefined
}
function session<Type extends Kind>(account: Account, cmp = String(company.id)) {
  // Only accounts of type 0 have an employee row to stamp; `listEmployee` filters on this time.
  if (account.type === 0) books.employees.edit(account.id, { login: now() })
  return { ...userOf(account, Number(cmp)), token: openSession(account) } as NewSession<Type>
}
const signIn = <Type extends Kind>(type: FieldValue, fields: Received<Credentials>) => {
  const account = find(type, fields)
  return account ? session<Type>(account, fields.cmp) : unknown()
}
const belongsTo = (account: Account | undefined) =>
  (account ? { data: companiesOf(account).map(({ id, name }) => ({ cmp: id, name })) } : unknown())

// First of two steps: checks the password and lists the companies to choose from, without opening
// a session. The login that follows sends the credentials again and has them checked anew.
answer(entry.userTryLogin, (fields) => belongsTo(find(fields.type, fields)), { open: true })
answer(entry.supplyTryLogin, (fields) => belongsTo(find(3, fields)), { open: true })
answer(entry.userLogin, (fields) => signIn<0 | 1>(fields.type, fields), { open: true })
answer(entry.supplyLogin, (fields) => signIn<3>(3, fields), { open: true })
answer(entry.empQrInfo, ({ qrcode }) => {
  const employee = badgeOwner(qrcode)
  return employee ? session<0>({ type: 0, id: employee.id, username: employee.phone }) : refuse('二维码无效')
}, { open: true })
answer(entry.getLoginUser, ({ cmp }, { account }) => userOf(account, Number(cmp)))
answer(entry.userLogout, (_fields, { token }) => closeSession(token))
answer(system.confirmLogin, ({ code }) => (code ? undefined : refuse('二维码已失效')))
answer(system.company, () => ({ recommendDetail: [] }), { open: true })
answer(system.loginCompany, () => ({ name: company.name }), { open: true })

// The signed-in user's own data

answer(system.updatePass, ({ oldpass, newpass = '' }, { account }) =>
  (passwordOf(account) === oldpass ? setPassword(account, newpass) : refuse('原密码错误')))
answer(system.setEmpImg, (_fields, { account, file }) => void books.employees.edit(account.id, { img: file }))
answer(system.sendEmailCode, ({ email }) => console.info(`The code for ${email} is ${emailCode}`))
answer(system.bindEmail, ({ email, code }, { account }) =>
  (code === emailCode ? void books.employees.edit(account.id, { email }) : refuse('验证码错误')))
answer(system.unbindEmail, (_fields, { account }) => void books.employees.edit(account.id, { email: '' }))
/**
 * Stands below the handlers that use it, which works because they read it only when called.
 */
const emailCode = '123456'

const cards = new Map<string, object>()
answer(system.getCardStorage, (_fields, { account }) => cards.get(`card${account.id}`) ?? null)
answer(system.setCardStorage, ({ data }, { account }) => {
  const shareKey = `card${account.id}`
  // `shareKey` follows the spread, so a value in the sent card cannot replace it.
  // `getShareCardStorage` finds the card by this key.
  cards.set(shareKey, { ...parsed(data, {} as never), shareKey })
})
answer(system.getShareCardStorage, ({ shareKey = '' }) => cards.get(shareKey) ?? null, { open: true })

// Company settings

answer(entry.getCustomerProduct, () => settings)
// Merges the sent keys into the stored ones, so a setting that was not sent keeps its value.
answer(system.setCustomerProduct, ({ data }) => void Object.assign(settings, parsed(data, {})))
answer(entry.getWxMiniMsgSet, () => ({ templateList: [] }))
answer(system.getMeterSet, () => shiftTimes)
answer(system.setMeterSet, ({ data }) => void Object.assign(shiftTimes, parsed(data, shiftTimes)))
answer(system.newGetSalary, () => ({ settlement: 0 }))

// What users and the company keep by key

const own = new Map<string, Record<string, unknown>>()
const shelf = (share: string | undefined, { account }: Pick<Caller, 'account'>) => {
  if (share === '1') return companyValues
  // The type is part of the name because ids can repeat between types: 0/7 and 1/7 are two
  // shelves. A shelf is made on first use, and the object itself is returned, so what
  // `setDataStorage` assigns to it stays.
  const name = `${account.type}/${account.id}`
  if (!own.has(name)) own.set(name, {})
  return own.get(name)!
}
/**
 * Keys with no stored value are left out of the answer, not sent as empty.
 */
const chosen = <Value>(values: Record<string, Value>, keys: string | undefined) =>
  Object.fromEntries(listed(keys).filter((name) => name in values).map((name) => [name, values[name]!]))

answer(system.getDataStorage, ({ key, share }, caller) => chosen(shelf(share, caller), key))
answer(system.setDataStorage, ({ data, share }, caller) => void Object.assign(shelf(share, caller), parsed(data, {})))
answer(system.setCompanyAllDataStorage, ({ data }) => {
  // Writes to the personal shelf of each present employee, replacing values of the same name and
  // keeping the others. Someone added later does not get them.
  for (const { id } of books.employees.rows) Object.assign(shelf('0', { account: { type: 0, id, username: '' } }), parsed(data, {}))
})
answer(system.getSystemStorage, ({ key }) => chosen(systemLabels, key))
answer(system.setSystemStorage, ({ data }) => void Object.assign(systemLabels, parsed(data, {})))

const menus = new Map<number, MenuLayout[]>()
// `cols` is undefined until the account has saved a layout.
answer(entry.getTableCols, (_fields, { account }) => ({ cols: menus.get(account.id) }))
answer(system.setTableCols, ({ data }, { account }) => void menus.set(account.id, parsed(data, [])))

// Printed documents

answer(system.getPrintTitle, () => printing.orderTitle)
answer(system.setPrintTitle, ({ title = '' }) => { printing.orderTitle = title })
answer(system.getPrintInfo, () => ({ list: footers }))
// Empties and refills the same array, since an imported name cannot be assigned anew. Falling back
// to [] leaves the list empty.
answer(system.setPrintInfo, ({ data }) => void footers.splice(0, footers.length, ...parsed(data, [])))
