import * as supply from '../../src/api/supply'
import * as system from '../../src/api/system'
import { accounts, demoPassword, type Account } from '../accounts'
import { answer, openSession, parsed, refuse, type Caller } from '../server'

const find = (username: string | undefined, password: string | undefined, types: number[]) =>
  password === demoPassword ? accounts.find((account) => account.username === username && types.includes(account.type)) : undefined
const unknown = () => refuse('账号或密码错误')

/** The company that was signed in to comes first. */
function session(account: Account, cmp: string | undefined) {
  const user = account.user.type === 0
    ? { ...account.user, company: [...account.user.company].sort((one) => (String(one.id) === cmp ? -1 : 1)) }
    : account.user
  return { ...user, token: openSession(account) }
}

const companiesOf = (account: Account) => ({ data: account.companies.map(({ id, name }) => ({ cmp: id, name })) })
const signIn = (types: number[]) => ({ username, password, type, cmp }: Partial<Record<string, string>>) => {
  const account = find(username, password, types)
  return account && String(account.type) === type ? session(account, cmp) : unknown()
}

answer(system.userTryLogin, ({ username, password, type }) => {
  const account = find(username, password, [Number(type)])
  return account ? companiesOf(account) : unknown()
}, { open: true })
answer(supply.supplyTryLogin, ({ username, password }) => {
  const account = find(username, password, [3])
  return account ? companiesOf(account) : unknown()
}, { open: true })
answer(system.userLogin, signIn([0, 1]), { open: true })
answer(supply.supplyLogin, signIn([3]), { open: true })
answer(system.empQrInfo, ({ qrcode }) => {
  const account = accounts.find(({ username, type }) => type === 0 && qrcode === `emp-${username}`)
  return account ? session(account, undefined) : refuse('二维码无效')
}, { open: true })
answer(system.getLoginUser, (_fields, { account }) => account.user)

answer(system.getCustomerProduct, () => ({
  basicPack: '双', defaultPack: '件', defaultUnit: 12, tradePrice: 100, digits: 2, meterCodeKey: 1, meterCodeValue: 12,
}))
answer(system.getWxMiniMsgSet, () => ({ templateList: [] }))

// What users and the company keep by key.
const store = new Map<string, Record<string, unknown>>()
const shelf = (share: string | undefined, { account }: Caller) => {
  const name = share === '1' ? 'company' : account.username
  if (!store.has(name)) store.set(name, {})
  return store.get(name)!
}
answer(system.getDataStorage, ({ key = '', share }, caller) => {
  const values = shelf(share, caller)
  return Object.fromEntries(key.split(',').filter((name) => name in values).map((name) => [name, values[name]]))
})
answer(system.setDataStorage, ({ data, share }, caller) => void Object.assign(shelf(share, caller), parsed(data, {})))
answer(system.setCompanyAllDataStorage, ({ data }) => {
  for (const { username } of accounts) store.set(username, { ...store.get(username), ...parsed(data, {}) })
})

const menus = new Map<string, unknown[]>()
answer(system.getTableCols, (_fields, { account }) => ({ cols: menus.get(account.username) }) as never)
answer(system.setTableCols, ({ data }, { account }) => void menus.set(account.username, parsed(data, [])))
