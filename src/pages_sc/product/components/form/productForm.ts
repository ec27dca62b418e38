import { json } from '@/api/endpoint'
import type { CarriedStep, ProductDetail, ProductFields, ProductProcess } from '@/api/records/product'
import { $user } from '@/common'
import type { TextKey } from '@/locale'
import { storage } from '@/shell/storage'

/** A product's own fields while they are edited. Pictures and specs are edited beside them. */
export type ProductForm = Omit<ProductFields, 'imgpath' | 'valid' | 'appSpec' | 'tabSpec' | 'specs'> & {
  appSpec: unknown
  /** What stays the same when the units per pack change: 2 all packs, 1 all units, empty neither. */
  setOdpunit: 1 | 2 | ''
}

const empty: ProductForm = {
  id: '', number: '', name: '', code: '', year: '', cmp: '', label: '', category: '', spec: '', basePack: '', packing: '',
  unit: '', price: '', retail: '', warehouse: '', pos: '', remark: '', packstock: '', minstock: '',
  display: 0, mvalid: 0, svalid: 0, ovalid: 0, normal: 0, banProcessIn: 0, out: 0, appSpec: '',
  qcode: '', box: '', boxValue: '', packnote: '', moju: '', dengji: '', chandi: '', caizhi: '', shiyongshuoming: '',
  zhixingbiaozhun: '', sanbao: '', zixunrexian: '', discount: 0, isParts: 0, scanfree: 0, autoStockin: 0, complete: 0,
  processDetail: '', setOdpunit: '',
}

/** Returns the form of a new product, with the company's presets. */
export const newProduct = (): ProductForm => ({
  ...empty, cmp: storage.get('cmp2'), year: $user.defaultDate, basePack: $user.unit, packing: $user.pack,
  unit: $user.defaultUnit, price: $user.tradePrice, display: 1, mvalid: 4, svalid: 2, ovalid: 1, banProcessIn: 1, out: 1,
})

/** Returns the form of a loaded product. A copy is saved as a new product, with a number and a bar code of its own. */
export function loadedProduct(detail: ProductDetail, isCopy: boolean): ProductForm {
  const { label, process, valid, appSpec, unit, minstock, complete } = detail
  const known = Object.entries(detail).filter(([name, value]) => name in empty && value !== null)
  return {
    ...empty, ...Object.fromEntries(known), ...(isCopy && { id: '', number: '', code: '' }),
    cmp: storage.get('cmp2'), label: label.join(), appSpec, complete,
    ovalid: valid & 1 ? 1 : 0, svalid: valid & 2 ? 2 : 0, mvalid: valid & 4 ? 4 : 0,
    packstock: unit > 0 && Number(minstock) > 0 ? Math.floor(Number(minstock) / unit) : '',
    processDetail: json(process.map(carriedStep)),
  }
}

const carriedStep = ({
  prid, price1, price2, minutes, jump, autoIn, autoOut, ware, pos, remark, rolePrices,
}: ProductProcess): CarriedStep =>
  ({ id: prid, price1, price2, minutes, jump, autoIn, autoOut, ware, pos, remark, rolePrices })

/** Changes a count. The form has the minimum stock twice, in packs and in units: the one that is typed changes the other. */
export function setCount(form: ProductForm, name: 'unit' | 'packstock' | 'minstock', count: number | '') {
  form[name] = count
  const [unit, packs, units] = [Number(form.unit), Number(form.packstock), Number(form.minstock)]
  if (name === 'minstock') {
    if (unit > 0) form.packstock = Math.floor(units / unit)
  } else if (name === 'packstock' || packs > 0) form.minstock = packs * unit
}

/** Returns the message for the first mistake in the form. */
export function checkSaveValue(form: ProductForm): TextKey | undefined {
  if (!form.name) return 'info.error-tips049'
  if (!form.packing || !form.basePack) return 'info.error-tips060'
  if (!Number(form.unit)) return 'info.error-tips062'
  if (form.price === '') return 'info.error-tips063'
  if (!form.warehouse) return 'info.error-tips064'
  if ($user.categoryNeed && !form.category) return 'info.error-tips065'
  // A new product gets the next free number.
  if (form.id && !form.number) return 'info.error-tips066'
}
