import type { Json } from '../endpoint'

// Categories

/** One node of a category tree. */
export interface CategoryNode {
  /** 0 = the root that pages add above a tree. */
  id: number
  label: string
  /** The parent, 0 at the top. Only trees from the server have it. */
  pid?: number
  /** Empty at the leaves. */
  children: CategoryNode[]
}

/** A category as its form sends it. `parent` is 0 at the top, and -1 until a parent is chosen. */
export interface CategoryForm {
  name: string
  parent: number
}

// Products and their specs

/** What a line or a code says about its product. Colour and size are empty for a product without specs. */
export interface Goods {
  pnumber: string
  pname: string
  color: string
  size: string
}
/** How the product is counted: units per pack, and the words for a pack and a unit. */
export interface Packing {
  punit: number
  packing: string
  basePack: string
}

/** Each quantity is given in total units, and again as packs and loose units. `stock` includes what awaits stock-out. */
export interface StockFigures {
  stock: number
  stockAmount: number
  stockParts: number
  needStockOutUnit: number
  needStockOutAmount: number
  needStockOutParts: number
  /** Ordered and not yet shipped. */
  notSendUnit: number
  notSendAmount: number
  notSendParts: number
  /** Minimum stock in units. */
  minstock?: number
}

/** One colour and size of a product. Elsewhere its id is called `spid`. */
export interface ProductSpec extends StockFigures {
  id: number
  /** Both are empty if the product has only one form. */
  color: string
  size: string
  /** Units per pack. */
  unit: number
  price: number
  retail: number
  /** Preferred warehouse. */
  wid: number
  /** Picture paths. */
  img: string[]
}

/** A shoe or garment style, as lists show it. */
export interface ProductSummary {
  id: number
  number: string
  name: string
  /** Picture paths; those without "http" are relative to the server's address. */
  img: string[]
  /** Names of the categories from the top down to the product's own. */
  categorys: string[]
  label: string[]
  /** Units per pack. */
  unit: number
  /** Word of the unit. */
  basePack: string
  /** Word of the pack. */
  packing: string
  /** Wholesale price. */
  price: number
  retail: number
  /** What it is enabled for, as a sum: 1 = orders, 2 = stock, 4 = piece-work. */
  valid: number
}

export interface Product extends ProductSummary, Partial<StockFigures> {
  /** Spec text. */
  spec: string
  /** Bar code. */
  code: string
  /** Preferred warehouse. */
  warehouse: number
  /** 1 = has a process routing. */
  existProcess?: 0 | 1
  /** Instruction numbers, some of them empty. Only sent if `showSnumber` is 1. */
  snumber?: string[]
  specs: ProductSpec[]
}

/** What the product form changes, under the same names in the answer and in the request. */
interface ProductSettings {
  number: string
  name: string
  /** Bar code. */
  code: string
  /** Development year. */
  year: number | string
  /** Category id. */
  category: number | ''
  /** Spec text. It is also the note of every spec without its own note. */
  spec: string
  /** Words of the unit and of the pack. */
  basePack: string
  packing: string
  /** Units per pack. */
  unit: number | ''
  /** Wholesale price. */
  price: number | ''
  retail: number | ''
  /** Preferred warehouse, and the position in it: area name + "-" + position name. */
  warehouse: number | ''
  pos: string
  remark: string
  /** Minimum stock in units. */
  minstock: number | ''
  /** 1 = shown. */
  display: 0 | 1
  /** 1 = commonly used. */
  normal: 0 | 1
  /** 1 = piece codes may not move its stock. */
  banProcessIn: 0 | 1
  /** 1 = the phone may take it out of stock directly. */
  out: 0 | 1
  /** Bag code. */
  qcode: string
  /** Box gauge: its name and its `area`. */
  box: string
  boxValue: string
  /** Packing spec, mould number, grade, place of origin and material. */
  packnote: string
  moju: string
  dengji: string
  chandi: string
  caizhi: string
  /** Instructions for use, product standard, guarantees and hotline. */
  shiyongshuoming: string
  zhixingbiaozhun: string
  sanbao: string
  zixunrexian: string
  discount: 0 | 1
  /** 1 = an accessory. */
  isParts: 0 | 1
  /** 1 = workers choose the processes when they scan. */
  scanfree: 0 | 1
  /** 1 = goes into stock when its piece-work is complete. */
  autoStockin: 0 | 1
  /** Sent back unchanged. */
  complete: number | null
}

/** A product as its form and its routing page load it. */
export interface ProductDetail extends ProductSettings {
  id: number
  unit: number
  /** Picture paths. */
  img: string[]
  label: string[]
  categorys: string[]
  warehouseName: string
  /** What it is enabled for, as a sum: 1 = orders, 2 = stock, 4 = piece-work. */
  valid: number
  /** Sent back unchanged, as JSON text. */
  appSpec: unknown
  process: ProductProcess[]
  tabSpec: SpecModule[]
  specs: ProductSpecDetail[]
}

/** A product as the form saves it. */
export interface ProductFields extends ProductSettings {
  /** Empty for a new product. */
  id: number | ''
  cmp: string
  /** Names joined by ",". */
  label: string
  /** Minimum stock in packs. */
  packstock: number | ''
  /** Enabled for orders, stock and piece-work, and the sum of the three. */
  ovalid: 0 | 1
  svalid: 0 | 2
  mvalid: 0 | 4
  valid: number
  /** Picture paths joined by ",". */
  imgpath: string
  appSpec: Json<unknown>
  processDetail: Json<CarriedStep[]> | ''
  tabSpec: Json<SpecModule[]>
  specs: Json<ProductSpecFields[]>
}

interface SpecSettings {
  color: string
  colorNote: string
  size: string
  /** Spec text. */
  note: string
  /** Bar code and bag code. */
  code: string
  qcode: string
  price: number | ''
  retail: number | ''
  /** Units per pack. */
  unit: number | ''
  /** Preferred warehouse, and the position in it: area name + "-" + position name. */
  wid: number | ''
  pos: string
  /** Enabled for orders, stock and piece-work, 1 each. */
  valid: 0 | 1
  svalid: 0 | 1
  jvalid: 0 | 1
}
export interface ProductSpecDetail extends SpecSettings {
  id: number
  /** Picture paths of its own. */
  img: string[]
  /** 1 = has a process routing of its own. */
  existProcess?: 0 | 1
}
export interface ProductSpecFields extends SpecSettings {
  /** Empty for a new spec. */
  id: number | ''
  /** Picture paths joined by ",". */
  imgpath: string
}

// Attributes

/** A named choice of colours and sizes. A colour is its name, or name + "$c$" + note. */
export interface SpecModule {
  name: string
  color: string[]
  size: string[]
}

/** The attributes that the company's products can have, each list in the company's order. */
export interface GeneralSetting {
  label: string[]
  /** Written as in `SpecModule`. */
  color: string[]
  size: string[]
  /** Spec templates. Fields that the app doesn't know are sent back unchanged. */
  other: SpecModule[]
}

/** A choice for the `box` and `boxValue` of a product. */
export interface BoxGauge {
  value: string
  area: string
}

// Process routings

/** One step of the processes that a product passes through. */
export interface ProductProcess {
  /** Process id. */
  prid: number
  name: string
  /** Money per unit. */
  price1?: number
  price2?: number
  /** 1 = may be skipped. */
  jump: 0 | 1
  remark?: string
  /** Ids and names of the roles that may scan the step, in the same order. */
  roles: number[]
  roleNames: string[]
  rolePrices?: RolePrice[]
  datePrices?: DatePrice[]
  /** Set elsewhere. The product form sends them back unchanged. */
  minutes?: number
  autoIn?: number
  autoOut?: number
  ware?: number
  pos?: string
}
/** What the members of one role get for a step. */
export interface RolePrice {
  roleId: number
  roleName?: string
  price1: number
  price2: number
  sort?: number
}
/** The rates of a step from one day to another, "YYYY-MM-DD". */
export interface DatePrice {
  /** Empty for a new one. */
  id: number | ''
  start: string
  end: string
  price1: number | ''
  price2: number | ''
}

/** A step as the product form sends it back: `id` is the process id, and the dated prices are left out. */
export type CarriedStep = Omit<ProductProcess, 'prid' | 'name' | 'roles' | 'roleNames' | 'datePrices'> & { id: number }

// Stock movements typed by hand, and lines that are still to be shipped

/** One line of a stock movement typed by hand. */
export interface StockBookingLine {
  pid: number
  spid: number
  wid: number
  remark: string
  /** Total units. */
  amount: number
}
export interface TransferLine {
  pid: number
  spid: number
  /** Warehouses that the goods leave and enter. */
  outware: number
  inware: number
  remark: string
  /** Total units. */
  unit: number
  /** Units per pack. */
  packunit: number
}

/** A line of an order that is still to be shipped. */
export interface UnsentLine {
  pid: number
  odid: number
  spid: number
  /** Product name and number. */
  name: string
  pnumber: string
  color: string
  size: string
  /** Total units. */
  unit: number
  price: number
}
