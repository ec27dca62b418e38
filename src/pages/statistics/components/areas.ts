/*
 * Describes what the statistics offer: the subjects of the chart, the areas of figures with the
 * pages behind them, and the days that a period covers. The two lists are plain data that name a
 * right for each entry but do not check it, so whoever shows them has to filter. `daysOf` turns
 * the chosen period into dates and depends on nothing but its arguments and the clock.
 */
import * as api from '@/api/chart'
import type { ChartPeriod, StatisticsSummary } from '@/api/records/chart'
import { $user } from '@/common'
import { lists, type BoardChart } from '@/flows/boards/boardCharts'
import { dayText } from '@/plain/dates'
import { quickRange, type DayRange } from '@/plain/periods'
import type { Query } from '@/shell/pages'

/** Returns what the chart can show, each with the right that it requires. */
export function chartSubjects(): { right: string; chart: BoardChart }[] {
  // Read at each call, so the labels follow the unit of the current user.
  const { unit } = $user
  const grouped = { grouped: true }
  // Each series gives its label and the field of the answer. The rates are also marked as lines on
  // the right, apart from the amounts, because percentages and quantities need different scales.
  return [
    { right: 'order', chart: lists('订单统计', 'mix', api.getOrderChartStatistics, 'date', [
      [`订货${unit}数`, 'orderUnit'], ['订货金额', 'orderMoney'], [`${unit}数环比`, 'orderUnitRate', 'line', 'right'], ['金额环比', 'orderMoneyRate', 'line', 'right'],
    ], grouped) },
    { right: 'paymentList', chart: lists('财务统计', 'mix', api.getPayChartStatistics, 'date', [
      ['收款金额', 'recMoney'], ['退款金额', 'backMoney'], ['收款环比', 'recMoneyRate', 'line', 'right'], ['退款环比', 'backMoneyRate', 'line', 'right'],
    ], grouped) },
    { right: 'recordReport', chart: lists('库存统计', 'mix', api.getStockChartStatistics, 'date', [
      [`入库${unit}数`, 'in'], [`出库${unit}数`, 'out'], ['入库环比', 'inRate', 'line', 'right'], ['出库环比', 'outRate', 'line', 'right'],
    ], grouped) },
    { right: 'scanStatistics', chart: lists('计件统计', 'mix', api.getScanChartStatistics, 'date', [
      [`未完成${unit}数`, 'notCompleteUnit'], [`计件${unit}数`, 'unit'], ['未完成环比', 'notCompleteUnitRate', 'line', 'right'], [`${unit}数环比`, 'unitRate', 'line', 'right'],
    ], grouped) },
    { right: 'materialStatistics', chart: lists('采购统计', 'mix', api.getMaterialRecordChartStatisticsWithLastYear, 'date', [
      ['入库数量', 'in'], ['出库数量', 'out'], ['出库环比', 'outRate', 'line', 'right'], ['出库同比', 'outRateLastYear', 'line', 'right'],
    ], grouped) },
  ]
}

/**
 * `name` must be a field of the summary, so a misspelt one fails to compile. Figures without a
 * `path` name no page of records.
 */
interface Area {
  title: string
  right: string
  /** The area's board, under `pages_tr/billboard`. */
  board?: string
  /** A tap on a figure opens its records of the same days. */
  figures: { title: string; name: keyof StatisticsSummary; path?: string; query?: Query }[]
}

/**
 * Builds the areas anew at each call, in the order of the list. Figures that lead to the same page
 * share one target, which is spread into them.
 */
export function summaryAreas(): Area[] {
  const { unit } = $user
  const orders = { path: '/pages_sc/order/list', query: { id: 1 } }
  const sent = { path: '/pages_sc/send/list' }
  // Only a path, since the refunds open the same page with a query of their own.
  const receipts = '/pages_sc/payment/record'
  const movements = { path: '/pages_sc/store/detail' }
  return [
    { title: '订单', right: 'order', board: 'storder', figures: [
      { title: `订货${unit}数`, name: 'orderUnit', ...orders }, { title: '订货金额', name: 'orderMoney', ...orders },
    ] },
    { title: '发货', right: 'orderSendInfo', figures: [
      { title: `发货${unit}数`, name: 'sendUnit', ...sent }, { title: '发货金额', name: 'sendMoney', ...sent },
    ] },
    { title: '财务', right: 'paymentList', board: 'stfinance', figures: [
      { title: '收款金额', name: 'recMoney', path: receipts },
      { title: '支出金额', name: 'payOutMoney', path: '/pages_sc/payment/other', query: { chart: 1 } },
      { title: '退款金额', name: 'backMoney', path: receipts, query: { back: 1 } },
    ] },
    { title: '出入库', right: 'recordReport', board: 'ststock', figures: [
      { title: `总入库${unit}数`, name: 'sumInUnit', ...movements }, { title: `总出库${unit}数`, name: 'sumOutUnit', ...movements },
    ] },
    { title: '计件', right: 'scanStatistics', board: 'stpiece', figures: [
      { title: `计件完成${unit}数`, name: 'siCompleteUnit' }, { title: '计件完成条数', name: 'siCompleteNum' },
    ] },
    { title: '客户', right: 'customerList', board: 'stcustomer', figures: [
      { title: '期间应收', name: 'sumMoney' }, { title: '累计应收', name: 'sumNeedPay' },
    ] },
    { title: '采购', right: 'materialStatistics', board: 'stpurchase', figures: [
      { title: '入库', name: 'materialIn' }, { title: '出库', name: 'materialOut' },
    ] },
  ]
}

/** Returns the first and the last day of a period. */
export function daysOf({ type, start = '', end = '' }: ChartPeriod, today = new Date()): DayRange {
  // Both are local values, and the month counts from 0.
  const [year, month] = [today.getFullYear(), today.getMonth()]
  // Goes back to the first month of the quarter: May is 4, and 4 - 1 = 3 is April.
  const season = month - month % 3
  // Periods run to their last day even if that is still to come: 10 February 2024 gives the 1st to
  // the 29th.
  switch (type) {
    case 1: return quickRange('date.today', today)
    // Weeks start on Monday, so Sunday 16 June 2024 still belongs to the week of the 10th.
    case 2: return quickRange('date.nowWeek', today)
    case 3: return quickRange('date.nowMonth', today)
    // Day 0 is the last day of the month before. For October, month 9 + 3 = 12 runs over into
    // January, and its day 0 is 31 December.
    case 4: return { start: dayText(new Date(year, season, 1)), end: dayText(new Date(year, season + 3, 0)) }
    case 5: return quickRange('date.nowYear', today)
    // Any other type uses the days given with the period, or empty texts if there are none.
    default: return { start, end }
  }
}
