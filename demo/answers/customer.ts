/*
 * Answers the client's calls about customers, their contacts, relations and sharings, special
 * prices and freight carriers from the shared `books`. Form fields arrive as text, so helpers such
 * as `saved`, `contact` and `carrier` turn them into typed rows before they are stored. Adding and
 * editing a customer both pass through `taken` first and then `saved`, which also gets the old row
 * on an edit. The counters for new contacts, sharings and relations are shared by the answers that
 * create them.
 */
import * as customer from '../../src/api/customer'
import type { Contact, ContactForm, Relationship } from '../../src/api/records/customer'
import * as system from '../../src/api/system'
import { setPassword } from '../accounts'
import { books } from '../books'
import { customerCategories } from '../data/categories'
import { customerRanks, customerStates, type KnownCustomer } from '../data/customers'
import { printOrders } from '../data/printing'
import { numbered } from '../data/seed'
import { customerPrices, priceKey } from '../goods'
import { answer, page, parsed, refuse, type Received } from '../server'
import { among, atLeast, atMost, below, collator, has, search, sortedBy } from '../lists'
import { flag, listed, namesTo } from '../table'
import { answerTree } from '../trees'

// Categories, grades and states

answerTree(customerCategories, {
  list: customer.getCustomerClassify, add: customer.addCustomerClassify, edit: customer.editCustomerClassify,
  remove: customer.deleteCustomerClassify,
}, (id) => books.customers.rows.some(({ category }) => category === id), () => {
  for (const { id, category } of books.customers.rows) books.customers.edit(id, { categoryName: namesTo(customerCategories, category) })
})

answer(customer.getCustomerRanksSetting, () => customerRanks)
// Refilled in place, because the answer above and other importers hold this same array. `void`
// drops the removed ranks that splice returns.
answer(customer.setCustomerRanksSetting, ({ ranks }) => void customerRanks.splice(0, customerRanks.length, ...listed(ranks)))
answer(system.getCustomerState, () => ({ customer_state: customerStates.map((label) => ({ label })) }))

// Customers

const inCategory = below(() => customerCategories, (row: KnownCustomer) => row.category)
const contacts = (value: (contact: Contact) => string | undefined) => has<KnownCustomer>((row) => row.contact.map(value).join())
/** The letters that Chinese names begin with, and the character that comes first under each. */
const [letters, firsts] = ['abcdefghjklmnopqrstwxyz', [...'阿八嚓哒妸发旮哈讥咔垃妈拏噢妑七呥仨他穵夕丫帀']] as const
/**
 * Counts the characters in `firsts` that do not sort after the name; the last of them marks its
 * letter. For 王 that is 20 characters, up to 穵, so index 19 gives 'w'. This needs `firsts` in the
 * collator's order and as long as `letters`. Other names give their first character in lower case,
 * and an empty name gives ''.
 */
const initialOf = (name: string) =>
  (/^\p{Script=Han}/u.test(name) ? letters[firsts.filter((first) => collator.compare(first, name) <= 0).length - 1] : name.charAt(0).toLowerCase())
answer(customer.listCustomer, (fields) => page(search(books.customers.rows, sortedBy(fields, { pinyin: 'cname' }), {
  pinyin: among(({ cname }) => initialOf(cname)),
  customer: has((row) => row.cname, (row) => row.cnumber, (row) => row.phone),
  contactname: contacts(({ name }) => name),
  contactphone: contacts(({ phone }) => phone),
  contactwx: contacts(({ wechat }) => wechat),
  contactqq: contacts(({ qq }) => qq),
  transport: contacts(({ transport }) => transport),
  address: contacts(({ address }) => address),
  // One and the same contact must have all the sought names. A customer with one contact in the
  // right province and another in the right city does not match.
  district: (row, sought) => row.contact.some(({ district }) => listed(sought).every((name) => district.includes(name))),
  customerType: inCategory,
  category: inCategory,
  selfOnly: (row, sought) => sought !== '1' || row.self === 1,
  // The phone always stands in 温州, see `getProvince`.
  nearby: (row, sought) => sought !== '1' || row.contact.some(({ district }) => district[0] === '浙江省'),
  eid: among((row) => row.emp),
  ctimesStart: atLeast((row) => row.ctimes),
  ctimesEnd: atMost((row) => row.ctimes),
  ftimesStart: atLeast((row) => row.ftimes),
  ftimesEnd: atMost((row) => row.ftimes),
}).map((row) => ({ ...row, contactname: row.contact[0]?.name ?? '' })), fields))

answer(customer.customerDetail, ({ id }) => books.customers.find(id) ?? refuse('客户不存在'))
answer(customer.getCNumber, () => numbered('C', Math.max(...books.customers.rows.map(({ id }) => id)) + 1))
// A new customer has no id, so Number gives NaN, which differs from every row's id, and all rows
// are compared. On an edit the customer's own row does not count.
answer(customer.isExistCustName, ({ name, id }) => books.customers.rows.filter((row) => row.cname === name && row.id !== Number(id)).length)

/**
 * Contact ids are counted across all customers together, so new ones start above the highest in
 * use at the start.
 */
let lastContact = Math.max(...books.customers.rows.flatMap(({ contact }) => contact.map(({ id }) => id)))
/** One contact is the default one. */
const contact = ({ id, index: _index, district, ...typed }: ContactForm): Contact =>
  ({ ...typed, id: Number(id) || ++lastContact, district: listed(district), main: flag(Number(typed.main)) })

const texts = [
  'cnumber', 'cname', 'phone', 'rank', 'start', 'end', 'username', 'remark', 'state', 'hangye', 'laiyuan', 'youxiang', 'wangzhi', 'invoice',
  'taxIdentification', 'invoiceaddress', 'invoicephone', 'bankname', 'bankaccountnumber',
] as const
/**
 * Turned into numbers; a missing, empty or non-numeric field becomes 0.
 */
const numbers = ['category', 'beginBill', 'valid', 'protect', 'sendLimit', 'self'] as const

let lastSharing = 0
/**
 * Used by both `saved` and the answer to addRelationship, so the two never give out the same id.
 */
let lastRelation = 0

/**
 * Builds a whole row, not a change: from the old row `before` it takes over just the employee, the
 * sharings, `ctimes` and `ftimes`. Other fields missing from the form come out as '', 0 or an
 * empty list, so an edit must send them all.
 */
function saved(fields: Received<customer.CustomerForm | customer.QuickCustomer>, before?: KnownCustomer): Omit<KnownCustomer, 'id'> {
  const emp = Number(fields.emp) || before?.emp || 0
  const member = before?.member ?? []
  // Sharings are added here and not dropped: with members 3 and 5 and `showEmp` naming 5 and 8,
  // only 8 gets a new entry. Those already there keep their ids, by which removeEmployeeCustomer
  // takes them out.
  const added = listed(fields.showEmp).filter((eid) => !member.some((known) => known.eid === Number(eid)))
  return {
    ...Object.fromEntries(texts.map((name) => [name, fields[name] ?? ''])) as Pick<KnownCustomer, typeof texts[number]>,
    ...Object.fromEntries(numbers.map((name) => [name, Number(fields[name]) || 0])) as unknown as Pick<KnownCustomer,
    typeof numbers[number]>,
    // No discount is not one of 0%.
    discount: fields.discount ? Number(fields.discount) : '',
    categoryName: namesTo(customerCategories, fields.category), cmpName: '瑞步鞋业', emp,
    empName: books.employees.find(emp)?.name ?? '', contact: parsed(fields.contacts, []).map(contact),
    relationship: parsed(fields.relationship, []).map((relation) => ({ ...relation, id: relation.id ?? ++lastRelation })),
    member: [...member, ...added.map((eid) => ({ id: ++lastSharing, eid: Number(eid), ename: books.employees.find(eid)?.name ?? '' }))],
    ctimes: before?.ctimes ?? 0, ftimes: before?.ftimes ?? 0,
  }
}
/**
 * Refuses a name or number that another customer has, testing the name first. The customer's own
 * row is left out by id, so it can be saved with both unchanged. Undefined means both are free,
 * which lets the edit go on after `??`.
 */
const taken = ({ cnumber, cname, id }: { cnumber?: string; cname?: string; id?: string }) => {
  const others = books.customers.rows.filter((row) => row.id !== Number(id))
  if (others.some((row) => row.cname === cname)) return refuse(`客户${cname}已存在`)
  return others.some((row) => row.cnumber === cnumber) ? refuse(`客户编号${cnumber}已存在`) : undefined
}

answer(customer.addCustomer, (fields, { account }) => {
  const refused = taken(fields)
  if (refused) return refused
  const added = books.customers.add(saved({ ...fields, emp: fields.emp || String(account.id) }))
  // Has to follow the add, since the password is kept under the new customer's id.
  if (fields.password) setPassword({ type: 1, id: added.id, username: '' }, fields.password)
  return added
})
answer(customer.editCustomer, (fields) => taken(fields) ?? void books.customers.edit(fields.id, saved(fields, books.customers.find(fields.id))))
// Refuses the whole batch if one of them is in use: with an order for 7, deleting 3 and 7 removes
// neither. The ids arrive as text, hence the String around `cid`.
answer(customer.deleteCustomer, ({ deleteIds }) =>
  ([...books.orders.rows, ...books.receipts.rows, ...books.fees.rows, ...printOrders.rows.map(({ values }) => values)]
    .some(({ cid }) => listed(deleteIds).includes(String(cid)))
    ? refuse('该客户已有订单、收款或费用，不能删除')
    : books.customers.remove(deleteIds)))
answer(customer.setCustomerValid, ({ ids, valid }) => listed(ids).forEach((id) => books.customers.edit(id, { valid: flag(valid === '1') })))
answer(customer.setCustomerCtimes, ({ id, ctimes }) => void books.customers.edit(id, { ctimes: Number(ctimes) }))
answer(customer.editCustomerInvoice, ({ id, cmp: _cmp, ...invoice }) => void books.customers.edit(id, invoice))
answer(customer.addCustomerPrice, ({ data }) =>
  parsed(data, []).forEach(({ cid, pid, spid, price }) => customerPrices.set(priceKey(cid, pid, spid), Number(price))))

// Relations and sharings, which a saved customer carries

answer(customer.addRelationship, ({ cid, rcid, name = '', relationship, type, description = '' }) => {
  // The relation goes on the list of the `cid` customer and not on that of `rcid`. For an unknown
  // customer nothing happens and no id is used up.
  books.customers.find(cid)?.relationship?.push({
    id: ++lastRelation, cid: Number(cid), rcid: Number(rcid), name, relationship: Number(relationship) as Relationship['relationship'],
    type: Number(type) as Relationship['type'], description,
  })
})
answer(customer.deleteRelationship, ({ id }) => {
  for (const row of books.customers.rows) row.relationship = row.relationship?.filter((one) => one.id !== Number(id))
})
answer(customer.removeEmployeeCustomer, ({ ids }) => {
  for (const row of books.customers.rows) row.member = row.member?.filter((one) => !listed(ids).includes(String(one.id)))
})

// The contacts of a customer who is signed in

const typedContact = ({ id, name = '', transportId, district = '', main, phone, qq, wechat, transport, address }: Received<ContactForm>) =>
  contact({
    id: Number(id), name, phone, qq, wechat, transport, transportId: Number(transportId) || '', address, district, main: flag(main === '1'),
  })
/**
 * Adds the contact or replaces the one with its id, in the stored list itself. Without an id
 * `contact` has already given a fresh one, which is not in the list, so `place` is -1 and the
 * contact goes to the end. An id that was sent but is not among this customer's contacts is
 * refused.
 */
function keepContact(cid: number, fields: Received<ContactForm>) {
  const changed = typedContact(fields)
  const known = books.customers.find(cid)?.contact
  if (!known) return refuse('客户不存在')
  const place = known.findIndex(({ id }) => id === changed.id)
  if (place < 0 && Number(fields.id)) return refuse('联系人不存在')
  // Clears the others before the changed contact goes in, so that a new default one is the only
  // one.
  if (changed.main) for (const other of known) other.main = 0
  // With three contacts a new one is splice(3, 0) and a change to the second is splice(1, 1).
  known.splice(place < 0 ? known.length : place, place < 0 ? 0 : 1, changed)
}
answer(customer.addCustomerAddress, (fields) => keepContact(Number(fields.cid), fields))
answer(customer.editCustomerAddress, (fields, { account }) => keepContact(account.id, fields))
answer(customer.deleteCustomerAddress, ({ id }, { account }) => {
  const known = books.customers.find(account.id)?.contact ?? []
  const place = known.findIndex((one) => one.id === Number(id))
  if (place < 0) return refuse('联系人不存在')
  known.splice(place, 1)
})

/** Wherever the phone stands, it stands at the shoe market. */
answer(system.getProvince, ({ lat, lng }) => ({
  result: {
    address_component: { province: '浙江省', city: '温州市', district: '鹿城区', street: '双屿街道' }, formatted_address: '浙江省温州市鹿城区双屿街道',
    formatted_addresses: { rough: '中国鞋都', standard_address: '浙江省温州市鹿城区双屿街道中国鞋都18号' }, location: { lat: Number(lat), lng: Number(lng) },
  },
}))

// Freight carriers

answer(customer.listTransport, (fields) => page(search(books.carriers.rows, fields), fields))
answer(customer.transportDetail, ({ id }) => books.carriers.find(id) ?? refuse('货运不存在'))
/**
 * Shared by adding and editing, so an edit that leaves a field out blanks it: text becomes '',
 * `sort` 0, and `def` and `valid` count as off.
 */
const carrier = ({ name = '', phone = '', district, address = '', sort, def, valid }: Received<customer.TransportForm>) =>
  ({ name, phone, district: listed(district), address, sort: Number(sort) || 0, def: flag(def === '1'), valid: flag(valid === '1') })
answer(customer.addTransport, (fields) => void books.carriers.add(carrier(fields)))
answer(customer.editTransport, (fields) => void books.carriers.edit(fields.id, carrier(fields)))
answer(customer.deleteTransport, ({ deleteId }) => books.carriers.remove(deleteId))
