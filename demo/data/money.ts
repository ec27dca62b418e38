import type { CompanyAccount } from '../../src/api/records/system'

/** What went through an account comes on top of its clearing balance. */
export const companyAccounts: Omit<CompanyAccount, 'balance'>[] = [
  { id: 1, name: '工商银行鹿城支行', account: '6222021203001234567', money: 185000, date: '2026-01-01 00:00:00', isdefault: 1 },
  { id: 2, name: '农业银行双屿支行', account: '6228480330012345678', money: 62000, date: '2026-01-01 00:00:00', isdefault: 0 },
  { id: 3, name: '支付宝', account: 'caiwu@ruibu.example', money: 23000, date: '', isdefault: 0 },
  { id: 4, name: '微信', account: 'ruibu-shoes', money: 8600, date: '', isdefault: 0 },
  { id: 5, name: '现金', account: '', money: 5000, date: '', isdefault: 0 },
]
