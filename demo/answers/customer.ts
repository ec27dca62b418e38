import * as customer from '../../src/api/customer'
import * as system from '../../src/api/system'
import { company } from '../company'
import { customerCategories } from '../data/categories'
import { customerRanks, customerStates } from '../data/customers'
import { answer, page } from '../server'
import { among, atLeast, atMost, below, has, listed, search, sorted } from '../table'
import { answerTree } from '../trees'

answerTree(customerCategories, {
  list: customer.getCustomerClassify, add: customer.addCustomerClassify, edit: customer.editCustomerClassify, remove: customer.deleteCustomerClassify,
}, (id) => company.customers.rows.some(({ category }) => category === id))

answer(customer.getCustomerRanksSetting, () => customerRanks)
answer(system.getCustomerState, () => ({ customer_state: customerStates.map((label) => ({ label })) }))

const inCategory = below(() => customerCategories, (row: { category: number }) => row.category)
answer(customer.listCustomer, (fields) => page(sorted(search(company.customers.rows, fields, {
  customer: has((row) => row.cname, (row) => row.cnumber, (row) => row.phone),
  cname: has((row) => row.cname),
  cnumber: has((row) => row.cnumber),
  phone: has((row) => row.phone),
  contactname: has((row) => row.contact.map(({ name }) => name).join()),
  contactphone: has((row) => row.contact.map(({ phone }) => phone).join()),
  transport: has((row) => row.contact.map(({ transport }) => transport).join()),
  remark: has((row) => row.remark),
  address: has((row) => row.contact.map(({ address }) => address).join()),
  district: (row, sought) => row.contact.some(({ district }) => listed(sought).every((name) => district.includes(name))),
  customerType: inCategory,
  category: inCategory,
  selfOnly: (row, sought) => sought !== '1' || row.self === 1,
  eid: among((row) => row.emp),
  state: among((row) => row.state),
  rank: among((row) => row.rank),
  valid: among((row) => row.valid),
  hangye: among((row) => row.hangye),
  laiyuan: among((row) => row.laiyuan),
  ctimesStart: atLeast((row) => row.ctimes),
  ctimesEnd: atMost((row) => row.ctimes),
  ftimesStart: atLeast((row) => row.ftimes),
  ftimesEnd: atMost((row) => row.ftimes),
}), fields).map((row) => ({ ...row, contactname: row.contact[0]?.name ?? '' })), fields))
answer(customer.isExistCustName, ({ name, id }) =>
  company.customers.rows.filter((row) => row.cname === name && row.id !== Number(id)).length)
answer(customer.deleteCustomer, ({ deleteIds }) => company.customers.remove(deleteIds))

answer(customer.listTransport, (fields) => page(search(company.carriers.rows, fields, {
  name: has((row) => row.name), phone: has((row) => row.phone), address: has((row) => row.address),
}), fields))
