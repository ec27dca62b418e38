import type { Product, ProductSpec } from '@/api/records/product'
import { $user } from '@/common'
import { orderedText, stockHints, type CartTotals, type StockTexts } from '@/common/cart'
import { splitUnits, type Quantity } from '@/plain/quantity'

/** Describes a sum. Unlike other quantities, it names loose units even if there are none. */
function sumText({ packs, loose, total }: Quantity, packWord: string, unitWord: string): string {
  const mode = $user.buyType
  if (mode === 2) return `${total}${unitWord}`
  return mode === 0 ? `${packs}${packWord}${loose}${unitWord}` : `${packs}${packWord}`
}

export const totalText = ({ maxUnit: packs, maxParts: loose, maxSum: total }: CartTotals, packWord: string, unitWord: string) =>
  ($user.buyType === 1 ? orderedText(packs, loose, total, packWord, unitWord) : sumText({ packs, loose, total }, packWord, unitWord))

export const specStock = (spec: ProductSpec, product: Product): StockTexts => withNotes(spec, stockHints(spec, product))

/** Describes the stock of a product. Packs are counted for each spec: five loose pairs in each of three sizes do not fill a box. */
export function productStock(product: Product): StockTexts | undefined {
  const { stock, specs, packing, basePack, minstock = 0 } = product
  if (typeof stock !== 'number') return
  const available = sumUp(specs, ({ stock, needStockOutUnit }) => stock - needStockOutUnit)
  const orderable = sumUp(specs, ({ stock, needStockOutUnit, notSendUnit }) => stock - needStockOutUnit - notSendUnit)
  const own = { ...nothing, ...product, stock }
  return {
    ...withNotes(own, stockHints(own, product)),
    stocknum: sumText(available, packing, basePack), stockPositiveNum: available.total - minstock > 0,
    useNum: sumText(orderable, packing, basePack), usePositiveNum: orderable.total > 0,
  }
}

const nothing = {
  stockAmount: 0, stockParts: 0, needStockOutUnit: 0, needStockOutAmount: 0, needStockOutParts: 0,
  notSendUnit: 0, notSendAmount: 0, notSendParts: 0,
}

/** Removes the note on goods that wait to leave if there are none, and the one on unsent goods if they are less than a pack. */
const withNotes = (figures: { needStockOutUnit: number; notSendAmount: number }, texts: StockTexts): StockTexts => ({
  ...texts,
  needStockOutNum: figures.needStockOutUnit > 0 ? texts.needStockOutNum : '',
  notSendNum: figures.notSendAmount > 0 ? texts.notSendNum : '',
})

function sumUp(specs: readonly ProductSpec[], unitsOf: (spec: ProductSpec) => number): Quantity {
  const split = specs.map((spec) => splitUnits(unitsOf(spec), spec.unit))
  const sum = (part: keyof Quantity) => split.reduce((all, quantity) => all + quantity[part], 0)
  return { packs: sum('packs'), loose: sum('loose'), total: sum('total') }
}
