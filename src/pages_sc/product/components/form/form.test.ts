/*
 * Checks the product form's data without a page: opening a record as a draft, editing it, and
 * turning it back into the fields to save. A spec keeps only the values in which it differs from
 * its product, so many tests change the product after opening and look at what the saved spec
 * takes over. The other tests cover the form's checks, the shelf picker and the making of new
 * specs. Helpers open the shared sample record with a few changes and read the saved specs back
 * from JSON.
 */
import { beforeEach, expect, it } from 'vitest'
import { fromJson } from '@/api/endpoint'
import type { ProductDetail, ProductSpecDetail } from '@/api/records/product'
import { $user } from '@/common'
import { newDraft, openDraft, savedDraft } from './draft'
import { freeName, newSpecs, openModule } from './modules'
import { checkSaveValue, newProduct, setCount } from './productForm'
import { findShelf, shelfAt } from '@/flows/stock/shelves'
import { leaveShelves, overrideLabels, overridesOf, valuesOfProduct } from './specs'

/**
 * The price 0 stands for no price of its own, so this spec follows the product's 100.
 */
const spec: ProductSpecDetail = {
  id: 31, color: '黑', colorNote: '亮面', size: '38', note: '', code: '', qcode: '', price: 0, retail: 200, unit: 12, wid: 1, pos: '',
  valid: 1, svalid: 0, jvalid: 1, img: ['/a.png', '/b.png'],
}
/**
 * `valid` 5 is orders (1) plus pieces (4), with stock (2) off. The second colour has the separator
 * inside its note as well, and must still come back unchanged.
 */
const product = {
  id: 8, number: 'A8', name: '单鞋', unit: 12, price: 100, retail: 200, minstock: 65, warehouse: 1, warehouseName: '成品仓', pos: 'A-1-02',
  valid: 5, label: ['新品', '热销'], categorys: ['女鞋', '单鞋'], img: ['/shoe.png'], appSpec: { any: [1] }, spec: '35-39码',
  process: [{ prid: 5, name: '针车', price1: 0.5, price2: 0.3, jump: 0, roles: [1], roleNames: ['车工'], datePrices: [{ id: 1 }] }],
  tabSpec: [{ name: '常规', color: ['黑$c$亮面', 'a$c$b$c$c'], size: ['38'] }], specs: [spec],
} as unknown as ProductDetail
const warehouses = [{ id: 1, name: '成品仓', negative: 0 as const }, { id: 2, name: '电商仓', negative: 0 as const }]
const open = (changes: Partial<ProductSpecDetail> = {}) => openDraft({ ...product, specs: [{ ...spec, ...changes }] }, false, warehouses)
const savedSpecs = (draft = open()) => fromJson(savedDraft(draft).specs)

// One test turns on `categoryNeed` in the shared `$user`, so the state is set up again before each
// test.
beforeEach(() => $user.init())

it('sends back what it loaded, and a copy as a new product', () => {
  const saved = savedDraft(open())
  // The three switches add up to the loaded 5 again. 65 units at 12 a pack show as 5 whole packs,
  // but the 65 itself is kept.
  expect(saved).toMatchObject({
    id: 8, valid: 5, ovalid: 1, svalid: 0, mvalid: 4, label: '新品,热销', pos: 'A-1-02', minstock: 65, packstock: 5, imgpath: '/shoe.png',
    appSpec: '{"any":[1]}', tabSpec: JSON.stringify(product.tabSpec),
  })
  // The step's `prid` is sent as `id`, while names, roles and dated prices are left out.
  expect(fromJson(saved.processDetail || '[]')).toEqual([{ id: 5, price1: 0.5, price2: 0.3, jump: 0 }])
  const copy = savedDraft(openDraft({ ...product, code: '690', specs: [{ ...spec, code: '691' }] }, true, warehouses))
  expect(copy).toMatchObject({ id: '', number: '', code: '', name: '单鞋' })
  expect(fromJson(copy.specs)).toMatchObject([{ color: '黑', code: '', retail: 200 }])
  expect(savedDraft(newDraft())).toMatchObject({ valid: 7, appSpec: '""', processDetail: '', setOdpunit: '' })
})

it('keeps the minimum stock in packs and in units in step', () => {
  const form = newProduct()
  const set = (...change: [name: 'unit' | 'packstock' | 'minstock', count: number]) => {
    setCount(form, ...change)
    return [form.packstock, form.minstock]
  }
  expect(set('unit', 12)).toEqual(['', ''])
  expect(set('packstock', 5)).toEqual([5, 60])
  // 65 units are no whole number of packs: the packs stay at 5 and the typed units are not
  // rounded.
  expect(set('minstock', 65)).toEqual([5, 65])
  // A new pack size keeps the packs and recalculates the units, 5 x 10 = 50, so the 5 extra units
  // are gone.
  expect(set('unit', 10)).toEqual([5, 50])
})

it('names the first thing that is missing', () => {
  const form = { ...newProduct(), id: 8, name: '', number: '', packing: '', unit: 0, price: '' as number | '' }
  $user.categoryNeed = true
  // The changes pile up on the same form, so each step mends one fault and uncovers the next. This
  // fixes the order of the checks. A price of 0 passes where an empty one does not.
  const wrong = [{}, { name: '单鞋' }, { packing: '件' }, { unit: 12 }, { price: 0 }, { warehouse: 1 }, { category: 3 }, { number: 'A8' }]
    .map((change) => checkSaveValue(Object.assign(form, change))?.slice(-3))
  expect(wrong).toEqual(['049', '060', '062', '063', '064', '065', '066', undefined])
})

it('saves a spec with its own values and follows the product in all others', () => {
  // Only the price becomes an override, because a unit of 12 equals the product's.
  const draft = open({ price: 120, unit: 12 })
  expect(overrideLabels(draft.specs[0]!.spVal)).toEqual(['批发价:120'])
  expect(overrideLabels(open({ svalid: 1 }).specs[0]!.spVal)).toEqual(['库存启用:开启'])
  // Retail and unit follow the product to 180 and 10, while the spec's own price stays at 120.
  Object.assign(draft.orderForm, { price: 90, retail: 180, unit: 10 })
  expect(savedSpecs(draft)).toEqual([{
    id: 31, color: '黑', colorNote: '亮面', size: '38', note: '35-39码', price: 120, retail: 180, unit: 10, code: '', qcode: '',
    pos: 'A-1-02', wid: 1, valid: 1, svalid: 0, jvalid: 1, imgpath: '/a.png,/b.png',
  }])
})

it('never puts a spec on a shelf of another warehouse', () => {
  const elsewhere = open({ wid: 2, pos: '' })
  expect(overrideLabels(elsewhere.specs[0]!.spVal)).toEqual(['首选仓库:电商仓'])
  // The shelf stays empty instead of taking the product's A-1-02, which belongs to warehouse 1.
  expect(savedSpecs(elsewhere)).toMatchObject([{ wid: 2, pos: '' }])
  // Both warehouses have a shelf of that name.
  const alike = open({ wid: 2, pos: 'A-1-02' })
  // With another shelf on the product, the saved A-1-02 can only be the spec's own value.
  alike.orderForm.pos = 'B-2'
  expect(savedSpecs(alike)).toMatchObject([{ wid: 2, pos: 'A-1-02' }])

  const moved = open({ pos: 'B-2' })
  // The spec has no warehouse of its own and moves along to 2, so its shelf B-2 from warehouse 1
  // has to go. The other spec chose warehouse 2 itself and keeps its shelf.
  Object.assign(moved.orderForm, { warehouse: 2, pos: '' })
  leaveShelves([...moved.specs, ...alike.specs])
  expect(savedSpecs(moved)).toMatchObject([{ wid: 2, pos: '' }])
  expect(savedSpecs(alike)).toMatchObject([{ pos: 'A-1-02' }])
})

it('drops an override that was put back, emptied or set to 0, but no switch that differs', () => {
  const values = valuesOfProduct(open())
  expect(overridesOf(values, values)).toEqual({})
  // A price of 0 and empty texts mean no own value, but a switch set to 0 is a real choice, since
  // the product has it on.
  expect(overridesOf({ ...values, price: 0, retail: '', note: '', ovalid: 0 }, values)).toEqual({ ovalid: 0 })
})

it('finds a shelf by its whole text, and leaves one that it does not know alone', () => {
  const areas = [{ name: 'A' }, { name: 'A-1', pos: [{ name: '01' }, { name: '02' }] }]
  expect([0, 1].map((place) => shelfAt(areas, [place, place]))).toEqual(['A-', 'A-1-02'])
  // The area name "A-1" contains a dash itself, so cutting the text at its first dash would find
  // the wrong area. Unknown shelves give the first position.
  expect(['A-1-02', 'A-', 'C-3', undefined].map((shelf) => findShelf(areas, shelf))).toEqual([[1, 1], [0, 0], [0, 0], [0, 0]])
})

it('makes a spec of each chosen colour and size that has none, the last one first', () => {
  const module = openModule({ name: '', color: ['A', 'B$c$亮', ''], size: ['38', '39'] })
  // Two named colours in two sizes make four rows; the colour without a name is skipped.
  const made = newSpecs(module, [])
  expect(made.map(({ color, colorNote, size }) => color + colorNote + size)).toEqual(['B亮39', 'B亮38', 'A39', 'A38'])
  expect(newSpecs(module, made)).toEqual([])
  module.color.push({ name: 'C', note: '', select: true })
  module.size[1]!.select = false
  // Only C in 38 is new: size 39 is no longer chosen, and A and B already have their rows in 38.
  expect(newSpecs(module, made)).toMatchObject([{ color: 'C', size: '38' }])
  // Both "A" and "A1" are taken, so counting goes on to 2.
  expect(freeName('A', openModule({ name: '', color: ['A', 'A1'], size: [] }).color)).toBe('A2')
})
