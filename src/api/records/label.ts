// Printers

/** 0 = none chosen, 1 = TSPL, 2 = CPCL, 3 = ZPL. */
export type PrinterLanguage = 0 | 1 | 2 | 3

/** A user's printer, as the data store keeps it. */
export interface PrinterSettings {
  /** 1 Bluetooth LE, 2 Wi-Fi. */
  printMode: number
  /** The Bluetooth device, and the service and characteristic that it is written through. */
  deviceId: string
  serviceId: string
  characteristicId: string
  /** Name under which the Bluetooth printer advertises itself. */
  blueLabel: string
  blueType: PrinterLanguage
  wifiIp: string
  wifiType: PrinterLanguage
}

// Label templates

/**
 * 0 = bag code, 1 = piece code, 2 = product code, 3 = shipping label, 4 = production code, 5 = stock code,
 * 6 = material code.
 */
export type LabelFamily = 0 | 1 | 2 | 3 | 4 | 5 | 6

/** A label that the company's users designed. Its name is unique in its family. */
export interface PrintTemplate {
  name: string
  /** Millimetres. */
  width: number
  height: number
  /** Font of the printer; empty = the usual one. */
  fontValue: string
  /** Fine mode: text heights come from `exRange`. */
  exquisite?: boolean
  /** Address of the preview picture, or empty. */
  image: string
  /** Text fields and codes, then boxes, then fixed words. */
  element: TemplateElement[]
}

export interface TemplateElement {
  /** Id in the field catalogue; 1001 and up for boxes, 2001 and up for fixed words. */
  id: number
  /** 0 = text field, 1 = QR code, 2 = bar code, 3 = box, 4 = fixed word. */
  type: number
  /** The field of the `PrintItem` that is printed, or one of the printer's own codes, such as "ptime". */
  code?: string
  /** Display name, in the language in which the element was added. */
  label: string
  /** What a fixed word prints. For all other elements, a sample that is never printed. */
  text: string
  hide?: boolean
  /** Tenths of a millimetre, like `width` and `height`. */
  x: number
  y: number
  width: number
  height: number
  /** Step of the character size, module size, bar width or line thickness, by `type`. */
  fontSize: number
  /** Text height in dots in fine mode; 0 = not set. */
  exRange?: number
  /** 1 = turned by 90 degrees. */
  rotate?: 0 | 1
  /** 1 = one character per line. */
  vertical?: 0 | 1
  /** 1 = prints its label in front of the value. */
  useLabel?: 0 | 1
  /** Whether the element was selected in the designer when the template was saved. */
  select?: boolean
}

// What is printed

/** Empty, 0 and missing values print nothing. */
type Printed = string | number | null

/** The values that a label can print. Each page fills in those that its label family offers. */
export interface PrintItem {
  id?: Printed
  /** The scanned code. */
  code?: Printed
  /** Bag code. */
  qcode?: Printed
  /** Bar code. */
  pcode?: Printed
  /** "id-" and the product id. */
  ids?: Printed
  /** Serial number of the code. */
  number?: Printed
  pname?: Printed
  pnumber?: Printed
  /** The product's category. */
  cateName?: Printed
  color?: Printed
  colorNote?: Printed
  size?: Printed
  /** Colour, "-" and size. */
  spec?: Printed
  cname?: Printed
  /** Instruction number. */
  snumber?: Printed
  /** Order number. */
  onumber?: Printed
  /** Number of the purchase order on stock codes, of the material on material codes. */
  mnumber?: Printed
  mname?: Printed
  spec1?: Printed
  spec2?: Printed
  /** Name and number of the employee who booked it. */
  ename?: Printed
  enumber?: Printed
  /** Preferred warehouse. */
  wname?: Printed
  /** Quantity; also the number of copies where the dialog does not ask for one. */
  unit?: Printed
  amount?: Printed
  /** Quantity with its unit word. */
  numdesc?: Printed
  /** Units per pack with their words. */
  unitDesc?: Printed
  /** Bundle number with the bundle word. */
  pack?: Printed
  /** Process names joined by ",". */
  allProcesses?: Printed
  price?: Printed
  retail?: Printed
  remark?: Printed
  note?: Printed
  /** Production day. */
  srdate?: Printed
  /** Grade, place of origin, material, instructions, standard, guarantees and hotline of the product. */
  dengji?: Printed
  chandi?: Printed
  caizhi?: Printed
  shiyongshuoming?: Printed
  zhixingbiaozhun?: Printed
  sanbao?: Printed
  zixunrexian?: Printed
  /** Station, recipient, phone, carrier and packs of a shipping label, each behind its caption. */
  area?: Printed
  username?: Printed
  telephone?: Printed
  trans?: Printed
  packDesc?: Printed
}
