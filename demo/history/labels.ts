import { books } from '../books'
import { today } from '../clock'
import { makeMaterialCodes, moveMaterial, purchase } from '../materials'
import { book, makeBundles, markPrinted, openSteps } from '../pieces'
import { addPlan } from '../plans'
import { makeBoxes, stockIn, stockOf, stockOut, takeOut } from '../stock'
import { scanBill } from '../workBills'
import { at, one, random, staff } from './days'
import { shelfFor } from './factory'

const styles = books.products.rows.filter(({ valid, specs, autoStockin }) => valid & 4 && specs.length && !autoStockin)
const fixed = styles.filter(({ scanfree }) => !scanfree)
const free = styles.filter(({ scanfree }) => scanfree)

/** Bundles of a sample order, and how many steps are booked on each. */
const samples: [steps: number, style: typeof styles[number]][] = [
  [2, fixed[0]!], [2, fixed[0]!], [2, fixed[1]!], [2, fixed[2]!], [0, fixed[3]!], [12, fixed[3]!], [14, fixed[4]!], [2, free[0]!], [13, fixed[5]!],
]
/** The piece worker does all the sewing: on the first of a month, too, she has wages to look at. */
const workerFor = (role: string) => (role === '车工' ? 2 : random.pick(staff(role)).id)
/** Whatever else is made, somebody books piece work today. */
export function makeSamples() {
  for (let step = 0; step < 14; step++) {
    at(7, step * 4)
    for (const [index, [steps]] of samples.entries()) {
      const bundle = books.pieceCodes.find(index + 1)!
      const [next] = openSteps(bundle)
      if (next && step < steps) book(bundle, next.prid, workerFor(next.roleNames[0]!))
    }
  }
}

/** Labels to be scanned, always under the same codes: README.md says what each is good for. */
export function printLabels() {
  const items = samples.map(([, { id: pid, specs }]) => ({ pid, spid: random.pick(specs).id, unit: 12 }))
  const plan = addPlan({ id: 31, eid: one('生产主管'), items, note: '样单' })
  const about = { snumber: plan.number, planId: plan.id }
  items.forEach((item, index) => makeBundles([item], { ...about, id: index + 1, cuid: index % 2 ? 501 : 0 }))
  const boxed = Array.from({ length: 17 }, (_, index) => {
    const { id: pid, specs } = random.pick(styles)
    const { id: spid } = random.pick(specs)
    makeBoxes([{ pid, spid, unit: 12 }], { ...about, id: index + 1, cid: index === 4 ? 501 : 0 })
    return spid
  })

  // What the web shop sells is sent before it is made, but for what lies in those boxes: it would be taken off them.
  const { id: pid, specs, warehouse } = books.products.rows.find(({ warehouse: home }) => books.warehouses.find(home)?.negative)!
  const { id: spid } = specs.find((spec) => !stockOf(pid, spec.id) && !boxed.includes(spec.id)) ?? specs[0]!
  takeOut({ pid, spid, unit: 7, wid: Number(warehouse) }, { oper: '其他出库', eid: 3, note: '直播间先发' })

  const leather = books.materials.rows.filter(({ supply }) => supply === 701).slice(0, 3)
  purchase({
    id: 32, supply: 701, eid: one('采购员'), decided: 2, remark: '请分批送货',
  }, leather.map(({ id: mid, specs }, index) => ({ mid, msid: specs[0]!.id, amount: (index + 1) * 150 })))
}

/** Some of those boxes are in stock, and two have left. They come after the last shipment, which would take them. */
export function storeBoxes() {
  for (let id = 11; id <= 17; id++) {
    const box = books.boxes.find(id)!
    stockIn(box, { oper: '生产入库', eid: 3, pos: shelfFor(box.pid) })
    if (id > 15) stockOut(box, { oper: '其他出库', eid: 3, note: '样品' })
  }
}

/** Labels get torn on the way through the workshop. */
export function replaceLabels(count: number) {
  const torn = books.pieceCodes.rows.filter((code) => code.date < today() && openSteps(code).length).slice(0, count)
  markPrinted(torn.map(({ id }) => String(id)))
}

/** Labels of leather: the first three wait to be scanned in, the others lie in stock. */
export function labelMaterial() {
  const { id: mid, specs } = books.materials.rows.find(({ supply }) => supply === 701)!
  for (const { id, msid, amount } of makeMaterialCodes([{ mid, msid: specs[0]!.id, amount: 42.5, copies: 8, note: '整张' }])) {
    if (id > 3) moveMaterial({ mid, msid, amount, wid: 1, oper: '扫码入库', eid: one('仓管'), codeId: id })
  }
}

/** Work bills: the first twelve are there to be scanned, the others were. */
export function printWorkBills() {
  for (let id = 1; id <= 40; id++) {
    const { id: pid, specs, process } = styles[id % styles.length]!
    const { prid, price1 = 0 } = process[id % 5]!
    const bill = books.workBills.add({
      code: `G${String(id).padStart(5, '0')}`, pid, spid: specs[0]!.id, prid, price: price1, unit: 24, wbnumber: `GP${250900 + Math.floor(id / 4)}`,
    })
    if (id > 12) scanBill(bill.id, random.pick(staff('车工')).id)
  }
}
