/*
 * Answers the chart questions of the statistics pages. Flat rows from chartRows are narrowed by
 * only for fields such as customer or product, by inPeriod for the dates, or by chosen for both,
 * and then grouped by chartBy, chartByDate or slicesBy. Charts over time skip the cut by period
 * and hand over the earlier rows too, since chartByDate also returns last year's figures. Current
 * stock is likewise summed over all moves, not over a period. The keys of the column objects
 * become the names of the lists in the answer, so renaming one changes what the page receives.
 */
import * as chart from '../../src/api/chart'
import { books } from '../books'
import { bundles, materialMoves, ordered, otherMoney, placeOf, purchased, received, sent, stockMoves, work } from '../chartRows'
import { chartBy, chartByDate, inPeriod, periodOf, slicesBy } from '../charts'
import { grouped, sumOf, sums } from '../lists'
import { receivedOf, stateOfPurchase } from '../materials'
import { receivable } from '../money'
import { stateOf } from '../orders'
import { answer } from '../server'
import { awaitingUnits } from '../shipping'

/** Keeps the rows of one customer, product, place and so on, for every field that was filled in. */
function only<Row extends object>(rows: readonly Row[], fields: object): Row[] {
  // Fields outside this list have no effect on only, however they are filled in.
  const wanted = ['cid', 'pid', 'mid', 'eid', 'prid', 'supply', 'province', 'city', 'accountid'] as const
  const filled = wanted.flatMap((name) => {
    const sought = (fields as Partial<Record<string, string>>)[name]
    // The form writes accountid, but the rows spell it accountId.
    const key = name === 'accountid' ? 'accountId' : name
    // An empty value or '0' means no filter. A field that the rows do not have is skipped too, or
    // it would remove them all; the first row stands for the rest here, so the rows must share one
    // shape.
    return sought && sought !== '0' && rows[0] && key in rows[0] ? [[key, sought] as const] : []
  })
  // Row values may be numbers while fields are text, so both are compared as text. With nothing
  // filled in, every row stays.
  return rows.filter((row) => filled.every(([key, sought]) => String((row as Record<string, unknown>)[key]) === sought))
}
/** The rows of the asked period that a chart's other fields leave. */
const chosen = <Row extends { date: string }>(rows: readonly Row[], fields: object) => inPeriod(only(rows, fields), fields)

/**
 * These readers serve as columns and as labels. Written in short form, as in { unit }, the
 * reader's own name becomes the name of the list, so renaming one of them changes answers further
 * down.
 */
const unit = (row: { unit: number }) => row.unit
const money = (row: { money: number }) => row.money
const cname = (row: { cname: string }) => row.cname
const pname = (row: { pname: string }) => row.pname

// The statistics tab

answer(chart.getStatisticsData, (fields) => {
  const of = <Row extends { date: string }>(rows: readonly Row[]) => inPeriod(rows, fields)
  const { start, end } = periodOf(fields)
  // Balances are worked out per customer from the two dates, because receivable takes a period and
  // not rows.
  const owed = books.customers.rows.map(({ id }) => receivable(id, start, end))
  // Bundles without finished units are dropped, so that siCompleteNum counts the bundles with some
  // output while siCompleteUnit adds up their units.
  const done = of(bundles()).filter((row) => row.done)
  const material = of(materialMoves())
  return {
    ...sums(of(ordered()), { orderUnit: 'unit', orderMoney: 'money' }), ...sums(of(sent()), { sendUnit: 'unit', sendMoney: 'money' }),
    ...sums(of(received()), { recMoney: 'pay', backMoney: 'back' }), ...sums(of(otherMoney()), { payOutMoney: 'expense' }),
    ...sums(of(stockMoves()), { sumInUnit: 'into', sumOutUnit: 'out' }), siCompleteUnit: sumOf(done, (row) => row.done), siCompleteNum: done.length,
    ...sums(owed, { sumMoney: 'money', sumNeedPay: 'needPay' }), ...sums(material, { materialIn: 'into', materialOut: 'out' }),
  }
})
/** Marks the first line of each order with 1 and all others with 0, so that sums count orders. */
const counted = (lines: ReturnType<typeof ordered>) =>
  grouped(lines, ({ oid }) => oid).flatMap((group) => group.map((line, at) => ({ order: at ? 0 : 1, ...line })))
/**
 * Reads the mark set by counted, so adding it up gives the number of orders: an order with three
 * lines contributes 1, 0 and 0.
 */
const order = (row: { order: number }) => row.order
/** The average money per order. */
const orderPrice = (lists: { orderMoney: number[]; orderNum: number[] }) =>
  lists.orderMoney.map((sum, at) => Math.round((sum / (lists.orderNum[at] || 1)) * 100) / 100)

const orderDates = (fields: object) => {
  // The filter has to come before counted. If an order's first line were marked and then filtered
  // out as another product, the order would not be counted at all.
  const lists = chartByDate(counted(only(ordered(), fields)), fields, { orderUnit: unit, orderMoney: money, orderNum: order })
  // The price is derived from the finished lists: money of 1250 over 3 orders gives 416.67, and a
  // date without orders gives 0 because the divisor is then 1.
  return { ...lists, orderPrice: orderPrice(lists) }
}
answer(chart.getOrderChartStatistics, orderDates)
answer(chart.getOrderDateData, orderDates)
// The question about last year needs no handler of its own, as chartByDate already adds those
// lists.
answer(chart.getOrderChartStatisticsWithLastYear, orderDates)
/**
 * The period is left to chartByDate. Cutting the rows with chosen would take away what it compares
 * with.
 */
const sendDates = (fields: object) => chartByDate(only(sent(), fields), fields, { sendUnit: unit, sendMoney: money })
answer(chart.getSendChartStatistics, sendDates)
answer(chart.getSendChartStatisticsWithLastYear, sendDates)
const moneyDates = (fields: object) => chartByDate(only(received(), fields), fields, { recMoney: ({ pay }) => pay, backMoney: ({ back }) => back })
answer(chart.getPayChartStatistics, moneyDates)
answer(chart.getPayChartStatisticsWithLastYear, (fields) => {
  // The same figures as moneyDates, but this caller expects other names and no refunds.
  const { date, recMoney, recMoneyLastYear, recMoneyRate, recMoneyRateLastYear } = moneyDates(fields)
  return { date, rec: recMoney, lastYearRec: recMoneyLastYear, recRate: recMoneyRate, recRateLastYear: recMoneyRateLastYear }
})
/**
 * Covers the whole stock: filters such as product or customer are not applied.
 */
const stockDates = (fields: object) => chartByDate(stockMoves(), fields, { in: ({ into }) => into, out: ({ out }) => out })
answer(chart.getStockChartStatistics, stockDates)
answer(chart.getStockChartStatisticsWithLastYear, stockDates)
answer(chart.getScanChartStatistics, (fields) => chartByDate(bundles(), fields, { unit: ({ done }) => done, notCompleteUnit: ({ open }) => open }))

// Orders and sales

answer(chart.getOrderCityData, (fields) => {
  // A second mark, on the first line of each customer, works like the one for orders: a customer
  // with three orders of two lines adds 3 to orderNum and 1 to custNum.
  const rows = grouped(counted(chosen(ordered(), fields)), ({ cid }) => cid).flatMap((group) => group.map((line, at) => ({ customer: at ? 0 : 1, ...line })))
  // The default name takes effect when orderby is missing, not when it is an empty string.
  return chartBy('city', rows, ({ city }) => city, { orderNum: order, custNum: ({ customer }) => customer }, fields.orderby ?? 'orderNum')
})
// Splits the ordered units into sent and open: 100 ordered with 40 sent give 40 and 60.
answer(chart.getOrderCustCompleteData, (fields) => chartBy('cname', chosen(ordered(), fields), cname, {
  orderCompleteNum: ({ sended }) => sended, orderNotCompleteNum: (row) => row.unit - row.sended,
}))
answer(chart.getOrderCustData, (fields) => {
  // As in orderDates, the lines are filtered first and marked afterwards, so that an order counts
  // once among the lines that are left.
  const lists = chartBy('cname', counted(chosen(ordered(), fields)), cname, { orderUnit: unit, orderMoney: money, orderNum: order })
  return { ...lists, orderPrice: orderPrice(lists) }
})
answer(chart.getOrderProductData, (fields) => chartBy('pname', chosen(ordered(), fields), pname, { orderUnit: unit }))
// The labels are the customers' groups, although the list is still called cname.
answer(chart.getOrderCustCategoryData, (fields) => chartBy('cname', chosen(ordered(), fields), ({ group }) => group, { orderUnit: unit, orderMoney: money }))
answer(chart.getSendProductData, (fields) => chartBy('pname', chosen(sent(), fields), pname, { sendUnit: unit, sendMoney: money }, fields.orderby ?? 'sendUnit'))
answer(chart.getOrderSendStatePercent, (fields) => {
  const rows = inPeriod(ordered(), fields)
  return { complete: { data: sumOf(rows, ({ sended }) => sended) }, notComplete: { data: sumOf(rows, (row) => row.unit - row.sended) } }
})
answer(chart.getOrderStatePercent, (fields) => {
  // States are derived from the orders themselves and not from their lines, so an order counts
  // once whatever its size.
  const states = inPeriod(books.orders.rows.filter(({ type }) => type), fields).map(stateOf)
  const count = (state: number) => ({ data: states.filter((one) => one === state).length })
  // State 2 has no place in this answer, so these counts need not add up to the number of orders.
  return { needConfirm: count(0), confirmed: count(1), sendPart: count(3), sended: count(4), lock: count(5) }
})
answer(chart.getOutPercent, (fields) => {
  const out = inPeriod(stockMoves(), fields)
  // Splits what left by isSale, so the two sums together are everything that went out in the
  // period.
  return { sumSaleOut: sumOf(out.filter(({ isSale }) => isSale), (row) => row.out), sumOtherOut: sumOf(out.filter(({ isSale }) => !isSale), (row) => row.out) }
})

// Customers

const customers = () => books.customers.rows.map((row) => ({ ...row, date: row.start, ...placeOf(row.id) }))
/**
 * As a column this adds 1 per row, which makes the chart count rows.
 */
const one = () => 1
// chartByDate reads a column called date, which customers fills with the customer's start.
answer(chart.getNewcChartStatistics, (fields) => chartByDate(customers(), fields, { num: one }))
// The eid is handled here and removed from the fields; a missing one or '0' keeps the follow-ups
// of everybody.
answer(chart.getEmpWordChartStatistics, ({ eid, ...fields }) =>
  chartByDate(books.followUps.rows.filter((row) => !Number(eid) || row.eid === Number(eid)), fields, { num: one }))
// The list called type holds employees' names. Follow-ups of an employee who is no longer in the
// books gather under an empty name.
answer(chart.getFollowUpChartStatistics, (fields) =>
  chartBy('type', inPeriod(books.followUps.rows, fields), ({ eid }) => books.employees.find(eid)?.name ?? '', { num: one }))
answer(chart.getcAddrChartStatistics, () => chartBy('type', customers(), ({ province }) => province, { num: one }))
answer(chart.getcMoneyChartStatistics, (fields) => chartBy('type', inPeriod(sent(), fields), cname, { num: money }))
answer(chart.getcWordChartStatistics, () => chartBy('type', customers(), ({ hangye }) => hangye, { num: one }))
answer(chart.getcWordPieLabelStatistics, () => slicesBy(customers(), ({ laiyuan }) => laiyuan, one))
answer(chart.getcWordPieStatistics, () => slicesBy(customers(), ({ hangye }) => hangye, one))
// The answer is derived from the first contact's name: any of these four characters gives 女.
// Everything else gives 男, including a customer without a contact, so new demo names may need
// another character here.
answer(chart.getcGenderChartStatistics, () => slicesBy(customers(), ({ contact }) => (/[玲燕娟琴]/.test(contact[0]?.name ?? '') ? '女' : '男'), one))
answer(chart.getcTypeChartStatistics, () => slicesBy(customers(), ({ group }) => group, one))
answer(chart.getcStatePieStatistics, () => slicesBy(customers(), ({ state }) => state, one))

// Finance

answer(chart.getPayPercent, (fields) => ({
  ...sums(inPeriod(received(), fields), { recMoney: 'pay', backMoney: 'back' }),
  ...sums(inPeriod(otherMoney(), fields), { inMoney: 'income', outMoney: 'expense' }),
}))
answer(chart.getPayProvinceData, (fields) => chartBy('province', inPeriod(received(), fields), ({ province }) => province, { recMoney: ({ pay }) => pay }))
answer(chart.getCustomerMoneyChart, (fields) => chartBy('cname', chosen(received(), fields), cname, {
  recMoney: ({ pay }) => pay, backMoney: ({ back }) => back, freeMoney: ({ free }) => free,
}, fields.orderby))
// Rows without a payment are dropped first, so an account that saw only refunds does not appear
// with a 0.
answer(chart.getPayAccountData, (fields) =>
  chartBy('name', inPeriod(received(), fields).filter(({ pay }) => pay), ({ account }) => account, { recMoney: ({ pay }) => pay }))
answer(chart.getPayCustData, (fields) => chartBy('name', inPeriod(received(), fields), cname, { recMoney: ({ pay }) => pay }))
answer(chart.getPayCustRankData, (fields) => chartBy('rank', inPeriod(received(), fields), ({ rank }) => rank, { recMoney: ({ pay }) => pay }))
answer(chart.getCustomerNeedPayChart, (fields) => {
  const { start, end } = periodOf(fields)
  // Customers who owe nothing are left out; a negative balance is not 0 and therefore stays.
  return chartBy('cname', books.customers.rows.map(({ id }) => receivable(id, start, end)).filter(({ needPay }) => needPay), cname, { needPay: ({ needPay }) => needPay })
})
answer(chart.getPayCategoryData, (fields) =>
  chartBy('name', inPeriod(otherMoney(), fields), ({ name }) => name, { outMoney: ({ expense }) => expense, inMoney: ({ income }) => income }))
answer(chart.getEmpAdvanceData, (fields) => chartBy('name', inPeriod(books.advances.rows, fields), ({ eid }) => books.employees.find(eid)?.name ?? '', { money }))
answer(chart.getPayRate, (fields) => {
  const rows = inPeriod(received(), fields)
  // Receipts that belong to an order are separated from those booked on the customer alone, which
  // have no oid.
  return { orderRecMoney: sumOf(rows.filter(({ oid }) => oid), ({ pay }) => pay), custRecMoney: sumOf(rows.filter(({ oid }) => !oid), ({ pay }) => pay) }
})

// Stock

const inAndOut = { inUnit: ({ into }: { into: number }) => into, outUnit: ({ out }: { out: number }) => out }
// Stock is what came in less what left since the first move, so no period is applied.
answer(chart.getWareStock, () => chartBy('wname', stockMoves(), ({ wname }) => wname, { unit: ({ into, out }) => into - out }))
// Moves without a customer have no name to stand under and are removed before grouping.
answer(chart.getStockCustData, (fields) => chartBy('name', chosen(stockMoves(), fields).filter(({ cid }) => cid), ({ cid }) => placeOf(cid).cname, inAndOut))
answer(chart.getStockProductData, (fields) => chartBy('name', chosen(stockMoves(), fields), pname, inAndOut))
answer(chart.getStockWareData, (fields) => chartBy('wname', inPeriod(stockMoves(), fields), ({ wname }) => wname, inAndOut))
answer(chart.getStockProvinceData, (fields) =>
  chartBy('province', inPeriod(stockMoves(), fields).filter(({ isSale }) => isSale), ({ cid }) => placeOf(cid).province, { outUnit: ({ out }) => out }))
answer(chart.getProductStock, (fields) => {
  const { stockIn, stockOut } = sums(chosen(stockMoves(), fields), { stockIn: 'into', stockOut: 'out' })
  // The period limits stockIn and stockOut above, but the stock itself needs all earlier moves, so
  // only is used here without dates.
  const here = sumOf(only(stockMoves(), fields), ({ into, out }) => into - out)
  // The keys begin with the product's id and a slash. Including the slash keeps product 1 from
  // matching a key that starts with 12/. A missing pid or 0 takes every key.
  const stockToOut = sumOf([...awaitingUnits()].filter(([key]) => !Number(fields.pid) || key.startsWith(`${fields.pid}/`)), ([, units]) => units)
  // stockA is what remains after the units still waiting to be sent: 300 in stock with 80 waiting
  // give 220.
  return { stockIn, stockOut, stockA: here - stockToOut, stockToOut }
})
answer(chart.getStockSendOutPercent, (fields) => {
  const out = inPeriod(stockMoves(), fields)
  // A scanned move is known by the name of its operation alone, so this text must match the one in
  // the stock moves.
  const isScan = ({ oper }: { oper: string }) => oper === '扫码出库'
  return { sumScanOut: sumOf(out.filter(isScan), (row) => row.out), sumOtherOut: sumOf(out.filter((row) => !isScan(row)), (row) => row.out) }
})

// Piece-work

const units = { units: unit, money1: ({ money1 }: { money1: number }) => money1, money2: ({ money2 }: { money2: number }) => money2 }
/**
 * Serves both percentage questions below, with and without search fields: unfilled fields filter
 * nothing.
 */
const progress = (fields: object) => sums(chosen(bundles(), fields), { completeUnit: 'done', notCompleteUnit: 'open' })
answer(chart.getScanProductData, (fields) => chartBy('pname', chosen(work(), fields), pname, { unit }))
answer(chart.getScanItemProductData, (fields) =>
  chartBy('pname', inPeriod(bundles(), fields), pname, { completeUnit: ({ done }) => done, notCompleteUnit: ({ open }) => open }))
// The list is called units here but unit in the product chart above; the pages read them by these
// names.
answer(chart.getScanProcessData, (fields) => chartBy('prname', chosen(work(), fields), ({ prname }) => prname, { units: unit }))
answer(chart.getProcessPriceData, ({ prid }) => {
  // Makes one row per product that has the wanted step. Without a prid, or with 0, step 5 is
  // shown.
  const prices = books.products.rows.flatMap(({ name, process }) => process.filter((step) => step.prid === (Number(prid) || 5)).map((step) => ({
    ...step, pname: name,
  })))
  return chartBy('pname', prices, pname, { price1: ({ price1 = 0 }) => price1, price2: ({ price2 = 0 }) => price2 })
})
answer(chart.getScanProductProcessData, (fields) => {
  // Both names are joined into one label so that each pair of product and process forms its own
  // group.
  const { label, ...lists } = chartBy('label', chosen(work(), fields), (row) => `${row.pname}/${row.prname}`, units)
  // The labels are taken apart again at the slash, boot/sewing giving boot and sewing, so neither
  // name may contain a slash itself.
  return { ...lists, pname: label.map((text) => text.split('/')[0]!), prname: label.map((text) => text.split('/')[1]!) }
})
answer(chart.getScanEmpData, (fields) => chartBy('ename', inPeriod(work(), fields), ({ ename }) => ename, { unit, money1: units.money1, money2: units.money2 }))
answer(chart.getScanEmpPercent, (fields) => chartBy('ename', chosen(work(), fields), ({ ename }) => ename, { unit }))
answer(chart.getScanItemPercent, progress)
answer(chart.getScanItemPercentSearch, progress)
answer(chart.getScanProcessMoneyPercent, (fields) =>
  chartBy('prname', chosen(work(), fields), ({ prname }) => prname, { money1: units.money1, money2: units.money2 }))
answer(chart.getScanItemCheckPercentSearch, (fields) => {
  // Keeps the checking work alone, whose units are those that passed and whose failed column holds
  // the rest.
  const checks = chosen(work(), fields).filter(({ isCheck }) => isCheck)
  return { checkUnit: sumOf(checks, ({ unit: passed }) => passed), failUnit: sumOf(checks, ({ failed }) => failed) }
})
answer(chart.getScanEmpChartStatisticsWithLastYear, (fields) => {
  // This page spells one list differently, so it is taken out under its old name and put back
  // under the new one.
  const { unitRateLastYear: unitLastYearRate, ...lists } = chartByDate(only(work(), fields), fields, { unit })
  return { ...lists, unitLastYearRate }
})

// Material and purchasing

answer(chart.getMaterialRecordChartStatisticsWithLastYear, (fields) => chartByDate(materialMoves(), fields, { in: ({ into }) => into, out: ({ out }) => out }))
answer(chart.getMaterialRecordChartStatistics, (fields) => {
  // Gives 0 in place of dropping the row, so that all columns are computed from the same moves.
  // The parts therefore add up: 100 from orders and 20 others make an `in` of 120.
  const when = (wanted: boolean, value: number) => (wanted ? value : 0)
  return chartByDate(only(materialMoves(), fields), fields, {
    in: ({ into }) => into, orderIn: ({ oper, into }) => when(oper === '采购单入库', into), otherIn: ({ oper, into }) => when(oper !== '采购单入库', into),
    out: ({ out }) => out, recordOut: ({ oper, out }) => when(oper === '领料出库', out), otherOut: ({ oper, out }) => when(oper !== '领料出库', out),
    change: ({ amount }) => amount,
  })
})
/**
 * Summing this column gives the stock in the answers below, which relies on moves out carrying a
 * negative amount.
 */
const amount = (row: { amount: number }) => row.amount
answer(chart.getMaterialOrderSupplyData, (fields) => chartBy('name', chosen(purchased(), fields), ({ sname }) => sname, { amount }))
// Compares what was ordered with what has arrived, the latter being looked up per purchase line by
// receivedOf.
answer(chart.getMaterialOrderInData, (fields) =>
  chartBy('name', inPeriod(purchased(), fields), ({ name }) => name, { amount, amountIn: ({ line }) => receivedOf(line) }))
answer(chart.getMaterialOrderChartStatistics, (fields) => chartByDate(only(purchased(), fields), fields, { amount }))
answer(chart.getMaterialOrderData, (fields) => chartBy('name', chosen(purchased(), fields), ({ name }) => name, { amount }))
answer(chart.getMaterialOrderChartSupplyStatistics, (fields) => chartByDate(only(purchased(), fields), fields, { amount, money }))
answer(chart.getMaterialWareStock, (fields) => chartBy('name', only(materialMoves(), fields), ({ wname }) => wname, { stock: amount }))
answer(chart.getMaterialStock, () => chartBy('name', materialMoves(), ({ name }) => name, { stock: amount }))
answer(chart.getMaterialCateStock, () => chartBy('cateName', materialMoves(), ({ cateName }) => cateName, { stock: amount }))
// Moves that brought nothing in are removed first, so that inTimes counts deliveries and not
// withdrawals.
answer(chart.getMaterialSupplyInData, (fields) =>
  chartBy('name', inPeriod(materialMoves(), fields).filter(({ into }) => into), ({ sname }) => sname, { in: ({ into }) => into, inTimes: one }))
answer(chart.getMaterialOrderStateRate, (fields) => {
  // Purchases of another type are left out, as they are from the purchase count on the board.
  const states = inPeriod(books.purchases.rows.filter(({ type }) => type === 1), fields).map(stateOfPurchase)
  const count = (state: number) => states.filter((known) => known === state).length
  // The states 0 to 4 are all present in the answer, with 0 where no purchase is in that state.
  return { state0: count(0), state1: count(1), state2: count(2), state3: count(3), state4: count(4) }
})
