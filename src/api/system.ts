import { get, post } from './endpoint'
import type { Days, Ids, Json, NestedList, NoFields, Paging, Sorting } from './endpoint'
import type { PrintTemplate } from './records/label'
import type { CategoryNode } from './records/product'
import type {
  ApproveMessage, BoundAccount, BusinessCard, CompanyAccount, CompanySettings, Employee,
  EmployeeDetail, EmployeeFields, FeedbackEntry, FooterTemplate, Invitation, MenuLayout, Notice,
  NoticeDetail, OpenedInvitation, PermissionModule, Place, Role, RoleCategory, RoleName, ShiftTimes,
} from './records/system'

// Other ways to sign in
/** Confirms that the signed-in employee wants to sign in to the web back office, which waits for this. */
export const confirmLogin = post<{ code: string }>('/emp/login/confirmLogin')
export const loginCompany = post<NoFields, { name: string }>('/emp/login/company')
export const company = post<NoFields, { recommendDetail: { name: string }[] }>('/mobile/login/company')

// Accounts bound to a user of the messaging service
export const getBindUserList =
  post<{ cmp: string; openid: string; type: 1 }, BoundAccount[]>('/mobile/login/getBindUserList')
export const editPush = post<{ id: number; push: 0 | 1 }>('/mobile/login/editPush')
export const setUnbind = post<{ id: number }>('/mobile/login/unbind')
/** `type`: 1 = customer, 2 = employee. */
export const setBind = post<
  { cmp: string; username: string; password: string; openid: string; userStr: string; type: 1 | 2 }
>('/mobile/login/bind')
export const bindCust = post<{ cmp: string; cust: string; openid: string; userStr: string }>('/mobile/login/bindCust')
export const wxLogin = post('/emp/bind/miniUser/wxLogin')
export const unbind = post('/emp/bind/miniUser/unbind')
/** The answer is passed unchanged to the messaging service's web kit. */
export const getWxConfigData = get<{ url: string }>('/WeX/getWxConfigData')

// Company settings
export const setCustomerProduct = post<{ data: Json<CompanySettings> }>('/emp/system/setCustomerProduct')
export const getMeterSet = post<NoFields, ShiftTimes>('/emp/system/getMeterSet')
export const setMeterSet =
  post<{ data: Json<{ day: string[]; mid: string; night: string[] }> }>('/emp/system/setMeterSet')
/** `settlement`: the day of the month on which the pay period ends, 0 = the calendar month. */
export const newGetSalary = post<NoFields, { settlement: number }>('/emp/system/newGetSalary')
/** `wx_image`: path of the picture of the company's public account, or empty. */
export const getCurrentOfficial = post<{ cmp: number | string }, { wx_image: string }>('/emp/system/getCurrentOfficial')
/** A fixed text as HTML: "agreement", "privacyPolicy", "contact", "about" or "copyright". */
export const getAndroid = post<{ key: string; cmp?: string }, string>('/mobile/system/getAndroid')
export const getCompanyBasic = post('/mobile/system/getCompanyBasic')
export const getDeviceName = post('/mobile/system/getDeviceName')

// Data stores. `share`: 0 = the user's own values, 1 = the company's. The answer lacks keys that were never written.
export const getDataStorage = post<{ key: string; share: 0 | 1 }, Record<string, unknown>>('/emp/system/getDataStorage')
export const setDataStorage = post<{ data: Json<Record<string, unknown>>; share: 0 | 1 }>('/emp/system/setDataStorage')
/** Writes the values into the own store of every employee. */
export const setCompanyAllDataStorage =
  post<{ data: Json<Record<string, unknown>> }>('/emp/system/setCompanyAllDataStorage')
/** Returns the label templates that all companies share, under the list key of their label family. */
export const getSystemStorage =
  post<{ key: string }, Partial<Record<string, PrintTemplate[]>>>('/emp/system/getSystemStorage')
export const setSystemStorage = post<{ data: Json<Record<string, PrintTemplate[]>> }>('/emp/system/setSystemStorage')
export const setTableCols = post<{ tableName: 'com_table_h5'; data: Json<MenuLayout[]> }>('/emp/employee/setTableCols')

// Printed documents
export const getPrintTitle = post<{ key: 'orderTitle' }, string | null>('/emp/system/getPrintTitle')
export const setPrintTitle = post<{ key: 'orderTitle'; title: string }>('/emp/system/setPrintTitle')
export const getPrintInfo = post<NoFields, { list: FooterTemplate[] }>('/emp/system/getPrintInfo')
export const setPrintInfo = post<{ data: Json<FooterTemplate[]> }>('/emp/system/setPrintInfo')

// Business cards
/** Empty if the user has no card. */
export const getCardStorage = post<NoFields, Partial<SharedCard> | null>('/emp/system/getCardStorage')
export const setCardStorage = post<{ data: Json<BusinessCard> }>('/emp/system/setCardStorage')
export const getShareCardStorage =
  post<{ shareKey: string }, Partial<SharedCard> | null>('/emp/system/getShareCardStorage')

// Company accounts
export const getCompanyAccount =
  post<Partial<Paging> & { query?: string }, CompanyAccount[]>('/emp/company/getCompanyAccount')
export const addCompanyAccount = post<AccountForm>('/emp/company/addCompanyAccount')
export const editCompanyAccount = post<AccountForm & { id: number }>('/emp/company/editCompanyAccount')
export const deleteCompanyAccount = post<{ deleteId: number }>('/emp/company/deleteCompanyAccount')
/** `id` 0 = no default account. */
export const setCompanyAccountDefault = post<{ id: number }>('/emp/company/setCompanyAccountDefault')

// Employees
export const listEmployee = post<Paging & EmployeeSearch, Employee[]>('/emp/employee/listEmployee')
export const employeeDetail = post<{ id: number }, EmployeeDetail>('/emp/employee/employeeDetail')
export const addEmployee = post<EmployeeFields & { pass: string }>('/emp/employee/addEmployee')
/** `login` 1 = the employee must sign in again. Without `pass`, the password stays the same. */
export const editEmployee =
  post<EmployeeFields & { id: number; login: 0 | 1; pass?: string }>('/emp/employee/editEmployee')
export const deleteEmployee = post<{ deleteId: number }>('/emp/employee/deleteEmployee')
export const setEmployeeValid = post<{ ids: Ids; valid: 0 | 1 }>('/emp/employee/setEmployeeValid')
export const getEmployeeClassify = post<NoFields, CategoryNode[]>('/emp/employee/getEmployeeClassify')
export const getPostList = post<NoFields, { data: { id: number; name: string }[] }>('/emp/employee/getPostList')
export const listSaleRate = post<NoFields, { data: { id: number; name: string }[] }>('/emp/employee/listSaleRate')
/** The signed-in employee. */
export const empInfo = post<NoFields, { rank: 1 | 2 | 3 }>('/emp/home/GetEmpInfo')

// Roles and their rights
export const getRoles = post<Partial<Paging> & { all?: 1 }, RoleName[]>('/emp/employee/getRoles')
/** Returns the categories, and among them the roles without a category. Only categories have `roles`. */
export const getRolesGroupByCate = post<NoFields, (RoleCategory | Role)[]>('/emp/employee/getRolesGroupByCate')
export const getRouterPermission = post<NoFields, { mobileP: PermissionModule[] }>('/emp/employee/getRouterPermission')
export const getRoleCompetence = post('/mobile/role/getRole')
export const addRole = post<RoleForm>('/emp/employee/addRole')
export const editRole = post<RoleForm>('/emp/employee/editRole')
export const deleteRole = post<{ deleteId: number }>('/emp/employee/deleteRole')
export const addRoleCate = post<RoleCategoryForm>('/emp/employee/addRoleCate')
export const editRoleCate = post<RoleCategoryForm>('/emp/employee/editRoleCate')
export const deleteRoleCate = post<{ id: number }>('/emp/employee/deleteRoleCate')

// The signed-in user's own data
export const updatePass = post<{ oldpass: string; newpass: string }>('/mobile/home/updatePass')
/** Takes a picture file. */
export const setEmpImg = post('/emp/home/setEmpImg')
export const sendEmailCode = get<{ email: string }>('/emp/home/sendEmailCode')
export const bindEmail = post<{ email: string; code: string }>('/emp/home/bindEmail')
export const unbindEmail = post('/emp/home/unbindEmail')

// Notices and approval messages. `read`: 0 = unread, 1 = read.
export const getNoticeLabels = post<NoFields, string[]>('/mobile/notice/getLabels')
export const getNoticeList =
  post<Partial<Paging> & { label?: string; read?: 0 | 1 }, Notice[]>('/mobile/notice/getNotice')
export const getNoticeDetail = post<{ id: number }, NoticeDetail>('/mobile/notice/getDetail')
/** `type`: 1 = like, 2 = dislike. */
export const clickNotice = post<{ id: number; type: 1 | 2 }>('/mobile/notice/clickNotice')
/** `id` -1 = every notice. */
export const setNoticeRead = post<{ id: number }>('/emp/notice/setNoticeRead')
export const getApproveMessageList = post<
  Partial<Paging> & Partial<Days> & { read?: 0 | 1 }, NestedList<ApproveMessage>
>('/emp/approve/getApproveMessageList')
export const setApproveMessageRead = post<{ ids: Ids }>('/emp/approve/setApproveMessageRead')
export const setAllApproveMessageRead = post('/emp/approve/setAllApproveMessageRead')

// Feedback, with one list for each kind of user
export const feedback = post<{ name: string; phone: string; content: string }>('/mobile/feedback/feedback')
export const getEmpFeedList = post<Paging, NestedList<FeedbackEntry>>('/mobile/feedback/getEmpFeedList')
export const getCustFeedList = post<Paging, NestedList<FeedbackEntry>>('/mobile/feedback/getCustFeedList')
export const getSupplyFeedList = post<Paging, NestedList<FeedbackEntry>>('/mobile/feedback/getSupplyFeedList')
export const deleteFeed = post<{ ids: Ids }>('/mobile/feedback/deleteFeed')

// Customers
export const getCustomerState =
  post<Partial<Paging>, { customer_state: { label: string }[] }>('/emp/customer/getCustomerState')
/** Returns the place at a position (gcj02, decimal degrees). `result` is empty if the map service has no answer. */
export const getProvince = post<{ lat: number; lng: number }, { result?: Place | null }>('/emp/customer/getProvince')

// Invitations and recommendations
export const inviteDetail = post<NoFields, { inviteEmp: Invitation }>('/emp/invite/inviteDetail')
export const setInvite = post<{ type: 2; verify: 0 | 1; role: Ids }>('/emp/invite/setInvite')
export const getInviteDetailByCode = post<{ code: string }, OpenedInvitation>('/emp/invite/getInviteDetailByCode')
export const saveEmployee =
  post<{ name: string; code: string; phone: string; pass: string; roleIds: Ids }>('/emp/invite/saveEmployee')
export const saveCustomer = post<InvitedCustomer>('/emp/invite/saveCustomer')
/** `code`: the text of the other company's recommendation code. */
export const setCompanyRecommend = post<{ code: string }>('/emp/company/setCompanyRecommend')

export interface InvitedCustomer {
  cname: string
  /** The employee who invites. */
  emp: number
  code: string
  phone: string
  password: string
  contacts: Json<{ name: string; phone: string; main: number }[]>
}

export type SharedCard = BusinessCard & { shareKey: string }
export type AccountForm = Pick<CompanyAccount, 'name' | 'account' | 'money' | 'date' | 'isdefault'>

export interface EmployeeSearch extends Sorting {
  /** Name or number. */
  query?: string
  name?: string
  number?: string
  phone?: string
  address?: string
  /** 1 = enabled, 0 = disabled. */
  valid?: number | string
  rank?: number | string
  /** The roles, sent under both names. */
  role?: Ids
  roles?: Ids
  category?: number | string
  engineer?: number | string
  startcDate?: string
  endcDate?: string
  loginStart?: string
  loginEnd?: string
}

export interface RoleForm {
  /** Empty for a new role. */
  id: number | ''
  name: string
  /** Category id, 0 for none. */
  cate: number
  /** `mobileP`: ids of the rights joined by ",", or -1 for none. `app` and `pc` are always empty. */
  access: Json<{ app: string; pc: string; mobileP: Ids }>
}

export interface RoleCategoryForm {
  /** Empty for a new category. */
  id: number | ''
  name: string
  /** As typed. If it is empty, the server chooses the position. */
  sort: string
}
