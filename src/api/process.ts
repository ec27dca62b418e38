import { post } from './endpoint'
import type { Days, Ids, Json, NestedList, NoFields, Paging } from './endpoint'
import type {
  BookedBundle, BookedPiece, BoxCode, EmployeeWork, Machine, MachineCode, MachineScanRecord, MachineSchedule,
  ManufactureCode, ManufactureFigures, ManufactureProgress, ManufactureScanAnswer, ManufactureScanRecord, MixCode,
  PieceCode, PieceProgress, PieceScanAnswer, PieceTotal, Plan, PlanDetail, PlanMaterial, PlanSums, Process,
  ProcessScanRecord, ProcessScanSums, ProcessTemplate, ProxyBooking, RoutingStep, TemplateDetail, UncodedPlanItem,
  WorkFilters, WorkSums,
} from './records/process'
import type {
  MachineCodeSearch, MachineScanSearch, ManufactureCodeSearch, ManufactureProgressSearch, ManufactureScanSearch,
  PieceCodeSearch, PieceProgressSearch, PieceTotalSearch, PlanSearch, ProcessScanSearch, WorkDaySearch,
} from './records/processSearch'
import type { ProductProcess } from './records/product'

// Processes
export const getProcessList = post<Paging & { name?: string; valid?: 1 }, Process[]>('/emp/process/listProcess')
export const getLightProcessList = post<Paging, Pick<Process, 'id' | 'name'>[]>('/mobile/process/listProcess')
export const addProcess = post<ProcessForm & { id: '' }>('/emp/process/addProcess')
export const editProcess = post<ProcessForm & { id: number }>('/emp/process/editProcess')
export const deleteProcess = post<{ deleteId: number }>('/emp/process/deleteProcess')
export const setProcessOpen = post<{ id: number; open: 0 | 1 }>('/emp/process/setProcessOpen')
export const setProcessValid = post<{ id: number; valid: 0 | 1 }>('/emp/process/setProcessValid')
export const setProcessNeedConfirm = post<{ id: number; needConfirm: 0 | 1 }>('/emp/process/setProcessNeedConfirm')

// Process templates
export const listTemplate = post<Paging & { name?: string }, ProcessTemplate[]>('/emp/process/listTemplate')
export const templateDetail = post<{ id: number }, TemplateDetail>('/emp/process/templateDetail')
export const addTemplate = post<TemplateForm>('/emp/process/addTemplate')
export const editTemplate = post<TemplateForm & { id: number }>('/emp/process/editTemplate')
export const deleteTemplate = post<{ deleteId: number }>('/emp/process/deleteTemplate')

// Routings of products and of their specs
export const getProductProcess =
  post<{ pid: number; spid: number }, { process: ProductProcess[] }>('/emp/product/productProcess')
/** `ids`: the product's id. */
export const setProductProcess = post<RoutingForm>('/emp/product/setProductProcess')
/** `ids`: the ids of the specs. */
export const setSpecProcess = post<RoutingForm>('/emp/product/setSpecProcess')

// Piece scanning
export const scanProductProcess = post<{ code: string }, PieceScanAnswer>('/mobile/process/scanProductProcess')
/** `tprint`: "1" = the office prints the bag label. `outUnit`: units that are split off and leave the stock. */
export const scanProductProcessConfirm = post<
  PieceBooking & { tprint?: '0' | '1'; outUnit?: number }, BookedPieces
>('/mobile/process/scanProductProcessConfirm')
export const empQrInfo = post<{ qrcode: string }, { id: number; name: string }>('/mobile/process/empQrInfo')
export const scanEmpProductProcess =
  post<{ code: string; emp: number }, PieceScanAnswer>('/mobile/process/scanEmpProductProcess')
export const scanEmpProductProcessConfirm =
  post<PieceBooking & { emp: number }, { data: ProxyBooking[] }>('/mobile/process/scanEmpProductProcessConfirm')

// Piece codes
export const listQrCode = post<Partial<Paging> & PieceCodeSearch, NestedList<PieceCode>>('/emp/process/listQrCode')
/** Makes `copies` codes of `unit` units for each line. */
export const generateQrCode = post<PieceCodesForm, PieceCode[]>('/emp/process/generateQrCode')
export const editQrCode = post<
  { id: number; pid: number; spid: number; unit: number; snumber: string; remark: string }
>('/emp/process/editQrCode')
export const cancelQrCode = post<{ id: Ids }>('/emp/process/cancelQrCode')
export const combineCode = post<
  { siid: Ids }, Pick<PieceCode, 'code' | 'number' | 'pname' | 'pnumber' | 'unit' | 'basePack' | 'remark'>
>('/emp/process/combineCode')
/** Also for machine codes and stock codes. */
export const setPSPrintDate = post<{ id: Ids }>('/emp/product/setPrintDate')

// Packing piece codes into a box, whose code is `mCode`
export const mixCodeIsValid = post<{ mCode: string }, BoxCode>('/mobile/process/mixCodeIsValid')
export const processIn = post<
  { code: string; wid: number | ''; cid: ''; mCode: string }, Pick<BoxCode, 'unit' | 'pname' | 'color' | 'size'>
>('/mobile/process/processIn')

// Piece records
export const listProcessScanRecord = post<
  Paging & ProcessScanSearch, NestedList<ProcessScanRecord, ProcessScanSums>
>('/mobile/process/listProcessScanRecord')
export const searchProcessScanRecord =
  post<{ code: string }, NestedList<ProcessScanRecord, ProcessScanSums>>('/mobile/process/searchProcessScanRecord')
/** `confirm`: 1 = pass the audit, 0 = undo that. */
export const setScanRecordConfirm = post<{ id: number; confirm: 0 | 1 }>('/emp/process/setScanRecordConfirm')
/** Also for the records of machine codes. */
export const editQrCodeScanRecord = post<{ srIds: number; unit: number }>('/emp/process/editQrCodeScanRecord')
/** `id`: the id of the piece code. */
export const editQrCodeCheckUnit =
  post<{ srid: number; id: number; checkUnit: number }>('/emp/process/editQrCodeCheckUnit')
export const setScanRecordsHide = post<ChosenWork & { hide: 0 | 1 }>('/emp/process/setScanRecordsHide')
export const setScanRecordsCalculated = post<ChosenWork & { calculate: 0 | 1 }>('/emp/process/setScanRecordsCalculated')
/** `delAfter` 1 also deletes the later records of the same code. */
export const cancelQrCodeScanRecord = post<{ id: Ids; delAfter: 1 }>('/emp/process/cancelQrCodeScanRecord')
/** Asks the office to print the bag label. */
export const setNeedTprint = post<{ id: number }>('/mobile/process/setNeedTprint')
/** Records that the bag label was printed. */
export const setTprint = post<{ id: number }>('/emp/process/setTprint')

// Piece work of a day or a shift
export const listQrCodeScanRecord =
  post<Paging & WorkDaySearch, NestedList<ProcessScanRecord, WorkSums>>('/emp/process/listQrCodeScanRecord')
export const getQrCodeScanRecordSumGroupByEmp =
  post<Paging & WorkDaySearch, EmployeeWork>('/emp/process/getQrCodeScanRecordSumGroupByEmp')
export const getFilterCondition = post<Paging & WorkDaySearch, WorkFilters>('/emp/process/getFilterCondition')

// Piece totals and progress
export const listQrCodeScanRecordGroupBy = post<
  Paging & PieceTotalSearch, NestedList<PieceTotal, { sumUnit: number; sumPrice1: number }>
>('/emp/process/listQrCodeScanRecordGroupBy')
export const listMeterQrCodeScanRecordGroup = post<
  Paging & PieceProgressSearch, NestedList<PieceProgress, { sumSiUnit: number }>
>('/emp/process/listQrCodeScanRecordGroup')

// Machines
export const listMachine = post<Partial<Paging>, { data: Machine[] }>('/mobile/machine/listMachine')
/** Binds the user to the machine with this code. `mid` 0 ends the binding. */
export const updateEmpMid =
  post<{ code: string } | { mid: 0 }, { mid: number; mname: string }>('/mobile/home/updateEmpMid')
export const signInfo = post<NoFields, MachineSchedule>('/mobile/machine/signInfo')
export const deleteScheduleEmp = post('/mobile/machine/deleteScheduleEmp')
export const scanCodeProcess = post<{ code: string }, PieceScanAnswer>('/mobile/machine/scanCodeProcess')
/** `job`: the jobs joined by ",". */
export const scanCodeProcessConfirm =
  post<{ siId: number; job: string; msid: number }>('/mobile/machine/scanCodeProcessConfirm')
export const machineListQrCodeScanRecord = post<
  Partial<Paging> & MachineScanSearch,
  NestedList<MachineScanRecord, { sumUnit: number; sumPrice?: number; sumEmpPrice: number }>
>('/mobile/machine/listQrCodeScanRecord')
export const machineCancelQrCodeScanRecord = post<{ id: number }>('/mobile/machine/cancelQrCodeScanRecord')

// Machine codes
export const listMachineQrCode =
  post<Paging & MachineCodeSearch, NestedList<MachineCode>>('/emp/machine/listMachineQrCode')
export const generateMachineQrCodeByOrder =
  post<MachineCodesForm & { oid: number }, MachineCode[]>('/emp/machine/generateMachineQrCodeByOrder')
export const generateMachineQrCode = post<MachineCodesForm & { oid: '' }, MachineCode[]>('/emp/machine/generateQrCode')
export const cancelMachineQrCode = post<{ id: Ids }>('/emp/machine/cancelQrCode')

// Production codes
export const mListQrCode =
  post<Paging & ManufactureCodeSearch, NestedList<ManufactureCode>>('/emp/manufacture/listQrCode')
export const mGenerateQrCodeByOrder = post<
  { oid: number; snumber: string; detail: Json<(OrderCodeLine & { pack: string })[]> }, ManufactureCode[]
>('/emp/manufacture/generateQrCodeByOrder')
/** Makes codes for products, or for a production plan with its customer. */
export const mGenerateQrCode = post<ManufactureCodesForm, ManufactureCode[]>('/emp/manufacture/generateQrCode')
/** Makes one whole-plate code for each entry of `detail`. */
export const mGenerateQrMultiCode =
  post<PlateCodesForm, { data: MixCode[] }>('/emp/manufacture/generateQrMultiCode')
export const mEditQrCode = post<{ id: number; spid: number; unit: number }>('/emp/manufacture/editQrCode')
export const mCancelQrCode = post<{ id: Ids }>('/emp/manufacture/cancelQrCode')
export const setPrintDate = post<{ id: Ids }>('/emp/manufacture/setPrintDate')

// Production scanning
export const scanQrCode = post<{ code: string }, ManufactureScanAnswer>('/mobile/manufacture/scanQrCode')
/** `fail`: 1 = the units were scrapped. `unit`: the sum over the bundles in `data`. */
export const scanQrCodeConfirm = post<
  { siid: number; process: number; fail: 0 | 1; data: Json<{ siid: number; unit: number }[]>; unit: number },
  { data: BookedBundle[] }
>('/mobile/manufacture/scanQrCodeConfirm')

// Production records
export const listScanRecord = post<
  Paging & ManufactureScanSearch, NestedList<ManufactureScanRecord, WorkSums & { sumFailUnit: number }>
>('/emp/manufacture/listQrCodeScanRecord')
export const editScanRecord = post<{ srid: Ids; unit: number; failUnit: 0 }>('/mobile/manufacture/editScanRecord')
export const cancelScanRecord = post<{ srid: Ids }>('/mobile/manufacture/cancelScanRecord')
export const setQrCodeScanRecordHide = post<ChosenWork & { hide: 0 | 1 }>('/emp/manufacture/setQrCodeScanRecordHide')
export const setQrCodeScanRecordCalculated =
  post<ChosenWork & { calculate: 0 | 1 }>('/emp/manufacture/setQrCodeScanRecordCalculated')
export const listQrCodeScanRecordGroup = post<
  Paging & ManufactureProgressSearch, NestedList<ManufactureProgress>
>('/emp/manufacture/listQrCodeScanRecordGroup')
export const getScanCodeData = post<Days, ManufactureFigures>('/mobile/manufacture/getScanCodeData')

// Production plans
export const listPlan = post<Paging & PlanSearch, NestedList<Plan, PlanSums>>('/emp/process/listPlan')
export const planDetail = post<{ id: number }, PlanDetail>('/emp/process/planDetail')
export const generatePlanNumber = post<NoFields, string>('/emp/process/generatePlanNumber')
/** `oid`: the order that the plan is made from. */
export const addPlan = post<PlanForm & { oid?: number }>('/emp/process/addPlan')
export const editPlan = post<PlanForm & { id: number }>('/emp/process/editPlan')
export const deletePlan = post<{ deleteId: number }>('/emp/process/deletePlan')
export const getPlanMaterial = post<{ planId: number }, { data: PlanMaterial[] }>('/emp/process/getPlanMaterial')

// Lines of a plan that lack piece codes, production codes or stock codes; `id` is the plan's
export const getNotGeneratedPlanItem = post<{ id: number }, UncodedPlanItem[]>('/emp/process/getNotGeneratedPlanItem')
export const getNotGeneratedManufacturePlanItem =
  post<{ id: number }, UncodedPlanItem[]>('/emp/process/getNotGeneratedManufacturePlanItem')
export const getNotGeneratedStockPlanItem =
  post<{ id: number }, UncodedPlanItem[]>('/emp/process/getNotGeneratedStockPlanItem')

// Choices for pickers and filters
/** Instruction numbers. */
export const getSnumber = post<Paging & { query?: string }, { label: string }[]>('/emp/process/getSnumber')
/** Employees with piece records. */
export const listScanRecordEmp =
  post<Paging & { query?: string }, { id: number; name: string }[]>('/emp/process/listScanRecordEmp')
/** Kinds of stock movements. */
export const listStockType = post<NoFields, { value: string; label: string }[]>('/emp/product/listStockType')

export interface ProcessForm extends Omit<Process, 'id' | 'roles' | 'roleNames' | 'price1' | 'price2'> {
  roles: Ids
  price1: number
  price2: number
}

/** `key`: the step's distance from the top of the list in pixels. */
export interface TemplateForm {
  name: string
  remark: string
  processDetail: Json<{ id: number; name: string; price1: number; price2: number; key: number }[]>
}

export interface RoutingForm {
  ids: Ids
  /** 1 = synchronise prices. */
  upPrice: 0 | 1
  processDetail: Json<RoutingStep[]>
}

export interface PieceBooking {
  /** Id of the scanned code. */
  srId: number
  processId: Ids
  cuid: number | ''
  /** Units that passed the quality check. */
  checkUnit?: number
}

export interface BookedPieces {
  /** 1 = the production plan is complete after this booking. */
  planComplete: 0 | 1
  /** The new records, grouped by process. */
  all: { data: { id: number }[] }[]
  data: BookedPiece[]
}

/** The chosen records. `displayAll` 1 includes hidden ones. */
interface ChosenWork { srid: Ids; displayAll: 1 }

export interface CodeLine {
  pid: number
  spid: number | ''
  unit: number
  copies: number
}
export interface OrderCodeLine extends CodeLine {
  /** Id of the order line; empty when there is no order. */
  odid: number | ''
}

export interface PieceCodesForm {
  planId?: number
  oid?: ''
  snumber: string
  stockIn?: 0
  wid?: ''
  cid: number | ''
  remark?: string
  /** For a plan, `amount` repeats `unit`, and `count` repeats `copies`. */
  detail: Json<(CodeLine & { amount?: number; count?: number })[]>
}

export interface MachineCodesForm {
  snumber: string
  detail: Json<OrderCodeLine[]>
}

export interface ManufactureCodesForm {
  oid?: ''
  planId?: number
  snumber: string
  cid?: number | ''
  detail: Json<(CodeLine & Partial<Pick<OrderCodeLine, 'odid'>> & { pack?: string })[]>
}

export interface PlateCodesForm {
  planId?: number
  snumber: string
  cid: number | ''
  remark?: string
  detail: Json<{ pid: number; data: PlateBundle[] }[]>
}

/** A bundle of a whole plate, in the row of its colour and the column of its size. Both count from 0. */
export interface PlateBundle {
  /** Id of the spec. */
  sid: number
  punit: number
  copies: 1
  pack: string
  row: number
  col: number
}

export interface PlanForm {
  number: string
  date: string
  note: string
  cid: number | ''
  isParts?: 0 | 1
  detail: Json<{ pid: number; spid: number | ''; unit: number }[]>
}
