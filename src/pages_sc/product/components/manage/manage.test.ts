/*
 * Checks the routing and list helpers as plain functions, with no page or server. A stored process
 * becomes an editable step, gets the roles that lack a price, and is turned back into what is
 * saved. The remaining cases cover the order of date periods and the way from a product through
 * its row to its label.
 */
import { expect, it, test } from 'vitest'
import type { Product, ProductProcess } from '@/api/records/product'
import { productLabel, productRow } from './productRow'
import { areInOrder, missingRoles, savedSteps, stepOf } from './routing'

const routed = (more: Partial<ProductProcess> = {}): ProductProcess =>
  ({ prid: 5, name: '针车', jump: 0, roles: [1, 2], roleNames: ['车工', '组长'], ...more })

test('only ticked roles keep a price, in their order', () => {
  const step = stepOf(routed({ price1: 2.8, rolePrices: [{ roleId: 2, price1: 3, price2: 0 }] }))
  step.rolePrices.push(...missingRoles(step))
  expect(step.rolePrices).toMatchObject([{ roleId: 2, select: true }, { roleId: 1, roleName: '车工', select: false }])
  // The trip through JSON drops keys that are undefined, here the empty remark and the absent date
  // prices.
  expect(JSON.parse(JSON.stringify(savedSteps([step])))).toEqual([
    { id: 5, price1: 2.8, price2: 0, jump: 0, rolePrices: [{ roleId: 2, price1: 3, price2: 0, sort: 0 }] },
  ])
  // With no role ticked the whole list is left out, not sent empty.
  step.rolePrices[0]!.select = false
  expect(savedSteps([step])[0]!.rolePrices).toBeUndefined()
})

it('offers a price to a role that has taken the place of another', () => {
  // One role and one price, but for different roles: comparing the counts would offer nothing.
  const step = stepOf(routed({ roles: [1], roleNames: ['车工'], rolePrices: [{ roleId: 2, price1: 3, price2: 0 }] }))
  expect(missingRoles(step)).toMatchObject([{ roleId: 1 }])
})

it('keeps what is typed away from the loaded product', () => {
  const loaded = routed({ datePrices: [{ id: 1, start: '2024-01-01', end: '2024-03-31', price1: 1, price2: 1 }] })
  // Copying just the array would fail here, as both arrays would share the same period objects.
  stepOf(loaded).datePrices![0]!.price1 = 9
  expect(loaded.datePrices![0]!.price1).toBe(1)
})

test.each([
  ['2024-01-01 2024-03-31', '2024-03-31 2024-06-30', true],
  ['2024-01-01 2024-03-31', '2024-03-30 2024-06-30', false],
  ['2024-01-01 2024-03-31', '2024-06-30 2024-04-01', false],
  ['2024-01-01 2024-03-31', ' 2024-06-30', false],
  ['2024-01-01 2024-03-31', '2024-04-01 ', false],
])('periods %s and %s follow one another: %s', (...[first, second, expected]) => {
  // A leading space gives an empty start, a trailing one an empty end. Both fail the text
  // comparison.
  const periods = [first, second].map((text) => text.split(' ')).map(([start = '', end = '']) => ({ start, end }))
  expect(areInOrder(periods)).toBe(expected)
})

it('prints a label for a product without pictures, and drops empty instruction numbers', () => {
  const product = {
    id: 57, name: '单鞋', number: 'A8', unit: 0, basePack: '双', packing: '件', price: 66, retail: 99, snumber: ['', 'A12', ''], img: [], categorys: ['女鞋', '单鞋'],
  } as unknown as Product
  const row = productRow(product)
  expect(row).toMatchObject({ snumber: ['A12'], cateDesc: '单鞋' })
  expect(productLabel(row)).toMatchObject({ ids: 'id-57', price: '66元', unitDesc: '1双/件' })
})
