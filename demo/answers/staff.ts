/*
 * Answers the requests about employees, roles and role categories from the tables in `books` and a
 * category table made here. Forms pass through `filled` or `role`, which turn the sent fields into
 * a record, and the handlers then store it with `add` or `edit`. Checks come before the write they
 * guard, and several call `refuse` without `return`, so the code counts on `refuse` not coming
 * back. Employees hold role ids and roles hold a category id, which the delete handlers for roles
 * and categories take into account.
 */
import type { Ids, Json } from '../../src/api/endpoint'
import type { EmployeeFields } from '../../src/api/records/system'
import * as system from '../../src/api/system'
import { companiesOf, setPassword } from '../accounts'
import { books } from '../books'
import { dayAfter, today } from '../clock'
import { departments } from '../data/categories'
import { permissionModules } from '../data/rights'
import { numbered } from '../data/seed'
import { roleCategories, salaryFrom, salaryOn } from '../data/staff'
import { answer, page, parsed, refuse, type Received } from '../server'
import { among, below, from, has, search, sorted, until } from '../lists'
import { listed, nodeOf, Table } from '../table'

// Employees

answer(system.listEmployee, (fields) => page(search(books.employees.rows, fields, {
  query: has((row) => row.name, (row) => row.number), role: among((row) => row.roleIds), category: below(() => departments, (row) => row.category),
  startcDate: from((row) => row.induction), endcDate: until((row) => row.induction),
  loginStart: (row, sought) => row.login >= sought, loginEnd: (row, sought) => row.login <= sought,
}), fields))
answer(system.employeeDetail, ({ id }) => {
  const employee = books.employees.find(id)
  return employee ? { ...employee, company: companiesOf({ type: 0, id: employee.id, username: '' }) } : refuse('员工不存在')
})
answer(system.empInfo, (_fields, { account }) => ({ rank: books.employees.find(account.id)?.rank ?? 3 }))

/**
 * `filled` converts these with `Number(...) || 0`, so a missing or unreadable one becomes 0. A new
 * numeric form field has to be named here or handled there to reach the record.
 */
const numeric = [
  'rate', 'saleRate', 'salary', 'postSalary', 'post', 'protectLimit', 'category', 'formal', 'engineer', 'showBom', 'valid', 'rank',
] as const
/** The record that the form describes. */
function filled(fields: Received<EmployeeFields>) {
  // Filters the role table, not the sent list, so ids of roles that do not exist drop out: 2 and
  // 99 sent without a role 99 give `roleIds` [2].
  const roles = books.roles.rows.filter(({ id }) => listed(fields.roles).includes(String(id)))
  const { number = '', name = '', phone = '', address = '', remark = '', paySearch = '', induction = '', leave = '' } = fields
  const { idCard = '', idFront = '', idReverse = '', supply, monthRate, monthSalary } = fields
  // Fields that were not sent come out as '' or 0 and replace the stored values on an edit, so the
  // form has to send the whole record. `monthRate` and `monthSalary` are instead left out, which
  // keeps the stored ones, or the defaults of `addEmployee`.
  return {
    number, name, phone, address, remark, paySearch, induction, leave, idCard, idFront, idReverse,
    ...Object.fromEntries(numeric.map((key) => [key, Number(fields[key]) || 0])) as unknown as Record<typeof numeric[number], never>,
    supplyId: Number(supply) || '' as const, supplyName: books.suppliers.find(supply)?.name ?? '',
    categoryName: nodeOf(departments, Number(fields.category))?.label ?? '',
    roleIds: roles.map(({ id }) => id), roleNames: roles.map((role) => role.name),
    ...(monthRate && { monthRate: parsed(monthRate, []) }), ...(monthSalary && { monthSalary: parsed(monthSalary, []) }),
  }
}
/**
 * An empty number or phone is no clash. When adding there is no `id`, and NaN differs from each
 * row id, so no row is skipped; an edit skips the employee's own row.
 */
const taken = ({ number, phone, id }: { number?: string; phone?: string; id?: string }) =>
  books.employees.rows.some((row) => row.id !== Number(id) && ((!!number && row.number === number) || (!!phone && row.phone === phone)))

answer(system.addEmployee, (fields) => {
  if (taken(fields)) return refuse('员工编号或手机号已存在')
  const record = filled(fields)
  // Defaults stand before `...record` so that sent values win. `number` stands after it, because
  // `filled` gives '' for a missing number and would wipe out the generated one.
  const { id } = books.employees.add((own) => ({
    company: [], email: '', mid: 0, login: '', img: '', poname: '', monthRate: [], monthSalary: [salaryFrom(today(), record)], ...record,
    number: fields.number || numbered('E', own, 3),
  }))
  if (fields.pass) setPassword({ type: 0, id, username: '' }, fields.pass)
  // The office hands it to whoever begins.
  books.contracts.add({
    eid: id, title: '劳动合同', date: today(), start: today(), end: dayAfter(today(), 1095), pop: 1, sign: 0, remark: '', type: 1, img: '', pdf: '',
  })
})
answer(system.editEmployee, (fields) => {
  if (taken(fields)) return refuse('员工编号或手机号已存在')
  const before = books.employees.find(fields.id) ?? refuse('员工不存在')
  const record = { ...before, ...filled(fields) }
  // What is agreed from a later month on is not paid yet.
  const { salary, postSalary } = fields.monthSalary ? salaryOn(record, today()) : record
  // Both figures have to follow the spread: with `monthSalary` sent, they are what `salaryOn`
  // finds for today and must replace those from the form.
  books.employees.edit(fields.id, { ...record, salary, postSalary })
  if (fields.pass) setPassword({ type: 0, id: Number(fields.id), username: '' }, fields.pass)
})
/** The wages of past months are computed from it. */
const paidWork = () => [
  ...books.bookings.rows, ...books.productions.rows, ...books.workBillRecords.rows, ...books.attendanceDays.rows, ...books.achievements.rows, ...books.advances.rows,
]
answer(system.deleteEmployee, ({ deleteId }, { account }) => {
  if (Number(deleteId) === account.id) refuse('不能删除自己')
  if (paidWork().some(({ eid }) => eid === Number(deleteId))) refuse('该员工已有计件或工资记录，不能删除，请禁用')
  books.employees.remove(deleteId)
})
answer(system.setEmployeeValid, ({ ids, valid }) =>
  listed(ids).forEach((id) => books.employees.edit(id, { valid: Number(valid) as 0 | 1 })))

answer(system.getEmployeeClassify, () => departments)
answer(system.getPostList, () => ({ data: [{ id: 1, name: '普通岗位' }, { id: 2, name: '班组长' }, { id: 3, name: '主管' }] }))
answer(system.listSaleRate, () => ({ data: [{ id: 1, name: '标准提成' }, { id: 2, name: '新客户提成' }] }))

// Roles and their rights

const categories = new Table(roleCategories.map(({ cateId, cateName, sort }) => ({ id: cateId, cateName, sort })))
const rolesIn = (category: number) => books.roles.rows.filter(({ cate }) => cate === category)
  .map(({ id, name, permissions }) => ({ id, name, permissions }))

answer(system.getRoles, () => books.roles.rows.map(({ id, name }) => ({ id, name })))
// Mixes two shapes in one list: first the categories in `sort` order with their roles inside, then
// the roles of category 0 as bare entries.
answer(system.getRolesGroupByCate, () => [
  ...sorted(categories.rows, { column: 'sort', order: 'asc' }).map(({ id, ...category }) => ({ cateId: id, ...category, roles: rolesIn(id) })),
  ...rolesIn(0),
])
answer(system.getRouterPermission, () => ({ mobileP: permissionModules }))

const role = ({ name = '', cate, access }: Received<{ name: string; cate: number; access: Json<{ mobileP: Ids | -1 }> }>) => {
  // `mobileP` may be -1 instead of ids. As text it passes through `listed` and `Number`, then
  // fails `id > 0`, so the role gets an empty list.
  const { mobileP } = parsed(access, { mobileP: '' })
  return { name, cate: categories.find(cate)?.id ?? 0, permissions: { mobileP: listed(String(mobileP)).map(Number).filter((id) => id > 0) } }
}
function checkRoleName({ id, name }: { id?: string; name?: string }) {
  if (books.roles.rows.some((row) => row.name === name && row.id !== Number(id))) refuse('角色名称已存在')
}
answer(system.addRole, (fields) => {
  checkRoleName(fields)
  books.roles.add(role(fields))
})
answer(system.editRole, (fields) => {
  if (!Number(fields.id)) refuse('请选择角色')
  checkRoleName(fields)
  if (!books.roles.edit(fields.id, role(fields))) refuse('角色不存在')
})
answer(system.deleteRole, ({ deleteId }) =>
  (books.employees.rows.some(({ roleIds }) => roleIds.includes(Number(deleteId))) ? refuse('该角色下还有员工') : books.roles.remove(deleteId)))
answer(system.addRoleCate, ({ name = '', sort }) => void categories.add({ cateName: name, sort: Number(sort) }))
answer(system.editRoleCate, ({ id, name = '', sort }) => void categories.edit(id, { cateName: name, sort: Number(sort) }))
answer(system.deleteRoleCate, ({ id }) => {
  // Roles move to category 0 before the category goes; with a stale id they would appear in
  // neither part of `getRolesGroupByCate`.
  for (const { id: roleId } of rolesIn(Number(id))) books.roles.edit(roleId, { cate: 0 })
  categories.remove(id)
})
