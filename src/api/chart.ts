/*
 * Binds the server's chart and summary addresses to the fields they take and the replies they
 * give, one constant for each address. In `ChartLists` the first argument names the labels and the
 * second the values drawn against them. The typed `/chart` requests follow a pattern: with a
 * `GroupedPeriod` the labels are dates, with a `ChartPeriod` the reply is about something else,
 * such as products, customers or plain totals. The types are gone at run time, so a misspelt key
 * compiles here and shows only as missing data in a chart.
 */
import { post } from './endpoint'
import type { Days, Ids, NoFields } from './endpoint'
import type {
  ChartLists, ChartPeriod, GroupedPeriod, OrderStates, OutputSummary, PanelData, PaymentTotals, PeriodChoice,
  PurchaseTotals, Slices, StatisticsSummary, WageRank,
} from './records/chart'

/** Limits a chart to one record; empty = all records. */
type Of<Field extends string> = Partial<Record<Field, number | string>>
/** Names of the province and its city. */
interface Region { province?: string; city?: string }
/**
 * Shared by the output requests of production and of piece-work, so a field added here is accepted
 * by both.
 */
export interface OutputSearch extends Days {
  /** 0 = all employees. */
  eid?: Ids
  /** 0 = day, 1 = process, 2 = product, 3 = instruction or bed number, -1 with `groupByEmp` 1 = employee. */
  groupBy?: -1 | 0 | 1 | 2 | 3
  /**
   * The type does not tie this to `groupBy`: `{ groupBy: -1 }` compiles alone, so a caller who
   * wants rows by employee sets both, `{ groupBy: -1, groupByEmp: 1 }`.
   */
  groupByEmp?: 0 | 1
}

// Piece-work kanban
export const panelData = post<NoFields, PanelData>('/panel/panelData')

// Order summary
export const getOrderCount =
  post<PeriodChoice, Record<'ordercount' | 'count' | 'amount', number>>('/emp/home/getOrderCount')
/**
 * Takes no period, so a change of the chosen period gives no reason to request it again, unlike
 * the lists by date that follow.
 */
export const getStateOrder = post<NoFields, OrderStates>('/emp/home/getStateOrder')
export const getDaysOrder = post<PeriodChoice, ChartLists<'date', 'order'>>('/emp/home/getDaysOrder')
/**
 * The values come under `data` here and under `order` in `getDaysOrder`, so the two replies cannot
 * be read by the same key.
 */
export const getDaysCollection = post<PeriodChoice, ChartLists<'date', 'data'>>('/emp/home/getDaysCollection')
/**
 * `inCome` and `outCome` have a capital C; `getPaymentInfo` calls its values `income` and
 * `expend`. The keys are not interchangeable.
 */
export const getDaysPayment = post<PeriodChoice, ChartLists<'date', 'inCome' | 'outCome'>>('/emp/home/getDaysPayment')

// Finance summary. The totals can be requested without a period.
export const getSumPayment = post<PeriodChoice | NoFields, PaymentTotals>('/emp/home/getSumPayment')
export const getPaymentInfo =
  post<PeriodChoice, ChartLists<'date', 'payment' | 'returnAmount' | 'income' | 'expend'>>('/emp/home/getPaymentInfo')

// Piece-work summary
export const getMeterSum =
  post<NoFields, Record<'sumOutput' | 'sumOrder' | 'sumComplete' | 'sumNotComplete', number>>('/emp/home/getMeterSum')
/**
 * Replies with `Slices`, as the pie requests under `/chart` do, and not with lists of labels and
 * values.
 */
export const getSpreadMeter = post<NoFields, Slices>('/emp/home/getSpreadMeter')
/**
 * In spite of the name the labels are products; the days are only the period that is asked for.
 */
export const getDaysMeter = post<PeriodChoice, ChartLists<'product', 'data'>>('/emp/home/getDaysMeter')
/**
 * The key is `unComplete` here, but `notCompleteUnit` in the piece-work charts under `/chart`.
 */
export const getProductsMeter =
  post<PeriodChoice, ChartLists<'product', 'complete' | 'unComplete'>>('/emp/home/getProductsMeter')

// Purchase summary; `rtype`: 1 = stock-in, 2 = stock-out
export const getPurchaseSum = post<NoFields, PurchaseTotals>('/emp/home/getPurchaseSum')
export const getSpreadPurchase = post<PeriodChoice, Slices>('/emp/home/getSpreadPurchase')
/**
 * `rtype` is required and a request covers one direction, so a chart of stock-in and stock-out
 * needs two requests, with 1 and with 2.
 */
export const getPurchaseInfo =
  post<PeriodChoice & { rtype: 1 | 2 }, ChartLists<'date', 'order' | 'other'>>('/emp/home/getPurchaseInfo')
export const getDaysReturn = post<PeriodChoice, ChartLists<'date', 'amount'>>('/emp/home/getDaysReturn')

// Stock summary, of all warehouses if `wid` is missing. Quantities that left the stock are below 0.
export const getStateStock = post<
  NoFields, Record<'stockUnit' | 'inRecordUnit' | 'outRecordUnit' | 'editTotalRecordUnit', number>
>('/emp/home/getStateStock')
/**
 * Replies with a row for each warehouse, such as `{ wname: 'A', sumUnit: 120 }`, so a chart that
 * wants separate lists of labels and values has to build them from the rows.
 */
export const getSpreadStock = post<NoFields, { data: { wname: string; sumUnit: number }[] }>('/emp/home/getSpreadStock')
/**
 * `{}` asks for all warehouses, `{ wid: 3 }` for one.
 */
export const getProductsStock = post<{ wid?: number }, ChartLists<'product', 'stock'>>('/emp/home/getProductsStock')
/**
 * The key is `oustock`, with no `t` before the `s`, and the labels come under `pname`, not
 * `product` as in `getProductsStock`. Either end of the period may be left out.
 */
export const getStockInfo =
  post<{ wid?: number } & Partial<Days>, ChartLists<'pname', 'instock' | 'oustock'>>('/emp/home/getStockInfo')
export const getOrderSendInfo =
  post<PeriodChoice, ChartLists<'product', 'order' | 'notSend' | 'send'>>('/emp/home/getOrderSendInfo')

// Whole months, "YYYY-MM". The server may take minutes.
export const getMonthData = post<
  { start: string; end: string },
  ChartLists<'month', 'monthIn' | 'monthOut' | 'monthOrder' | 'monthSend' | 'monthProcess' | 'monthManufacture'>
>('/emp/home/getMonthData')

// Wages: the ranking by the first or second price, and the output of production and of piece-work
export const getScanMoneyGroupByEmp =
  post<Days & { sort: 1 | 2; role: Ids }, { data: WageRank[] }>('/tongji/getScanMoneyGroupByEmp')
/**
 * Production. The last part of the address is the same as for piece-work, so the `M` and `P` in
 * the names keep the two exports apart. `Statisic` is also the spelling in the address.
 */
export const getMScanRecordStatisic = post<OutputSearch, OutputSummary>('/emp/manufacture/getScanRecordStatisic')
/**
 * Piece-work, with the same types as production: the compiler does not notice when the two are
 * swapped.
 */
export const getPScanRecordStatisic = post<OutputSearch, OutputSummary>('/emp/process/getScanRecordStatisic')

// Statistics tab. `...Rate` compares with the period before, `...RateLastYear` with the year before.
export const getStatisticsData = post<ChartPeriod, StatisticsSummary>('/chart/getStatisticsData')
/**
 * Quantity and money each have a rate beside them; `orderPrice` comes without one.
 */
export const getOrderChartStatistics = post<
  GroupedPeriod, ChartLists<'date', 'orderUnit' | 'orderMoney' | 'orderUnitRate' | 'orderMoneyRate' | 'orderPrice'>
>('/chart/getOrderChartStatistics')
export const getPayChartStatistics = post<
  GroupedPeriod & Of<'cid'>, ChartLists<'date', 'recMoney' | 'backMoney' | 'recMoneyRate' | 'backMoneyRate'>
>('/chart/getPayChartStatistics')
/**
 * `in` is a reserved word: `reply.in` works, but taking it apart needs another name, as in `const
 * { in: stockIn } = reply`. The same goes for the other replies with an `in` list.
 */
export const getStockChartStatistics =
  post<GroupedPeriod, ChartLists<'date', 'in' | 'out' | 'inRate' | 'outRate'>>('/chart/getStockChartStatistics')
export const getScanChartStatistics = post<
  GroupedPeriod, ChartLists<'date', 'notCompleteUnit' | 'unit' | 'notCompleteUnitRate' | 'unitRate'>
>('/chart/getScanChartStatistics')

// Orders and sales
export const getOrderCityData = post<
  ChartPeriod & Of<'pid'> & { orderby?: 'custNum' }, ChartLists<'city', 'orderNum' | 'custNum'>
>('/chart/getOrderCityData')
export const getOrderCustCompleteData = post<
  ChartPeriod & Of<'cid'>, ChartLists<'cname', 'orderCompleteNum' | 'orderNotCompleteNum'>
>('/chart/getOrderCustCompleteData')
/**
 * `orderPrice` is the one order that can be asked for; without `orderby` the request names none.
 * The reply has the same three lists either way.
 */
export const getOrderCustData = post<
  ChartPeriod & Of<'pid' | 'cid'> & { orderby?: 'orderPrice' },
  ChartLists<'cname', 'orderUnit' | 'orderMoney' | 'orderPrice'>
>('/chart/getOrderCustData')
/**
 * Province, city, product and customer limits can be combined, and each may be left out. The type
 * also accepts a city without its province.
 */
export const getOrderDateData = post<
  GroupedPeriod & Region & Of<'pid' | 'cid'>, ChartLists<'date', 'orderUnit' | 'orderMoney'>
>('/chart/getOrderDateData')
export const getOrderProductData =
  post<ChartPeriod & Region & Of<'cid'>, ChartLists<'pname', 'orderUnit'>>('/chart/getOrderProductData')
/**
 * Each number sits in an object of its own, so it is read as `reply.complete.data`, not
 * `reply.complete`.
 */
export const getOrderSendStatePercent =
  post<ChartPeriod, Record<'complete' | 'notComplete', { data: number }>>('/chart/getOrderSendStatePercent')
/**
 * Wrapped like the reply of `getOrderSendStatePercent`: `reply.lock.data`. The key for sent orders
 * is `sended`.
 */
export const getOrderStatePercent = post<
  ChartPeriod, Record<'confirmed' | 'lock' | 'needConfirm' | 'sendPart' | 'sended', { data: number }>
>('/chart/getOrderStatePercent')
/**
 * Plain numbers, without the `data` object of the two requests before it.
 */
export const getOutPercent = post<ChartPeriod, Record<'sumSaleOut' | 'sumOtherOut', number>>('/chart/getOutPercent')
export const getSendChartStatistics =
  post<GroupedPeriod, ChartLists<'date', 'sendUnit' | 'sendMoney'>>('/chart/getSendChartStatistics')
/**
 * Both rates are about the quantity: `sendUnitRate` against the period before,
 * `sendUnitRateLastYear` against the year before. `sendMoney` has no rate.
 */
export const getSendChartStatisticsWithLastYear = post<
  GroupedPeriod & Region, ChartLists<'date', 'sendUnit' | 'sendMoney' | 'sendUnitRate' | 'sendUnitRateLastYear'>
>('/chart/getSendChartStatisticsWithLastYear')
/**
 * Built like `getSendChartStatisticsWithLastYear`, for orders instead of deliveries, and can also
 * be limited by `cid`.
 */
export const getOrderChartStatisticsWithLastYear = post<
  GroupedPeriod & Region & Of<'cid'>,
  ChartLists<'date', 'orderUnit' | 'orderMoney' | 'orderUnitRate' | 'orderUnitRateLastYear'>
>('/chart/getOrderChartStatisticsWithLastYear')
export const getSendProductData = post<
  ChartPeriod & Of<'pid'> & { orderby?: 'sendMoney' }, ChartLists<'pname', 'sendUnit' | 'sendMoney'>
>('/chart/getSendProductData')
/**
 * The request is about customer categories, yet the labels come under `cname`, the key that
 * customer names have in other replies.
 */
export const getOrderCustCategoryData =
  post<ChartPeriod & Of<'cid'>, ChartLists<'cname', 'orderUnit' | 'orderMoney'>>('/chart/getOrderCustCategoryData')

// Customers and their contracts
export const getEmpWordChartStatistics =
  post<GroupedPeriod & { eid: number }, ChartLists<'date', 'num'>>('/chart/getEmpWordChartStatistics')
/**
 * The labels are under `type`, so the bars compare kinds and not dates; the period only limits
 * what is counted.
 */
export const getcMoneyChartStatistics = post<ChartPeriod, ChartLists<'type', 'num'>>('/chart/getcMoneyChartStatistics')
export const getcWordChartStatistics = post<ChartPeriod, ChartLists<'type', 'num'>>('/chart/getcWordChartStatistics')
/**
 * Has the same types as `getcWordPieStatistics`, so only the address tells them apart.
 */
export const getcWordPieLabelStatistics = post<ChartPeriod, Slices>('/chart/getcWordPieLabelStatistics')
export const getcWordPieStatistics = post<ChartPeriod, Slices>('/chart/getcWordPieStatistics')
export const getcAddrChartStatistics = post<ChartPeriod, ChartLists<'type', 'num'>>('/chart/getcAddrChartStatistics')
export const getFollowUpChartStatistics =
  post<ChartPeriod, ChartLists<'type', 'num'>>('/chart/getFollowUpChartStatistics')
/**
 * The one request among these neighbours that runs over time: it needs a `GroupedPeriod` and its
 * labels are dates.
 */
export const getNewcChartStatistics = post<GroupedPeriod, ChartLists<'date', 'num'>>('/chart/getNewcChartStatistics')
export const getcGenderChartStatistics = post<ChartPeriod, Slices>('/chart/getcGenderChartStatistics')
export const getcTypeChartStatistics = post<ChartPeriod, Slices>('/chart/getcTypeChartStatistics')
export const getcStatePieStatistics = post<ChartPeriod, Slices>('/chart/getcStatePieStatistics')

// Finance
export const getPayPercent =
  post<ChartPeriod, Record<'recMoney' | 'backMoney' | 'inMoney' | 'outMoney', number>>('/chart/getPayPercent')
export const getPayProvinceData = post<ChartPeriod, ChartLists<'province', 'recMoney'>>('/chart/getPayProvinceData')
/**
 * `orderby` is required and chooses the amount to sort by. All three amounts come back whichever
 * is chosen.
 */
export const getCustomerMoneyChart = post<
  ChartPeriod & Of<'province' | 'accountid'> & { orderby: 'recMoney' | 'backMoney' | 'freeMoney' },
  ChartLists<'cname', 'recMoney' | 'backMoney' | 'freeMoney'>
>('/chart/getCustomerMoneyChart')
/**
 * `lastYearRec` is an amount, to be drawn beside `rec`; `recRateLastYear` is the comparison with
 * that year. The similar names are easy to mix up.
 */
export const getPayChartStatisticsWithLastYear = post<
  GroupedPeriod & Of<'province' | 'accountid'>,
  ChartLists<'date', 'rec' | 'lastYearRec' | 'recRate' | 'recRateLastYear'>
>('/chart/getPayChartStatisticsWithLastYear')
export const getPayAccountData = post<ChartPeriod, ChartLists<'name', 'recMoney'>>('/chart/getPayAccountData')
/**
 * `orderby` has one possible value but is still required, so callers have to pass `needPay`.
 */
export const getCustomerNeedPayChart =
  post<ChartPeriod & { orderby: 'needPay' }, ChartLists<'cname', 'needPay'>>('/chart/getCustomerNeedPayChart')
/**
 * The labels are under `name`, while the other customer charts of this section use `cname`.
 */
export const getPayCustData = post<ChartPeriod, ChartLists<'name', 'recMoney'>>('/chart/getPayCustData')
/**
 * The labels are ranks here, not the names of customers.
 */
export const getPayCustRankData = post<ChartPeriod, ChartLists<'rank', 'recMoney'>>('/chart/getPayCustRankData')
export const getPayCategoryData =
  post<ChartPeriod, ChartLists<'name', 'inMoney' | 'outMoney'>>('/chart/getPayCategoryData')
export const getEmpAdvanceData = post<ChartPeriod, ChartLists<'name', 'money'>>('/chart/getEmpAdvanceData')
export const getPayRate = post<ChartPeriod, Record<'orderRecMoney' | 'custRecMoney', number>>('/chart/getPayRate')

// Stock
export const getWareStock = post<ChartPeriod, ChartLists<'wname', 'unit'>>('/chart/getWareStock')
export const getStockCustData =
  post<ChartPeriod & Of<'pid'>, ChartLists<'name', 'inUnit' | 'outUnit'>>('/chart/getStockCustData')
/** Quantities stocked in, stocked out, available, and awaiting stock-out. */
export const getProductStock = post<
  ChartPeriod & Of<'pid'>, Record<'stockIn' | 'stockOut' | 'stockA' | 'stockToOut', number>
>('/chart/getProductStock')
/**
 * The counterpart of `getStockCustData`: that one lists customers and can be limited by `pid`,
 * this one lists products and can be limited by `cid`.
 */
export const getStockProductData =
  post<ChartPeriod & Of<'cid'>, ChartLists<'name', 'inUnit' | 'outUnit'>>('/chart/getStockProductData')
/**
 * Has stock-out only, so there is no `inUnit` list to draw as in the chart by warehouse.
 */
export const getStockProvinceData = post<ChartPeriod, ChartLists<'province', 'outUnit'>>('/chart/getStockProvinceData')
export const getStockWareData = post<ChartPeriod, ChartLists<'wname', 'inUnit' | 'outUnit'>>('/chart/getStockWareData')
export const getStockChartStatisticsWithLastYear = post<
  GroupedPeriod, ChartLists<'date', 'in' | 'inRate' | 'inRateLastYear' | 'out' | 'outRate' | 'outRateLastYear'>
>('/chart/getStockChartStatisticsWithLastYear')
/**
 * `sumOtherOut` is also a key of `getOutPercent`, but there it stands beside `sumSaleOut` and here
 * beside `sumScanOut`.
 */
export const getStockSendOutPercent =
  post<ChartPeriod, Record<'sumOtherOut' | 'sumScanOut', number>>('/chart/getStockSendOutPercent')

// Piece-work; `prid` is a process
export const getScanProductData =
  post<ChartPeriod & Of<'prid'>, ChartLists<'pname', 'unit'>>('/chart/getScanProductData')
export const getScanItemProductData =
  post<ChartPeriod, ChartLists<'pname', 'completeUnit' | 'notCompleteUnit'>>('/chart/getScanItemProductData')
/**
 * The quantity is `units` here and `unit` in `getScanProductData`.
 */
export const getScanProcessData =
  post<ChartPeriod & Of<'pid'>, ChartLists<'prname', 'units'>>('/chart/getScanProcessData')
export const getProcessPriceData =
  post<ChartPeriod & Of<'prid'>, ChartLists<'pname', 'price1' | 'price2'>>('/chart/getProcessPriceData')
/**
 * Has two lists of labels, because a value belongs to a product together with a process; the
 * product name alone would not tell two processes of it apart.
 */
export const getScanProductProcessData = post<
  ChartPeriod & Of<'eid'>, ChartLists<'pname' | 'prname', 'money1' | 'money2' | 'units'>
>('/chart/getScanProductProcessData')
export const getScanEmpData =
  post<ChartPeriod, ChartLists<'ename', 'money1' | 'money2' | 'unit'>>('/chart/getScanEmpData')
export const getScanItemPercent =
  post<ChartPeriod, Record<'completeUnit' | 'notCompleteUnit', number>>('/chart/getScanItemPercent')
/**
 * In spite of the name the reply is two lists of money by process, not percentages.
 */
export const getScanProcessMoneyPercent =
  post<ChartPeriod & Of<'pid'>, ChartLists<'prname', 'money1' | 'money2'>>('/chart/getScanProcessMoneyPercent')
/**
 * Replies like `getScanItemPercent`, but can be limited to one product with `pid`.
 */
export const getScanItemPercentSearch =
  post<ChartPeriod & Of<'pid'>, Record<'completeUnit' | 'notCompleteUnit', number>>('/chart/getScanItemPercentSearch')
export const getScanItemCheckPercentSearch =
  post<ChartPeriod & Of<'pid'>, Record<'checkUnit' | 'failUnit', number>>('/chart/getScanItemCheckPercentSearch')
export const getScanEmpPercent = post<ChartPeriod & Of<'prid'>, ChartLists<'ename', 'unit'>>('/chart/getScanEmpPercent')
/**
 * The comparison with the year before is `unitLastYearRate` here, an exception to the usual
 * `...RateLastYear`.
 */
export const getScanEmpChartStatisticsWithLastYear = post<
  GroupedPeriod & Of<'eid'>, ChartLists<'date', 'unit' | 'unitRate' | 'unitLastYearRate'>
>('/chart/getScanEmpChartStatisticsWithLastYear')

// Material and purchasing; `mid` is a material, `supply` a supplier
export const getMaterialRecordChartStatisticsWithLastYear = post<
  GroupedPeriod, ChartLists<'date', 'in' | 'out' | 'outRate' | 'outRateLastYear'>
>('/chart/getMaterialRecordChartStatisticsWithLastYear')
/**
 * Gives stock-in and stock-out with their kinds, but no rates; those come from
 * `getMaterialRecordChartStatisticsWithLastYear`, which cannot be limited to a material.
 */
export const getMaterialRecordChartStatistics = post<
  GroupedPeriod & Of<'mid'>,
  ChartLists<'date', 'in' | 'orderIn' | 'otherIn' | 'out' | 'recordOut' | 'otherOut' | 'change'>
>('/chart/getMaterialRecordChartStatistics')
export const getMaterialOrderSupplyData =
  post<ChartPeriod & Of<'mid'>, ChartLists<'name', 'amount'>>('/chart/getMaterialOrderSupplyData')
export const getMaterialOrderPriceData = post('/chart/getMaterialOrderPriceData')
export const getMaterialOrderInData =
  post<ChartPeriod, ChartLists<'name', 'amount' | 'amountIn'>>('/chart/getMaterialOrderInData')
export const getMaterialOrderChartStatistics = post<
  GroupedPeriod & Of<'mid'>, ChartLists<'date', 'amount' | 'amountRate' | 'amountRateLastYear'>
>('/chart/getMaterialOrderChartStatistics')
export const getMaterialWareStock =
  post<ChartPeriod & Of<'mid'>, ChartLists<'name', 'stock'>>('/chart/getMaterialWareStock')
export const getMaterialSupplyInData =
  post<ChartPeriod, ChartLists<'name', 'in' | 'inTimes'>>('/chart/getMaterialSupplyInData')
/**
 * The counterpart of `getMaterialOrderSupplyData`, limited by supplier instead of material. Both
 * replies have the same keys.
 */
export const getMaterialOrderData =
  post<ChartPeriod & Of<'supply'>, ChartLists<'name', 'amount'>>('/chart/getMaterialOrderData')
/**
 * Quantity and money each come as three lists: the value, its rate against the period before and
 * its rate against the year before.
 */
export const getMaterialOrderChartSupplyStatistics = post<
  GroupedPeriod & Of<'supply'>,
  ChartLists<'date', 'amount' | 'amountRate' | 'amountRateLastYear' | 'money' | 'moneyRate' | 'moneyRateLastYear'>
>('/chart/getMaterialOrderChartSupplyStatistics')
export const getMaterialStock = post<ChartPeriod, ChartLists<'name', 'stock'>>('/chart/getMaterialStock')
/**
 * The labels are under `cateName`, not `name` as in `getMaterialStock`.
 */
export const getMaterialCateStock = post<ChartPeriod, ChartLists<'cateName', 'stock'>>('/chart/getMaterialCateStock')
/** Number of orders by state: not passed, to be reviewed, passed, partly stocked in, fully stocked in. */
export const getMaterialOrderStateRate = post<
  ChartPeriod, Record<'state0' | 'state1' | 'state2' | 'state3' | 'state4', number>
>('/chart/getMaterialOrderStateRate')
