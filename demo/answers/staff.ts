import * as system from '../../src/api/system'
import { company } from '../company'
import { departments } from '../data/categories'
import { roleNames } from '../data/staff'
import { answer, page } from '../server'
import { among, below, from, has, search, sorted, until } from '../table'

answer(system.listEmployee, (fields) => page(sorted(search(company.employees.rows, fields, {
  query: has((row) => row.name, (row) => row.number),
  name: has((row) => row.name),
  number: has((row) => row.number),
  phone: has((row) => row.phone),
  address: has((row) => row.address),
  valid: among((row) => row.valid),
  rank: among((row) => row.rank),
  role: among((row) => row.roleIds),
  category: below(() => departments, (row) => row.category),
  engineer: among((row) => row.engineer),
  startcDate: from((row) => row.induction),
  endcDate: until((row) => row.induction),
}), fields), fields))
answer(system.getRoles, () => roleNames)
answer(system.getEmployeeClassify, () => departments)
answer(system.getPostList, () => ({ data: [{ id: 1, name: '普通岗位' }, { id: 2, name: '班组长' }, { id: 3, name: '主管' }] }))
answer(system.listSaleRate, () => ({ data: [{ id: 1, name: '标准提成' }, { id: 2, name: '新客户提成' }] }))
