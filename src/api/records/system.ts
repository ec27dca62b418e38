import type { Ids, Json } from '../endpoint'
import type { Contact, CustomerInvoice } from './customer'

// Sign-in

/** A company that an account or an employee belongs to. */
export interface CompanyName {
  id: number
  name: string
}

/** What a user signs in with. Each kind of user has its own path on the server. */
export interface Credentials {
  username: string
  password: string
  /** 0 = employee, 1 = customer, 3 = supplier. */
  type: number
  openid: string
  /** Company id; empty until a company is chosen. */
  cmp: number | string
}
/** The companies that an account belongs to. */
export interface AccountCompanies {
  data: { cmp: number; name: string }[]
}

/** The signed-in user. `type` says which kind of user it is. */
export type SignInAnswer = EmployeeSignIn | CustomerSignIn | SupplierSignIn
/** The answer to signing in with a password or a scanned code, which also starts a session. */
export type NewSession = SignInAnswer & { token: string }

export interface EmployeeSignIn {
  type: 0
  id: number
  name: string
  number: string
  phone: string
  /** The bound e-mail address; empty if there is none. */
  email: string
  /** Address of the user's picture; empty if there is none. */
  img: string
  /** 1 = administrator of the platform, 2 = of the company, 3 = ordinary employee. */
  rank: 1 | 2 | 3
  /** The names of the user's rights. */
  permissions: string[]
  roleIds: number[]
  roleNames: string[]
  /** The company that the user is signed in to comes first. */
  company: CompanyName[]
  /** The edition of the ERP. Notes begin at the first "【". */
  versionName: string
  /** 1 = warehouses use storage positions. */
  usePos: 0 | 1
  /** The machine that the employee is bound to, 0 = none. */
  mid?: number
  mname?: string
}

export interface CustomerSignIn extends CustomerInvoice {
  type: 1
  id: number
  /** Company id. */
  cmp: number
  cmpName: string
  cname: string
  cnumber: string
  username: string
  phone: string
  img: string
  /** 0 = the customer sees no prices. If it is missing, the customer sees them. */
  showPrice?: number
  /** How the shipment detail sums its lines: 2 = by product, 1 = by product and colour, any other = by spec. */
  showSend: number
  versionName: string
  contact: Contact[]
}

export interface SupplierSignIn {
  type: 3
  id: number
  cmp: number
  /** Company name. */
  cpname: string
  name: string
  number: string
  phone?: string
}

/** An account that a user of the messaging service has bound. */
export interface BoundAccount {
  id: number
  name: string
  /** 1 = messages of this account are pushed. */
  push: 0 | 1
  /** A session token of the account. */
  token: string
  /** Customer id, on customer accounts. */
  cid?: number
}

// Settings and layouts

/**
 * The company's settings as the server sends them. Settings that the company never changed may be missing.
 * `setSystem` of `$user` decides which values are used. Switches are on if they are 1.
 */
export type CompanySettings = {
  /** Word of the base unit. */
  basicPack?: string
  /** Word of the pack. */
  defaultPack?: string
  useinstall?: number
  autoPrintBagging?: number
  /** Units per pack, price and year proposed for a new product. */
  defaultUnit?: number
  tradePrice?: number
  date?: number | string
  categoryNeed?: number
  defaultSyncPrice?: number
  phoneAsAccount?: number
  /** What a new shipment is preset to: 1 = awaiting stock-out, 2 = to be completed. */
  waitStock?: number
  autoChangeEmployee?: number
  /** Id of the warehouse preselected for a new product. */
  warehouse?: number
  /** Print copies proposed for a new order. */
  order_auto_print?: number
  PositiveAstkUnit?: number
  /** The company's own kinds of stock-in and stock-out. */
  selfStockInType?: Json<string[]>
  selfStockOutType?: Json<string[]>
  banMobileOtherOut?: number
  /** 1 = `meterCodeValue` is the quantity proposed for a new piece code. */
  meterCodeKey?: number
  meterCodeValue?: number
  /** Units per bundle. */
  planValue?: number
  manufactureCodeGeneratedMix?: number
  tPrintRepeat?: number
  /** A remainder of at most this many units joins the last bundle. */
  midNumber?: number
  purchaseAddState?: number
  /** Passwords proposed for new employee accounts and new customer accounts. */
  custPassword?: string
  customerPass?: string
  /** Decimals of typed prices and amounts. */
  digits?: number
  /** Preset periods of lists: 0 = none, 1 = this month, 2 to 11 = as many months, 12 = this year. The sign is ignored. */
  orderListYear?: number
  orderSendListYear?: number
  paymentListYear?: number
  needPaymentListYear?: number
  stockListYear?: number
  /** Like the others, but 0 = today, -12 = one year back, -2 = the two days of `meterListYearCustom`, a text = none. */
  meterListYear?: number | string
  meterListYearCustom?: string[]
  /** The word for a bundle in production. */
  manufactureCodePack?: string
  fuheOrder?: number
  hideManufactureImg?: number
  materialOrderApprove?: number
  /** What production scans may exceed: 2 = by units, 3 = by percent. */
  ManufactureCodeLimit?: number
  ManufactureCodeLimitValue?: number | string
  outOfOrder?: number
  UseStockWeight?: number
  codeWithWxappLink?: number
  planProductSelectLimit?: number
  custDefaultLimit?: number
  custSendLimit?: number
  changeScanPrice2Text?: string
  /** Names of the customers' rights joined by ","; empty = the usual set. */
  custPermission?: string
}

/** The positions of the functions in an employee's menu, by function id. */
export type MenuLayout = Record<string, { totalIndex: number; isUsual: boolean }>

/** Start, noon and end of the shifts, "HH:mm:ss". Parts that were never set are missing. */
export interface ShiftTimes {
  day?: [start: string, end: string]
  mid?: string
  night?: [start: string, end: string]
}

/** Footer lines of a printed document. Fields that the app doesn't know are sent back unchanged. */
export interface FooterTemplate {
  id: number
  name: string
  detail: { footers: string[]; [other: string]: unknown }
  [other: string]: unknown
}

export interface BusinessCard {
  /** Address of the card's picture. */
  img: string
  name: string
  /** Job title. */
  post: string
  company: string
  phone: string
  email: string
  address: string
  lng: number
  lat: number
  /** The employee's id. */
  id: number
}

// Company accounts

/** An account through which the company receives and pays money. */
export interface CompanyAccount {
  id: number
  name: string
  /** Account number. */
  account: string
  /** Clearing balance, as typed. */
  money: number | null
  /** Clearing date and time, or empty. */
  date: string
  /** 1 = the default account. */
  isdefault: 0 | 1
  /** The total of what went through the account, as the server calculates it. */
  balance: number
}

// Employees, their roles and rights

export interface Employee {
  id: number
  number: string
  name: string
  /** Mobile number, with which the employee also signs in. */
  phone: string
  /** 1 = administrator of the platform, 2 = of the company, 3 = ordinary employee. */
  rank: 1 | 2 | 3
  roleIds: number[]
  roleNames: string[]
  /** 1 = enabled. */
  valid: 0 | 1
  /** 1 = regular, 0 = on probation. */
  formal: 0 | 1
  /** Day of entry. */
  induction: string
  /** Day of leaving, or empty. */
  leave: string
  /** Department: a node of the employee category tree. */
  category: number
  categoryName: string
  /** Address of the picture, and name of the post. Only rows of the list have them. */
  img?: string
  poname?: string
}

/** An employee as the form loads it. */
export interface EmployeeDetail extends Employee {
  /** The companies that the account belongs to. */
  company: CompanyName[]
  /** 1 = developer. */
  engineer: 0 | 1
  /** 1 = may see all bills of materials. */
  showBom: 0 | 1
  address: string
  remark: string
  /** The supplier linked to the employee, or empty. */
  supplyId: number | ''
  supplyName: string
  /** Day from which the employee may look up finance records. */
  paySearch: string
  /** Development commission in percent. */
  rate: number | null
  /** Id of the sales-commission plan in force. */
  saleRate: number | null
  salary: number | null
  postSalary: number | null
  /** Id of the post. */
  post: number | null
  /** How many customers the employee may protect. */
  protectLimit: number | null
  idCard: string
  /** Addresses of the identity card's pictures. */
  idFront: string
  idReverse: string
  /** The values that were set for each month, oldest first. */
  monthRate: MonthRate[]
  monthSalary: MonthSalary[]
}
export interface MonthRate {
  month: number
  year: number
  /** Name and id of the sales-commission plan; empty if the month has none. */
  name: string
  saleRate: number | ''
}
export interface MonthSalary {
  month: number
  year: number
  postSalary: number | null
  salary: number | null
}

/** An employee as the form saves it. Fields that are not filled in are empty. */
export interface EmployeeFields {
  number: string
  name: string
  /** Both hold the mobile number. */
  phone: string
  account: string
  roles: Ids
  valid: 0 | 1
  address: string
  remark: string
  /** Name of the signed-in company. */
  cmpname: string
  formal: 0 | 1
  engineer: 0 | 1
  category: number | ''
  /** Supplier id. */
  supply: number | ''
  showBom: 0 | 1
  paySearch: string
  induction: string
  leave: string
  rate: number | ''
  salary: number | ''
  postSalary: number | ''
  protectLimit: number | ''
  idCard: string
  idFront: string
  idReverse: string
  post: number | ''
  saleRate: number | ''
  rank: 1 | 2 | 3
  /** The whole history, or empty to leave it as it is. */
  monthRate: Json<MonthRate[]> | ''
  monthSalary: Json<MonthSalary[]> | ''
}

export interface RoleName {
  id: number
  name: string
}
export interface Role extends RoleName {
  /** Ids of the rights. */
  permissions: { mobileP: number[] }
}
export interface RoleCategory {
  cateId: number
  cateName: string
  sort: number | null
  roles: Role[]
}

/** The rights that a role can hold: modules, their functions, and the rights of each. */
export interface PermissionModule {
  label: string
  value: string
  permissions: PermissionFunction[]
}
export interface PermissionFunction {
  name: string
  permissions: PermissionRight[]
}
export interface PermissionRight {
  id: number
  /** 1 = view, 2 = add, 3 = update, 4 = delete, any other = a right that only this function has. */
  type: number
  name: string
}

// Notices, messages and feedback

export interface Notice {
  id: number
  title: string
  /** 1 = from the system, any other = from the company. */
  type: number
  edate: string
}
export interface NoticeDetail {
  title: string
  /** The person who published it. */
  create: string
  cdate: string
  /** HTML. */
  content: string
  /** Number of likes, and whether the user likes it. */
  z: number
  zd: boolean
  /** Number of dislikes, and whether the user dislikes it. */
  c: number
  cd: boolean
}

/** A message to an employee about an approval. */
export interface ApproveMessage {
  id: number
  /** Id of the approval. */
  appid: number
  /** Title. */
  matter: string
  content: string
  /** 1 = read. */
  receive: number
}

export interface FeedbackEntry {
  id: number
  content: string
  /** Picture paths, relative to the server's address. */
  img: string[]
  /** Empty until the company replies. */
  reply: string
  date: string
}

// Invitations

/** How newcomers join the company. */
export interface Invitation {
  /** Empty if the company has no invitation. */
  code: string
  /** 1 = newcomers are approved automatically. */
  verify: 0 | 1
  /** The roles that a newcomer can choose. */
  roles: RoleName[]
}
/** An invitation as the invited person sees it. */
export interface OpenedInvitation {
  /** 1 = for a customer, 2 = for an employee. */
  type: 1 | 2
  code: string
  roles: RoleName[]
  /** The employee who invites a customer. */
  eid: number
}

// The map

/** What the map service knows about a position (gcj02). */
export interface Place {
  address_component: { province: string; city: string; district: string; street: string }
  formatted_address: string
  /** A short text for the place, and its full address. Missing if the place is far from any road. */
  formatted_addresses?: { rough: string; standard_address: string }
  location: { lat: number; lng: number }
}
