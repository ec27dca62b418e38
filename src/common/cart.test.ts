/*
 * Drives the cart model through its public methods and checks its lines as short texts, as order
 * lines or as totals. Nearly all tests work on carts of their own. What must survive a page change
 * is read back by a second cart from the storage they share. The shared `$cart` serves just the
 * test about other tabs. Expected quantities depend on the user's unit mode, so the user is
 * initialised before each test.
 */
import { beforeEach, describe, expect, it } from 'vitest'
import { reactive } from 'vue'
import type { CartLine, OrderDetail } from '@/api/records/order'
import type { Product, ProductSpec } from '@/api/records/product'
import { storage } from '@/shell/storage'
import { $cart, CartModel, lineKey, orderedText } from './cart'
import { $user } from './user'

const figures = {
  stock: 0, stockAmount: 0, stockParts: 0, needStockOutUnit: 0, needStockOutAmount: 0, needStockOutParts: 0,
  notSendUnit: 0, notSendAmount: 0, notSendParts: 0,
}
/**
 * `more` is spread last, so a test can override the price or a single stock figure of a spec that
 * otherwise has 12 units to a pack and no stock.
 */
const spec = (id: number, size: string, more: Partial<ProductSpec> = {}): ProductSpec =>
  ({ id, color: '黑', size, unit: 12, price: 10, retail: 20, wid: 1, img: [], ...figures, ...more })
const product = (id: number, ...specs: ProductSpec[]): Product => ({
  id, number: `A${id}`, name: '单鞋', spec: '软底', img: [], categorys: [], label: [], unit: 12, basePack: '双', packing: '件',
  price: 10, retail: 20, valid: 1, code: '', warehouse: 1, specs,
})
const [small, large] = [spec(1, '37'), spec(2, '38')]
const shoe = product(5, small, large)

/**
 * Starts without lines whatever earlier tests have stored, because a cart reads the storage in
 * `init` and not when it is constructed.
 */
const newCart = () => reactive(new CartModel())
/** What the next page finds. */
function stored() {
  const cart = newCart()
  cart.init()
  return cart
}
const short = ({ orderList }: CartModel) => orderList.map(({ id, spid, count, num }) => `${id}/${spid} ${count}+${num}`)

beforeEach(() => $user.init())

describe('counting in the catalogue', () => {
  it('keeps one line for each spec, the newest first, and stores every change at once', () => {
    const cart = newCart()
    cart.updateNum(shoe, { spec: small, count: 2 })
    cart.updateNum(shoe, { spec: large, num: 5 })
    cart.updateNum(shoe, { spec: small, count: 3 })
    expect(short(stored())).toEqual(['5/2 0+5', '5/1 3+0'])
    expect(cart.getOrderOne('5', 1)).toMatchObject({ color: '黑', size: '37', spec: '软底', retail: 20, price: 10, remark: '' })

    // The first edit empties its line, which goes. The second sets the packs to 0, but five loose
    // units remain, and one of the two quantities is enough to keep a line.
    cart.updateNum(shoe, { spec: small, count: 0 }, { spec: large, count: 0 })
    expect(short(stored())).toEqual(['5/2 0+5'])
    expect(cart.getOrderOne(5, 1)).toBeUndefined()
  })

  it('keeps a typed price for as long as the line stands', () => {
    const cart = newCart()
    cart.updateNum(shoe, { spec: small, count: 1 })
    cart.updateNum(shoe, { spec: small, price: 8.5 })
    // An edit without a price keeps the line's `autoPrice`, here false since 8.5 was typed. Once
    // the line is removed that mark is gone with it, so the next line starts again at the
    // product's 10.
    cart.updateNum(shoe, { spec: small, count: 2 })
    expect(cart.getOrderOne(5, 1)).toMatchObject({ price: 8.5, autoPrice: false })
    cart.updateNum(shoe, { spec: small, count: 0 })
    cart.updateNum(shoe, { spec: small, count: 1 })
    expect(cart.getOrderOne(5, 1)).toMatchObject({ price: 10, autoPrice: true })
  })

  it('orders goods that were left out once they are counted again', () => {
    const cart = newCart()
    cart.updateNum(shoe, { spec: small, count: 1 })
    cart.changeSelect(cart.orderList[0]!)
    cart.updateNum(shoe, { spec: small, count: 2 })
    expect(cart.changeCartToDetail()).toMatchObject([{ count: 2 }])
  })
})

it('gives every quantity a line of its own where orders need it, and edits and removes them one by one', () => {
  const cart = newCart()
  cart.updateNum(shoe, { spec: small, count: 1 })
  // The quantities go in reversed and in front of the line that stands there, and the 0 is
  // dropped: 6, 7, 12, then the old 1.
  cart.addFdNum(shoe, small, [12, 0, 7, 6], 'count')
  expect(short(cart)).toEqual(['5/1 6+0', '5/1 7+0', '5/1 12+0', '5/1 1+0'])
  // The line of 7 packs gets 9 loose units before its packs become 0. The other way round it would
  // be empty for a moment and be removed. The negative value and the index past the end change
  // nothing.
  cart.updateItemByIndex(1, 9, 'num')
  cart.updateItemByIndex(1, 0, 'count')
  cart.updateItemByIndex(2, -1, 'count')
  cart.updateItemByIndex(8, 1, 'count')
  cart.delIndex(0)
  expect(short(stored())).toEqual(['5/1 0+9', '5/1 12+0', '5/1 1+0'])
  cart.updateItemByIndex(0, 0, 'num')
  cart.changeSelect(cart.orderList[1]!)
  expect(cart.orderList.map(({ unselect }) => unselect)).toEqual([false, true])
  expect(cart.changeCartToDetail()).toMatchObject([{ id: 1, count: 12 }])
})

describe('totals', () => {
  const line = (count: number, num: number, price: number, unselect = false, unit = 12) =>
    ({ id: 1, spid: 1, price, unit, count, num, unselect }) as CartLine
  // Lacks price, pack size and loose units, as a stored line may. It counts 3 units and costs
  // nothing.
  const missing = { id: 1, spid: 1, count: 3 } as CartLine

  // The totals stand in the order of the `expect` below: lines, money, units, packs, loose units,
  // all ticked. Packs and loose units, for example: 2 × 12 + 5 = 29 units at 10 and 12 units at
  // 0.5 make 296.00 for 41 units. Two lines of 0.0025 make 0.005, hence 0.01; rounded to cents one
  // by one they would make 0.00.
  it.each<[string, CartLine[], (string | number | boolean)[]]>([
    ['an empty cart', [], [0, '0.00', 0, 0, 0, false]],
    ['packs and loose units', [line(2, 5, 10), line(1, 0, 0.5)], [2, '296.00', 41, 3, 5, true]],
    ['only what is ticked', [line(1, 0, 10), line(1, 0, 10, true)], [1, '120.00', 12, 1, 0, false]],
    ['exact halves go up', [line(0, 3, 0.335)], [1, '1.01', 3, 0, 3, true]],
    ['halves that only the sum makes', [line(0, 1, 0.0025), line(0, 1, 0.0025)], [2, '0.01', 2, 0, 2, true]],
    ['a pack of unknown size is one unit', [line(3, 0, 2, false, 0), missing], [2, '6.00', 6, 6, 0, true]],
  ])('%s', (_case, lines, totals) => {
    storage.set('shopingcart2', JSON.stringify(lines))
    const cart = newCart()
    cart.init()
    expect([cart.maxCount, cart.maxCost, cart.maxSum, cart.maxUnit, cart.maxParts, cart.allSelect]).toEqual(totals)
  })

  it.each([[0, '2+6'], [1, '2+6'], [2, '0+30']])('follow the unit mode %d, which may have changed', (mode, counted) => {
    // One pack and 18 loose units are 30 units. Reading them back splits them anew: 2 packs and 6
    // in modes 0 and 1, 30 loose ones in mode 2.
    storage.set('shopingcart2', JSON.stringify([line(1, 18, 1)]))
    $user.buyType = mode
    expect(short(stored())).toEqual([`1/1 ${counted}`])
  })
})

describe('ticks', () => {
  it('order what is ticked and keep the rest', () => {
    const cart = newCart()
    cart.updateNum(shoe, { spec: small, count: 1, num: 2 }, { spec: large, count: 4 })
    cart.changeSelect(cart.getOrderOne(5, 2)!)
    // The line's number is 1 although the unticked spec stands before it, since numbering follows
    // the filter. Its 1 × 12 + 2 = 14 units at 10 cost 140. With the 4 packs of the other spec,
    // all lines hold 62 units.
    expect(cart.changeCartToDetail()).toEqual([{
      id: 1, pid: 5, spid: 1, image: '', name: 'A5 单鞋_黑_37', price: 10, count: 1, small: 2, odpunit: 12, unit: 14, sum: 140,
      remark: '', autoPrice: true,
    }])
    expect([cart.maxSum, cart.all.maxSum]).toEqual([14, 62])
    cart.delSelect()
    expect(short(stored())).toEqual(['5/2 4+0'])
    cart.changeAllSelect()
    expect(cart.allSelect).toBe(true)
    cart.changeAllSelect()
    expect([cart.allSelect, cart.maxCount]).toEqual([false, 0])
  })
})

describe('asking for the products again', () => {
  function filled() {
    // Leaves three lines in the order 5/2, 5/1, 7/9, of which the first has a typed price of 9.
    const cart = newCart()
    cart.updateNum(product(7, spec(9, '40')), { spec: spec(9, '40'), count: 1 })
    cart.updateNum(shoe, { spec: small, count: 1 }, { spec: large, count: 1 })
    cart.updateNum(shoe, { spec: large, price: 9 })
    return cart
  }
  const dearer = product(5, spec(1, '37', { price: 11, stock: 30, needStockOutUnit: 5, notSendUnit: 42 }), spec(2, '38', { price: 11 }))

  it('takes new prices over, but no typed ones', () => {
    const cart = filled()
    expect(cart.getProductList()).toEqual([5, 7])
    cart.updateItemList([dearer], [5])
    expect(cart.orderList.map(({ id, price }) => `${id} ${price}`)).toEqual(['5 9', '5 11', '7 10'])
  })

  it('keeps the key of each line, so that no row is built anew', () => {
    const cart = filled()
    const keys = cart.orderList.map((line) => lineKey(line))
    // The stored text has no keys, as JSON leaves out symbols. `init` therefore takes them from
    // the lines shown at the same places.
    cart.init()
    cart.updateItemList([dearer], [5])
    cart.delIndex(0)
    expect(cart.orderList.map((line) => lineKey(line))).toEqual(keys.slice(1))
  })

  it('keeps all prices on request, and says how the stock stands', () => {
    $user.buyType = 0
    const cart = filled()
    // Of 30 in stock 5 wait to leave, so 25 are there: 2 packs and 1. Less the 42 not yet sent,
    // that is -17: -1 pack and -5.
    cart.updateItemList([dearer], [5], { keepPrice: true })
    expect(cart.getOrderOne(5, 1)).toMatchObject({
      price: 10, stocknum: '2件1双', useNum: '-1件-5双', stockPositiveNum: true, usePositiveNum: false,
    })
  })

  it.each<[string, Product[]]>([['spec', [product(7, spec(10, '41'))]], ['product', []]])('shows a %s that is gone, and orders none of it', (_case, found) => {
    const cart = filled()
    cart.updateItemList(found, ['7'])
    expect(cart.getOrderOne(7, 9)).toMatchObject({ size: '40', count: 1, isGone: true })
    expect([cart.maxCount, cart.all.maxCount, cart.allSelect]).toEqual([2, 2, true])
    expect(cart.changeCartToDetail().map(({ pid }) => pid)).toEqual([5, 5])
    // A line that is gone does not count as ticked, so removing the ticked ones spares it. It can
    // be ordered again when a later answer contains its spec.
    cart.delSelect()
    expect(short(stored())).toEqual(['7/9 1+0'])
    cart.updateItemList([product(7, spec(9, '40'))], [7])
    expect(cart.maxCount).toBe(1)
  })
})

it('gives to an order what it holds, and keeps what was added since', () => {
  const cart = newCart()
  cart.updateNum(shoe, { spec: small, count: 2 }, { spec: large, count: 1 })
  cart.addFdNum(shoe, small, [3], 'count')
  const ordered = cart.changeCartToDetail()
  cart.addFdNum(shoe, small, [4], 'count')
  cart.updateItemByIndex(1, 5, 'count')
  cart.changeSelect(cart.getOrderOne(5, 2)!)
  // The order holds 3 + 2 packs of the small spec. The oldest line gives its 2, the one raised to
  // 5 gives 3 and keeps 2, and the 4 added later stay. The large spec is taken although it was
  // unticked meanwhile.
  cart.takeOrdered(ordered)
  expect(short(stored())).toEqual(['5/1 4+0', '5/1 2+0'])
})

it('follows another tab', () => {
  newCart().updateNum(shoe, { spec: small, count: 1 })
  // Browsers send this event just to the other tabs, so the test dispatches it itself to make
  // `$cart` read what the first cart has stored.
  dispatchEvent(new StorageEvent('storage', { key: 'app.shopingcart2' }))
  expect(short($cart)).toEqual(['5/1 1+0'])
})

it('names loose units that are paid also to whoever counts in packs', () => {
  $user.buyType = 1
  expect([orderedText(0, 5, 5, '件', '双'), orderedText(2, 0, 24, '件', '双')]).toEqual(['0件5双', '2件'])
})

it('leaves exactly an order that is placed again', () => {
  const again = newCart()
  again.updateNum(shoe, { spec: small, count: 1 })
  const ordered = { pid: 5, spid: 2, pnumber: 'A5', pname: '单鞋', img: [], punit: 12, amount: 2, parts: 1, price: 9 } as unknown as OrderDetail
  again.clearAll()
  // The same goods twice in one call must meet in one line: 2 + 1 doubled is 4 + 2. The second
  // finds the line that the first has just entered in `linesBySpec`.
  again.updateNumByAgain(ordered, ordered)
  expect(short(stored())).toEqual(['5/2 4+2'])

  // The server gives the only spec of a product no id.
  const plain = product(6, spec(null!, ''))
  again.clearAll()
  again.updateNumByAgain({ ...ordered, pid: 6, spid: undefined })
  again.updateItemList([plain], [6])
  // A missing id, whether null or undefined, counts as 0. So the edit finds the repeated line and
  // sets its packs to 3, while its loose unit stays.
  again.updateNum(plain, { spec: plain.specs[0]!, count: 3 })
  expect([short(again), again.maxCount]).toEqual([['6/0 3+1'], 1])
})

it('starts empty after unreadable storage', () => {
  storage.set('shopingcart2', '{')
  expect(stored().orderList).toEqual([])
})
