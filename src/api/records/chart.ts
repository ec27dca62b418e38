import type { Days } from '../endpoint'

/** Parallel lists: entry i of each list of figures belongs to entry i of the labels. */
export type ChartLists<Labels extends string, Figures extends string> =
  Record<Labels, string[]> & Record<Figures, number[]>

/** A list of named shares. */
export interface Slices { data: Slice[] }
export interface Slice { name: string; value: number }

// Periods

/** The period of a chart panel. "auto" is a range that the user chooses. */
export type PeriodChoice = { type: 'day' | 'week' | 'month' } | ({ type: 'auto' } & Days)

/** The period of a statistics board. */
export interface ChartPeriod extends Partial<Days> {
  /** 1 = today, 2 = this week, 3 = this month, 4 = this quarter, 5 = this year, 6 = from `start` to `end`. */
  type: 1 | 2 | 3 | 4 | 5 | 6
}

export interface GroupedPeriod extends ChartPeriod {
  /** 1 = by day, 2 = by month, 3 = by year. */
  group: 1 | 2 | 3
}

// Other answers

/** The figures of the statistics tab. The tab shows a missing one as empty. */
export type StatisticsSummary = Partial<Record<
  /** Ordered and shipped. */
  | 'orderUnit' | 'orderMoney' | 'sendUnit' | 'sendMoney'
  /** Received, paid out, refunded. */
  | 'recMoney' | 'payOutMoney' | 'backMoney'
  /** Stocked in and out. */
  | 'sumInUnit' | 'sumOutUnit'
  /** Piece-work completed: units and records. */
  | 'siCompleteUnit' | 'siCompleteNum'
  /** Receivables of the period and accumulated. */
  | 'sumMoney' | 'sumNeedPay'
  | 'materialIn' | 'materialOut', number>>

/** Today's piece-work on the shop floor. */
export interface PanelData {
  /** Codes discarded and reprinted per hour. `data` holds the labels of both. */
  codeCount: { cancel: { data: string[]; ydata: number[] }; makeUp: { ydata: number[] } }
  /** Products in production; `per` is progress as text, "85%". */
  workingRecord: {
    pnumber: string
    pname: string
    totalUnit: number
    per: string
    process: { name: string; per: string }[]
  }[]
  scanRecord: PanelScan[]
  todayUnit: {
    todayComplete: number
    /** The unit word, shown right after `todayComplete`. */
    basePacking: string
    completeUnit: number
    totalUnit: number
    per: string
  }
}

export interface PanelScan {
  /** Time of day. */
  date: string
  ename: string
  /** The scanned code. */
  number: string
  prName: string
  pnumber: string
  unit: number
  /** Running total of the day. */
  todayUnitSum: number
}

/** Orders by state. */
export interface OrderStates {
  /** Orders that are not settled: how many, the money settled, and the money still open. */
  unChecked: Record<'ordercount' | 'checkAmount' | 'uncheckAmount', number>
  waitConfirm: OrderStateTotal
  confirm: OrderStateTotal
  sended: OrderStateTotal
  sendPart: Record<'ordercount' | 'sended' | 'notSend', number>
}
/** Here `count` is the money, and `amount` the quantity. */
export type OrderStateTotal = Record<'ordercount' | 'count' | 'amount', number>

/** Received, other income, other expense, and refunds, which are below 0. */
export interface PaymentTotals extends Record<'payment' | 'income' | 'expend' | 'return', number> {
  /** `name` is "收款", "收入", "支出" and the like; `realValue` is the amount. */
  data: (Slice & { realValue: number })[]
}

/** `amount` is money, `count` the quantity; what went out is below 0. */
export interface PurchaseTotals {
  purchase: Record<'ordercount' | 'pass' | 'fail', number>
  orderReturn: Record<'ordercount' | 'amount', number>
  inPurchase: Record<'ordercount' | 'amount' | 'count', number>
  outPurchase: Record<'ordercount' | 'amount' | 'count', number>
}

/** Piece wages of one employee at the first and the second price. */
export interface WageRank { ename: string; roleNames: string[]; sumMoney1: number; sumMoney2: number }

/** Output and wages of one group: in total, settled (`cal`) and open (`notCal`). `money2` is at the second price. */
export interface OutputRow extends Record<
  | 'unit' | 'calUnit' | 'notCalUnit' | 'money' | 'calMoney' | 'notCalMoney'
  | 'money2' | 'calMoney2' | 'notCalMoney2', number> {
  /** What the group is: a day, a process, a product, an instruction or bed number, or an employee. */
  date?: string
  prname?: string
  pnumber?: string
  pname?: string
  snumber?: string
  eid?: number
  ename?: string
  roleName?: string[]
  /** Production only: number of codes. */
  codeNum?: number
}

export interface OutputSummary {
  data: OutputRow[]
  /** The server leaves it out if no work was booked. */
  sumData: null | Record<
    | 'sumUnit' | 'sumCalUnit' | 'sumNotCalUnit' | 'sumMoney' | 'sumCalMoney' | 'sumNotCalMoney'
    | 'sumMoney2' | 'sumCalMoney2' | 'sumNotCalMoney2', number>
}
