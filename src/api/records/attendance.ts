import type { Choice, Ids, Json } from '../endpoint'
import type { Money } from './payment'

// Approvals

/** 0 = leave, 1 = amount request, 2 = field work, 3 = annual leave. */
export type ApprovalKind = 0 | 1 | 2 | 3

/** An approval template. */
export interface ApproveModel {
  id: number
  name: string
  type: ApprovalKind
  /** Coefficient that requests made from the template start with. */
  num: number
  /** Days that the employee may take; shown if above 0. */
  available?: number
  /** Days already taken. */
  used?: number
}

export interface Approval {
  id: number
  enumber: string
  /** The applicant. */
  ename: string
  /** The template's name. */
  typename: string
  ttype: ApprovalKind
  /** 1 = the steps are audited one after another by their `sort`, 0 = in any order. */
  typeorder: 0 | 1
  matter: string
  /** Coefficient, 0 to 2 with one decimal. */
  num: number | null
  /** Money asked for by an amount request. */
  amount: number | null
  /** 1 = the time counts as working hours. */
  work: 0 | 1
  /** A day for amount requests, a day and time for all others. */
  start: string
  /** Empty for amount requests. */
  end: string
  /** 0 = untreated, 1 = in approval, 2 = completed, 3 = not passed, 4 = effective. */
  state: 0 | 1 | 2 | 3 | 4
  /** 1 = locked. */
  lock: number
  remark?: string
  allProcess: ApprovalStep[]
  /** All audits until now. */
  logInfo: ApprovalAudit[]
}

export interface ApprovalStep {
  /** Position from 1. */
  sort: number
  name: string
  /** Roles that may audit the step. */
  rid: Ids
}

export interface ApprovalAudit {
  id: number
  /** Name of the audited step. */
  apptiname: string
  /** 1 = passed, 0 = refused. */
  state: 0 | 1
  /** The auditor. */
  ename: string
  date: string
  remark?: string
}

export interface ApprovalDetail extends Approval {
  /** The template. */
  type: number
  cdate: string
  /** The applicant's department. */
  ecategory: string
  /** 1 = messages go to the people in copy. */
  send: 0 | 1
  sendEmp: { eid: number; ename: string; enumber: string; eimg?: string }[]
  fileList: { id: number; name: string; path: string }[]
  /** HTML made by the server. */
  content?: string
  /** 1 = the template may still be changed. */
  editable: number
  /** Pay account. Only amount requests have it, and the fields below. */
  account?: string
  /** The department that pays. */
  cid?: number
  cname?: string
  /** Fee item and fee type. */
  fpid?: number
  fpname?: string
  fid?: number
  fname?: string
}

export interface ApprovalForm {
  id: number | ''
  /** The template. */
  type: number | ''
  start: string
  end: string
  account: string
  /** All attachments of a new request; of an edited one, those that it had when it was loaded. */
  attachid: Ids
  /** All attachments that an edited request is to have. */
  addattach: Ids
  amount: Money | null
  matter: string
  send: 0 | 1
  /** People in copy. */
  sendEid: Ids
  cid: number | ''
  /** Fee item and fee type. */
  appfpid: number | ''
  appfid: number | ''
}

/** A fee item of a department with its fee types. */
export interface ApproveFee { id: number; name: string; children?: { id: number; name: string }[] }

// Holidays

/**
 * The employees that a holiday is for, by their days of rest a week: 0 = one, 1 = two, 2 = custom, empty = all employees.
 * `rest` in `SalaryTemplate` has other codes.
 */
export type HolidayTarget = 0 | 1 | 2 | ''

export interface Holiday {
  id: number
  title: string
  start: string
  end: string
  /** The rest day of a shift-day swap, whose other day is `start`. Empty for all other entries. */
  from?: string
  /** 0 = rest, 1 = work. */
  type: 0 | 1
  /** 0 = with pay, 1 = without. */
  festival: 0 | 1
  remark: string
  rest: HolidayTarget
}

export interface HolidayForm {
  id: number | ''
  title: string
  start: string
  end: string
  from?: string
  type: Choice<0 | 1>
  festival: Choice<0 | 1>
  remark: string
  rest: HolidayTarget
}

export interface HolidayChange {
  /** The rest day. */
  from: string
  /** The day that it is swapped with. */
  to: string
  festival: Choice<0 | 1>
  title: string
  remark: string
  rest: HolidayTarget
}

// Clocking in

/** Clocking in and out: 1 and 2 = morning, 3 and 4 = afternoon, 5 and 6 = evening, 7 and 8 = overtime. */
export type ClockNumber = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8

/** One day of the clock-in calendar. `...Early` above 0 = left early, `...Late` above 0 = came late. */
export interface AttendanceDay extends Partial<Record<`attTime${ClockNumber}`, string | number>> {
  /** Id of the day's attendance record. */
  attId: number
  /** 0 = a rest day. */
  attwork: number | null
  attMonEarly?: number
  attMonLate?: number
  attAftEarly?: number
  attAftLate?: number
  attEveEarly?: number
  attEveLate?: number
  attOverEarly?: number
  attOverLate?: number
  /** Above 0 = on leave. */
  attLeave?: number
  /** Above 0 = absent without leave. */
  attAbsenteeism?: number
  /** Missing clock-ins. */
  leak: number
  /** Set if the day has a missed clock-in request or a make-up. */
  supplement?: number
  /** The holiday that covers the day. */
  hTitle?: string
  /** A day can have up to three approvals. The third also has its coefficient, and whether its hours count as work. */
  fapptName?: string
  fappMatter?: string
  aapptName?: string
  aappMatter?: string
  apptName?: string
  appMatter?: string
  appiNumber?: number
  appWork?: 0 | 1
  /** Above 0 = a violation, which the fields below describe. */
  pId?: number
  pTitle?: string
  pIntro?: string
  /** Picture address. The spelling is the server's. */
  pImgage?: string
  pDate?: string
}

/** Minutes of a period. */
export interface AttendanceTotals {
  worktime: number
  /** The three kinds of overtime. */
  wovertime: number
  fovertime: number
  rovertime: number
  /** Approved time that counts as work. */
  appworktime: number
}

/** A missed clock-in request. */
export interface AttendanceApply {
  id: number
  eid: number
  ename: string
  date: string
  remark: string
  /** 0 = untreated, 1 = passed, 2 = refused. */
  state: 0 | 1 | 2
}

/** An employee's clock times on one day, as "YYYY-MM-DD HH:MM:SS"; empty if not clocked. */
export interface ClockRecord extends Record<`time${ClockNumber}`, string> {
  id: number
  cardDate: string
  ename: string
  /** The day's salary. A make-up sends it back as `daySalary`. */
  salary: number | null
  /** Standard times of the shift, each from and to. */
  workset?: Partial<Record<'morning' | 'afternoon' | 'evening' | 'over', string[]>>
}

export interface ClockMakeUp extends Record<`time${ClockNumber}`, string> {
  id: number
  name: string
  date: string
  daySalary: number | null
  remark: string
  supply: 1
}

/** Clock times and reward of one day. `...Early` above 0 = left early, `...Late` above 0 = came late. */
export interface RewardDay extends Partial<Record<`time${1 | 2 | 3 | 4 | 5 | 6}`, string>> {
  cardDate: string
  monEarly: number
  monLate: number
  aftEarly: number
  aftLate: number
  eveEarly: number
  eveLate: number
  /** The day's reward. */
  total: number
}

// Salary

/** Salary items in yuan; the deductions are sent above 0. */
export type SalaryItem =
  /** Basic, post and performance pay. */
  | 'sumsalary' | 'post' | 'oversalary'
  /** Withheld: social insurance and housing fund. */
  | 'social' | 'fund'
  /** Deductions: late, left early, leave, absence, missed clock-ins, water, electricity, rent, other. */
  | 'lateamount' | 'earlyamount' | 'leave' | 'absenteeism' | 'leak'
  | 'water' | 'electricity' | 'rent' | 'otherDeduction'
  /** Full attendance, work-hours ranking (may be below 0), work hours, years of service. */
  | 'fullMonth' | 'monthTopAmount' | 'monthLastAmount' | 'seniorityAward'
  /** Allowances. */
  | 'subsidy' | 'dinner' | 'overhourVal' | 'overdurationVal' | 'houseSubsidy' | 'trafficSubsidy'
  | 'newsletterSubsidy' | 'mealSubsidy' | 'travelExpenses' | 'other' | 'otherBonus'
  /** Commissions. */
  | 'salesCommission' | 'developCommission' | 'renewCommission' | 'documentaryCommission'

/** An employee's salary for a pay period, or summed over several. */
export interface SalaryAccounting extends Record<SalaryItem, number> {
  eid: number
  ename: string
  start: string
  end: string
  /** What was paid. */
  realSalary: number
}

/** The server's answer if there is no salary for the period. */
export interface NoSalary { eid?: undefined }

/** A day that caused a deduction, and the amount. */
export interface DeductionDay { date: string; total: number }

/** The company's attendance and salary rule. Amounts in yuan, rates in percent. */
export interface SalaryTemplate {
  sstitle: string
  /** Rest days a week: 0 = two, 1 = one, 2 = custom. `HolidayTarget` has other codes. */
  rest: 0 | 1 | 2
  newWorkTime?: Json<WorkTimeEntry[]>
  /** 1 = itemised by `socialRate`, any other = the amount `social`. */
  socialType: number
  social: number
  socialRate?: Json<SocialRate>
  /** 1 = `fund` is a percentage of the monthly salary, any other = an amount. */
  fundType: number
  fund: number
  /** 1 = `over` (performance pay) is a percentage, any other = an amount. */
  overType: number
  over: number
  overtimeWork: number
  overtimeRest: number
  overtimeFestival: number
  /** Paid above the threshold `overhourSet`. */
  overhour: number
  overhourSet: number
  /** Paid when work lasts over `overdurationSet` hours. */
  overduration: number
  overdurationSet: number
  /** Paid when work lasts over `dinnerSet` hours. */
  dinnerSubsidy: number
  dinnerSet: number
  /** Deductions for coming late and leaving early. `type` 1 = by the bands in `set`. */
  late?: Json<{ type: number; set?: DeductionBand[] }>
  /** 1 = each month allows `allowLateNumber` late arrivals of up to `allowLateTime` minutes. */
  allowLate: number
  allowLateTime: number
  allowLateNumber: number
  leak?: Json<LeakDeduction>
  /** Days a month for the leave deduction: 1 = `leavedays`, any other = the standard days. */
  leavedaySet: number
  leavedays: number
  /** Hours a day for the leave deduction: 1 = the standard hours, any other = `daytime`. */
  daytimeType: number
  daytime: number
  leaveSet?: Json<DeductionBand[]>
  /** Days of leave allowed. */
  zeroLeave: number
  /** What `dednumber`, the deduction for absence, is: 1 = a percentage of the day salary, 2 = an amount. */
  dedset: number
  dednumber: number
  /** Full-attendance bonus per month and per quarter. */
  full: number
  fullMonth: number
  /**
   * What the full-attendance bonus requires: 3 = `fullValue` days, 2 = the standard days, 1 = `fullValue` days and never
   * late or early, any other = the standard days and never late or early.
   */
  fullType: number
  fullValue: number
  /** 1 = the post bonuses of `onduty` are paid. */
  ondutyType: number
  /** By month, 1 to 12: the highest number of late arrivals and of early leaves, and the bonus. */
  onduty?: Json<Record<string, { late: Money; leave: Money; value: Money } | null>>
  /** Days of annual leave by years of service. */
  annual?: Json<{ year: Money; day: Money }[]>
  seniority?: Json<{ year: Money; award: Money }[]>
  /** Seasonal subsidy by month, 1 to 12. */
  monthSubsidy?: Json<Record<string, Money | null>>
  mealSubsidy: number
  houseSubsidy: number
  trafficSubsidy: number
  newsletterSubsidy: number
  other: number
  /** Amount by position in the ranking of work hours; below 0 = a penalty. */
  sort?: Json<{ sort?: Record<string, Money> }>
  /** Amounts by hours worked. */
  hour?: Json<{ hour: Money; rate: Money }[]>
  /** Day of the month on which the pay period ends, 0 = the last day. */
  settlement: number
}

/** Working times from `date` (MM-DD) on. Each list holds start and end; `...Over` says whether the time is overtime. */
export interface WorkTimeEntry {
  date: string
  morning?: string[]
  afternoon?: string[]
  evening?: string[]
  over?: string[]
  morningOver?: number | boolean
  afternoonOver?: number | boolean
  eveningOver?: number | boolean
  overOver?: number | boolean
}

/** The base and the rate of each insurance. */
export type SocialRate = Record<
  | 'basic' | 'sumSocial' | 'endowmentbasic' | 'endowment' | 'unemploymentbasic' | 'unemployment'
  | 'medicalbasic' | 'medical' | 'injurybasic' | 'injury' | 'birthbasic' | 'birth', Money>

/** Deducts `value` for up to `end` minutes, or, if `end` is 0, for more than `start` minutes. -1 = counts as absence. */
export interface DeductionBand { start: number; end: number; value: number }

/** Missed clock-ins. `type` 1 = percentages of the day salary for the first to the fourth, 2 = `amount` for each. */
export interface LeakDeduction {
  type: number
  amount?: Money
  one?: Money
  two?: Money
  three?: Money
  four?: Money
}

/** An employee's performance amount for a month. */
export interface AchieveRecord {
  id: number
  eid: number
  enumber: string
  ename: string
  year: number
  month: number
  amount: number
  /** Settlement day. */
  date: string
  remark: string
}

export interface AchieveForm {
  id: number | ''
  eid: number | ''
  year: number | string
  month: number | string
  amount: Money
  date: string
  remark: string
}

// Contracts

export interface Contract {
  id: number
  title: string
  date: string
  /** The term. */
  start: string
  end: string
  /** 1 = pushed to the employee. */
  pop: number
  /** 1 = signed. */
  sign: 0 | 1
  remark?: string
}

/** Paths are relative to the server's address. */
export interface ContractRow extends Contract { url?: string; signPdf?: string }

export interface ContractDetail extends Contract {
  /** 1 = signed by hand, any other = confirmed after reading. */
  type: number
  /** Path of the page picture, relative to the server's address. */
  signUrl?: string
}

// Quality evaluations

/** Penalty points that an employee category can be given. */
export interface PenaltyItem { cid: number; name: string; score: number }

export interface QualityEvaluation {
  id: number
  ename: string
  /** The employee category, whose penalty items apply. */
  categoryId: number
  cname: string
  cdate: string
  /** Picture addresses joined by ",". */
  image: string
  penalties: Pick<PenaltyItem, 'name' | 'score'>[]
}

/** The number and the points of an employee's evaluations. */
export interface QualityTotal { eid: number; ename: string; cname: string; count: number; sum: number; image: string }
