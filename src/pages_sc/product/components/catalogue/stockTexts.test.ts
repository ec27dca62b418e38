/*
 * Checks the stock texts of a single spec and of a whole product card. `spec` derives all figures
 * from units, packs and loose units, `product` adds up the stock of its specs, and `read` picks
 * the three texts to compare. The unit mode lives in the shared `$user`, so it has to be set
 * before the texts are made.
 */
import { describe, expect, it } from 'vitest'
import type { Product, ProductSpec } from '@/api/records/product'
import { $user } from '@/common'
import { productStock, specStock } from './stockTexts'

/** `unsent` and `leaving` in packs and loose units. */
function spec(stock: number, leaving = [0, 0], unsent = [0, 0], unit = 12) {
  // [3, 1] at 12 a pack is 37 units.
  const total = ([packs = 0, loose = 0]: number[]) => packs * unit + loose
  return {
    unit, stock, stockAmount: Math.trunc(stock / unit), stockParts: stock % unit, minstock: 10,
    needStockOutUnit: total(leaving), needStockOutAmount: leaving[0], needStockOutParts: leaving[1],
    notSendUnit: total(unsent), notSendAmount: unsent[0], notSendParts: unsent[1],
  } as ProductSpec
}
const product = (...specs: ProductSpec[]) =>
  ({ ...spec(specs.reduce((all, { stock }) => all + stock, 0)), packing: '件', basePack: '双', specs }) as object as Product
const read = ({ realStNum, stocknum, useNum }: Partial<Record<'realStNum' | 'stocknum' | 'useNum', string>> = {}) => [realStNum, stocknum, useNum]

describe.each<[mode: number, spec: string[], card: string[]]>([
  [0, ['2件8双', '1件8双', '-1件-5双'], ['4件8双', '3件8双', '1件-5双']],
  [1, ['2件', '1件', '-1件'], ['4件', '3件', '1件']],
  [2, ['32双', '20双', '-17双'], ['56双', '44双', '7双']],
])('in unit mode %d', (mode, ofSpec, ofCard) => {
  it('tells what is there, available and orderable', () => {
    $user.buyType = mode
    // Of 32 units 12 are leaving, so 20 are available. Less 37 unsent ones that makes -17, written
    // as -1 pack and -5 loose.
    const scarce = spec(32, [1, 0], [3, 1])
    expect(read(specStock(scarce, product()))).toEqual(ofSpec)
    // Packs and loose units are added up per spec: -1 and -5 plus 2 and 0 give 1 pack and -5
    // loose, which is 7 units in total.
    expect(read(productStock(product(scarce, spec(24))))).toEqual(ofCard)
  })
})

it('names the loose units of a card even where there are none, and none for a pack of unknown size', () => {
  $user.buyType = 0
  expect(productStock(product(spec(60)))?.stocknum).toBe('5件0双')
  expect(productStock(product(spec(7, [0, 0], [0, 12])))?.useNum).toBe('0件-5双')
  expect(specStock(spec(5, [0, 0], [0, 0], 0), product()).stocknum).toBe('5件')
  expect(productStock({ ...product(spec(5)), stock: undefined })).toBeUndefined()
})

it('warns where the minimum is reached, and notes what is under way', () => {
  $user.buyType = 0
  // 20 - 10 leaves exactly the minimum of 10, which already counts as reached. The 11 unsent units
  // are less than a pack of 12, so their note stays empty.
  const texts = specStock(spec(20, [0, 10], [0, 11]), product())
  expect(texts).toMatchObject({
    realStockNum: true, stockPositiveNum: false, usePositiveNum: false, needStockOutNum: '0件10双', notSendNum: '',
  })
  expect(specStock(spec(20, [0, 0], [1, 2]), product()).notSendNum).toBe('1件2双')
})
