/*
 * Makes up the carriers and the eighty customers that the demo starts with. A customer's index
 * settles its town, name and phone, while category, rank and, after the first customer, the seller
 * are drawn at random. Carriers have to exist before customers, since each contact draws one, and
 * the staff must include a 业务员 to sell to them. The main contact comes first in the list and
 * shares the customer's phone.
 */
import type { Contact, Customer, Transport } from '../../src/api/records/customer'
import { dayAgo } from '../clock'
import { flat, namesTo, Table } from '../table'
import { customerCategories } from './categories'
import { numbered, seeded } from './seed'
import { employees } from './staff'

export const customerStates = ['合作中', '意向客户', '待跟进', '暂停合作']
export const customerRanks = ['VIP客户', '一级客户', '二级客户', '普通客户']
export const industries = '鞋店,批发市场,电商,商场,外贸公司'
export const sources = '展会,老客户介绍,上门拜访,网络'

const towns: [district: [string, string, string], street: string][] = [
  [['浙江省', '杭州市', '余杭区'], '四季青鞋城'], [['浙江省', '宁波市', '海曙区'], '轻纺城'], [['江苏省', '南京市', '秦淮区'], '夫子庙鞋业市场'],
  [['江苏省', '苏州市', '姑苏区'], '观前街'], [['上海市', '上海市', '普陀区'], '曹安鞋城'], [['广东省', '广州市', '越秀区'], '步云天地'],
  [['广东省', '东莞市', '厚街镇'], '河田鞋材城'], [['福建省', '泉州市', '晋江市'], '陈埭鞋都'], [['四川省', '成都市', '武侯区'], '西部鞋都'],
  [['湖北省', '武汉市', '硚口区'], '汉正街'], [['河南省', '郑州市', '二七区'], '鞋城路'], [['山东省', '济南市', '天桥区'], '泺口服装城'],
  [['河北省', '石家庄市', '长安区'], '南三条'], [['辽宁省', '沈阳市', '沈河区'], '五爱市场'],
]
const brands = ['金履', '步步高升', '顺达', '丽坊', '鸿运', '足缘', '美步', '佳人', '骏马', '宏图', '安实', '新时代', '老城', '天天']
const kinds = ['鞋城', '鞋业商行', '皮鞋专卖', '鞋行', '鞋业贸易']
const surnames = '陈林黄张李王吴刘蔡杨郑周'
const givenNames = ['国强', '美玲', '建平', '晓燕', '志明', '丽娟', '海波', '雅琴']

export const carriers = new Table<Transport>(['顺丰速运', '德邦物流', '安能物流', '中通快运', '温州联托运部', '杭州专线', '广州专线', '客户自提']
  .map((name, index) => ({
    id: index + 1, name, phone: numbered('0577-8881', index + 1), district: ['浙江省', '温州市', index % 2 ? '瓯海区' : '鹿城区'],
    address: `物流中心${index + 1}栋`, sort: index + 1, def: index === 1 ? 1 : 0, valid: 1,
  })))

/**
 * All draws here share this one generator, so a draw that is added, removed or moved shifts the
 * values drawn after it, in later customers too.
 */
const random = seeded(37)
const person = () => random.pick([...surnames]) + random.pick(givenNames)
let contactId = 0
function contact(phone: string, main: 0 | 1, [district, street]: (typeof towns)[number]): Contact {
  const carrier = random.pick(carriers.rows)
  return {
    id: ++contactId, name: person(), phone, qq: '', wechat: '', transport: carrier.name, transportId: carrier.id,
    district, address: `${street}${random.whole(1, 300)}号`, main,
  }
}

/** What lists show of a customer beside its form. */
export type KnownCustomer = Customer & { beginBill: number; ctimes: number; ftimes: number }

const salespeople = employees.rows.filter(({ roleNames }) => roleNames.includes('业务员'))
/**
 * Only categories without children are given out. 外贸 is among them although it is a top one,
 * because nothing stands below it.
 */
const categories = flat(customerCategories).filter(({ children }) => !children.length)

/** Names on old signs are long. */
const longName = '沈阳市和平区老北市新时代国际鞋业贸易有限公司（五爱市场三楼批发部）'

export const customers = new Table<KnownCustomer>(Array.from({ length: 80 }, (_, index) => {
  const id = 501 + index
  const town = towns[index % towns.length]!
  // Five shares no factor with the 14 brands, so 14 customers in a row get 14 different ones. The
  // added round number gives a town another brand next time: 杭州 has brand 0 at index 0 and (70 +
  // 1) % 14 = 1 at index 14.
  const brand = brands[(index * 5 + Math.floor(index / towns.length)) % brands.length]!
  // Index 1 becomes 宁波足缘鞋城: the city without its 市, brand 5 and kind 0. Index 13 falls on 沈阳, the
  // city in the long name.
  const cname = index === 13 ? longName : index ? `${town[0][1].replace(/市$/, '')}${brand}${kinds[Math.floor(index / 3) % kinds.length]}` : '杭州金履鞋城'
  const phone = numbered('1390000', id)
  const seller = index ? random.pick(salespeople) : salespeople[0]!
  const category = random.pick(categories)
  // Indexes 18, 37, 56 and 75, which are ids 519, 538, 557 and 576, are the customers with valid
  // 0. The first fifty are all in the state 合作中; the rest draw theirs.
  return {
    id, cnumber: numbered('C', id), cname, category: category.id,
    categoryName: namesTo(customerCategories, category.id), phone, rank: random.pick(customerRanks),
    start: dayAgo(500), end: dayAgo(-300), beginBill: random.chance(0.3) ? random.whole(10, 200) * 100 : 0, cmpName: '瑞步鞋业',
    emp: seller.id, empName: seller.name, username: phone, valid: index % 19 === 18 ? 0 : 1,
    contact: [contact(phone, 1, town), ...(random.chance(0.4) ? [contact(numbered('1370000', id), 0, town)] : [])],
    relationship: [], sendLimit: random.chance(0.2) ? 50000 : 0, remark: random.chance(0.2) ? '月结30天' : '', self: 0, protect: 0,
    state: index < 50 ? '合作中' : random.pick(customerStates), hangye: random.pick(industries.split(',')),
    laiyuan: random.pick(sources.split(',')),
    youxiang: '', wangzhi: '', discount: 100, invoice: cname, taxIdentification: '', invoiceaddress: '', invoicephone: '', bankname: '',
    bankaccountnumber: '', member: [], ctimes: random.whole(0, 30), ftimes: random.whole(0, 12),
  }
}))
