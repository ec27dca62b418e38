/*
 * Defines which record values a label can show and how the designer first presents them.
 * `allFields` builds the full table in the current language, `offered` narrows it to one family,
 * and `chosenFirst` decides what starts out visible. `initTempList` joins the three by field id,
 * so an id has to be the same in all of them. The element kinds and field codes declared here are
 * also what the drawing code tests elements against.
 */
import { $user, t } from '@/common'
import type { LabelFamily, PrintItem } from '@/api/records/label'

/** The kinds of template elements, with the numbers in their `type`. */
export const elementTypes = { field: 0, qrCode: 1, barCode: 2, box: 3, word: 4 } as const

/** Fields whose value comes from the user and the time of printing, not from the record. */
export type OwnCode = 'ptime' | 'company' | 'printname' | 'printnumber'
/**
 * The rows of `allFields` are typed with this union, so a misspelt code there does not compile.
 */
export type FieldCode = keyof PrintItem | OwnCode | 'SPColorNote'

/** A field that labels of a family can show, as the designer offers it. */
export interface TemplateField {
  /**
   * Identifies the row, which `code` cannot do: 208 and 240 both show `snumber` under different
   * labels, and 104 shows it as a bar code.
   */
  id: number
  /**
   * The numbers of `elementTypes` for text, QR code and bar code. Boxes and fixed words have no
   * record value behind them, so they are not among the fields.
   */
  type: 0 | 1 | 2
  code: FieldCode
  /**
   * Already translated when the list is built. For text with a caption, `drawnText` puts it and a
   * colon before the value.
   */
  label: string
  /** A sample value for the canvas. Empty for QR codes. */
  text: string
  /** True if the label does not show the field. */
  hide: boolean
}

/** Ids of the fields that each family offers. */
const offered: Record<LabelFamily, number[]> = {
  0: [
    1, 2, 101, 105, 201, 202, 203, 204, 205, 206, 207, 208, 209, 210, 213, 223, 224, 225, 226, 227, 228, 229, 230, 231,
    232, 233, 234, 238, 247, 249, 250, 251,
  ],
  1: [1, 101, 102, 103, 104, 201, 202, 203, 204, 205, 206, 207, 208, 209, 211, 212, 213, 223, 238, 247],
  2: [3, 202, 203, 214, 215, 216, 217],
  3: [202, 203, 218, 219, 220, 221, 222, 223],
  4: [5, 101, 102, 104, 201, 202, 203, 204, 205, 206, 208, 212, 213, 223, 236, 237, 239, 240, 248],
  5: [5, 101, 102, 103, 201, 202, 203, 204, 205, 206, 207, 208, 209, 212, 213, 223, 235],
  6: [5, 201, 213, 241, 242, 243, 244, 245, 246],
}

/** The fields that a new template begins with. */
const chosenFirst = new Set([
  2, 3, 5, 105, 201, 202, 203, 206, 214, 215, 216, 218, 219, 220, 221, 222, 236, 237, 238, 241, 242, 243, 244, 247, 248,
])

/** Returns the fields that a family offers, in the current language. */
export function initTempList(family: LabelFamily): TemplateField[] {
  // The result follows the order of the rows, not that of the ids in `offered`, and an id without
  // a row is dropped silently. The default for `text` applies only where a row leaves it out, so
  // the empty sample of a QR code stays empty. Family 2, for example, gets seven fields, of which
  // only 217 is hidden, since `chosenFirst` lacks it. Each call makes new objects, so changing one
  // list leaves later ones as they were.
  return allFields()
    .filter(([id]) => offered[family].includes(id))
    .map(([id, type, code, label, text = label]) => ({ id, type, code, label, text, hide: !chosenFirst.has(id) }))
}

/** A field without a sample `text` shows its label. */
type Row = [id: number, type: 0 | 1 | 2, code: FieldCode, label: string, text?: string]

/**
 * A function and not a constant, because `t` and `$user` have to be read at the time of the call:
 * a table built on loading would keep the language and units of that moment. Ids below 100 are QR
 * codes, those from 101 bar codes and those from 201 text. A new row shows up nowhere until its id
 * is added to `offered`, and it starts hidden unless `chosenFirst` has it too.
 */
const allFields = (): Row[] => [
  [1, 1, 'code', t('piece.code'), ''],
  [2, 1, 'qcode', t('product.qcode'), ''],
  [3, 1, 'ids', t('system.qrCode'), ''],
  [5, 1, 'code', t('system.qrCode'), ''],

  [101, 2, 'pcode', t('piece.barCode'), '6901234567892'],
  [102, 2, 'unit', t('system.count'), '50'],
  [103, 2, 'onumber', t('order.number'), 'DD20220101'],
  [104, 2, 'snumber', t('piece.snumber'), '157157'],
  [105, 2, 'qcode', t('product.qcode'), '6901234567892'],

  [201, 0, 'number', t('piece.qrNumber'), 'J17240'],
  [202, 0, 'pname', t('system.pname'), t('blue.ex-pname')],
  [203, 0, 'pnumber', t('system.pnumber'), 'txt0000'],
  [204, 0, 'color', t('system.color'), t('blue.ex-color')],
  [205, 0, 'size', t('system.size'), '42'],
  [206, 0, 'spec', t('system.spec'), `${t('blue.ex-color')}-42`],
  [207, 0, 'cname', t('customer.name'), t('blue.ex-cname')],
  [208, 0, 'snumber', t('piece.snumber'), '157157'],
  [209, 0, 'onumber', t('order.number'), 'DD20220101'],
  [210, 0, 'ename', t('system.runner'), t('blue.ex-ename')],
  [211, 0, 'wname', t('product.warehouse'), t('blue.ex-wname')],
  [212, 0, 'numdesc', t('system.count'), `50${$user.unit}`],
  [213, 0, 'ptime', t('system.printTime'), '2022-12-12'],
  [214, 0, 'ids', t('system.serialNumber'), 'id-1234'],
  [215, 0, 'price', t('product.price'), `20${t('system.currency')}`],
  [216, 0, 'retail', t('product.retail'), `30${t('system.currency')}`],
  [217, 0, 'unitDesc', t('system.packingNumber'), `50${$user.unit}/${$user.pack}`],
  [218, 0, 'area', t('send.pos'), t('blue.ex-area')],
  [219, 0, 'username', t('send.getPeople'), t('blue.ex-cname')],
  [220, 0, 'telephone', t('system.phone'), '13800000000'],
  [221, 0, 'trans', t('contact.trans'), t('blue.ex-trans')],
  [222, 0, 'packDesc', t('send.totalUnit'), `10${$user.pack}`],
  [223, 0, 'remark', t('system.remark'), t('blue.ex-remark')],
  [224, 0, 'dengji', t('product.dengji')],
  [225, 0, 'chandi', t('product.chandi')],
  [226, 0, 'caizhi', t('product.caizhi')],
  [227, 0, 'shiyongshuoming', t('product.shiyongshuoming')],
  [228, 0, 'zhixingbiaozhun', t('product.zhixingbiaozhun')],
  [229, 0, 'sanbao', t('product.sanbao')],
  [230, 0, 'srdate', t('system.produceTime'), '2022-01-01'],
  [231, 0, 'zixunrexian', t('product.zixunrexian')],
  [232, 0, 'cateName', t('system.pname')],
  [233, 0, 'pname', t('product.name'), t('blue.ex-pname')],
  [234, 0, 'qcode', t('piece.qrNumber'), 'J17240'],
  [235, 0, 'mnumber', t('purchase.number'), 'CG20220101'],
  [236, 0, 'id', t('system.serialNumber'), 'mix-1234'],
  [237, 0, 'pack', $user.manufactureCodePack + t('system.pack'), `1${$user.manufactureCodePack}`],
  [238, 0, 'colorNote', t('system.colorNote')],
  [239, 0, 'company', t('system.company')],
  [240, 0, 'snumber', t('piece.bedNumber'), '157157'],
  [241, 0, 'mnumber', t('search.mnumber'), '10028'],
  [242, 0, 'mname', t('purchase.materialsName'), t('system.materials')],
  [243, 0, 'spec1', `${t('purchase.spec')}1`],
  [244, 0, 'spec2', `${t('purchase.spec')}2`],
  [245, 0, 'amount', t('system.count'), '50'],
  [246, 0, 'note', t('system.remark'), t('blue.ex-remark')],
  [247, 0, 'SPColorNote', t('system.color'), `${t('system.colorNote')}SP`],
  [248, 0, 'allProcesses', t('system.process')],
  [249, 0, 'enumber', t('system.runner') + t('system.serialNumber'), '1001'],
  [250, 0, 'printname', t('system.printer'), t('system.name')],
  [251, 0, 'printnumber', t('system.printer') + t('system.serialNumber'), '1001'],
]
