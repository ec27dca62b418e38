/*
 * Builds the staff of the demo company at load: roles are numbered from the groups, then each
 * person becomes an employee with an id that follows from his place in the list. Wages, dates and
 * addresses are drawn from one seeded sequence, so a changed order of people or of draws alters
 * everybody after it.
 */
import type { EmployeeDetail, RoleName } from '../../src/api/records/system'
import { twoDigits } from '../../src/plain/dates'
import { dayAgo, timeAgo } from '../clock'
import { flat, Table } from '../table'
import { departments } from './categories'
import { numbered, seeded } from './seed'

/** Role, department, and the people in both. The first four are those whom the demo accounts name. */
const groups: [role: string, department: string, people: string][] = [
  ['管理员', '总经办', '陈晓东'],
  ['车工', '针车车间', '李秀英'],
  ['仓管', '成品仓', '王建国'],
  ['业务员', '国内销售', '赵敏'],
  ['生产主管', '生产部', '周志强'],
  ['裁断工', '裁断车间', '吴国平 郑海涛 孙丽华'],
  ['车工', '针车车间', '张桂兰 刘春梅 黄秀珍 徐玉兰 何翠平 马金凤 罗小红 梁彩霞'],
  ['针车组长', '针车车间', '宋美琴'],
  ['成型工', '成型车间', '谢大勇 韩卫东 唐建军 冯永福 董志伟 萧国庆'],
  ['质检员', '成型车间', '程雪梅 曹慧敏'],
  ['包装工', '包装车间', '袁巧云 邓小芳 许丹丹'],
  ['仓管', '材料仓', '傅长青'],
  ['业务员', '国内销售', '沈佳怡 曾文博'],
  ['电商客服', '电商销售', '彭思琪 吕晓燕'],
  ['会计', '财务', '苏静 蒋丽萍'],
  ['人事', '人事', '蔡文娟'],
  ['采购员', '行政财务部', '贾志刚'],
  ['版师', '开发部', '丁一鸣 魏俊杰'],
  ['司机', '仓储部', '薛立新'],
]

/**
 * Roles in no category, here 管理员, get category 0 in the table of roles.
 */
export const roleCategories = [
  { cateId: 1, cateName: '生产', sort: 1, roles: ['生产主管', '裁断工', '车工', '针车组长', '成型工', '质检员', '包装工'] },
  { cateId: 2, cateName: '仓储', sort: 2, roles: ['仓管', '司机'] },
  { cateId: 3, cateName: '销售', sort: 3, roles: ['业务员', '电商客服'] },
  { cateId: 4, cateName: '行政', sort: 4, roles: ['会计', '人事', '采购员', '版师'] },
]

/**
 * The set drops repeated roles and keeps the first place of each: 车工 stands in two groups and is
 * role 2.
 */
export const roleNames: RoleName[] = [...new Set(groups.map(([role]) => role))].map((name, index) => ({ id: index + 1, name }))
/**
 * Throws for a role that no group names.
 */
export const roleId = (name: string) => roleNames.find((role) => role.name === name)!.id

/**
 * Their fixed wage takes no draw from the random sequence.
 */
const pieceWorkers = ['裁断工', '车工', '成型工', '包装工']
const random = seeded(11)
const streets = ['瓯海大道', '车站大道', '人民东路', '双屿街道', '藤桥镇工业路']

/** The bound e-mail address, empty when there is none, the machine that the employee works at, and when he last signed in. */
export type KnownEmployee = EmployeeDetail & { email: string; mid: number; login: string }

/** An entry of the salary history: what holds from a day's month on. */
export const salaryFrom = (day: string, { salary, postSalary }: Pick<KnownEmployee, 'salary' | 'postSalary'>) =>
  ({ year: Number(day.slice(0, 4)), month: Number(day.slice(5, 7)), salary: Number(salary), postSalary: Number(postSalary) })

/** What holds on a day. */
export function salaryOn(employee: KnownEmployee, day: string) {
  // Expects the history oldest first, so the reversed search meets the latest entry that has
  // begun. "2026-03" sorts before "2026-03-15", so an entry counts from the first day of its
  // month. A day before all entries gets the employee's present wage.
  const { salary, postSalary } = [...employee.monthSalary].reverse().find(({ year, month }) => `${year}-${twoDigits(month)}` <= day) ?? employee
  return { salary: Number(salary), postSalary: Number(postSalary) }
}

/**
 * The second pass adds the history, because salaryFrom needs the finished wage and starting day.
 */
export const employees = new Table<KnownEmployee>(groups
  .flatMap(([role, department, people]) => people.split(' ').map((name) => ({ name, role, department })))
  .map(({ name, role, department }, index): KnownEmployee => {
    // Counted over all groups. Others rely on it: warehouse 3 authorises employee 3, and id 30 is
    // the one who has left.
    const id = index + 1
    const category = flat(departments).find(({ label }) => label === department)!
    // Who is paid by the piece has a small fixed wage.
    const salary = pieceWorkers.includes(role) ? 2200 : random.whole(45, 90) * 100
    // The draws happen in the order of the properties: formal, induction, then street and house
    // number. Id 2 gets the number E002.
    return {
      id, name, number: numbered('E', id, 3), phone: numbered('1380000', id), rank: id === 1 ? 2 : 3,
      roleIds: [roleId(role)], roleNames: [role], valid: id === 30 ? 0 : 1, formal: random.chance(0.9) ? 1 : 0,
      induction: dayAgo(name === '薛立新' ? 40 : random.whole(450, 3000)), leave: id === 30 ? dayAgo(20) : '',
      category: category.id, categoryName: category.label, email: '', mid: 0, login: timeAgo(index % 30), img: '', poname: role,
      company: [], engineer: 0, showBom: id === 1 ? 1 : 0, address: `温州市${random.pick(streets)}${random.whole(1, 400)}号`,
      remark: '', supplyId: '', supplyName: '', paySearch: '', rate: 0, saleRate: 0, salary, postSalary: 300, post: 1,
      protectLimit: 50, idCard: '', idFront: '', idReverse: '', monthRate: [], monthSalary: [],
    }
  }).map((one) => ({ ...one, monthSalary: [salaryFrom(one.induction, one)] })))

export const employee = (name: string) => employees.rows.find((one) => one.name === name)!
