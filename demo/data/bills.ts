import { Table } from '../table'
import { materials } from './materials'
import { products } from './products'

/** What one unit of a product spec takes of a material. */
export interface BillLine { id: number; pid: number; spid: number; mid: number; msid: number; amount: number; price: number | null; remark: string; use: string }

const named = (name: string) => materials.rows.find((one) => one.name === name)!
type Part = [use: string, material: string, amount: number]
const packing: Part[] = [['外箱', '12双外箱', 0.0833], ['防潮', '干燥剂', 1]]
const glue: Part[] = [['胶粘', '聚氨酯胶', 0.04], ['缝线', '涤纶高强线', 0.018]]

/** By the kind of shoe, which its top category names. */
const parts: Record<string, Part[]> = {
  男鞋: [['帮面', '头层黄牛皮', 1.45], ['内里', '猪皮里革', 1.2], ['大底', '橡胶大底', 1], ['包装', '男鞋盒', 1], ...glue, ...packing],
  女鞋: [['帮面', '油蜡牛皮', 0.85], ['内里', '丽新布', 0.15], ['大底', 'TPR女单底', 1], ['包装', '女鞋盒', 1], ...glue, ...packing],
  童鞋: [['帮面', '三明治网布', 0.22], ['内里', '天鹅绒里布', 0.14], ['大底', 'TPR童鞋底', 1], ['包装', '童鞋盒', 1], ...glue, ...packing],
  劳保鞋: [['帮面', '疯马皮', 1.1], ['内里', '丽新布', 0.2], ['大底', 'PU安全鞋底', 1], ['包装', '男鞋盒', 1], ...glue, ...packing],
}

/** The material's spec that fits the shoe: soles in its size, and in its colour where there is one. */
function fitting(name: string, color: string, size: string) {
  const { specs } = named(name)
  const sized = specs.filter(({ spec2 }) => spec2 === size)
  const choice = sized.length ? sized : specs
  return choice.find(({ spec1 }) => spec1 && color.startsWith(spec1)) ?? choice[0]!
}

let lastId = 0
export const bills = new Table<BillLine>(products.rows.flatMap(({ id: pid, categorys, specs }) => specs.flatMap(({ id: spid, color, size }) =>
  (parts[categorys[0]!] ?? []).map(([use, name, amount]) => {
    const { id: msid, price } = fitting(name, color, size)
    return { id: ++lastId, pid, spid, mid: named(name).id, msid, amount, price, remark: '', use }
  }))))
