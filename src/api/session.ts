import { post } from './endpoint'
import type { NoFields } from './endpoint'
import type { AccountCompanies, CompanySettings, Credentials, MenuLayout, NewSession, SignInAnswer, SupplierSignIn } from './records/system'

// Signing in, and the requests that start every session. The sign-in page loads only this table.
export const userTryLogin = post<Credentials, AccountCompanies>('/mobile/login/tryLogin')
export const userLogin = post<Credentials, NewSession>('/mobile/login/login')
export const empQrInfo = post<{ qrcode: string }, NewSession>('/mobile/login/empQrInfo')
export const userLogout = post('/mobile/login/logout')
export const supplyTryLogin = post<Credentials, AccountCompanies>('/mobile/supply/tryLogin')
export const supplyLogin = post<Credentials, SupplierSignIn & { token: string }>('/mobile/supply/login')

// The session
export const getLoginUser = post<{ platform?: 2 }, SignInAnswer>('/mobile/login/getLoginUser')
export const getCustomerProduct = post<NoFields, CompanySettings>('/emp/system/getCustomerProduct')
/** `type`: 0 = employee, 1 = customer, 3 = supplier. */
export const getWxMiniMsgSet = post<
  { type: number }, { bindMiniUser?: { bmId?: number }; templateList: { templateId: string; open: 0 | 1 }[] }
>('/emp/system/getWxMiniMsgSet')
/** `cols` holds one layout. It is missing if the user never arranged the menu. */
export const getTableCols = post<{ tableName: 'com_table_h5' }, { cols?: MenuLayout[] }>('/emp/employee/getTableCols')
