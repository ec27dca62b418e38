/*
 * Answers the calls for joining by invitation, for binding accounts to a messaging user's
 * `openid`, and for a few fixed texts. An employee or customer who joins gets a row in `books`
 * first and then a password under the new row's id. `bound` remembers which accounts belong to
 * which `openid`, and getBindUserList opens a session for each of them. Account types differ by
 * place: invitations and bindings use 1 for a customer and 2 for an employee, sessions and
 * passwords 1 and 0.
 */
import * as system from '../../src/api/system'
import { accountOf, company, passwordOf, setPassword } from '../accounts'
import { books } from '../books'
import { today } from '../clock'
import { numbered } from '../data/seed'
import { publicAccount } from '../files'
import { answer, openSession, parsed, refuse } from '../server'
import { flag, listed, Table } from '../table'

// Invitations

const invitation = { code: 'inviteEmp9371', verify: flag(true), roles: ['车工', '成型工', '包装工'] }
/**
 * The invitation keeps role names, which are looked up here for their current ids; a name without
 * a role drops out.
 */
const invitedRoles = () => books.roles.rows.filter(({ name }) => invitation.roles.includes(name)).map(({ id, name }) => ({ id, name }))
answer(system.inviteDetail, () => ({ inviteEmp: { ...invitation, roles: invitedRoles() } }))
answer(system.setInvite, ({ verify, role }) => void Object.assign(invitation, {
  verify: flag(verify === '1'), roles: books.roles.rows.filter(({ id }) => listed(role).includes(String(id))).map(({ name }) => name),
}))
/** A customer's invitation names the employee who invites: "inviteCust4". */
answer(system.getInviteDetailByCode, ({ code = '' }) => {
  // The code inviteCust4 gives 4. Codes of another form give 0 and must then equal the employees'
  // own code.
  const eid = Number(/^inviteCust(\d+)$/.exec(code)?.[1] ?? 0)
  if (!eid && code !== invitation.code) refuse('邀请码已失效')
  return { type: eid ? 1 as const : 2 as const, code, roles: invitedRoles(), eid }
}, { open: true })
answer(system.saveEmployee, ({ name = '', phone = '', pass = '', roleIds }) => {
  if (accountOf(0, phone)) refuse('手机号已注册')
  // Role ids outside the invitation are dropped.
  const roles = invitedRoles().filter(({ id }) => listed(roleIds).includes(String(id)))
  // Fields the form lacks are copied from the first employee who shares a chosen role, or else
  // from the first of all.
  const like = books.employees.rows.find(({ roleNames }) => roleNames.some((role) => roles.some((one) => one.name === role))) ?? books.employees.rows[0]!
  const { id } = books.employees.add((next) => ({
    ...like, name, phone, number: numbered('E', next, 3), rank: 3, roleIds: roles.map((one) => one.id), roleNames: roles.map((one) => one.name),
    valid: invitation.verify, induction: today(), email: '', mid: 0, img: '',
  }))
  setPassword({ type: 0, id, username: phone }, pass)
}, { open: true })
answer(system.saveCustomer, ({ cname = '', emp, phone = '', password = '', contacts }) => {
  if (accountOf(1, phone)) refuse('手机号已注册')
  const seller = books.employees.find(emp)
  // The first customer serves as the pattern for fields not named here, with its sharings and
  // relations emptied. If `next` is 31, contacts without an id of their own get 3100, 3101 and so
  // on.
  const { id } = books.customers.add((next) => ({
    ...books.customers.rows[0]!, cname, cnumber: numbered('C', next), phone, username: phone, emp: seller?.id ?? 0, empName: seller?.name ?? '',
    beginBill: 0, member: [], relationship: [],
    contact: parsed(contacts, []).map((contact, index) => ({ id: next * 100 + index, district: [], ...contact, main: flag(contact.main) })), valid: 1,
  }))
  setPassword({ type: 1, id, username: phone }, password)
}, { open: true })
answer(system.setCompanyRecommend, ({ code }) => (code ? undefined : refuse('推荐码无效')))

// Accounts bound to a messaging service's user

const bound = new Table<{ id: number; openid: string; type: 1 | 2; account: number; push: 0 | 1 }>()
/** Says whether the account is new to this user. */
function bind(openid: string, type: 1 | 2, account: number) {
  // The type is compared too, since a customer and an employee can have the same id.
  const isNew = !bound.rows.some((one) => one.openid === openid && one.type === type && one.account === account)
  if (isNew) bound.add({ openid, type, account, push: 1 })
  return isNew
}
answer(system.getBindUserList, ({ openid }) => bound.rows.filter((one) => one.openid === openid).map(({ id, type, account, push }) => {
  const person = type === 1 ? books.customers.find(account) : books.employees.find(account)
  const name = type === 1 ? books.customers.find(account)?.cname : books.employees.find(account)?.name
  // Only a customer's row carries `cid`, as spreading `false` adds nothing.
  return {
    id, name: name ?? '', push, token: openSession({ type: type === 1 ? 1 : 0, id: account, username: person?.phone ?? '' }),
    ...(type === 1 && { cid: account }),
  }
}), { open: true })
answer(system.editPush, ({ id, push }) => void bound.edit(id, { push: flag(push === '1') }), { open: true })
answer(system.setUnbind, ({ id }) => bound.remove(id), { open: true })
answer(system.setBind, ({ username = '', password, openid = '', type }) => {
  const account = accountOf(type === '1' ? 1 : 0, username)
  if (!account || passwordOf(account) !== password) return refuse('账号或密码错误')
  // The test itself does the binding; a refusal means it was there already.
  if (!bind(openid, type === '1' ? 1 : 2, account.id)) refuse('该账号已绑定')
}, { open: true })
answer(system.bindCust, ({ cust, openid = '' }) => {
  const { id } = books.customers.find(cust) ?? refuse('客户不存在')
  // The link binds again at every reload, which is no mistake.
  bind(openid, 1, id)
}, { open: true })
answer(system.getWxConfigData, () => ({}), { open: true })
answer(system.getCurrentOfficial, () => ({ wx_image: publicAccount }), { open: true })

const texts: Partial<Record<string, string>> = {
  agreement: '<h3>用户协议</h3><p>使用本系统即表示同意按公司规定保管账号，不得代他人扫码计件。</p>',
  privacyPolicy: '<h3>隐私政策</h3><p>本系统只记录与生产、考勤和销售有关的信息，不向第三方提供。</p>',
  contact: `<p>${company.name}</p><p>电话：0577-88880000</p><p>地址：温州市鹿城区双屿鞋业工业园18号</p>`,
  about: `<p>${company.name}成立于2003年，生产男鞋、女鞋、童鞋和劳保鞋。</p>`, copyright: `<p>© ${company.name}</p>`,
}
// An unknown key gives an empty text.
answer(system.getAndroid, ({ key = '' }) => texts[key] ?? '', { open: true })
