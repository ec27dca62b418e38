import { books } from '../books'
import { now, today } from '../clock'
import type { Bundle } from '../data/pieces'
import type { KnownPlan } from '../data/plans'
import type { PlateBundle } from '../data/plates'
import { routingOf } from '../goods'
import { openOrders, unsentOf, validLines } from '../orders'
import { book, makeBundles, openSteps } from '../pieces'
import { addPlan } from '../plans'
import { bundlesOn, makePlate, produce } from '../production'
import { homeOf, makeBoxes, stockIn, stockOf } from '../stock'
import { at, daysSince, one, random, staff } from './days'
import { fetchMaterial } from './purchasing'

/** A plan, or what stands in its place. */
type Work = Pick<KnownPlan, 'id' | 'number' | 'cid' | 'oid' | 'items'>
interface Job { plan: Work; pieces: Bundle[]; plates: PlateBundle[] }
/** What is on the shop floor, and what is ready to be packed. */
let jobs: Job[] = []
let done: { pid: number; spid: number; unit: number; plan: Work }[] = []

/** When each order's latest plan was done; empty while it runs. */
const planned = new Map<number, string>()
const key = ({ pid, spid }: { pid: number; spid: number }) => `${pid}/${spid}`

/** What orders lack is planned: one plan an order, and a further one when others were quicker to take the goods. */
export function planOrders() {
  const free = new Map<string, number>()
  for (const order of openOrders()) {
    const items = validLines(order.id).filter((line) => line.spid && unsentOf(line)).flatMap((line) => {
      const stock = free.get(key(line)) ?? stockOf(line.pid, line.spid, homeOf(line.pid))
      const unit = unsentOf(line)
      free.set(key(line), stock - unit)
      return stock < unit ? [{ pid: line.pid, spid: line.spid, unit: Math.ceil((unit - Math.max(0, stock)) / 12) * 12 + (random.chance(0.35) ? 12 : 0) }] : []
    })
    const finished = planned.get(order.id)
    if (!items.length || finished === '' || (finished && daysSince(finished) < 5)) continue
    planned.set(order.id, '')
    const plan = addPlan({
      items, eid: one('生产主管'), cid: order.cid, oid: order.id, 
      note: finished ? '补单' : random.chance(0.15) ? '先做大码' : '', number: finished ? `${order.number}-${finished.slice(5, 10)}` : '',
    })
    fetchMaterial(plan, () => start(plan))
  }
}

const start = (plan: KnownPlan) =>
  jobs.push({ plan, pieces: makeBundles(plan.items, { snumber: plan.number, planId: plan.id, cuid: plan.cid, oid: plan.oid }), plates: [] })

const womens = books.products.rows.filter(({ categorys }) => categorys.includes('女鞋'))
/** Women's shoes of one colour are made for the stock: cut in a whole plate, without a plan. Of leather that was left over, that starts at once. */
export function makeForStock(isLeftOver = false) {
  const { id: pid, specs } = random.pick(womens)
  const { color } = random.pick(specs)
  const items = specs.filter((spec) => spec.color === color).map(({ id: spid }, place) => ({ pid, spid, unit: 12, pack: `${place + 1}扎` }))
  const plan = { id: 0, number: `CP${today().slice(2).replaceAll('-', '')}`, cid: 0, oid: 0, items }
  const cut = () => jobs.push({ plan, pieces: [], plates: [...bundlesOn(makePlate(items, { snumber: plan.number }).id)] })
  if (isLeftOver) cut()
  else fetchMaterial(plan, cut)
}

const sewing = [3, 4, 5]
const night = [7, 8, 9, 10, 11]
const workers = new Map(books.processes.rows.map(({ id, roleNames }) => [id, roleNames.flatMap(staff).map((worker) => worker.id)]))
const workerFor = (prid: number) => (sewing.includes(prid) && random.chance(0.3) ? 2 : random.pick(workers.get(prid)!))
const nightWorker = staff('成型工').at(-1)!.id

/** An hour on the shop floor: most bundles get a step further. At night one man lasts and presses what came so far in the afternoon. */
export function work(hour: number, isNight = false) {
  const isDone = (bundle: { pid: number; spid: number; unit: number }, plan: Work) => {
    if (!books.products.find(bundle.pid)!.autoStockin || 'plate' in bundle) done.push({ ...bundle, plan })
  }
  const count = jobs.reduce((sum, { pieces, plates }) => sum + pieces.length + plates.length, 0)
  let turn = 0
  /** Lists show the work in the order in which it was booked. */
  const goOn = () => at(hour, Math.floor((60 * turn++) / count))
  for (const { plan, pieces, plates } of jobs) {
    for (const bundle of [...pieces]) {
      const [step, next] = openSteps(bundle)
      if (!step || random.chance(0.1) || (isNight ? !night.includes(step.prid) : hour > 12 && night.includes(step.prid))) continue
      goOn()
      const isCheck = step.name === '质检'
      book(bundle, step.prid, isNight ? nightWorker : workerFor(step.prid), isCheck ? { checkUnit: bundle.unit - Number(random.chance(0.15)) } : {})
      if (next) continue
      pieces.splice(pieces.indexOf(bundle), 1)
      isDone(bundle, plan)
    }
    if (isNight) continue
    for (const bundle of [...plates]) {
      const steps = routingOf(bundle.pid, bundle.spid)
      const step = steps[made.get(bundle.id) ?? 0]!
      if (random.chance(0.1)) continue
      goOn()
      const eid = workerFor(step.prid)
      produce(bundle, step.prid, eid, bundle.unit)
      if (random.chance(0.02)) {
        produce(bundle, step.prid, eid, 1, true)
        produce(bundle, step.prid, eid, 1)
      }
      made.set(bundle.id, (made.get(bundle.id) ?? 0) + 1)
      if (made.get(bundle.id)! < steps.length) continue
      plates.splice(plates.indexOf(bundle), 1)
      isDone(bundle, plan)
    }
  }
  jobs = jobs.filter(({ plan, pieces, plates }) => {
    const isOver = !pieces.length && !plates.length
    if (isOver) planned.set(plan.oid, now())
    return !isOver
  })
}
const made = new Map<number, number>()

/** What was finished yesterday is packed, twelve a box, and goes to its shelf. */
export function packAndStore() {
  for (const { pid, spid, unit, plan } of done) {
    for (const box of makeBoxes([{ pid, spid, unit: 12, copies: unit / 12 }], { snumber: plan.number, planId: plan.id, oid: plan.oid, cid: plan.cid })) {
      stockIn(box, { oper: '生产入库', eid: 3, pos: shelfFor(pid) })
    }
  }
  done = []
}
export function shelfFor(pid: number) {
  const [area] = books.warehouses.find(homeOf(pid))!.directory
  const place = area?.detail[pid % area.detail.length]
  return area && place ? `${area.name}-${place.name}` : ''
}

/** The stock that the books begin with, counted by hand. Some sizes are missing, some lie about by the dozen. */
export function countStock() {
  // Boards add up pairs; paper is bought for each print order.
  for (const { id: pid, specs } of books.products.rows.filter(({ basePack }) => basePack === '双')) {
    for (const spid of specs.length ? specs.map(({ id }) => id) : [0]) {
      const unit = spid ? random.pick([0, 0, 12, 24, 24, 36, 60]) : 360
      if (unit) books.movements.add({
        ...none, pid, spid, unit, wid: homeOf(pid), pos: shelfFor(pid), price: Number(books.products.find(pid)!.price), oper: '盘盈', date: now(),
        eid: 3, note: '期初盘点',
      })
    }
  }
}
const none = { cid: 0, siid: 0, piid: 0, sdiid: 0, blid: 0, transfer: 0, kuai: 0 as const }
