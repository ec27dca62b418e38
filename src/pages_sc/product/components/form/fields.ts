import type { TextKey } from '@/locale'

interface Field { name: string; label: TextKey }
/** `on` is the value in the record while the switch is on. Off is 0. */
interface Switch extends Field { on: number }

/** Plain texts that stand together, in the order of the form. */
export const texts = [
  { name: 'packnote', label: 'product.packnote' },
  { name: 'moju', label: 'product.moju' },
  { name: 'dengji', label: 'product.dengji' },
  { name: 'chandi', label: 'product.chandi' },
  { name: 'caizhi', label: 'product.caizhi' },
  { name: 'shiyongshuoming', label: 'product.shiyongshuoming' },
  { name: 'zhixingbiaozhun', label: 'product.zhixingbiaozhun' },
  { name: 'sanbao', label: 'product.sanbao' },
  { name: 'zixunrexian', label: 'product.zixunrexian' },
  { name: 'remark', label: 'system.remark' },
] as const satisfies Field[]

/** What a product is enabled for. Each is a bit of its `valid`, and a spec may differ from its product. */
export const uses = [
  { name: 'ovalid', label: 'product.orderValid', on: 1 },
  { name: 'svalid', label: 'product.storeValid', on: 2 },
  { name: 'mvalid', label: 'product.pieceValid', on: 4 },
] as const satisfies Switch[]

const [orders, stock, pieces] = uses
export const switches = [
  { name: 'display', label: 'product.display', on: 1 }, orders,
  stock, pieces,
  { name: 'discount', label: 'product.isDiscount', on: 1 }, { name: 'normal', label: 'product.isNormal', on: 1 },
  { name: 'isParts', label: 'product.isParts', on: 1 },
  { name: 'banProcessIn', label: 'product.banProcessIn', on: 1 },
  { name: 'autoStockin', label: 'product.autoStockin', on: 1 },
  { name: 'scanfree', label: 'product.scanfree', on: 1 },
  { name: 'out', label: 'product.mobileOut', on: 1 },
] as const satisfies Switch[]

export function flip<Name extends string>(record: Record<Name, number>, { name, on }: { name: Name; on: number }) {
  record[name] = record[name] ? 0 : on
}
