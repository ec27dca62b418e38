import type { Choice, Ids, Period, Sorting } from '../endpoint'
import type { Plan } from './process'

// Search conditions for the lists of piece work and production. Only filled conditions are sent.

type Texts<Name extends string> = { [Condition in Name]?: string }

/** Conditions that several lists share. */
interface Conditions {
  /** 1 = the texts must match exactly. */
  eq?: 0 | 1
  /** 1 = includes hidden rows. */
  displayAll?: Choice<0 | 1>
  pid?: Ids
  /** Product categories. */
  category?: Ids
  eid?: Ids
  role?: Ids
  prid?: Ids
  /** The process booked last, and those not booked yet. */
  currentPrid?: Ids
  notCompletePrid?: Ids
  /** Machines. */
  mid?: Ids
  /** 1 = finished. */
  complete?: Choice<0 | 1>
  /** 1 = settled. */
  calculated?: Choice<0 | 1>
  /** 1 = passed the audit. */
  confirm?: Choice<0 | 1>
}

// Codes

export interface PieceCodeSearch extends Period,
  Texts<'number' | 'onumber' | 'snumber' | 'pcode' | 'qcode' | 'cnumber' | 'cname' | 'color' | 'size' | 'remark'>,
  Pick<Conditions, 'eq' | 'displayAll' | 'pid' | 'category' | 'currentPrid' | 'notCompletePrid'> {
  planid?: number
  /** The scanned text of one code. */
  qrcode?: string
  /** -2 = not started, 0 = not finished, 1 = finished. */
  complete?: Choice<-2 | 0 | 1>
  /** 0 = not yet in stock, 1 = in stock, 2 = out of stock. */
  state?: Choice<0 | 1 | 2>
}

export interface MachineCodeSearch extends Period,
  Texts<'number' | 'snumber' | 'pnumber' | 'pname' | 'onumber' | 'color' | 'size'>,
  Pick<Conditions, 'complete' | 'currentPrid' | 'notCompletePrid'> {}

export interface ManufactureCodeSearch extends Period,
  Texts<'number' | 'snumber' | 'onumber' | 'pnumber' | 'pname' | 'color' | 'size'>, Pick<Conditions, 'displayAll'> {
  planid?: number
  /** 1 = whole-plate codes. */
  mix?: 1
  /** Lists the bundles of the whole-plate code with this number. `logoCode` 0 leaves out the whole-plate code itself. */
  msnumber?: string
  logoCode?: 0
  /** Product categories. */
  pcid?: Ids
}

// Records

export interface ProcessScanSearch extends Period, Sorting,
  Texts<'number' | 'pnumber' | 'pname' | 'color' | 'size' | 'enumber' | 'ename' | 'cnumber' | 'cname'
    | 'snumber' | 'prName' | 'label'>,
  Pick<Conditions, 'eq' | 'displayAll' | 'pid' | 'category' | 'eid' | 'role' | 'prid' | 'notCompletePrid'
    | 'complete' | 'calculated' | 'confirm'> {}

/** Each text holds the chosen values, joined by ",". */
export interface WorkDaySearch extends Period, Texts<'pnumber' | 'pname' | 'color' | 'size'>,
  Pick<Conditions, 'eid' | 'prid' | 'confirm'> {
  /** The chosen values must match exactly. */
  eq: 1
}

export interface MachineScanSearch extends Period, Sorting,
  Texts<'number' | 'pnumber' | 'pname' | 'color' | 'size' | 'enumber' | 'ename' | 'label'>,
  Pick<Conditions, 'category' | 'eid' | 'role' | 'prid' | 'mid' | 'complete'> {
  /** The machine's shift. */
  msid?: number
  /** The scanned text of one code. */
  code?: string
}

export interface ManufactureScanSearch extends Period, Sorting,
  Texts<'number' | 'mixNumber' | 'pnumber' | 'pname' | 'color' | 'size' | 'enumber' | 'ename' | 'snumber' | 'prName'
    | 'pack' | 'label'>,
  Pick<Conditions, 'eq' | 'displayAll' | 'pid' | 'category' | 'eid' | 'role' | 'prid' | 'calculated'> {
  /** The scanned text of one code. */
  code?: string
}

// Totals and progress

export interface PieceTotalSearch extends Period, Sorting,
  Texts<'pnumber' | 'pname' | 'color' | 'size' | 'enumber' | 'ename' | 'snumber' | 'prName' | 'label'>,
  Pick<Conditions, 'pid' | 'eid' | 'prid' | 'notCompletePrid' | 'complete'> {
  groupBySpec?: 0 | 1
  groupByEmp?: 0 | 1
  groupBySnumber?: 0 | 1
  spid?: Ids
  /** 1 = first half of the day shift, 2 = second half, 3 = night shift. */
  shift?: Ids
}

export interface PieceProgressSearch extends Period, Sorting,
  Texts<'color' | 'size' | 'enumber' | 'ename' | 'snumber' | 'label'>,
  Pick<Conditions, 'pid' | 'category' | 'prid' | 'role' | 'mid'> {
  groupBySpec?: 1
}

export interface ManufactureProgressSearch extends Period, Sorting,
  Texts<'number' | 'pnumber' | 'pname' | 'snumber' | 'label'>, Pick<Conditions, 'category' | 'role'> {
  groupBySpec?: 0 | 1
}

// Production plans

export interface PlanSearch extends Period, Texts<'number' | 'pnumber' | 'pname' | 'onumber' | 'color' | 'size'> {
  complete?: Choice<Plan['complete']>
  isParts?: Choice<Plan['isParts']>
}
