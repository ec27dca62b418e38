import type { Credentials, SignInAnswer } from '../../src/api/records/system'
import * as supply from '../../src/api/supply'
import * as system from '../../src/api/system'
import { accounts, demoPassword, type Account } from '../accounts'
import { answer, openSession, parsed, refuse, type Caller, type Received } from '../server'

type Kind = SignInAnswer['type']
type UserOf<Type extends Kind> = Extract<SignInAnswer, { type: Type }>

function find<Type extends Kind>({ username, password }: Received<Credentials>, types: Type[]) {
  const isOf = (account: Account): account is Account<UserOf<Type>> =>
    account.username === username && types.some((type) => type === account.user.type)
  return password === demoPassword ? accounts.find(isOf) : undefined
}
const unknown = () => refuse('账号或密码错误')

/** The company that was signed in to comes first. */
function session<User extends SignInAnswer>(account: Account<User>, cmp = '') {
  const { user } = account
  const companies = user.type === 0 && { company: [...user.company].sort((one) => (String(one.id) === cmp ? -1 : 1)) }
  return { ...user, ...companies, token: openSession(account) }
}

const companiesOf = (account: Account | undefined) =>
  (account ? { data: account.companies.map(({ id, name }) => ({ cmp: id, name })) } : unknown())
const signIn = <Type extends Kind>(types: Type[]) => (fields: Received<Credentials>) => {
  const account = find(fields, types)
  return account ? session(account, fields.cmp) : unknown()
}

answer(system.userTryLogin, (fields) => companiesOf(find(fields, [Number(fields.type) as Kind])), { open: true })
answer(supply.supplyTryLogin, (fields) => companiesOf(find(fields, [3])), { open: true })
answer(system.userLogin, (fields) => signIn([Number(fields.type) as 0 | 1])(fields), { open: true })
answer(supply.supplyLogin, signIn([3]), { open: true })
answer(system.empQrInfo, ({ qrcode }) => {
  const account = accounts.find(({ username, user }) => user.type === 0 && qrcode === `emp-${username}`)
  return account ? session(account) : refuse('二维码无效')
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
