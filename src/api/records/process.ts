import type { Goods, Packing, ProductDetail, ProductProcess } from './product'

// Processes and their templates

export interface Process {
  id: number
  name: string
  /** Ids and names of the roles that may scan the process, in the same order. */
  roles: number[]
  roleNames: string[]
  /** Its position among the processes. */
  sort: number | null
  /** The two piece rates; a missing one is 0. */
  price1?: number
  price2?: number
  /** 1 = all employees may see the first rate (`open`), or the second (`open2`). */
  open: 0 | 1
  open2: 0 | 1
  /** The switch for whole-plate codes. */
  mix: 0 | 1
  valid: 0 | 1
  /** 1 = its piece records need an audit. */
  needConfirm: 0 | 1
  /** 1 = a quality check: the worker books the units that passed. */
  type: 0 | 1
  /** A total rate that `per1` and `per2` split into the two rates. */
  money: number | null
  per1: number | null
  per2: number | null
  /** 1 = synchronise prices; empty until the user touches the switch. */
  setAll: '' | 0 | 1
}

/** A process in a template, with the template's own rates. */
export type TemplateStep = Pick<Process, 'id' | 'name' | 'price1' | 'price2'>

export interface TemplateDetail {
  id: number
  name: string
  remark: string
  process: TemplateStep[]
}

/** A template in the list, with the roles that may scan its steps. */
export interface ProcessTemplate extends TemplateDetail {
  process: (TemplateStep & Pick<Process, 'roles' | 'roleNames'>)[]
}

/** A step of a routing as it is saved. `id` is the id of its process. The steps are sent in their order. */
export interface RoutingStep extends Pick<ProductProcess, 'jump' | 'remark' | 'rolePrices' | 'datePrices'> {
  id: number
  price1: number
  price2: number
}

// Piece codes and machine codes

/** The code of some units of one product spec, made for machine work. */
export interface MachineCode extends Goods {
  id: number
  /** Serial number. */
  number: string
  /** Text of the QR code. */
  code: string
  unit: number
  /** The product's unit word. */
  basePack: string
  /** The process booked last; empty if there is none. */
  process: string
  nextProcess: string
  /** Sales order number. */
  onumber: string
  /** Instruction number. */
  snumber: string
  /** The product's bar code. */
  pcode: string
  /** The bag code. */
  qcode: string
  /** The customer; `cuid` is 0 when there is none. */
  cuid: number
  cnumber: string
  cname: string
  date: string
}

/** The code of some units of one product spec, scanned to book its processes. */
export interface PieceCode extends MachineCode {
  pid: number
  /** 0 for a product without specs. */
  spid: number
  /** 0 = not yet in stock, 1 = in stock, 2 = out of stock. */
  state: 0 | 1 | 2
  /** The product's routing, in its order. */
  pdprocess: { name: string }[]
  remark: string
}

/** What a scanned piece code or machine code offers to book. */
export interface PieceScanAnswer extends Goods {
  /** Id of the scanned code. */
  siId: number
  unit: number
  /** 1 = the worker chooses from `notScanProcess`, 0 = `processId` is booked. */
  scanFree: 0 | 1
  /** The processes not yet booked on the code; those with `enable` 1 may be chosen. */
  notScanProcess: { prId: number; prName: string; enable: 0 | 1 }[]
  processId: number
  processName: string
  /** The jobs of the machine's shift. Only machine codes have them. */
  jobs?: string[]
  price1: number | ''
  price2: number | ''
  /** 1 = a quality check: `checkUnit` units are proposed as passed. */
  prType: 0 | 1
  checkUnit: number | ''
  /** 1 = some of the units may be split off and leave the stock. */
  autoOut: 0 | 1
  remark: string
  /** Remark of the process. */
  prRemark: string
  /** The code's customer; `cuid` is 0 when there is none. */
  cuid: number
  cnumber: string
  cname: string
}

/** What the server returns for each booked code, with everything that its label can show. */
interface BookedCode extends Goods, Pick<ProductDetail,
  'dengji' | 'chandi' | 'caizhi' | 'shiyongshuoming' | 'zhixingbiaozhun' | 'sanbao' | 'zixunrexian'> {
  /** The product's name as labels show it. */
  cateName: string
  /** Production date. */
  srdate: string
  /** Id and serial number of the code. */
  siid: number
  siNumber: string
  /** Text of the QR code. */
  code: string
  qcode: string
  pcode: string
  unit: number
  cname: string
  ename: string
}

/** A piece code that was just booked, as its bag label shows it. */
export interface BookedPiece extends BookedCode {
  colorNote: string
  remark: string
}

/** A record made for another employee. */
export interface ProxyBooking extends Goods {
  id: number
  /** Id and serial number of the code. */
  siid: number
  siNumber: string
  /** Number of the whole-plate code. Without it the record belongs to the code that was scanned. */
  mixNumber?: string
}

/** A box that pieces are packed into. It still takes `unit` minus `packed` units. */
export interface BoxCode extends Goods {
  unit: number
  packed: number
  /** The box's warehouse; 0 or less when it has none. */
  wid: number
}

// Piece records

/** A booked piece scan. Elsewhere its id is called `srid`. */
export interface ProcessScanRecord extends Goods {
  id: number
  /** Id and serial number of the piece code. */
  siid: number
  number: string
  processName: string
  date: string
  unit: number
  /** The product's unit word. */
  basePack: string
  /** Units per pack. */
  punit: number
  /** The two piece rates; a missing one is 0. */
  price1?: number
  price2?: number
  /** `open` 1 = all employees may see the first rate. `open2` other than 0 = all employees may see the second. */
  open: number
  open2: number
  /** The customer; `cuid` is 0 when there is none. */
  cuid: number
  cnumber: string
  cname: string
  /** 1 = a quality check, in which `checkUnit` units passed and `failUnit` did not. */
  prType: 0 | 1
  checkUnit: number
  failUnit: number
  /** The machine, if it was booked at one. */
  mname?: string
  /** Instruction number. */
  snumber: string
  enumber: string
  ename: string
  /** 1 = passed the audit. */
  confirm: number
  /** 1 = settled. */
  calculated: number
  /** 0 = hidden. */
  display: number | null
  /** 1 = the office was asked to print the bag label, 0 = not yet. */
  needPrint?: 0 | 1
  /** 1 = the bag label was printed. */
  tprint: 0 | 1
  /** The bag code. */
  qcode: string
}
export interface ProcessScanSums {
  sumUnit?: number
  /** Wages at the first rate, and at the second. */
  sumPrice?: number
  sumPrice2?: number
  /** Wages already paid in advance. */
  sumAdvance?: number
  sumFailUnit?: number
}

/** Units and wages at the two rates. */
export interface WorkSums {
  sumUnit: number
  sumPrice1: number
  sumPrice2: number
}

/** The work of a day or a shift by employee. */
export interface EmployeeWork {
  sum: WorkSums
  /** By the employee's id. */
  empSum: Record<string, { sumEmpUnit: number; sumPrice1: number; sumPrice2: number }>
  /** One row for each employee, product and process. */
  array: {
    eid: number
    ename: string
    enumber: string
    pname: string
    pnumber: string
    prname: string
    unitSum: number
    price1: number
    sumPrice1: number
    price2: number
    sumPrice2: number
  }[]
}

/** The values that the records of a day or a shift can be filtered by. */
export interface WorkFilters {
  color: { color: string }[]
  size: { size: string }[]
  ename: { eid: number; ename: string }[]
  pname: { pname: string }[]
  pnumber: { pnumber: string }[]
  processName: { prid: number; prname: string }[]
}

/** Piece work on one product in one process, split further as the request groups it. */
export interface PieceTotal extends Goods {
  pid: number
  spid: number
  eid: number
  ename: string
  snumber: string
  /** Units per pack. */
  punit: number
  prname: string
  sumUnit: number
  price1: number
  sumPrice1: number
}

/** The progress of a process: the units booked in it, and their percentage of all units. */
export interface ProcessProgress {
  prid: number
  prname: string
  sumUnit: number
  percent: number
}

/** The progress of the piece work on a product or a spec. */
export interface PieceProgress extends Goods {
  snumber: string
  siTotalUnit: number
  /** Units produced. */
  siUnit: number
  percent: number
  /** First and last day. The last is empty if there is only one. */
  startdate: string
  date: string
  process: (ProcessProgress & { pid: number })[]
}

// Machines

export interface Machine {
  id: number
  name: string
  /** Text of the machine's own code, which binds an employee to it. */
  code: string
}

/** The shift that the user has signed in to at a machine. */
export interface MachineSchedule {
  /** Above 0 = signed in. */
  msid: number
  mname: string
  /** Name of the shift. */
  sname: string
  date: string
  machineSchedules: { job: string; emps: { name: string }[] }[]
}

/** A machine code that was booked for all employees on the machine's shift. */
export interface MachineScanRecord extends Goods {
  id: number
  /** Serial number of the code. */
  number: string
  processName: string
  /** Units per pack. */
  punit: number
  unit: number
  price1?: number
  /** 1 = the rate may be shown. */
  open: number
  mname: string
  emps: { ename: string }[]
  /** Day of the shift. */
  msDate: string
  /** When it was booked. */
  date: string
}

// Production codes

/** The code of one bundle of one product spec. Whole-plate codes are listed in this form, too. */
export interface ManufactureCode extends Goods {
  id: number
  /** Serial number. */
  number: string
  /** Text of the QR code. */
  code: string
  /** Number of the whole-plate code that the bundle belongs to. */
  mixNumber: string
  /** Number of the bundle with the word for a bundle, such as 3扎. */
  pack: string
  /** How many bundles a whole-plate code covers. */
  mixSiCount?: number
  spid: number
  unit: number
  /** The product's unit word. */
  basePack: string
  /** Instruction number, here called the bed number. */
  snumber: string
  /** Sales order number. */
  onumber: string
  cnumber: string
  cname: string
  date: string
  /** How often it was printed, and when last. */
  print: number
  printdate: string
  /** Names of the product's processes, joined by ",". */
  allProcesses?: string
  /** The product's processes, on a code that was just made. */
  pdprocess?: { name: string }[]
  /** What was booked on the code. `failAmount` is the scrapped part of `amount`. */
  processItem: { prname: string; amount: number; failAmount: number }[]
}

/** A whole-plate code that was just made, with the codes of its bundles in their order. */
export interface MixCode extends ManufactureCode {
  remark: string
  data: ManufactureCode[]
}

/** Units of a process on a bundle, or on all bundles of a code. `unit` includes the scrapped `failUnit`. */
export interface ScannedProcess {
  /** Id of the process. */
  process: number
  processName: string
  /** Units to be made. */
  maxUnit: number
  unit: number
  failUnit: number
  /** 1 = finished. */
  complete: 0 | 1
}

export interface ScannedBundle extends Goods {
  siid: number
  number: string
  pack: string
  /** Ids of its processes. */
  prids: number[]
  processes: (ScannedProcess & {
    /** 1 = in use. */
    enable: 0 | 1
    price1: number
    price2: number
    prRemark: string
    ename?: string
  })[]
}

/** What a scanned production code or whole-plate code offers to book. */
export interface ManufactureScanAnswer {
  /** Id of the scanned code; every booking names it. */
  siid: number
  /** The bundle whose label was scanned. */
  scanSiid: number
  /** Number of a production code, or of a whole-plate code. */
  number?: string
  msnumber?: string
  /** The totals of all bundles. */
  processes: ScannedProcess[]
  data: ScannedBundle[]
}

/** A bundle that was just booked, as its label shows it. `id` is the record's. */
export interface BookedBundle extends BookedCode {
  id: number
}

/** A process booked on a bundle. The units were either produced or scrapped. Elsewhere its id is called `srid`. */
export interface ManufactureScanRecord extends Goods {
  id: number
  /** Serial number of the code. */
  number: string
  snumber: string
  onumber: string
  pack: string
  processName: string
  enumber: string
  ename: string
  date: string
  /** Units produced; 0 when units were scrapped. */
  unit: number
  failunit: number
  price1: number
  price2: number
  /** 1 = shown, any other = hidden. */
  display: number
  /** 1 = settled. */
  calculated: number
  /** Paths of the product's pictures. */
  img: string[]
}

/** The progress of the production of a product or a spec. */
export interface ManufactureProgress extends Goods {
  pid: number
  snumber: string
  img: string[]
  siTotalUnit: number
  percent: number
  startdate: string
  date: string
  process: ProcessProgress[]
}

/** Production over a range of days. */
export interface ManufactureFigures {
  /** Number of products. */
  pNumberCount: number
  /** Units cut, produced, and still to be produced. */
  siUnit: number
  completeUnit: number
  needCompleteUnit: number
}

// Production plans

export interface Plan {
  id: number
  /** The plan's number. It is also the instruction number of everything that is made for the plan. */
  number: string
  date: string
  /** When it was entered. */
  cdate: string
  note: string
  /** The customer; `cid` is 0 or empty when there is none. */
  cid: number | ''
  cnumber: string
  cname: string
  enumber: string
  ename: string
  /** 1 = a plan for parts. */
  isParts: 0 | 1
  /** 0 = planned, 1 = producing, 2 = finished. */
  complete: 0 | 1 | 2
  /** Set when a purchase order was made from the plan. */
  purchase?: boolean | number
  /** Set when material was picked for the plan. */
  state?: boolean | number
  totalUnit: number
  /** Units covered by stock codes, and those of them in stock. */
  stockUnit: number
  stockInUnit: number
  /** Units covered by piece codes. */
  generatedUnit: number
  completedUnit: number
  notCompletedUnit: number
  /** Units covered by production codes. */
  manufactureUnit: number
  /** The products' unit word. */
  basePack: string
  product: { pname: string; pnumber: string; colors: string[]; sizes: string[] }[]
  /** Planned units of each spec. */
  productInfo: { pnumber: string; color: string; size: string; totalUnit: number }[]
}
export interface PlanSums {
  sumTotalUnit: number
  sumGeneratedUnit: number
  sumCompletedUnit: number
  sumNotCompletedUnit: number
}

/** A line of a plan: units of one product spec. */
export interface PlanItem extends Goods, Packing {
  pid: number
  /** 0 or empty for a product without specs. */
  spid: number | ''
  /** Path of the picture. */
  img: string
  /** Planned units. */
  unit: number
}

/** One plan as its form loads it. */
export interface PlanDetail extends Pick<Plan, 'id' | 'number' | 'date' | 'note' | 'cid' | 'cname' | 'isParts'> {
  planItems: PlanItem[]
}

/** A line of a plan that still lacks codes of the kind asked for. */
export interface UncodedPlanItem extends Pick<PlanItem, keyof Goods | 'pid' | 'spid' | 'punit' | 'basePack'> {
  notGeneratedUnit: number
  /** Units scrapped. */
  cancelUnit: number
}

/** What a plan needs of one material. */
export interface PlanMaterial {
  /** Ids of the material and of its spec. */
  mid: number
  msid: number
  mnumber: string
  mname: string
  spec1: string
  spec2: string
  /** Sent back unchanged with the order line. */
  spid: number
  /** The supplier. */
  spnumber: string
  spname: string
  price: number | null
  /** What the plan needs in all. */
  totalAmount: number
  stockAmount: number
  /** Quantity on the plan's purchase orders, and quantity picked for the plan. */
  planMo: number
  planOut: number
  /** 1 = counted in whole units. */
  inter?: 0 | 1
}

// Work bills

/** The work that a scanned work-bill code stands for. */
export interface WorkBillCode extends Goods {
  codeId: number
  price: number
  unit: number
  prname: string
}

export interface WorkBillRecord extends Goods {
  id: number
  enumber: string
  ename: string
  prname: string
  unit: number
  price: number
  /** Number of the label. */
  number: string
  /** Number of the work bill. */
  wbnumber: string
  date: string
  /** 0 = the price is shown. */
  show: number | null
  display: number
}
