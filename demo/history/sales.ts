import { books } from '../books'
import { dayAfter, now, today } from '../clock'
import type { KnownOrder, OrderLine } from '../data/orders'
import { stateOfPurchase } from '../materials'
import { signature } from '../files'
import { sumOf } from '../lists'
import { enterFee, enterReceipt, receivable } from '../money'
import { openOrders, stateOf, takeOrder, unsentOf, validLines, type NewLine } from '../orders'
import { awaitingUnits, linesIn, orderLineOf, ship, takeBack, worthOf } from '../shipping'
import { homeOf, lotsOf, stockOf } from '../stock'
import { daysSince, later, one, random, staff } from './days'

const styles = books.products.rows.filter(({ valid, specs }) => valid & 1 && specs.length)
const accessories = books.products.rows.filter(({ valid, specs }) => valid & 1 && !specs.length)
const buyers = books.customers.rows.filter(({ state, valid }) => state === '合作中' && valid)
const remarks = ['', '', '', '', '鞋盒贴客户商标', '月底前发齐', '分两批发货', '外箱写明尺码']

/** One colour of a style, a pack or two of each size: that is how shops order. Some take insoles with them. */
function chosen(): NewLine[] {
  const lines = Array.from({ length: random.pick([1, 1, 2, 2, 3]) }, () => random.pick(styles)).flatMap(({ id: pid, specs }) => {
    const { color } = random.pick(specs)
    return specs.filter((spec) => spec.color === color && random.chance(0.8))
      .map((spec): NewLine => ({ pid, spid: spec.id, unit: random.pick([12, 12, 24]) }))
  })
  if (random.chance(0.1) || !lines.length) lines.push({ pid: random.pick(accessories).id, spid: 0, unit: random.whole(1, 3) * 12, remark: '随鞋发' })
  return [...new Map(lines.map((line) => [`${line.pid}/${line.spid}`, line])).values()]
}

export function customersOrder(more: number) {
  const count = random.pick([0, 0, 0, 1, 1, 1, 2]) + more
  for (let made = 0; made < count; made++) {
    // The first one can sign in: he always finds an order that was shipped lately.
    const buyer = random.chance(0.2) ? buyers[0]! : random.pick(buyers)
    const isDraft = random.chance(0.05)
    takeOrder({ cid: buyer.id, type: isDraft ? 0 : 1, expect: dayAfter(today(), 15), remark: random.pick(remarks) }, chosen())
  }
}

/** Somebody orders early: it has passed, and nothing of it was shipped or paid. */
export const orderAhead = () => takeOrder({ cid: buyers.at(-1)!.id, decided: 1, expect: dayAfter(today(), 60) }, chosen())

/** The office passes most orders on the next day; few are called off. */
export const passOrders = (isLately: boolean) => toPass().forEach(({ id, date }) => {
  if (!daysSince(date) || random.chance(isLately ? 0.85 : 0.15)) return
  books.orders.edit(id, { decided: random.chance(0.03) ? -1 : 1 })
})
const undecided = books.orders.index(({ type, decided }) => `${type}/${decided}`)
const toPass = () => [...undecided('1/0')]

/** It lies in stock, and nobody else's shipment waits for it. Packers scan whole boxes. */
function isReady(line: OrderLine, isScanned: boolean) {
  const { pid, spid, punit } = line
  const wanted = unsentOf(line) + (awaitingUnits().get(`${pid}/${spid}`) ?? 0)
  if (!isScanned) return stockOf(pid, spid, homeOf(pid)) >= wanted
  const boxes = lotsOf(pid, spid, homeOf(pid)).filter(({ siid, unit }) => siid && unit === punit)
  return boxes.length * punit >= wanted && unsentOf(line) % punit === 0
}

/** What lies in stock is shipped; who waits for long gets a part. Lately one shipment leaves each day, and the others wait for the packer. */
export function shipOrders(isLately: boolean) {
  let count = 0
  for (const order of openOrders()) {
    const open = validLines(order.id).filter(unsentOf)
    const isScanned = isLately && count > 0
    const ready = open.filter((line) => isReady(line, isScanned))
    const isWhole = ready.length === open.length
    const isLeft = random.chance(0.4) || (!isWhole && (daysSince(order.date) < 3 || random.chance(0.6)))
    if (!ready.length || (isLeft && (count > 1 || !isLately))) continue
    count += 1
    const { id } = ship({ cid: order.cid, eid: one('仓管'), complete: !isScanned }, ready.map((line) => ({ odid: line.id, unit: unsentOf(line) })))
    if (!isScanned) askForMoney(order, id)
  }
}

function askForMoney(order: KnownOrder, sdid: number) {
  const lines = linesIn(sdid)
  const sum = sumOf(lines, worthOf)
  const { cid, id: oid } = order
  if (random.chance(0.6)) later(random.whole(2, 5), () => books.shipments.edit(sdid, { sign: signature, signDate: now() }))
  if (random.chance(0.88)) {
    later(random.whole(0, 45), () => {
      // Nobody pays again for what replaced his returns.
      const open = Math.max(0, Math.min(sum, receivable(cid).needPay))
      const rounded = random.chance(0.15) ? Math.floor(open / 100) * 100 : open
      const isOnOrder = random.chance(0.6)
      const entry = { cid, eid: one('会计'), accountId: random.pick([1, 1, 1, 2, 3, 4]), oid: isOnOrder ? oid : 0 }
      const checked = random.chance(0.7) ? 2 : 0
      if (rounded) enterReceipt({ ...entry, pay: rounded, checked })
      const rest = { ...entry, accountId: 0 }
      if (rounded < open) enterReceipt(oid % 4 ? { ...rest, free: open - rounded, remark: '抹零' } : { ...rest, oid: 0, otherBack: open - rounded, remark: '零星退货' })
    })
  }
  if (random.chance(0.09)) {
    later(random.whole(4, 14), () => {
      const line = random.pick(lines)
      const isRefund = random.chance(0.5)
      takeBack({
        cid, eid: one('业务员'), remark: random.pick(['开胶', '尺码发错', '色差', '滞销退回']), addToOrder: isRefund ? 0 : 1, stock: random.chance(0.8) ? 1 : 0,
        ...(isRefund && { backMoney: orderLineOf(line).price * 2, accountId: 1, backMoneyRemark: '退货款' }),
      }, [{ sdiid: line.id, unit: 2 }])
    })
  }
  if (random.chance(0.06)) {
    const { amount } = enterFee({ cid, eid: one('业务员'), title: random.pick(['运费', '模具费', '打样费', '吊牌费']), amount: random.whole(3, 40) * 20 })
    payLater(20, cid, amount)
  }
}
const payLater = (days: number, cid: number, pay: number) =>
  later(days, () => enterReceipt({ cid, eid: staff('会计')[0]!.id, pay, accountId: 1, checked: 2 }))
/** What customers owed when the books began comes in the first weeks. */
export const payOldBills = () => books.customers.rows.filter(({ beginBill }) => beginBill).forEach(({ id, beginBill }) => payLater(id % 40, id, beginBill))

/** Finished documents are locked when the books of their month are closed. */
export function lockDocuments() {
  for (const { id } of openFor(60)) books.orders.edit(id, { decided: 5 })
  for (const row of books.purchases.rows) if (daysSince(row.date) > 90 && stateOfPurchase(row) === 4) books.purchases.edit(row.id, { decided: 5 })
}
const openFor = (days: number) => [...undecided('1/1')].filter((order) => daysSince(order.date) > days && stateOf(order) === 4)

/** One customer was deleted after an order that came to nothing. */
export function forgetCustomer() {
  const gone = books.customers.rows.filter((one) => !buyers.includes(one)).at(-1)!
  takeOrder({ cid: gone.id, decided: -1, remark: '客户取消' }, [{ pid: styles[0]!.id, spid: styles[0]!.specs[0]!.id, unit: 12 }])
  books.customers.remove(gone.id)
}
