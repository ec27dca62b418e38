/*
 * Generates the demo's catalogue, with specs, barcodes, routings and prices, from one line per
 * category. Each style name in a line becomes a product, and whether the line has a size range
 * decides if it is treated as a shoe or as an accessory. That choice then runs through number,
 * specs, routing and texts. Everything is built while the module loads, so the tables and counters
 * used have to stand above the last statement, and categories, processes and warehouses must exist
 * by then.
 */
import type { BoxGauge, GeneralSetting, ProductDetail, ProductProcess, ProductSpecDetail, SpecModule } from '../../src/api/records/product'
import { dayAgo } from '../clock'
import { flat, namesTo, Table } from '../table'
import { productCategories } from './categories'
import { processes } from './processes'
import { numbered, seeded } from './seed'
import { warehouses } from './warehouses'

/** Each with the colour that pictures are drawn in; a note follows a name behind "$c$". */
export const colors: Record<string, string> = {
  '黑色$c$01号皮': '2f3238', '棕色$c$03号皮': '7a4f34', 藏青: '2f4163', 灰色: '8b9098', 军绿: '5d6848', '卡其$c$磨砂': 'a98c5f',
  酒红: '7b2f3c', 白色: 'e8e6e1', 米色: 'd9c7a5', 粉色: 'e3a9b0', 浅蓝: '8fb4d3', 银色: 'b9bec6',
}
/**
 * The sizes 26 to 45 as text. The slices below count from 26: 13 to 19 gives 39 to 44, and 9 to 14
 * gives 35 to 39.
 */
const sizes = Array.from({ length: 20 }, (_, index) => String(index + 26))

export const generalSetting: GeneralSetting = {
  label: ['新品', '热销', '清仓', '定制', '外贸'],
  color: Object.keys(colors),
  size: [...sizes, '均码'],
  other: [
    { name: '男鞋标准', color: ['黑色$c$01号皮', '棕色$c$03号皮'], size: sizes.slice(13, 19) },
    { name: '女鞋标准', color: ['黑色$c$01号皮', '白色', '米色'], size: sizes.slice(9, 14) },
  ],
}

export const boxGauges: BoxGauge[] = [
  { value: '男鞋盒', area: '33*21*12' }, { value: '女鞋盒', area: '29*18*10' }, { value: '靴盒', area: '38*30*13' },
]

/** Category, first and last size, price, and the styles' names. */
const lines: [category: string, first: number, last: number, price: number, names: string][] = [
  ['商务皮鞋', 39, 44, 138, '系带德比鞋 三接头牛津鞋 布洛克雕花皮鞋 一脚蹬乐福鞋 孟克扣皮鞋 圆头通勤皮鞋 内增高商务鞋'],
  ['休闲板鞋', 39, 44, 98, '头层牛皮板鞋 复古板鞋 软底豆豆鞋 帆船鞋 轻便休闲鞋 透气网面休闲鞋 高帮板鞋'],
  ['工装靴', 39, 44, 188, '工装短靴 马丁靴 切尔西靴 羊毛里雪地靴'],
  ['平底单鞋', 35, 39, 88, '软底平底鞋 玛丽珍鞋 方头奶奶鞋 芭蕾舞鞋 护士鞋 妈妈鞋'],
  ['高跟鞋', 35, 39, 118, '尖头细跟鞋 粗跟单鞋 绒面高跟鞋 坡跟鞋 猫跟鞋'],
  ['短靴', 35, 39, 158, '粗跟短靴 弹力瘦瘦靴 侧拉链短靴 加绒棉靴'],
  ['凉鞋', 35, 39, 78, '罗马凉鞋 厚底凉鞋 一字带凉鞋 编织凉鞋'],
  ['儿童运动鞋', 26, 35, 68, '儿童网面跑鞋 儿童魔术贴板鞋 儿童二棉鞋 儿童篮球鞋 学步鞋'],
  ['儿童皮鞋', 26, 35, 72, '儿童演出皮鞋 公主蝴蝶结皮鞋 校园皮鞋'],
  ['钢头安全鞋', 38, 45, 108, '防砸安全鞋 绝缘安全鞋 防滑厨师鞋 耐油工作鞋 透气防刺穿鞋 高帮防砸靴'],
  ['鞋垫', 0, 0, 6, '乳胶鞋垫 除臭鞋垫 半码垫 加绒鞋垫'],
  ['鞋带', 0, 0, 2, '圆蜡鞋带 扁鞋带'],
  ['护理用品', 0, 0, 9, '木鞋撑 防尘鞋套 防磨后跟贴'],
  ['印刷纸张', 0, 0, 1, '157g铜版纸 250g白卡 300g灰板'],
]

const random = seeded(23)
/**
 * '黑色$c$01号皮' becomes 黑色 and 01号皮; a colour without a note gives one part, so the second is
 * undefined.
 */
const noted = (color: string) => color.split('$c$') as [string, string?]
/**
 * Thirteen digits: product 5 with spec 2 gives 6921340005002. Spec 0 is the product's own code,
 * which is why specs count from 1.
 */
const barCode = (pid: number, spec: number) => `69${String(21340000 + pid).padStart(8, '0')}${String(spec).padStart(3, '0')}`
/** The demo company draws what lies there. */
const photo = (color: string) => `/upload/shoe/${colors[color]}.svg`

/** Steps of the routing: accessories are only checked and packed. */
function routing(isShoe: boolean): ProductProcess[] {
  // Drawn once per product, so all its steps rise by the same share: at 0.5, a rate of 2.8 becomes
  // 4.2. The second rate stays as it is.
  const extra = random.whole(0, 6) / 10
  return processes.rows.filter(({ name }) => isShoe || name === '质检' || name === '包装').map((process) => ({
    prid: process.id, name: process.name, price1: Number(((process.price1 ?? 0) * (1 + extra)).toFixed(2)), price2: process.price2,
    jump: process.name === '打孔' ? 1 : 0, remark: '', roles: process.roles, roleNames: process.roleNames, rolePrices: [], datePrices: [],
  }))
}

/**
 * Counts on across products, unlike the spec number in the barcode, which starts again at 1 for
 * each.
 */
let specId = 0
function specsOf(pid: number, module: SpecModule, price: number): ProductSpecDetail[] {
  // Every colour in every size: two colours in 39 to 44 make twelve specs. Without sizes there are
  // none, whatever the colours.
  return module.color.flatMap((color) => module.size.map((size) => ({ color, size }))).map(({ color, size }, index) => {
    // The spec keeps name and note apart, but the photo needs the full colour, since that is the
    // key in `colors`.
    const [name, colorNote = ''] = noted(color)
    return {
      id: ++specId, color: name, colorNote, size, note: '', code: barCode(pid, index + 1), qcode: '', price, retail: price * 2, unit: 12,
      wid: 1, pos: '', valid: 1, svalid: 1, jvalid: 1, img: [photo(color)], existProcess: 0,
    }
  })
}

/** `date` is the day on which it was entered. */
export type KnownProduct = ProductDetail & { date: string }

function product(id: number, name: string, [category, first, last, base]: (typeof lines)[number]): KnownProduct {
  const isShoe = first > 0
  const isPaper = category === '印刷纸张'
  const leaf = flat(productCategories).find(({ label }) => label === category)!
  // Shoes move from the base in steps of five, so a draw of -2 turns 138 into 128. Accessories
  // keep the base price.
  const price = isShoe ? base + random.whole(-2, 6) * 5 : base
  // Men's shoes come in the dark colours, which stand first.
  const start = last >= 44 ? random.whole(0, 3) : random.whole(5, 9)
  // There are twelve colours, so even a start at 9 leaves three to take. New starts have to
  // respect that.
  const palette = Object.keys(colors).slice(start, start + random.whole(2, 3))
  // Accessories run from 0 to 0, which no size meets, so they end up without specs and are
  // referred to with spid 0.
  const module = { name: '常规', color: palette, size: sizes.filter((size) => Number(size) >= first && Number(size) <= last) }
  const warehouse = category === '凉鞋' ? 2 : 1
  // The entry date moves on by 18 days per id. The 63rd and last product was entered 16 days ago;
  // one more would land in the future unless 1150 is raised.
  return {
    id, number: isShoe ? `RB${6000 + id * 7}` : numbered('PJ', id, 3), name, code: barCode(id, 0),
    year: new Date().getFullYear() - (id % 3 === 0 ? 1 : 0),
    category: leaf.id, categorys: namesTo(productCategories, leaf.id), spec: isShoe ? `${first}-${last}码` : '',
    basePack: isPaper ? '张' : '双', packing: '件', unit: isPaper ? 100 : 12, price, retail: price * 2, warehouse,
    warehouseName: warehouses.find(warehouse)!.name, pos: '', remark: '', minstock: isPaper ? 0 : 60, display: 1,
    normal: random.chance(0.3) ? 1 : 0, banProcessIn: 0, out: 1, qcode: '', box: isShoe ? '男鞋盒' : '', boxValue: isShoe ? '33*21*12' : '',
    packnote: isPaper ? '' : '12双/件', moju: isShoe ? `M${100 + (id % 17)}` : '', dengji: '合格品', chandi: '浙江温州',
    caizhi: isShoe ? '帮面牛皮革，鞋底橡胶' : '', shiyongshuoming: isShoe ? '避免浸水和暴晒，用软布擦拭' : '',
    zhixingbiaozhun: isShoe ? 'QB/T 1002-2015' : '', sanbao: isShoe ? '三个月内开胶断底包修' : '', zixunrexian: '0577-88880000',
    discount: 0, isParts: isShoe ? 0 : 1, scanfree: id % 5 === 0 ? 1 : 0, autoStockin: isShoe && id % 11 === 3 ? 1 : 0, complete: 0,
    img: isShoe ? [photo(palette[0]!)] : [], label: random.chance(0.5) ? [random.pick(generalSetting.label)] : [],
    // Accessories are not made here, paper is not sold, and two styles have run out of the order book.
    valid: isShoe ? (id === 9 || id === 27 ? 6 : 7) : isPaper ? 2 : 3,
    appSpec: [], process: routing(isShoe), tabSpec: isShoe ? [module] : [], specs: specsOf(id, module, price), date: dayAgo(1150 - id * 18),
  }
}

let productId = 0
/**
 * Ids follow the order of `lines` and of the names in them. A style inserted in the middle shifts
 * the later ids, and with them the two styles that `product` singles out as 9 and 27.
 */
export const products = new Table(lines.flatMap((line) => line[4].split(' ').map((name) => product(++productId, name, line))))
