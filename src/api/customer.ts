import { post } from './endpoint'
import type { Choice, Ids, Json, NoFields, Paging, Sorting } from './endpoint'
import type { ContactForm, Customer, CustomerInvoice, CustomerRow, Relationship, Transport } from './records/customer'
import type { CategoryForm, CategoryNode } from './records/product'

// Customers
export const customerDetail = post<{ id: number }, Customer>('/mobile/customer/customerDetail')
/** Returns the next free number. */
export const getCNumber = post<NoFields, string>('/mobile/customer/getCNumber')
export const addCustomer = post<CustomerForm | QuickCustomer, Customer>('/mobile/customer/addCustomer')
export const editCustomer = post<CustomerEdit>('/mobile/customer/editCustomer')
export const listCustomer = post<Partial<Paging> & CustomerSearch, CustomerRow[]>('/emp/customer/listCustomer')
export const deleteCustomer = post<{ deleteIds: Ids }>('/mobile/customer/deleteCustomer')
export const setCustomerValid = post<{ ids: Ids; valid: 0 | 1 }>('/mobile/customer/setCustomerValid')
/** Returns 0 if no customer has the name. */
export const isExistCustName = post<{ name: string; id: number }, number>('/emp/customer/isExistCustName')
export const setCustomerCtimes = post<{ id: number; ctimes: number }>('/emp/customer/setCustomerCtimes')
/** Takes the `id` of each entry in the customer's `member`, not the employee's `eid`. */
export const removeEmployeeCustomer = post<{ ids: Ids }>('/emp/customer/removeEmployeeCustomer')
export const editCustomerInvoice = post<CustomerInvoice & { id: number }>('/mobile/customer/editCustomerInvoice')
export const addCustomerPrice = post<{ data: Json<CustomerPrice[]> }>('/emp/customer/addCustomerPrice')

// The contacts of a customer who is signed in
export const addCustomerAddress = post<ContactForm & { cid: number }>('/mobile/customer/addCustomerAddress')
export const editCustomerAddress = post<ContactForm>('/mobile/customer/editCustomerAddress')
export const deleteCustomerAddress = post<{ id: number }>('/mobile/customer/deleteCustomerAddress')

// Relations between customers
export const addRelationship = post<Relationship>('/emp/customer/addRelationship')
export const deleteRelationship = post<{ id: number }>('/emp/customer/deleteRelationship')

// Categories and levels
export const getCustomerClassify = post<NoFields, CategoryNode[]>('/mobile/customer/getCustomerClassify')
export const addCustomerClassify = post<CategoryForm>('/emp/customer/addCustomerClassify')
export const editCustomerClassify = post<CategoryForm & { id: number }>('/emp/customer/editCustomerClassify')
export const deleteCustomerClassify = post<{ deleteId: number }>('/emp/customer/deleteCustomerClassify')
/** The names of the levels in their order. */
export const getCustomerRanksSetting = post<Partial<Paging>, string[]>('/mobile/customer/getCustomerRanksSetting')
/** Takes the names joined by ",". A name may be followed by "$c$" and a note. */
export const setCustomerRanksSetting = post<{ ranks: string }>('/emp/customer/setCustomerRanksSetting')

// Freight carriers
export const listTransport = post<Paging & TransportSearch, Transport[]>('/mobile/customer/listTransport')
export const transportDetail = post<{ id: number }, Transport>('/emp/customer/transportDetail')
export const addTransport = post<TransportForm>('/emp/customer/addTransport')
export const editTransport = post<TransportForm & { id: number }>('/emp/customer/editTransport')
export const deleteTransport = post<{ deleteId: number }>('/emp/customer/deleteTransport')

/** The whole form of a customer. */
export interface CustomerForm extends CustomerInvoice, Pick<
  Customer,
  'cnumber' | 'cname' | 'phone' | 'rank' | 'start' | 'end' | 'beginBill' | 'username' | 'valid' | 'remark' | 'protect'
  | 'state' | 'hangye' | 'laiyuan' | 'youxiang' | 'wangzhi' | 'discount' | 'sendLimit'
> {
  category: number | ''
  /** The category's own name. */
  typeName: string
  /** `start` and `end` joined by ",". */
  signdate: string
  /** The company, and the salesperson's name. For a new customer, both are those of the signed-in employee. */
  company: string
  saleName: string
  /** The first password of a new customer; empty for other customers. */
  password: string
  contacts: Json<ContactForm[]>
  /** Empty without relations. */
  relationship: Json<Relationship[]>
  self: Choice<0 | 1>
  /** The employees with whom a private customer is shared. */
  showEmp: Ids
}

export interface CustomerEdit extends CustomerForm {
  id: number
  /** The salesperson. `empName` is sent only if the salesperson stays the same. */
  emp: number
  empName?: string
  shareEmp: Ids
}

/** A customer that is added from a name typed on another page. */
export interface QuickCustomer extends Pick<Customer, 'cnumber' | 'cname' | 'phone' | 'username' | 'emp'> {
  valid: 1
  password: string
  contacts: Json<ContactForm[]>
}

/** What a customer pays for a spec. */
export interface CustomerPrice { pid: number; spid: number; cid: number; price: number }

export interface CustomerSearch extends Sorting<'cnumber' | 'cname' | 'pinyin'> {
  /** Name, number or phone. */
  customer?: string
  cname?: string
  cnumber?: string
  phone?: string
  contactname?: string
  contactphone?: string
  contactwx?: string
  contactqq?: string
  transport?: string
  remark?: string
  youxiang?: string
  wangzhi?: string
  address?: string
  /** Province, city and district joined by ",". */
  district?: string
  /** The category, sent under both names. */
  customerType?: number
  category?: number
  /** 1 = only customers around `lat` and `lng`. */
  nearby?: Choice<0 | 1>
  lat?: number
  lng?: number
  /** 1 = only private customers. */
  selfOnly?: Choice<0 | 1>
  /** The salesperson. */
  eid?: number
  /** Labels joined by ",". */
  state?: string
  rank?: string
  valid?: Choice<0 | 1>
  hangye?: string
  laiyuan?: string
  /** Initial letters joined by ",". */
  pinyin?: string
  /** How often the customer was contacted, and followed up. */
  ctimesStart?: number
  ctimesEnd?: number
  ftimesStart?: number
  ftimesEnd?: number
}

export interface TransportSearch { name?: string; phone?: string; address?: string }

export interface TransportForm extends Pick<Transport, 'name' | 'phone' | 'address' | 'def' | 'valid'> {
  /** Province, city and district joined by ",". */
  district: string
  /** As it was typed. */
  sort: number | string
}
