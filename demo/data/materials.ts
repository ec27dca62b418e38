/*
 * Builds the demo's material warehouses, suppliers and materials from two compact tables when the
 * module loads. Suppliers get their ids from their place in the first table, and a material finds
 * its supplier by looking up who sells its category there. Names in the tables are matched against
 * the category trees, so a category has to be spelled alike in both.
 */
import type { MaterialDetail, MaterialSpec, MaterialWarehouse, SupplierDetail } from '../../src/api/records/material'
import { timeAgo } from '../clock'
import { flat, namesTo, Table } from '../table'
import { materialCategories, supplierCategories } from './categories'
import { numbered, seeded } from './seed'

/** What a plan needs lies in one place: it is taken from there with one requisition. */
export const materialWarehouses = new Table<MaterialWarehouse>(['材料仓', '样料仓']
  .map((name, index) => ({ id: index + 1, name, sort: index + 1, remark: '' })))

/** Name, category and what they sell. */
const houses: [name: string, kind: string, sells: string[]][] = [
  ['温州宏达皮革', '皮革厂', ['牛皮', '猪皮里']], ['平阳水头兴业皮革', '皮革厂', ['牛皮', '超纤革']], ['晋江兴隆网布', '辅料商', ['网布', '布里']],
  ['瑞安华底橡胶', '鞋底厂', ['橡胶底', 'TPR底']], ['温州恒发聚氨酯', '鞋底厂', ['PU底']], ['南光树脂胶业', '辅料商', ['胶水']],
  ['义乌金线车线行', '辅料商', ['车线', '拉链']], ['东莞精工五金', '辅料商', ['鞋眼扣']], ['苍南美达包装', '包装厂', ['鞋盒', '包装纸']],
  ['瓯海通达纸箱', '包装厂', ['外箱']], ['鹿城电脑绣花厂', '外协加工', []], ['双屿热切加工部', '外协加工', []],
]

const random = seeded(41)

/**
 * The id is 701 plus the position in `houses`, and materials compute the same sum, so a new house
 * belongs at the end. A `kind` that is no label in `supplierCategories` stops the load with an
 * error.
 */
export const suppliers = new Table<SupplierDetail & { beginBill: number; beginReceive: number }>(houses.map(([name, kind], index) => {
  const id = 701 + index
  return {
    id, number: numbered('S', id), name, contact: `${random.pick([...'陈林黄张李王'])}经理`, phone: numbered('1360000', id),
    district: ['浙江省', '温州市', '瓯海区'], address: `工业园${index + 1}号`, mail: '', remark: '', beginBill: 0, beginReceive: 0,
    category: flat(supplierCategories).find(({ label }) => label === kind)!.id, categoryStr: kind,
  }
}))

/** Category, unit word, price, names, and the values of the two spec dimensions. */
const goods: [category: string, packing: string, price: number, names: string, spec1: string, spec2: string][] = [
  ['牛皮', '尺', 18.5, '头层黄牛皮 油蜡牛皮 磨砂牛皮 漆皮 疯马皮', '黑色 棕色 酒红', '1.2mm 1.4mm'],
  ['超纤革', '米', 46, '超纤荔枝纹 超纤平纹', '黑色 白色', '1.0mm'],
  ['网布', '米', 22, '三明治网布 飞织鞋面', '黑色 灰色 白色', '1.5m'],
  ['猪皮里', '尺', 6.8, '猪皮里革 猪皮二层', '本色 黑色', '0.6mm'],
  ['布里', '米', 9.5, '丽新布 天鹅绒里布', '米色', '1.5m'],
  ['橡胶底', '双', 12.5, '牛筋底 橡胶大底 防滑工装底', '黑色 棕色', '39 40 41 42 43 44'],
  ['TPR底', '双', 8.6, 'TPR女单底', '黑色 米色', '35 36 37 38 39'],
  ['TPR底', '双', 8.6, 'TPR童鞋底', '黑色 米色', '26 27 28 29 30 31 32 33 34 35'],
  ['PU底', '双', 14.2, 'PU安全鞋底 PU坡跟底', '黑色', '38 39 40 41 42 43 44 45'],
  ['胶水', '千克', 18.5, '白乳胶 聚氨酯胶 黄胶 处理剂', '', ''],
  ['车线', '卷', 16, '邦迪线 涤纶高强线 腊线', '黑色 白色 棕色', '3股'],
  ['鞋眼扣', '包', 12, '铜鞋眼 D型扣 孟克扣', '银色 古铜', '8mm'],
  ['拉链', '条', 1.8, '5号尼龙拉链 隐形拉链', '黑色', '15cm 20cm'],
  ['鞋盒', '个', 2.1, '男鞋盒 女鞋盒 童鞋盒 靴盒', '', ''],
  ['外箱', '个', 6.5, '12双外箱 10双外箱', '', ''],
  ['包装纸', '包', 18, '拷贝纸', '', ''],
  ['包装纸', '个', 0.15, '干燥剂', '', ''],
]

/**
 * Runs on over all materials, so a spec id is unique across them and not just within one. It has
 * to be declared above `materials`, whose rows are built at once.
 */
let specId = 0
/**
 * Splitting an empty string yields one empty word; the filter turns that into an empty list.
 */
const values = (text: string) => text.split(' ').filter(Boolean)
/**
 * Pairs every value of one dimension with every value of the other. An empty dimension counts as
 * one blank value, so glue still gets a single spec, while three colours in two thicknesses make
 * six.
 */
function specsOf(spec1: string[], spec2: string[], price: number): MaterialSpec[] {
  return (spec1.length ? spec1 : ['']).flatMap((one) => (spec2.length ? spec2 : ['']).map((other) =>
    ({ id: ++specId, spec1: one, spec2: other, barCode: '', price, img: [] })))
}

let materialId = 0
export interface KnownMaterial extends MaterialDetail { spec1: string[]; spec2: string[]; cdate: string }
/**
 * The first house that sells the category becomes the supplier: 牛皮 is sold by two and goes to 701.
 * A category that nobody sells would get 700, which is no supplier's id. `inter` is 0 for the
 * measured units 尺, 米 and 千克, and 1 for counted ones.
 */
export const materials = new Table<KnownMaterial>(goods.flatMap(([category, packing, price, names, spec1, spec2]) => values(names).map((name) => {
  const node = flat(materialCategories).find(({ label }) => label === category)!
  const id = ++materialId
  return {
    id, number: numbered('M', id), name, cate: node.id, cateStr: namesTo(materialCategories, node.id),
    barCode: '', packing, price, pinpai: '', chandi: '浙江', remark: '', inter: ['尺', '米', '千克'].includes(packing) ? 0 : 1, img: [],
    supply: 701 + houses.findIndex(([, , sells]) => sells.includes(category)),
    cdate: timeAgo(450 - id), spec1: values(spec1), spec2: values(spec2), specs: specsOf(values(spec1), values(spec2), price),
  }
})))
