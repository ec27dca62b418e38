import type { Ids } from '../endpoint'

// Customers and their contacts

/** The customer's data on invoices. */
export interface CustomerInvoice {
  /** The name that the invoice is made out to. */
  invoice: string
  taxIdentification: string
  invoiceaddress: string
  invoicephone: string
  bankname: string
  bankaccountnumber: string
}

export interface Customer extends CustomerInvoice {
  id: number
  cnumber: string
  cname: string
  /** A category without subcategories. `categoryName` holds the names from the top category down to it. */
  category: number
  categoryName: string[]
  phone: string
  /** The name of the level. */
  rank: string
  /** First and last day of the contract; empty if there is none. */
  start: string
  end: string
  /** What the customer owed when the company began to use the ERP. */
  beginBill: number | null
  /** The company whose customer this is. */
  cmpName: string
  /** The salesperson in charge. */
  emp: number
  empName: string
  /** The customer's sign-in account. `valid` 1 = it may sign in. */
  username: string
  valid: 0 | 1
  contact: Contact[]
  relationship: Relationship[]
  /** Goods may be shipped on credit up to this amount; 0 = no limit. */
  sendLimit: number | null
  remark: string
  /** 1 = private: only the salesperson and the staff in `member` see the customer. */
  self: 0 | 1
  /** 1 = the salesperson stays the same if a colleague saves the customer. */
  protect: 0 | 1
  /** A label of the company's own list. */
  state: string
  /** Industry. */
  hangye: string
  /** Source. */
  laiyuan: string
  /** E-mail. */
  youxiang: string
  /** Website. */
  wangzhi: string
  /** Percent. */
  discount: number | ''
  /** The employees with whom a private customer is shared. `id` is the id of the entry, `eid` that of the employee. */
  member: { id: number; eid: number; ename: string }[]
}

export interface CustomerRow extends Pick<
  Customer, 'id' | 'cnumber' | 'cname' | 'phone' | 'state' | 'empName' | 'rank' | 'remark' | 'contact'
> {
  contactname: string
  /** How often the customer was contacted, and followed up. */
  ctimes: number
  ftimes: number
}

interface ContactBase {
  name: string
  /** A second phone number. The app keeps it but can't edit it. */
  tel?: string
  phone?: string
  qq?: string
  wechat?: string
  /** Names of carriers joined by ",". `transportId` is set only if a carrier was chosen from the list. */
  transport?: string
  transportId?: number | ''
  address?: string
  /** 1 = the default contact. */
  main: 0 | 1
}

/** A person to contact at the customer, and the address for deliveries. */
export interface Contact extends ContactBase {
  id: number
  /** Province, city and district. */
  district: string[]
}

/** A contact as forms hold and send it. */
export interface ContactForm extends ContactBase {
  id?: number | ''
  /** The names joined by ",". */
  district: string
  /** The position in the list, -1 for a new contact. */
  index?: number
}

export interface Relationship {
  /** Missing until the relation is saved. */
  id?: number
  /** This customer; 0 until the customer is saved. */
  cid: number
  /** Id and name of the other customer. */
  rcid: number
  name: string
  /** 0 = friend, 1 = relative, 2 = introducer, 3 = classmate, 4 = other. */
  relationship: 0 | 1 | 2 | 3 | 4
  /** 0 = from this customer, 1 = from the other customer, 2 = both ways. */
  type: 0 | 1 | 2
  description: string
}

// Freight carriers

/** A freight carrier. */
export interface Transport {
  id: number
  name: string
  phone: string
  /** Province, city and district. */
  district: string[]
  address: string
  sort: number | null
  /** 1 = the default carrier. */
  def: 0 | 1
  valid: 0 | 1
}

// Landmarks and follow-ups

interface Address {
  province: string
  city: string
  county: string
  street: string
}

/** A place of a customer on the map, with the notes of the visits there. */
export interface Landmark extends Address {
  id: number
  /** The landmark's name. */
  value: string
  cid: number
  cname: string
  cphone: string
  /** The contact at the place; 0 or empty if none was chosen. */
  ccid: number | ''
  ccname?: string
  ccphone?: string
  /** gcj02 degrees. */
  lat: number
  lng: number
  date: string
  /** Distance in kilometres from the place searched around. Only a nearby search returns it. */
  dis?: number
  follow: FollowUp[]
}

/** A landmark as forms send it. */
export interface LandmarkForm extends Address {
  id?: number | ''
  value: string
  /** Customer and contact; empty until they are chosen. */
  cid: number | ''
  ccid: number | ''
  /** Empty when the phone could not be located. */
  lat: number | ''
  lng: number | ''
}

/** A note of one visit. */
export interface FollowUp {
  id: number
  cid: number
  /** The landmark. */
  cmid: number
  info: string
  date: string
  /** When to contact the customer next; empty if that is open. */
  exdate: string
  /** Name and number of the employee who wrote it. */
  ename: string
  enumber: string
  fileList: CustomerAttachment[]
  audioList: { id: number }[]
}

/** A note as forms send it. */
export interface FollowUpForm {
  id?: number | ''
  cid: number | ''
  cmid: number
  info: string
  date: string
  exdate?: string
  /** Ids of the uploaded pictures, and of the audio that the note already had. */
  attach: Ids
  audio: Ids
}

/** An uploaded picture. A `path` without "http" is relative to the server's address. */
export interface CustomerAttachment { id: number; path: string }
