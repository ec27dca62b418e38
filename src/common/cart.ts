import { reactive, toRaw } from 'vue'
import type { CartLine, OrderDetail, OrderLineForm } from '@/api/records/order'
import type { Product, ProductSpec, StockFigures } from '@/api/records/product'
import { moneyText, round, sum } from '@/plain/money'
import { countOf, packSize, totalUnits } from '@/plain/quantity'
import { sameId } from '@/plain/records'
import { storage } from '@/shell/storage'
import { $common } from './common'
import { cartKey } from './session'
import { $user } from './user'

/** Packs and loose units. */
export type CountField = 'count' | 'num'
/** What the user has typed for a spec. A typed price stays when the product's price changes. */
export interface SpecEdit { spec: ProductSpec; count?: number; num?: number; price?: number }

type Id = number | string

const ownKey = Symbol('key')
type KeyedLine = CartLine & { [ownKey]?: number }
let lastKey = 0
/**
 * Tells the lines apart, of which several may have the same spec. With keys by place, a further quick tap on "-1" or "delete" would count
 * for the next line as soon as this one is gone. Lines that are read again keep their keys, so that their rows are not built anew.
 */
export const lineKey = (shown: KeyedLine) => (toRaw(shown)[ownKey] ??= ++lastKey)

/**
 * The shopping cart. There is one, `$cart`, for all pages and tabs: every change is stored at once, and other tabs follow.
 * Pages call `init` whenever they show, since another user may have signed in, or the unit mode may have changed.
 */
export class CartModel {
  orderList: CartLine[] = []
  /** The totals of the ticked lines: how many there are, their money, units in all, packs and loose units. */
  maxCount = 0
  maxCost = '0.00'
  maxSum = 0
  maxUnit = 0
  maxParts = 0
  /** The same totals for all lines that can be ordered, ticked or not. */
  all = totalsOf([])
  /** There are lines, and all are ticked. */
  allSelect = false
  /** The first line of each spec. A component that shows one spec is redrawn only when that line changes. */
  linesBySpec = new Map<string, CartLine>()

  /** Reads the cart as it is stored. */
  init() {
    const shown: KeyedLine[] = toRaw(this.orderList)
    this.orderList = storage.read<CartLine[]>(cartKey, []).map((line, at) => ({ ...inUnitMode(line), [ownKey]: shown[at]?.[ownKey] }))
    this.updateCount()
  }

  getOrderOne(productId: Id, specId: Id): CartLine | undefined {
    return this.linesBySpec.get(keyOf(productId, specId))
  }

  /** Applies the catalogue's edits of a product's specs. Each spec has one line. New lines come first, empty ones are removed. */
  updateNum(product: Product, ...edits: SpecEdit[]) {
    const fresh: CartLine[] = []
    for (const { spec, ...typed } of edits) {
      const line = this.getOrderOne(product.id, spec.id)
      const autoPrice = typed.price === undefined && (line?.autoPrice ?? true)
      // Whoever counts or prices goods that were left out before wants them now.
      if (line) Object.assign(line, typed, { autoPrice, unselect: false })
      else fresh.unshift({ ...newLine(product, spec), ...typed, autoPrice })
    }
    this.orderList = [...fresh, ...toRaw(this.orderList)].filter(hasGoods)
    this.freshCount()
  }

  /** Adds a new line for each quantity, the last one first, even if the cart already has lines of that spec. */
  addFdNum(product: Product, spec: ProductSpec, quantities: readonly number[], field: CountField) {
    const fresh = quantities.map((quantity) => ({ ...newLine(product, spec), [field]: quantity })).reverse()
    this.orderList = [...fresh.filter(hasGoods), ...toRaw(this.orderList)]
    this.freshCount()
  }

  /** Changes the quantity of a line. An empty line is removed. */
  updateItemByIndex(index: number, value: number, field: CountField) {
    const line = this.orderList[index]
    if (!line || value < 0) return
    line[field] = value
    if (hasGoods(line)) this.freshCount()
    else this.delIndex(index)
  }

  changeSelect(line: CartLine) {
    line.unselect = !line.unselect
    this.freshCount()
  }

  /** Unticks all lines if all are ticked, else ticks them all. */
  changeAllSelect() {
    const unselect = this.allSelect
    for (const line of this.orderList) line.unselect = unselect
    this.freshCount()
  }

  delIndex(index: number) {
    if (!this.orderList[index]) return
    this.orderList.splice(index, 1)
    this.freshCount()
  }

  /** Removes the ticked lines. */
  delSelect() {
    this.orderList = toRaw(this.orderList).filter((line) => !isTicked(line))
    this.freshCount()
  }

  /** Removes the goods of an order. Goods that were added while it was being sent stay. */
  takeOrdered(ordered: readonly OrderLineForm[]) {
    const lines = toRaw(this.orderList)
    const left = new Map(lines.map((line) => [line, unitsOf(line)]))
    // Takes from ticked lines first, and from old ones before new ones, which are in front. An ordered line may be unticked by now.
    const oldest = [...lines].reverse().sort((one, other) => Number(isTicked(other)) - Number(isTicked(one)))
    for (const { pid, spid, unit } of ordered) {
      let wanted = unit
      for (const line of oldest.filter(({ id, spid: own }) => keyOf(id, own) === keyOf(pid, spid))) {
        const taken = Math.min(wanted, left.get(line)!)
        left.set(line, left.get(line)! - taken)
        wanted -= taken
      }
    }
    this.orderList = lines.map((line) => ({ ...line, ...countOf(left.get(line)!, $user.buyType, line.unit) })).filter(hasGoods)
    this.freshCount()
  }

  clearAll() {
    this.orderList = []
    this.freshCount()
  }

  /** Returns the ids of the products in the cart. */
  getProductList(): number[] {
    return [...new Set(this.orderList.map(({ id }) => id))]
  }

  /**
   * Updates the lines from the answer to a request for the `asked` products. Products that the answer lacks no longer exist:
   * their lines stay, marked as gone, so that the seller sees what the order will lack. Call it only after a successful answer,
   * since a refusal says nothing about the products.
   */
  updateItemList(products: readonly Product[], asked: readonly Id[], { keepPrice = false } = {}) {
    const found = new Map(products.map((product) => [String(product.id), product]))
    this.orderList = toRaw(this.orderList).map((line) => {
      if (!asked.some((id) => sameId(id, line.id))) return line
      const product = found.get(String(line.id))
      const spec = product?.specs.find(({ id }) => sameId(id || 0, line.spid || 0))
      if (!product || !spec) return { ...line, isGone: true }
      const price = line.autoPrice && !keepPrice ? spec.price : line.price
      return { ...line, ...described(product, spec), price, isGone: undefined }
    })
    this.freshCount()
  }

  /** Adds the goods of an order to the cart. To repeat exactly that order, clear the cart first. */
  updateNumByAgain(...lines: OrderDetail[]) {
    for (const { pid, spid = 0, ...ordered } of lines) {
      const line = this.getOrderOne(pid, spid)
      if (line) {
        line.count += ordered.amount
        line.num += ordered.parts
      } else {
        const { pnumber: number, pname: name, pspec: spec, color, size, price, retail, punit, amount: count, parts: num } = ordered
        const added = {
          id: pid, spid, imgpath: $common.checkPicHttp(ordered.img), number, name, spec, color, size, price: price ?? 0, retail,
          unit: packSize(punit), count, num, ...companyWords(), ...untouched,
        }
        this.orderList.push(added)
        this.linesBySpec.set(keyOf(pid, spid), added)
      }
    }
    this.freshCount()
  }

  /** Returns the ticked lines in the form that a new order takes. */
  changeCartToDetail(): OrderLineForm[] {
    return this.orderList.filter(isTicked).map((line, index) => ({
      id: index + 1, pid: line.id, spid: line.spid, image: line.imgpath,
      name: `${line.number} ${line.name}_${line.color}_${line.size}`,
      price: Number(line.price) || 0, count: line.count, small: line.num, odpunit: line.unit, unit: unitsOf(line), sum: costOf(line),
      remark: line.remark, autoPrice: line.autoPrice,
    }))
  }

  /** Counts and stores the lines. Call it after changing a line directly, such as its price. */
  freshCount() {
    this.updateCount()
    storage.set(cartKey, JSON.stringify(toRaw(this.orderList)))
  }

  updateCount() {
    const lines = toRaw(this.orderList)
    const orderable = lines.filter((line) => hasGoods(line) && !line.isGone)
    this.all = totalsOf(orderable)
    Object.assign(this, totalsOf(orderable.filter(isTicked)))
    this.allSelect = lines.some(isTicked) && lines.every((line) => line.isGone || isTicked(line))

    const known = toRaw(this.linesBySpec)
    const first = new Map(lines.map((line) => [keyOf(line.id, line.spid), line] as const).reverse())
    for (const key of known.keys()) if (!first.has(key)) this.linesBySpec.delete(key)
    for (const [key, line] of first) if (known.get(key) !== line) this.linesBySpec.set(key, line)
  }
}

export const isTicked = ({ unselect, isGone }: CartLine) => !unselect && !isGone
/** The only spec of a product without colours and sizes may have no id. */
const keyOf = (productId: Id, specId: Id) => `${productId}/${specId || 0}`
const hasGoods = ({ count, num }: CartLine) => count > 0 || num > 0
const unitsOf = ({ count, num, unit }: CartLine) => totalUnits(count, num, unit)
/** The decimals of a line's sum. Only the total is rounded to those of a price. */
const crumbs = 6
const costOf = (line: CartLine) => round(unitsOf(line) * (Number(line.price) || 0), crumbs)

export const totalsOf = (lines: readonly CartLine[]) => ({
  maxCount: lines.length,
  maxCost: moneyText(sum(lines.map(costOf), crumbs)),
  maxSum: lines.reduce((all, line) => all + unitsOf(line), 0),
  maxUnit: lines.reduce((all, { count }) => all + count, 0),
  maxParts: lines.reduce((all, { num }) => all + num, 0),
})

export type CartTotals = ReturnType<typeof totalsOf>

/** Describes what is ordered. Names loose units even to users who count in packs only, since they are paid for. */
export const orderedText = (packs: number, loose: number, total: number, packWord = $user.pack, unitWord = $user.unit) =>
  ($user.buyType === 1 && loose
    ? `${packs}${packWord}${loose}${unitWord}`
    : $common.changeNumberDNT(packs, loose, total, packWord, unitWord))

/** Converts a stored line to the current unit mode, which the user may have changed since. */
function inUnitMode(line: CartLine): CartLine {
  const units = totalUnits(line.count || 0, line.num || 0, line.unit)
  return { ...companyWords(), ...line, unit: packSize(line.unit), ...countOf(units, $user.buyType, line.unit) }
}

/** The company's words for a pack and a unit. They serve until the product's own are known. */
const companyWords = () => ({ packing: $user.pack, basePack: $user.unit })

const untouched = { unselect: false, autoPrice: true, remark: '' }

const newLine = (product: Product, spec: ProductSpec): CartLine => ({
  id: product.id, ...described(product, spec), price: spec.price, retail: spec.retail, count: 0, num: 0, ...untouched,
})

/** Returns what a line copies from its product, each time the product is read. */
const described = (product: Product, spec: ProductSpec) => ({
  imgpath: $common.checkPicHttp(product.img), number: product.number, name: product.name, spec: product.spec,
  packing: product.packing, basePack: product.basePack,
  spid: spec.id || 0, color: spec.color, size: spec.size, unit: packSize(spec.unit), ...stockHints(spec, product),
})

/** Describes a spec's stock, and whether any is left. `needStockOutNum` and `notSendNum` are empty if no goods wait to leave. */
export function stockHints(spec: StockFigures & { unit: number }, { packing, basePack }: Pick<Product, 'packing' | 'basePack'>) {
  const { stock, needStockOutUnit, notSendUnit, minstock = 0 } = spec
  const available = stock - needStockOutUnit
  const orderable = available - notSendUnit
  const split = (units: number) => $common.changeSendDNT(units, spec.unit, packing, basePack)
  const triple = (packs: number, loose: number, total: number) => $common.changeNumberDNT(packs, loose, total, packing, basePack)
  return {
    realStNum: triple(spec.stockAmount, spec.stockParts, stock),
    needStockOutNum: needStockOutUnit ? triple(spec.needStockOutAmount, spec.needStockOutParts, needStockOutUnit) : '',
    stocknum: split(available),
    notSendNum: notSendUnit ? triple(spec.notSendAmount, spec.notSendParts, notSendUnit) : '',
    useNum: split(orderable),
    realStockNum: stock - minstock > 0,
    stockPositiveNum: available - minstock > 0,
    usePositiveNum: orderable > 0,
  }
}
/** Empty for lines whose product has not been read yet. */
export type StockTexts = Partial<ReturnType<typeof stockHints>>

export const $cart = reactive(new CartModel())
storage.follow(cartKey, () => $cart.init())
