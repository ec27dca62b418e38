/*
 * Builds the fixed category trees, two levels deep, that other seed data refers to by id or by
 * name. Each comes from an outline of labels with the names below them.
 */
import type { CategoryNode } from '../../src/api/records/product'

type Outline = Record<string, string[]>

function tree(outline: Outline): CategoryNode[] {
  // The counter starts over for each tree and numbers a parent before its children: 男鞋 is 1, its
  // three kinds are 2 to 4, 女鞋 is 5. A name put in between shifts the ids after it.
  let id = 0
  return Object.entries(outline).map(([label, below]) => {
    const parent = { id: ++id, label, pid: 0 }
    return { ...parent, children: below.map((name) => ({ id: ++id, label: name, pid: parent.id, children: [] })) }
  })
}

export const productCategories = tree({
  男鞋: ['商务皮鞋', '休闲板鞋', '工装靴'],
  女鞋: ['平底单鞋', '高跟鞋', '短靴', '凉鞋'],
  童鞋: ['儿童运动鞋', '儿童皮鞋'],
  劳保鞋: ['钢头安全鞋'],
  配件: ['鞋垫', '鞋带', '护理用品', '印刷纸张'],
})

export const customerCategories = tree({
  批发商: ['一级批发', '二级批发'],
  零售: ['鞋店', '商场专柜'],
  电商: ['天猫店铺', '直播带货'],
  外贸: [],
})

export const financeCategories = tree({
  收入: ['边角料出售', '来料加工费', '利息收入'],
  支出: ['工资', '房租水电', '办公用品', '运费', '设备维修', '招待费'],
})

export const materialCategories = tree({
  面料: ['牛皮', '超纤革', '网布'],
  里料: ['猪皮里', '布里'],
  鞋底: ['橡胶底', 'TPR底', 'PU底'],
  辅料: ['胶水', '车线', '鞋眼扣', '拉链'],
  包装: ['鞋盒', '外箱', '包装纸'],
})

export const supplierCategories = tree({ 皮革厂: [], 鞋底厂: [], 辅料商: [], 包装厂: [], 外协加工: ['绣花', '热切'] })

export const departments = tree({
  总经办: [],
  生产部: ['裁断车间', '针车车间', '成型车间', '包装车间'],
  仓储部: ['成品仓', '材料仓'],
  销售部: ['国内销售', '电商销售'],
  行政财务部: ['财务', '人事'],
  开发部: [],
})
