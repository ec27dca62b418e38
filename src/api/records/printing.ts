// Work orders and their fields

/**
 * What a field of the order form holds: 1 = text, 2 = date, 3 = whole number, 4 = decimal number,
 * 5 = one of its options, 6 = pictures, 7 = long text, 8 = switch, 9 = supplier, 10 = product spec, 11 = link,
 * 12 = customer.
 */
export type PrintFieldType = 1 | 2 | 3 | 4 | 5 | 6 | 7 | 8 | 9 | 10 | 11 | 12

/** Prices of a field's options: 0 = none, 1 = a base price, and one per unit above the basic count, 2 = extra price. */
export type PrintPriceMode = 0 | 1 | 2

/** Text, number or id, picture addresses, or what was recorded of a process. */
export type PrintValue = string | number | string[] | { detail: PrintProcessEntry[] } | null | undefined

/**
 * A colour-printing work order. The company defines its fields: each value stands under the field's `key`, and
 * suppliers, products and customers bring more members, whose names begin with the key (`keyName`, `keyPid`, ...).
 */
export interface PrintOrder {
  id: number
  number: string
  cid?: number
  cnumber?: string
  cname?: string
  /** What a delivery line takes over: the name and the unit price. */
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
  /** 1 = verified: the shop floor can't change it any more. */
  verify: 0 | 1
  ename?: string
  price?: number
}

export interface PrintOrderField {
  id: number
  name: string
  /** Begins with "self_" for the company's own fields; built in are `number`, `cid`, `supply` and `zhizhang`. */
  key: string
  type: PrintFieldType
  /** 1 = required. */
  rq: 0 | 1
  /** What a new order starts with. */
  dvalue?: string | number | null
  /** 1 = a process: holds a list of entries, recorded by scanning. */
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

/** A field as the order form names it. */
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

/** An option of a field; its numbers are empty until they are typed. */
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
  /** Numbers of the modules; none before the form was first arranged. */
  row: number[] | null
  /** Columns of each module; 4 where it says nothing. */
  colClass: (number | string | null)[]
  /** Fields that are not on the form. */
  fields: PrintLayoutField[]
  /** Fields on the form, in order; `row` is the module. */
  data: (PrintLayoutField & { row: number })[]
}

export interface PrintLayoutField {
  id: number
  fieldId: number
  name: string
  /** Its name on the form, empty for its own. */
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
  /** Processes to record. `price` is proposed for a new entry. */
  items: { key: string; name: string; price: number; detail: PrintProcessEntry[] }[]
  /** Fields to change. */
  eitems: (Pick<PrintFormField, 'key' | 'type' | 'option' | 'rename'> & { value?: string | number | null })[]
  /** For the names of suppliers, products and customers. */
  order: PrintOrder | null
}

/** A recorded process entry with its order. */
export interface PrintProcessRecord {
  oid: number
  onumber: string
  /** The process. */
  fieldName: string
  /** Quantity; a process may count in texts, such as "3 reels". */
  data: number | string
  price?: number
  money: number
  ename: string
  date: string
}

/** Fields of an order whose options are kept in stock, and under `data` the option chosen and its stock, by key. */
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

/** A stored line with its note's number. Its order is missing where none was chosen. */
export type StoredDeliveryLine =
  Pick<PrintDeliveryLine, 'name' | 'type' | 'amount' | 'price' | 'note'> & Partial<Pick<PrintDeliveryLine, 'oid' | 'onumber'>>
  & { id: number; deliveryNumber: string }

/** A line with its note's head. */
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
