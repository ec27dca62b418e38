import type { Role, RoleCategory, EmployeeDetail, EmployeeFields } from '@/api/records/system'
import type { CategoryNode } from '@/api/records/product'
import { twoDigits } from '@/plain/dates'
import { sameId } from '@/plain/records'

/** The fields that the form edits, and the names of what is chosen in them. The other fields are added when it is sent. */
export interface Draft extends Omit<EmployeeFields, 'account' | 'cmpname' | 'rank' | 'monthRate' | 'monthSalary'> {
  rank?: EmployeeFields['rank']
  names: { roles: string; category: string; supply: string; plan: string }
}

export const newEmployee = (): Draft => ({
  number: '', name: '', phone: '', roles: '', valid: 1, address: '', remark: '', formal: 0, engineer: 0, category: '', supply: '', showBom: 0,
  paySearch: '', induction: '', leave: '', rate: 0, salary: '', postSalary: '', protectLimit: '', idCard: '', idFront: '', idReverse: '', post: '',
  saleRate: '', names: { roles: '', category: '', supply: '', plan: '' },
})

/** Returns the form of a stored employee. Values without a field are sent back as they came. */
export const draftOf = (employee: EmployeeDetail): Draft => ({
  number: employee.number, name: employee.name, phone: employee.phone.trim(), rank: employee.rank, roles: employee.roleIds.join(), valid: employee.valid,
  address: employee.address, remark: employee.remark, formal: employee.formal ? 1 : 0, engineer: employee.engineer ? 1 : 0,
  category: employee.category ?? '', supply: employee.supplyId ?? '', showBom: employee.showBom, paySearch: employee.paySearch,
  induction: employee.induction, leave: employee.leave, rate: employee.rate ?? '', salary: employee.salary ?? '',
  postSalary: employee.postSalary ?? '', protectLimit: employee.protectLimit ?? '', idCard: employee.idCard, idFront: employee.idFront,
  idReverse: employee.idReverse, post: employee.post ?? '', saleRate: employee.saleRate ?? '',
  names: {
    roles: employee.roleNames.join(), category: employee.categoryName, supply: employee.supplyName,
    plan: employee.monthRate.find(({ saleRate }) => sameId(saleRate, employee.saleRate))?.name ?? '',
  },
})

/** Returns the roles under their categories. Only roles can be chosen, since a category has no id here. */
export function roleTree(entries: readonly (RoleCategory | Role)[]): CategoryNode[] {
  const leaf = ({ id, name }: Role) => ({ id, label: name, children: [] })
  const isCategory = (entry: RoleCategory | Role): entry is RoleCategory => 'cateId' in entry && entry.cateId > 0
  const others = entries.filter((entry): entry is Role => !isCategory(entry))
  return [...entries.filter(isCategory), { cateName: '未分类', roles: others }]
    .filter(({ roles }) => roles.length).map(({ cateName, roles }) => ({ id: 0, label: cateName, children: roles.map(leaf) }))
}

interface Month { year: number; month: number }
const monthText = ({ year, month }: Month) => `${year}-${twoDigits(month)}`

/**
 * Returns a history, oldest month first, with new values from the given month on. `isNone`: the values are empty, which adds no
 * entry before later ones.
 */
export function setFrom<Values extends object>(history: readonly (Month & Values)[], from: string, values: Values, isNone = false) {
  const [year, month] = from.split('-').map(Number) as [number, number]
  const entry = { month, year, ...values }
  const at = history.findIndex((other) => monthText(other) >= from)
  const next = history[at]
  if (next && monthText(next) === from) return history.map((other) => (other === next ? entry : other))
  if (next) return isNone ? history : [...history.slice(0, at), entry, ...history.slice(at)]
  const last = history.at(-1)
  const isSame = Object.entries(values).every(([name, value]) => String(last?.[name as keyof Values] || '') === String(value || ''))
  return isSame ? history : [...history, entry]
}
