import type { EmployeeSignIn, SignInAnswer } from '../src/api/records/system'
import { functionGroups } from '../src/common/functions'

export interface Account<User extends SignInAnswer = SignInAnswer> {
  username: string
  /** What `npm start` prints beside the account. */
  hint: string
  user: User
  companies: { id: number; name: string }[]
}

/** One password for everybody: this company exists in memory only. */
export const demoPassword = 'demo123'

export const company = { id: 1001, name: '瑞步鞋业' }
const sister = { id: 1002, name: '瑞步服饰' }

const menuRights = functionGroups.flatMap(({ item }) => item.flatMap(({ limits }) => limits.split(','))).filter(Boolean)
/** Rights that unlock no menu entry but buttons, prices and columns. */
const otherRights = ['showProductPrice', 'orderDetail', 'customerReport', 'setCompanyAllDataStorage', 'meterTemplateSet']
export const allRights = [...new Set([...menuRights, ...otherRights])]

function employee(
  id: number, username: string, name: string, hint: string, rank: 1 | 2 | 3, role: [id: number, name: string], permissions: string[],
  companies = [company],
): Account {
  const user: EmployeeSignIn = {
    type: 0, id, name, number: `E${String(id).padStart(3, '0')}`, phone: `1380000${String(id).padStart(4, '0')}`, email: '', img: '',
    rank, permissions, roleIds: [role[0]], roleNames: [role[1]], company: companies, versionName: '旗舰版【演示】', usePos: 1,
  }
  return { username, hint, user, companies }
}

export const accounts: Account[] = [
  employee(1, 'boss', '陈晓东', '管理员 / administrator, all rights', 2, [1, '管理员'], allRights),
  employee(2, 'worker', '李秀英', '车工 / piece worker', 3, [2, '车工'], ['meterScan', 'meterList', 'meterCheck', 'showScanMoney']),
  employee(3, 'packer', '王建国', '仓管 / warehouse', 3, [3, '仓管'],
    ['inRecord', 'outRecord', 'orderSend', 'stockReport', 'recordReport', 'qrCode', 'printSendTag', 'allocation']),
  employee(4, 'seller', '赵敏', '业务员 / sales, two companies', 3, [4, '业务员'],
    ['addOrder', 'order', 'orderDetail', 'orderSendInfo', 'customerAdd', 'customerList', 'product', 'showProductPrice', 'paymentList'],
    [company, sister]),
  {
    username: 'customer', hint: '客户 / customer', companies: [company],
    user: {
      type: 1, id: 501, cmp: company.id, cmpName: company.name, cname: '杭州金履鞋城', cnumber: 'C0501', username: 'customer',
      phone: '13900000501', img: '', showSend: 1, versionName: '旗舰版【演示】', contact: [], invoice: '', taxIdentification: '',
      invoiceaddress: '', invoicephone: '', bankname: '', bankaccountnumber: '',
    },
  },
  {
    username: 'supplier', hint: '供应商 / supplier', companies: [company],
    user: { type: 3, id: 701, cmp: company.id, cpname: company.name, name: '温州宏达皮革', number: 'S0701' },
  },
]
