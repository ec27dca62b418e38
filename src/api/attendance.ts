import { post } from './endpoint'
import type { Choice, Days, Ids, Json, NestedList, NoFields, Paging, Period } from './endpoint'
import type {
  AchieveForm, AchieveRecord, Approval, ApprovalDetail, ApprovalForm, ApproveFee, ApproveModel, AttendanceApply,
  AttendanceDay, AttendanceTotals, ClockMakeUp, ClockRecord, ContractDetail, ContractRow, DeductionDay, Holiday,
  HolidayChange, HolidayForm, NoSalary, PenaltyItem, QualityEvaluation, QualityTotal, RewardDay, SalaryAccounting,
  SalaryTemplate,
} from './records/attendance'

// Approval requests
export const getApproveModelList =
  post<Paging & { business?: 0 | 1 }, NestedList<ApproveModel>>('/emp/approve/getApproveModelList')
export const getEmpApproveModelList =
  post<Paging & { eid: number }, NestedList<ApproveModel>>('/emp/approve/getEmpApproveModelList')
export const getApproveList = post<Paging & ApprovalSearch, NestedList<Approval>>('/emp/approve/getApproveList')
export const getApproveDetail = post<{ id: number | string }, ApprovalDetail>('/emp/approve/getApproveDetail')
export const createApprove = post<ApprovalForm>('/emp/approve/newCreateApprove')
export const editApprove = post<ApprovalForm>('/emp/approve/newEditApprove')
export const deleteApprove = post<{ ids: number }>('/emp/approve/deleteApprove')
export const passApprove = post<ApprovalPass>('/emp/approve/newPassApprove')
/** Uploads a picture. A relative `path` is relative to the server's address. */
export const uploadImg = post<NoFields, { id: number; path: string }[]>('/emp/approve/upload')
export const newCancelApprove = post<{ ids: number }>('/emp/approve/newCancelApprove')
export const changeApproveLock = post<{ ids: number; lock: 0 | 1 }>('/emp/approve/changeApproveLock')
/** `cid` is the department. */
export const getApproveFeeList = post<{ cid: number }, { data: ApproveFee[] }>('/emp/approve/getApproveFeeList')

// Holidays
export const getHolidayList = post<Paging & HolidaySearch, NestedList<Holiday>>('/emp/holiday/getHolidayList')
export const addHoliday = post<HolidayForm>('/emp/holiday/addHoliday')
export const restAddHoliday = post<{ data: Json<HolidayForm[]> }>('/emp/holiday/restAddHoliday')
export const editHoliday = post<HolidayForm>('/emp/holiday/editHoliday')
export const deleteHoliday = post<{ ids: number }>('/emp/holiday/deleteHoliday')
export const addHolidayChange = post<HolidayChange>('/emp/holiday/addHolidayChange')
export const editHolidayChange = post('/emp/holiday/editHolidayChange')

// Monthly performance amounts
export const getAchieveList =
  post<Paging & AchieveSearch, NestedList<AchieveRecord>>('/emp/salary/score/getAchieveList')
export const addAchieve = post<AchieveForm>('/emp/salary/score/addAchieve')
export const editAchieve = post<AchieveForm>('/emp/salary/score/editAchieve')
export const deleteAchieve = post<{ ids: number }>('/emp/salary/score/deleteAchieve')

// Attendance and salary accounting
export const getCurrentAccounting = post<PayMonth, SalaryAccounting | NoSalary>('/emp/attendance/getCurrentAccounting')
export const getAttApplyList =
  post<Paging & AttendanceApplySearch, NestedList<AttendanceApply>>('/emp/attendance/getAttApplyList')
/** `attid` is the day's attendance record. */
export const newApplyLeak =
  post<{ date: string; state: 0; attid: number; remark: string }>('/emp/attendance/newApplyLeak')
export const getAttendanceList = post('/emp/attendance/getAttendanceList')
export const auditAttApply = post<{ ids: number; pass: 0 | 1 }>('/emp/attendance/auditAttApply')
export const newGetAttendanceDetail = post('/emp/attendance/newGetAttendanceDetail')
export const newMakeUpCard = post<ClockMakeUp>('/emp/attendance/newMakeUpCard')
export const newGetAttendanceByDay =
  post<{ eid: number; date: string }, ClockRecord>('/emp/attendance/newGetAttendanceByDay')
export const getRewardList =
  post<Paging & Days & { eids: number }, NestedList<RewardDay>>('/emp/attendanceReward/getRewardList')
/** Only this endpoint spells `eId` with a capital. The first row holds the employee's totals. */
export const newGetAttendanceStatistics =
  post<Days & { eId: number }, { data: AttendanceTotals[] }>('/emp/attendance/newGetAttendanceStatistics')
/** An empty `eid` asks for all employees. */
export const getAccountingByYear =
  post<{ year: number; eid: number | '' }, { data: SalaryAccounting[] }>('/emp/attendance/getAccountingByYear')
export const sumAccountingByMonth =
  post<PayMonths, { data: SalaryAccounting | NoSalary }>('/emp/attendance/sumAccountingByMonth')
/** Returns the days in their order, each under its date, "YYYY-MM-DD". */
export const newGetAttendanceCalendar =
  post<Days & { eid: number | string }, Record<string, AttendanceDay>>('/emp/attendance/newGetAttendanceCalendar')
export const getempsalary = post<NoFields, SalaryTemplate>('/emp/attendance/getempsalary')

// The days behind the deductions for coming late, leaving early, leave and missed clock-ins
export const newGetLateCalendar =
  post<Days & { eid: number | string }, DeductionDay[]>('/emp/attendance/newGetLateCalendar')
export const newGetEarlyCalendar =
  post<Days & { eid: number | string }, DeductionDay[]>('/emp/attendance/newGetEarlyCalendar')
export const newGetLeaveCalendar =
  post<Days & { eid: number | string }, DeductionDay[]>('/emp/attendance/newGetLeaveCalendar')
export const newGetLeakCalendar =
  post<Days & { eid: number | string }, DeductionDay[]>('/emp/attendance/newGetLeakCalendar')

// Employment contracts of the signed-in employee
export const getEmpContract =
  post<Partial<Paging> & { pop?: 1; sign?: 0 }, ContractRow[]>('/emp/employee/getEmpContract')
export const getEmpContractDetail = post<{ id: number | string }, ContractDetail>('/emp/employee/getEmpContractDetail')
/** For a signature by hand, `img` and `pdf` name the uploaded page, as a picture and as a document. */
export const empSign = post<{ id: number; img?: string; pdf?: string }>('/emp/employee/empSign')

// Quality evaluations; `cids` are the chosen penalty items, `image` is picture addresses joined by ","
export const getPerformanceList =
  post<Paging & QualitySearch, NestedList<QualityEvaluation>>('/emp/employee/getPerformanceList')
export const codePerformance = post<{ code: string }, ScannedEmployee>('/mobile/employee/codePerformance')
export const addEmployeePerformance =
  post<{ eid: number; cids: Ids; image: string }>('/emp/employee/addEmployeePerformance')
export const editEmployeePerformance =
  post<{ id: number | string; cids: Ids; image: string }>('/emp/employee/editEmployeePerformance')
export const deleteEmployeePerformance = post<{ ids: number }>('/emp/employee/deleteEmployeePerformance')
export const getPerformanceDetail =
  post<{ id: number | string }, EvaluationDetail>('/emp/employee/getPerformanceDetail')
export const getPerformanceStatistics = post<
  Paging & Period & { eid?: number; penalty?: string }, NestedList<QualityTotal>
>('/emp/employee/getPerformanceStatistics')
/** Returns the new item's id. */
export const addEmpPerformanceType = post<NewPenaltyItem, number>('/emp/employee/addEmpPerformanceType')
/** `id` is the employee category. */
export const getPerformanceClassifyList =
  post<{ id: number | string }, PenaltyOption[]>('/emp/employee/getPerformanceClassifyList')

export interface ApprovalSearch extends Period {
  matter?: string
  /** One employee. */
  eids?: number
  state?: Choice<Approval['state']>
  ttype?: Choice<Approval['ttype']>
  /** Templates. */
  type?: Ids
  /** 0 = office, 1 = purchasing. */
  business?: Choice<0 | 1>
}

export interface ApprovalPass {
  ids: number
  /** Coefficient. */
  number: number | null
  reply: string
  /** 1 = the time counts as working hours. */
  work: 0 | 1
  /** 1 = agree, 0 = reject. */
  pass: 0 | 1
}

export interface HolidaySearch extends Period {
  title?: string
  remark?: string
  /** 0 = rest, 1 = work. */
  type?: Choice<0 | 1>
  /** 0 = with pay, 1 = without. */
  festival?: Choice<0 | 1>
}

export interface AchieveSearch extends Period {
  /** One employee. */
  eids?: number
  ename?: string
  enumber?: string
  remark?: string
}

/** `month` has two digits. */
export interface PayMonth { year: number | string; month: string; eid: number | string }

/** "YYYY-MM", both ends included. */
export interface PayMonths { startMonth: string; endMonth: string; eid: number }

/** `start` and `end` may be empty: the search then has no limit there. */
export interface AttendanceApplySearch extends Days {
  /** -1 = all, else the state. */
  state: Choice<-1 | AttendanceApply['state']>
}

/** Fields that the user has not chosen are empty. */
export interface QualitySearch extends Days { eid: number | string }

/** `parent` is the employee category. */
export interface NewPenaltyItem { name: string; score: number; priority: 10; parent: number | string }

export interface PenaltyOption { id: number; label: string; score: number }

export interface ScannedEmployee {
  eid: number
  enumber: string
  ename: string
  category: number
  penalties: PenaltyItem[]
}

export interface EvaluationDetail {
  enumber: string
  name: string
  image: string
  penalties: Pick<PenaltyItem, 'cid'>[]
}
