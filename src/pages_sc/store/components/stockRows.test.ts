/*
 * Checks the wording of a row's quantity and of the total of all rows in each unit mode.
 */
import { expect, it } from 'vitest'
import { $user } from '@/common'
import { stockRow, stockTotal } from './stockRows'

// 43 units are 3 packs and 7 loose, and 24 are 2 packs. The total in mode 1 names the 5 packs
// without the 7 loose units, and falls back to units only if there are no packs.
it.each([
  [0, [43, 24], '3件7双,共43双', '5件7双 (2)'],
  [1, [43, 24], '3件,共43双', '5件 (2)'],
  [1, [5], '5双', '5双 (1)'],
  [2, [43, 24], '43双', '67双 (2)'],
])('says quantities in unit mode %i of %j', (mode, units, quantity, total) => {
  $user.buyType = mode
  const goods = { id: 1, pnumber: 'A1', pname: '单鞋', color: '', size: '', punit: 12 }
  const rows = units.map((unit) => stockRow({ ...goods, unit }))
  expect([rows[0]!.quantity, stockTotal(rows)]).toEqual([quantity, total])
})
