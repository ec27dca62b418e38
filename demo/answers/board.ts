/*
 * Answers the questions of the overview boards: the piece-work kanban and the summary figures for
 * orders, finance, purchasing, stock and wages. Most handlers take flat rows from chartRows,
 * narrow them with inPeriod and pass them to sums, chartBy or chartByDate, whose column objects
 * decide the names in the answer. Those names belong to the caller and are not uniform, so they
 * cannot be tidied up here alone. Figures are computed anew from the books for each request, and
 * nothing is written back. The wage answers share output, which groups work by a key chosen at run
 * time.
 */
import * as chart from '../../src/api/chart'
import { twoDigits } from '../../src/plain/dates'
import { books } from '../books'
import { bundles, materialMoves, ordered, otherMoney, received, sent, stockMoves } from '../chartRows'
import { chartBy, chartByDate, inPeriod, slicesBy } from '../charts'
import { dayAfter, today } from '../clock'
import type { Work } from '../data/pieces'
import { grouped, search, sumOf, sums } from '../lists'
import { stateOfPurchase } from '../materials'
import { receivable } from '../money'
import { employeeName, processName } from '../names'
import { orderRow } from '../orders'
import { bookedOn, bookingRow, isComplete, openSteps } from '../pieces'
import { isMade, productionRow } from '../production'
import { answer } from '../server'
import { listed } from '../table'
import { outputOf, shown } from '../wages'

// Piece-work kanban

answer(chart.panelData, () => {
  // Comparing text is enough: a date with a time behind it sorts after the bare day, so everything
  // from today on is kept.
  const scans = books.bookings.rows.filter(({ date }) => date >= today()).map(bookingRow)
  // Characters 11 and 12 of the date are the hour, so a time of 14:35:00 gives 14.
  const labels = books.labelEvents.rows.filter(({ date }) => date >= today()).map(({ date, what }) => ({ what, hour: Number(date.slice(11, 13)) }))
  // The axis runs from 8 to 19 and grows when labels fall outside: events at 6 and 21 stretch it
  // from 6 to 21. The fixed numbers also keep min and max finite when there are no labels.
  const [first, last] = [Math.min(8, ...labels.map(({ hour }) => hour)), Math.max(19, ...labels.map(({ hour }) => hour))]
  const hours = Array.from({ length: last - first + 1 }, (_, index) => first + index)
  // Gives one count per hour, zeros included, so that both series line up with the hour labels.
  const perHour = (wanted: string) => hours.map((hour) => labels.filter((one) => one.hour === hour && one.what === wanted).length)
  // A code is running when some step is still open and at least one booking exists.
  const running = books.pieceCodes.rows.filter((code) => openSteps(code).length && bookedOn(code.id).length)
  // A total of 0 gives 0% and not NaN; 45 of 60 gives 75%.
  const per = (done: number, all: number) => `${all ? Math.round((done / all) * 100) : 0}%`
  const unit = (rows: readonly { unit: number }[]) => sumOf(rows, (row) => row.unit)
  // The figures under todayUnit mix two spans: the codes reach back seven days, while
  // todayComplete counts from today.
  const codes = books.pieceCodes.rows.filter(({ date }) => date >= dayAfter(today(), -7))
  const done = codes.filter(isComplete)
  // In scanRecord, todayUnitSum adds a row's units to those of the rows after it: units of 10, 20
  // and 30 give 60, 50 and 30. It reads as a running total only if the bookings come newest first.
  return {
    codeCount: { cancel: { data: hours.map((hour) => `${twoDigits(hour)}:00`), ydata: perHour('scrapped') }, makeUp: { ydata: perHour('replaced') } },
    workingRecord: grouped(running, ({ pid }) => pid).map((group) => {
      // The product of a code must still exist in the books, since its process list gives the
      // steps.
      const { name: pname, number: pnumber, process } = books.products.find(group[0].pid)!
      const totalUnit = unit(group)
      // Units booked per step over the group's codes. The product's own percentage divides their
      // sum by units times steps: 100 units with steps at 100, 80, 20 and 0 give 200 of 400, so
      // 50%.
      const steps = process.map(({ prid, name }) => ({ name, done: unit(group.flatMap(({ id }) => bookedOn(id)).filter((one) => one.prid === prid)) }))
      return {
        pnumber, pname, totalUnit, per: per(sumOf(steps, (step) => step.done), totalUnit * steps.length),
        process: steps.map((step) => ({ name: step.name, per: per(step.done, totalUnit) })),
      }
    }),
    scanRecord: scans.map(({ date, ename, number, prName, pnumber, unit: units }, at) =>
      ({ date: date.slice(11), ename, number, prName, pnumber, unit: units, todayUnitSum: unit(scans.slice(at)) })),
    todayUnit: {
      todayComplete: sumOf(bundles().filter(({ date }) => date >= today()), (row) => row.done), basePacking: '双', completeUnit: unit(done),
      totalUnit: unit(codes), per: per(unit(done), unit(codes)),
    },
  }
})

// Orders

const orders = () => books.orders.rows.filter(({ type, decided }) => type && decided >= 0)
// The orders are counted on their own rows, but units and money come from the order lines, where
// one order can appear several times.
answer(chart.getOrderCount, (fields) =>
  ({ ordercount: inPeriod(orders(), fields).length, ...sums(inPeriod(ordered(), fields), { count: 'unit', amount: 'money' }) }))
answer(chart.getStateOrder, () => {
  const rows = orders().map(orderRow)
  const of = (...states: number[]) => rows.filter(({ state }) => states.includes(state))
  // The money is called count here, the quantity amount.
  const owed = books.customers.rows.map(({ id }) => receivable(id))
  // Accepts several states, so that 4 and 5 can be reported together as sended.
  const total = (...states: number[]) => ({ ordercount: of(...states).length, ...sums(of(...states), { count: 'sum', amount: 'totalUnit' }) })
  // Under unChecked the order count comes from the orders, but both amounts come from the
  // customers' balances. In sendPart, 100 units ordered with 40 sent give notSend 60.
  return {
    // What was not shipped yet is not owed either.
    unChecked: {
      ordercount: rows.filter(({ payed }) => !payed).length,
      ...sums(owed, { checkAmount: ({ pay, free, otherBack }) => pay + free + otherBack, uncheckAmount: 'needPay' }),
    },
    waitConfirm: total(0), confirm: total(1), sended: total(4, 5),
    sendPart: { ordercount: of(3).length, ...sums(of(3), { sended: 'sendUnit', notSend: ({ totalUnit, sendUnit }) => totalUnit - sendUnit }) },
  }
})
answer(chart.getDaysOrder, (fields) => chartByDate(ordered(), fields, { order: (row) => row.unit }))
answer(chart.getDaysCollection, (fields) => chartByDate(received(), fields, { data: ({ pay }) => pay }))
answer(chart.getDaysPayment, (fields) => chartByDate(otherMoney(), fields, { inCome: ({ income }) => income, outCome: ({ expense }) => expense }))

// Finance

answer(chart.getSumPayment, (fields) => {
  const [receipts, others] = [inPeriod(received(), fields), inPeriod(otherMoney(), fields)]
  const { payment, refund } = sums(receipts, { payment: 'pay', refund: 'back' })
  const { income, expend } = sums(others, { income: 'income', expend: 'expense' })
  // A pie slice cannot be negative, so value is the absolute amount and realValue keeps the sign:
  // refunds of 300 give 300 and -300.
  const slice = (name: string, realValue: number) => ({ name, value: Math.abs(realValue), realValue })
  return { payment, income, expend, return: -refund, data: [slice('收款', payment), slice('收入', income), slice('支出', expend), slice('退款', -refund)] }
})
answer(chart.getPaymentInfo, (fields) => {
  // Both kinds of rows get the same four columns, with 0 where a kind has none, so that one call
  // can put them on a common time axis.
  const rows = [
    ...received().map(({ date, pay, back }) => ({ date, pay, back, income: 0, expense: 0 })),
    ...otherMoney().map((row) => ({ ...row, pay: 0, back: 0 })),
  ]
  return chartByDate(rows, fields, {
    payment: ({ pay }) => pay, returnAmount: ({ back }) => -back, income: ({ income }) => income, expend: ({ expense }) => expense,
  })
})

// Piece-work

answer(chart.getMeterSum, () => {
  const { sumComplete, sumNotComplete } = sums(bundles(), { sumComplete: 'done', sumNotComplete: 'open' })
  // Output is what is finished plus what is still open: 700 done and 300 open give 1000.
  return { sumOutput: sumComplete + sumNotComplete, sumOrder: sumOf(ordered(), ({ unit }) => unit), sumComplete, sumNotComplete }
})
answer(chart.getSpreadMeter, () => slicesBy(bundles(), ({ pname }) => pname, ({ done }) => done))
answer(chart.getDaysMeter, (fields) => chartBy('product', inPeriod(bundles(), fields), ({ pname }) => pname, { data: ({ done }) => done }))
answer(chart.getProductsMeter, (fields) =>
  chartBy('product', inPeriod(bundles(), fields), ({ pname }) => pname, { complete: ({ done }) => done, unComplete: ({ open }) => open }))

// Purchasing

answer(chart.getPurchaseSum, () => {
  const purchases = books.purchases.rows
  const made = purchases.filter(({ type }) => type === 1)
  // A purchase passes from state 2 upwards; the other purchases of type 1 count as fail, and those
  // of another type as returns.
  const pass = made.filter((one) => stateOfPurchase(one) > 1).length
  // Splits the moves by the name of their operation, in the order came, left, back. The cast is
  // needed because map returns a plain array and not a triple.
  const [came, left, back] = [(oper: string) => oper === '采购单入库', (oper: string) => oper === '领料出库', (oper: string) => oper === '退货出库']
    .map((wanted) => materialMoves().filter(({ oper }) => wanted(oper))) as [Moves, Moves, Moves]
  // As with the orders, amount holds the money and count the quantity.
  const total = (moves: Moves) => ({ ordercount: moves.length, ...sums(moves, { amount: 'money', count: 'amount' }) })
  return {
    purchase: { ordercount: made.length, pass, fail: made.length - pass },
    orderReturn: { ordercount: purchases.length - made.length, amount: -total(back).amount },
    inPurchase: total(came), outPurchase: total(left),
  }
})
type Moves = ReturnType<typeof materialMoves>
answer(chart.getSpreadPurchase, (fields) =>
  slicesBy(inPeriod(materialMoves(), fields).filter(({ oper }) => oper === '采购单入库'), ({ name }) => name, ({ money }) => money))
answer(chart.getPurchaseInfo, ({ rtype, ...fields }) => {
  // An rtype of '2' asks for what left, anything else for what came in. The usual operation and
  // the column to read change together, so they are chosen as a pair.
  const [usual, side] = rtype === '2' ? ['领料出库', 'out'] as const : ['采购单入库', 'into'] as const
  // A move fills either order or other and puts 0 in its counterpart, so the two add up to the
  // chosen column.
  return chartByDate(materialMoves(), fields, { order: (row) => (row.oper === usual ? row[side] : 0), other: (row) => (row.oper === usual ? 0 : row[side]) })
})
answer(chart.getDaysReturn, (fields) => chartByDate(materialMoves().filter(({ oper }) => oper === '退货出库'), fields, { amount: ({ out }) => out }))

// Stock

answer(chart.getStateStock, () => {
  const moves = stockMoves()
  // Operations whose name begins with 盘 are corrections and are kept apart from real moves. With
  // 500 in, 200 out and a correction of -10, stockUnit is 290 and editTotalRecordUnit is -10.
  const counted = moves.filter(({ oper }) => oper.startsWith('盘'))
  const moved = moves.filter(({ oper }) => !oper.startsWith('盘'))
  return {
    stockUnit: sumOf(moves, ({ into, out }) => into - out), inRecordUnit: sumOf(moved, ({ into }) => into),
    outRecordUnit: sumOf(moved, ({ out }) => out),
    editTotalRecordUnit: sumOf(counted, ({ into, out }) => into - out),
  }
})
answer(chart.getSpreadStock, () => {
  // chartBy returns parallel lists, which are joined again by position into one row per warehouse.
  const { wname, sumUnit } = chartBy('wname', stockMoves(), (row) => row.wname, { sumUnit: ({ into, out }) => into - out })
  return { data: wname.map((name, at) => ({ wname: name, sumUnit: sumUnit[at]! })) }
})
/**
 * A missing wid or '0' means every warehouse. Moves carry the warehouse's name and not its id,
 * hence the lookup; an unknown id matches no move.
 */
const inWarehouse = (wid: string | undefined) => stockMoves().filter(({ wname }) => !Number(wid) || wname === books.warehouses.find(wid)?.name)
answer(chart.getProductsStock, ({ wid }) => chartBy('product', inWarehouse(wid), ({ pname }) => pname, { stock: ({ into, out }) => into - out }))
// What left is negated here, unlike in most answers, while what came in stays positive.
answer(chart.getStockInfo, ({ wid, ...fields }) =>
  chartBy('pname', inPeriod(inWarehouse(wid), fields), ({ pname }) => pname, { instock: ({ into }) => into, oustock: ({ out }) => -out }))
answer(chart.getOrderSendInfo, (fields) => chartBy('product', inPeriod(ordered(), fields), ({ pname }) => pname, {
  order: ({ unit }) => unit, notSend: ({ unit, sended }) => unit - sended, send: ({ sended }) => sended,
}))

answer(chart.getMonthData, ({ start = '', end = '' }) => {
  // The page sends months, which are widened to days. The same fields go to every chart below,
  // because the month labels come from the first one alone and the other lists have to match them
  // by position.
  const fields = { start: `${start}-01`, end: `${end}-31`, group: '2' }
  const { date: month, monthIn, monthOut } = chartByDate(stockMoves(), fields, { monthIn: ({ into }) => into, monthOut: ({ out }) => out })
  const made = books.plateBundles.rows.filter(isMade)
  return {
    month, monthIn, monthOut, monthOrder: chartByDate(ordered(), fields, { unit: (row) => row.unit }).unit,
    monthSend: chartByDate(sent(), fields, { unit: (row) => row.unit }).unit,
    monthProcess: chartByDate(bundles(), fields, { done: (row) => row.done }).done,
    monthManufacture: chartByDate(made, fields, { unit: (row) => row.unit }).unit,
  }
})

// Wages

answer(chart.getScanMoneyGroupByEmp, ({ start, end, sort, role }) => {
  // The role may be a list, and one shared role is enough. Without a role everybody is wanted;
  // with one, an employee who is no longer in the books is left out.
  const isWanted = (eid: number) => !role || books.employees.find(eid)?.roleIds.some((id) => listed(role).includes(String(id)))
  const work = search(shown(books.bookings.rows, {}), { start, end }).filter(({ eid }) => isWanted(eid))
  const data = grouped(work, ({ eid }) => eid).map((rows) => {
    const { money: sumMoney1, money2: sumMoney2 } = outputOf(rows)
    return { ename: employeeName(rows[0].eid), roleNames: books.employees.find(rows[0].eid)?.roleNames ?? [], sumMoney1, sumMoney2 }
  })
  // The highest wage comes first, by the second kind of money if sort is '2' and otherwise by the
  // first.
  return { data: data.sort((one, other) => (sort === '2' ? other.sumMoney2 - one.sumMoney2 : other.sumMoney1 - one.sumMoney1)) }
})
/** Output and wages by day, process, product, instruction or employee. */
function output<Row extends Work>(
  work: Row[], nameOf: (row: Row) => { pnumber: string; pname: string; snumber: string }, { groupBy, groupByEmp }: { groupBy?: string; groupByEmp?: string },
) {
  // Grouping by employee wins over groupBy; an absent or unknown groupBy falls back to the day.
  const kind = groupByEmp === '1' ? 'eid' : { 1: 'prid', 2: 'pnumber', 3: 'snumber' }[groupBy ?? ''] ?? 'date'
  // Cutting the time off lets work from different hours of a day fall into one group.
  const rows = work.map((row) => ({ ...row, ...nameOf(row), date: row.date.slice(0, 10) }))
  const data = grouped(rows, (row) => row[kind as 'date']).map((group) => {
    const { date, prid, pnumber, pname, snumber, eid } = group[0]
    // Of these variants, the one for the chosen key goes into the answer. The other columns would
    // merely be those of the group's first row.
    const named = {
      date: { date }, prid: { prname: processName(prid) }, pnumber: { pnumber, pname }, snumber: { snumber },
      eid: { eid, ename: employeeName(eid), roleName: books.employees.find(eid)?.roleNames ?? [] },
    }[kind]
    // codeNum counts different siid values, so five bookings on two of them give 2.
    return { ...outputOf(group), codeNum: new Set(group.map(({ siid }) => siid)).size, ...named }
  })
  // The totals are computed from the work itself and not from the groups, so they do not depend on
  // the grouping.
  const all = outputOf(work)
  return {
    data, sumData: {
      sumUnit: all.unit, sumCalUnit: all.calUnit, sumNotCalUnit: all.notCalUnit, sumMoney: all.money, sumCalMoney: all.calMoney,
      sumNotCalMoney: all.notCalMoney,
      sumMoney2: all.money2, sumCalMoney2: all.calMoney2, sumNotCalMoney2: all.notCalMoney2,
    },
  }
}
/**
 * An eid of '0' asks for everybody, so it is blanked before the search can look for an employee 0.
 */
const chosenWork = <Row extends Work>(work: Row[], { start, end, eid }: { start?: string; end?: string; eid?: string }) =>
  search(shown(work, {}), { start, end, eid: eid === '0' ? '' : eid })
answer(chart.getPScanRecordStatisic, (fields) => output(chosenWork(books.bookings.rows, fields), bookingRow, fields))
// Same figures as above, but from the productions, with productionRow supplying the names.
answer(chart.getMScanRecordStatisic, (fields) => output(chosenWork(books.productions.rows, fields), productionRow, fields))
