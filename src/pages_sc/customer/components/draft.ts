import type { CustomerForm } from '@/api/customer'
import { json } from '@/api/endpoint'
import type { Contact, ContactForm, Customer, Relationship } from '@/api/records/customer'
import { $common, $user, t } from '@/common'
import { withKeys } from '@/plain/edits'
import { sameId } from '@/plain/records'

/** Returns the form of a new customer. */
export const newCustomer = () => ({
  cnumber: '', cname: '', phone: '', category: '' as number | '', typeName: '', rank: '', state: '', hangye: '', laiyuan: '', youxiang: '',
  wangzhi: '', start: '', end: '', beginBill: 0 as number | null, discount: '' as number | '', sendLimit: 0 as number | null,
  remark: '', username: '', valid: 0 as 0 | 1,
  invoice: '', taxIdentification: '', invoiceaddress: '', invoicephone: '', bankname: '', bankaccountnumber: '',
  company: '', saleName: '', self: 0 as 0 | 1, protect: 0 as 0 | 1,
  /** The ids of the employees who share a private customer, including the user. */
  staff: '', staffNames: '',
  contacts: [] as ContactDraft[], relationship: [] as Relationship[],
})
export type CustomerDraft = ReturnType<typeof newCustomer>

/** An edited contact is stored under a new id, so the name that it had first is its `key`. */
type ContactDraft = ContactForm & { key?: string }
export const typedContacts = (contacts: readonly Contact[], sent?: readonly ContactDraft[]): ContactDraft[] =>
  withKeys(contacts.map(({ district, ...contact }): ContactForm => ({ ...contact, phone: contact.phone?.trim(), district: district.join() })), ({ name }) => name, sent)

/** `sent`: see `useMerge`. */
export function draftOf(customer: Customer, sent?: CustomerDraft): CustomerDraft {
  const { contact, relationship, member, categoryName, cmpName, empName, phone, self, ...known } = customer
  const blank = newCustomer()
  // The server sends null for a switch or a category that was never set.
  const stored = Object.fromEntries(Object.entries(known).filter(([name, value]) => name in blank && value !== null))
  return {
    ...blank, ...stored, beginBill: known.beginBill, sendLimit: known.sendLimit,
    phone: phone.trim(), self: self ? 1 : 0, typeName: categoryName.at(-1) ?? '', company: cmpName, saleName: empName,
    staff: member.map(({ eid }) => eid).join(), staffNames: member.map(({ ename }) => ename).join(),
    contacts: typedContacts(contact, sent?.contacts), relationship,
  }
}

/** Returns the other employees who share the customer. */
export const colleagues = (staff: string) => staff.split(',').filter((id) => id && !sameId(id, $user.id)).join()

/** Returns the message for the first mistake in the form. */
export function wrongIn({ cname, phone, contacts }: CustomerDraft): string | undefined {
  if (!cname) return 'info.error-tips007'
  if (phone && !$common.checkPhone(phone)) return 'info.error-tips033'
  for (const contact of contacts) {
    if (!contact.name) return 'info.error-tips022'
    const fault = !contact.phone ? 'info.error-tips008b' : !$common.checkPhone(contact.phone) && 'info.error-tips033'
    if (fault) return `${t('contact.people')} ${contact.name} ${t(fault)}`
  }
}

export function sentCustomer({ staff, staffNames: _names, contacts, relationship, ...fields }: CustomerDraft, password = ''): CustomerForm {
  const { start, end, youxiang, wangzhi, self } = fields
  return {
    ...fields, password,
    signdate: start && end ? `${start},${end}` : '',
    contacts: json(contacts.map(({ key: _name, ...contact }, at) => ({ ...contact, index: at + 1 }))),
    relationship: relationship.length ? json(relationship) : '',
    youxiang: youxiang.replace(/\s/g, ''), wangzhi: wangzhi.replace(/\s/g, ''),
    showEmp: self ? colleagues(staff) : '',
  }
}

/** Puts a contact in its place in the list, or adds it at the end. At most one contact is the default. */
export function withContact(contacts: ContactDraft[], { id: _id, index = -1, ...changed }: ContactDraft): ContactDraft[] {
  const others = changed.main ? contacts.map((contact) => ({ ...contact, main: 0 as const })) : contacts
  return index in others ? others.map((contact, at) => (at === index ? changed : contact)) : [...others, { ...changed, key: changed.name }]
}
