import { products } from './products'
import { seeded, timeAgo } from './seed'
import { employees } from './staff'
import { customers } from './customers'

/** Units that entered a warehouse, or left it when `unit` is below 0. */
export interface Movement {
  id: number
  pid: number
  spid: number
  unit: number
  price: number
  oper: string
  date: string
  eid: number
  cid: number
  wid: number
  pos: string
  note: string
  /** The stock code that was scanned, 0 for none. */
  siid: number
  /** 1 = handed over to the outside warehouse service. */
  kuai: 0 | 1
}

const random = seeded(101)
const keepers = employees.filter(({ roleNames, valid }) => valid && roleNames.includes('仓管'))
const kinds: [oper: string, sign: 1 | -1][] = [['生产入库', 1], ['生产入库', 1], ['扫码出库', -1], ['销售出库', -1], ['其他入库', 1], ['其他出库', -1], ['盘盈', 1]]

/** How the stock came about lately; what lies there now is counted apart. */
export const movements: Movement[] = Array.from({ length: 160 }, (_, index) => {
  const { id: pid, specs, price, warehouse } = random.pick(products)
  const [oper, sign] = random.pick(kinds)
  const isSale = oper === '销售出库' || oper === '扫码出库'
  return {
    id: 160 - index, pid, spid: specs.length ? random.pick(specs).id : 0, unit: sign * random.whole(1, 6) * 12, price: Number(price), oper,
    date: timeAgo(Math.floor(index / 6), 18 - (index % 9), index % 60), eid: random.pick(keepers).id,
    cid: isSale ? random.pick(customers).id : 0,
    wid: Number(warehouse), pos: `A区-0${1 + (index % 8)}`, note: '', siid: 0, kuai: 0,
  }
})
