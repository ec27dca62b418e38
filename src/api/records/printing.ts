// Work orders and their fields

/**
 * What a field of the order form holds: 1 = text, 2 = date, 3 = whole number, 4 = decimal number,
 * 5 = one of its options, 6 = pictures, 7 = long text, 8 = switch, 9 = supplier, 10 = product spec, 11 = link,
 * 12 = customer.
 */
export type PrintFieldType = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10 | 11 | 12

/** Prices of a field's options: 0 = none, 1 = a base price plus a price per unit above the basic count, 2 = an extra price. */
export type PrintPriceMode = 0 | 1 | 2

/** Text, number or id, picture addresses, or what was recorded of a process. */
export type PrintValue = string | number | string[] | { detail: PrintProcessEntry[] } | null | undefined

/**
 * A colour-printing work order. The company defines its fields, and each value is stored under the field's `key`. Fields for
 * suppliers, products and customers add more members, whose names begin with the key (`keyName`, `keyPid`, ...).
 */
export interface PrintOrder {
  id: number
  number: string
  cid?: number
  cnumber?: string
  cname?: string
  /** The name and the unit price, which a delivery line copies. */
  name?: string
  per?: number
  [key: string]: PrintValue
}

/** A quantity recorded for a process. */
export interface PrintProcessEntry {
  /** Missing until it is stored. */
  id?: number
  data: number | string
  date: string
  /** 1 = verified: workers can't change it. */
  verify: 0 | 1
  ename?: string
  price?: number
}

export interface PrintOrderField {
  id: number
  name: string
  /** Begins with "self_" for the company's own fields. Built-in fields are `number`, `cid`, `supply` and `zhizhang`. */
  key: string
  type: PrintFieldType
  /** 1 = required. */
  rq: 0 | 1
  /** The value in a new order. */
  dvalue?: string | number | null
  /** 1 = a process: it holds a list of entries, which are recorded by scanning. */
  scan: 0 | 1
  /** Roles that may record the process, ids joined by ",". */
  roleIds: string
  roleNames: string
  needVerify: 0 | 1
  /** What a process shows: 1 = its latest entry, 2 = the sum. */
  dataUpdate: 1 | 2
  priceMode: PrintPriceMode
  option: PrintFieldSettings
}

/** A field with its name on the order form. */
export interface PrintFormField extends PrintOrderField { rename: string }

export interface PrintFieldSettings {
  /** Step of a decimal number: 0.1 to 0.0001. */
  num_step?: number | string
  /** "yyyy-MM-dd" and the like. */
  date_format?: string
  select?: PrintFieldOption[]
  /** 1 = copied orders start without entries. */
  copy_clear?: 0 | 1
  /** Categories that suppliers and products are chosen from. */
  supplyCategory?: number | string
  productCategory?: number | string
}

/** An option of a field. Its numbers are empty until they are typed. */
export interface PrintFieldOption {
  value: string
  background: string
  /** Price mode 1: base price, basic count, and price per unit above it. */
  price: number | string
  base: number | string
  per: number | string
  /** Price mode 2. */
  addPrice: number | string
}

/** A field as it is saved. */
export type PrintFieldForm<Settings = PrintFieldSettings> =
  Omit<PrintOrderField, 'id' | 'roleNames' | 'option'> & { id: number | ''; option: Settings }

// The layout of the order form

/** The order form: modules from 1 up, each with 1 to 5 columns. */
export interface PrintFormLayout {
  /** Numbers of the modules; empty until the form is arranged for the first time. */
  row: number[] | null
  /** Columns of each module. An empty entry means 4. */
  colClass: (number | string | null)[]
  /** Fields that are not on the form. */
  fields: PrintLayoutField[]
  /** Fields on the form, in their order. `row` is the module. */
  data: (PrintLayoutField & { row: number })[]
}

export interface PrintLayoutField {
  id: number
  fieldId: number
  name: string
  /** Its name on the form; empty to show `name`. */
  rename: string
}

/** A field of the form as it is saved. */
export interface PrintLayoutEntry {
  id: number
  fieldId: number
  rename: string
  width: 300
  /** Columns of its module. */
  colClass: number
  /** The module. */
  row: number
}

// Scanning

/** What a scanned work order lets the user do. */
export interface ScannedPrintOrder {
  oid: number
  /** Processes that the user can record. `price` is proposed for a new entry. */
  items: { key: string; name: string; price: number; detail: PrintProcessEntry[] }[]
  /** Fields that the user can change. */
  eitems: (Pick<PrintFormField, 'key' | 'type' | 'option' | 'rename'> & { value?: string | number | null })[]
  /** Holds the names of suppliers, products and customers. */
  order: PrintOrder | null
}

/** A recorded process entry with its order. */
export interface PrintProcessRecord {
  oid: number
  onumber: string
  /** The process. */
  fieldName: string
  /** The quantity. Some processes record a text, such as "3 reels". */
  data: number | string
  price?: number
  money: number
  ename: string
  date: string
}

/** The fields of an order whose options have a stock. `data` holds the chosen option under `key`, its stock under `stockKey`. */
export interface PrintStock {
  field: { key: string; name: string; stockKey: string }[]
  data: Record<string, string | number | null>
}

// Delivery notes

export interface PrintDeliveryNote<Lines = PrintDeliveryLine[]> {
  date: string
  deliveryNumber: string
  cid: number | ''
  cname: string
  sender: string
  data: Lines
}

export interface PrintDeliveryLine {
  id: number | ''
  oid: number | ''
  onumber: string
  name: string
  /** 0 = internal, 1 = external. */
  type: 0 | 1
  amount: number
  price: number | null
  note: string
}

/** A stored line with the number of its delivery note. The order is missing if none was chosen. */
export type StoredDeliveryLine =
  Pick<PrintDeliveryLine, 'name' | 'type' | 'amount' | 'price' | 'note'> & Partial<Pick<PrintDeliveryLine, 'oid' | 'onumber'>>
  & { id: number; deliveryNumber: string }

/** A line with the date, customer and sender of its delivery note. */
export interface PrintDeliveryRow {
  id: number
  deliveryNumber: string
  date: string
  onumber?: string
  cnumber: string
  cname: string
  sender?: string
  name: string
  amount: number
  price: number
  note?: string
  /** The line's total. */
  money: number
}
