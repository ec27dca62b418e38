import type { Ids } from '../endpoint'

// What the lists of piece work and production can be searched by. Only filled conditions are sent.

type Texts<Name extends string> = { [Condition in Name]?: string }
type AnyOf = number | Ids
/** The filter sheet reports a code as text, a page that presets it has a number. */
type Choice<Value extends number> = Value | `${Value}`

interface Period {
  /** Both with the time of day. */
  start?: string
  end?: string
}
interface Sorted {
  column?: string
  order?: 'desc' | 'asc'
}

export interface PieceCodeSearch extends Period,
  Texts<'number' | 'onumber' | 'snumber' | 'pcode' | 'qcode' | 'cnumber' | 'cname' | 'color' | 'size' | 'remark'> {
  /** 1 = the texts must match exactly. */
  eq?: 0 | 1
  planid?: number
  /** 1 = hidden codes too. */
  displayAll?: 1
  /** The scanned text of one code. */
  qrcode?: string
  pid?: AnyOf
  category?: AnyOf
  /** -2 = not started, 0 = not finished, 1 = finished. */
  complete?: Choice<-2 | 0 | 1>
  /** 0 = not yet in stock, 1 = in stock, 2 = out of stock. */
  state?: Choice<0 | 1 | 2>
  /** The process booked last, and those not booked yet. */
  currentPrid?: AnyOf
  notCompletePrid?: AnyOf
}

export interface MachineCodeSearch extends Period,
  Texts<'number' | 'snumber' | 'pnumber' | 'pname' | 'onumber' | 'color' | 'size'> {
  /** 1 = finished. */
  complete?: Choice<0 | 1>
  /** The process booked last, and those not booked yet. */
  currentPrid?: AnyOf
  notCompletePrid?: AnyOf
}

export interface ManufactureCodeSearch extends Period,
  Texts<'number' | 'snumber' | 'onumber' | 'pnumber' | 'pname' | 'color' | 'size'> {
  planid?: number
  /** 1 = hidden codes too. */
  displayAll?: 1
  /** 1 = whole-plate codes. */
  mix?: 1
  /** Number of the whole-plate code whose bundles are wanted; `logoCode` 0 leaves out its own. */
  msnumber?: string
  logoCode?: 0
  /** Product category. */
  pcid?: AnyOf
}

export interface ProcessScanSearch extends Period, Sorted,
  Texts<'number' | 'pnumber' | 'pname' | 'color' | 'size' | 'enumber' | 'ename' | 'cnumber' | 'cname'
    | 'snumber' | 'prName' | 'label'> {
  /** 1 = the texts must match exactly. */
  eq?: 0 | 1
  /** 1 = hidden records too. */
  displayAll?: Choice<0 | 1>
  pid?: AnyOf
  category?: AnyOf
  eid?: AnyOf
  role?: AnyOf
  prid?: AnyOf
  notCompletePrid?: AnyOf
  /** 1 = finished. */
  complete?: Choice<0 | 1>
  /** 1 = settled. */
  calculated?: Choice<0 | 1>
  /** 1 = passed the audit. */
  confirm?: Choice<0 | 1>
}

/** Chosen values joined by ",". */
export interface WorkDaySearch extends Period, Texts<'pnumber' | 'pname' | 'color' | 'size'> {
  /** 1 = the texts must match exactly. */
  eq: 1
  eid?: AnyOf
  prid?: AnyOf
  /** 1 = passed the audit. */
  confirm?: Choice<0 | 1>
}

export interface PieceTotalSearch extends Period, Sorted,
  Texts<'pnumber' | 'pname' | 'color' | 'size' | 'enumber' | 'ename' | 'snumber' | 'prName' | 'label'> {
  groupBySpec?: 0 | 1
  groupByEmp?: 0 | 1
  groupBySnumber?: 0 | 1
  pid?: AnyOf
  spid?: AnyOf
  eid?: AnyOf
  prid?: AnyOf
  notCompletePrid?: AnyOf
  /** 1 = first half of the day shift, 2 = second half, 3 = night shift. */
  shift?: AnyOf
  /** 1 = finished. */
  complete?: Choice<0 | 1>
}

export interface PieceProgressSearch extends Period, Sorted,
  Texts<'color' | 'size' | 'enumber' | 'ename' | 'snumber' | 'label'> {
  groupBySpec?: 1
  pid?: AnyOf
  category?: AnyOf
  prid?: AnyOf
  role?: AnyOf
  /** The machine. */
  mid?: AnyOf
}

export interface MachineScanSearch extends Period, Sorted,
  Texts<'number' | 'pnumber' | 'pname' | 'color' | 'size' | 'enumber' | 'ename' | 'label'> {
  /** The machine's shift. */
  msid?: number
  /** The scanned text of one code. */
  code?: string
  category?: AnyOf
  eid?: AnyOf
  role?: AnyOf
  prid?: AnyOf
  /** The machine. */
  mid?: AnyOf
  /** 1 = finished. */
  complete?: Choice<0 | 1>
}

export interface ManufactureScanSearch extends Period, Sorted,
  Texts<'number' | 'mixNumber' | 'pnumber' | 'pname' | 'color' | 'size' | 'enumber' | 'ename' | 'snumber' | 'prName'
    | 'pack' | 'label'> {
  /** 1 = the texts must match exactly. */
  eq?: 1
  /** The scanned text of one code. */
  code?: string
  /** 1 = hidden records too. */
  displayAll?: Choice<0 | 1>
  pid?: AnyOf
  category?: AnyOf
  eid?: AnyOf
  role?: AnyOf
  prid?: AnyOf
  /** 1 = settled. */
  calculated?: Choice<0 | 1>
}

export interface ManufactureProgressSearch extends Period, Sorted,
  Texts<'number' | 'pnumber' | 'pname' | 'snumber' | 'label'> {
  groupBySpec?: 0 | 1
  category?: AnyOf
  role?: AnyOf
}

export interface PlanSearch extends Period, Texts<'number' | 'pnumber' | 'pname' | 'onumber' | 'color' | 'size'> {
  /** 0 = planned, 1 = producing, 2 = finished. */
  complete?: Choice<0 | 1 | 2>
  /** 1 = plans for parts. */
  isParts?: Choice<0 | 1>
}
