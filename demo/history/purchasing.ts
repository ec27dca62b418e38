/*
 * Keeps the material store going: it buys what plans lack, lets deliveries and payments arrive on
 * later days, and enters counts, returns and open orders. A plan's material goes from its needs to
 * purchases by supplier, then through receipts into stock, and is picked once all of it is there.
 * The map of coming amounts ties these steps together, so that plans waiting for the same material
 * don't order it twice.
 */
import { books } from '../books'
import { today } from '../clock'
import type { KnownPlan } from '../data/plans'
import { grouped } from '../lists'
import { announce, materialStockOf, moveMaterial, paySupplier, pick, portionOf, purchase, purchaseLinesOf, receivedOf, receiveMaterial, writeSlip } from '../materials'
import { needsOf } from '../plans'
import { later, one, random } from './days'

const buyer = () => one('采购员')
const keeper = () => books.employees.rows.find(({ categoryName }) => categoryName === '材料仓')!.id
/**
 * Amount on its way by msid: buy adds to it and each receipt takes off what came. Purchases made
 * elsewhere are not counted.
 */
const coming = new Map<number, number>()

/** Buys what a plan lacks, enough for some more, and lets it start as soon as everything was picked. */
export function fetchMaterial(plan: Pick<KnownPlan, 'id' | 'items'>, start: () => void) {
  const needs = needsOf(plan).map(({ mid, msid, totalAmount }) => ({ mid, msid, amount: totalAmount }))
  const isHere = ({ msid, amount }: typeof needs[number]) => materialStockOf(msid, 1) >= amount
  function order(plans: number) {
    // With 150 in stock, 200 coming and 100 needed, four plans' worth is lacking (350 < 400), but
    // one plan's worth is not.
    const lacking = needs.filter(({ msid, amount }) => materialStockOf(msid, 1) + (coming.get(msid) ?? 0) < amount * plans)
    // One purchase goes to one supplier, and buy reads the supplier off the first line, so groups
    // must not be mixed.
    for (const group of grouped(lacking, ({ mid }) => Number(books.materials.find(mid)!.supply))) buy(group, plan.id)
  }
  function tryToPick(): void {
    if (!needs.every(isHere)) {
      // Usually orders nothing, as coming amounts count. It helps when other plans have used up
      // what this one relied on.
      order(1)
      return later(1, tryToPick)
    }
    const { id } = writeSlip({
      type: 2, eid: buyer(), planId: plan.id,
      lines: needs.map((line) => ({ ...line, price: books.materials.find(line.mid)!.price, remark: '' })),
    })
    pick(id, keeper())
    // Runs before fetchMaterial returns if everything is in stock at once.
    start()
  }
  // Others take from the same shelves meanwhile.
  order(4)
  tryToPick()
}

function buy(lines: readonly { mid: number; msid: number; amount: number }[], planId: number) {
  const { supply } = books.materials.find(lines[0]!.mid)!
  const order = purchase({
    supply: Number(supply), eid: buyer(), decided: 2, planId: random.chance(0.5) ? planId : 0,
  }, lines.map(({ mid, msid, amount }) => {
    // Five times the need, rounded up to 25: 42 gives 210, thus 225. That is above the four plans'
    // worth that triggers an order.
    const count = Math.ceil((amount * 5) / 25) * 25
    coming.set(msid, (coming.get(msid) ?? 0) + count)
    return { mid, msid, amount: count }
  }))
  const receive = (share: number) => () => {
    // Worked out on the day of delivery, so the second one brings just the rest: of 225, first
    // 113, then 112.
    const open = purchaseLinesOf(order.id).map((line) => ({ line, amount: Math.ceil((line.amount - receivedOf(line)) * share) }))
    if (random.chance(0.3)) announce(order.id, open.map(({ line, amount }) => ({ modid: line.id, amount, price: line.price })))
    receiveMaterial(order.id, open.map(({ line, amount }) => ({ id: line.id, amount })), { eid: keeper() })
    const money = Math.round(open.reduce((sum, { line, amount }) => sum + amount * line.price, 0))
    // Once received it counts as stock; left in here, it would count twice and hide a shortage.
    for (const { line, amount } of open) coming.set(line.msid, (coming.get(line.msid) ?? 0) - amount)
    // Pays for this delivery alone; one in four is left unpaid here.
    if (random.chance(0.75)) later(random.whole(0, 30), () => paySupplier(order.id, money, random.pick([1, 1, 2])))
  }
  const days = random.whole(1, 4)
  const isSplit = random.chance(0.2)
  if (isSplit) later(days, receive(0.5))
  // The last delivery takes the full share of what is open, so nothing stays in the coming
  // amounts.
  later(days + (isSplit ? random.whole(2, 6) : 0), receive(1))
}

export function countMaterial() {
  for (const { id: mid, specs } of books.materials.rows) {
    for (const { id: msid } of specs) {
      const amount = random.pick([40, 80, 120.5, 260, 400])
      // Warehouse 1 is where plans look for material, so this is what the first of them can draw
      // on.
      moveMaterial({ mid, msid, wid: 1, amount: portionOf(mid, amount), oper: '盘盈', eid: keeper(), remark: '期初盘点' })
    }
  }
}

/** What the buyer would like to order: some of it waits for the boss, some was turned down. */
export function planPurchases() {
  // Here 1 waits and 0 was turned down, hence the remark; buy uses 2 to go ahead. No receipt is
  // planned for these.
  for (const decided of [1, 1, 0] as const) {
    const { id: mid, specs, supply } = random.pick(books.materials.rows)
    purchase({
      supply: Number(supply), eid: buyer(), decided, remark: decided ? '' : '价格偏高',
    }, specs.slice(0, 3).map(({ id: msid }) => ({ mid, msid, amount: random.whole(2, 20) * 25 })))
  }
}

/** Now and then material comes without an order, and some goes back. */
export function oddMaterial() {
  const { id: mid, specs, price, supply } = random.pick(books.materials.rows)
  const line = { mid, msid: random.pick(specs).id, amount: random.whole(2, 30) }
  // This goes to warehouse 2, so plans don't see it.
  if (random.chance(0.6)) writeSlip({ type: 1, eid: keeper(), wid: 2, remark: '样料', lines: [{ ...line, price, remark: '' }] })
  else if (materialStockOf(line.msid, 1) > line.amount) {
    // Goes back only if stock exceeds the amount; otherwise nothing happens that day.
    const { id } = purchase({ type: 2, supply: Number(supply), eid: buyer(), remark: '色差退货', date: today() }, [line])
    paySupplier(id, Math.round(line.amount * price), 1)
  }
}
