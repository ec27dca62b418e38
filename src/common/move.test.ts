/*
 * Checks the function menu `$move`: which functions a user's rights open, how a saved layout is
 * merged with them, and which slot a dragged tile reaches. All tests share the one `$move`, so
 * `layoutFor` sets the rights and rebuilds the list first. The save test feeds the form that was
 * sent back into `initCols`.
 */
import { expect, it } from 'vitest'
import { playServer } from '../../tests/page'
import { $move, type SavedLayout } from './move'
import { $user } from './user'

const layoutFor = (limits: string, saved?: SavedLayout) => {
  $user.limits = limits.split(',')
  $move.initCols(saved)
  return $move.cols.map(({ id, isUsual }) => (isUsual ? id : -id))
}

// A negative id stands for a function that the home tab doesn't show.
it.each<[string, string, SavedLayout | undefined, number[]]>([
  ['what needs no right', '', undefined, [351, 352]],
  ['any one of several rights', 'addcpayAdd', undefined, [-21, 351, 352]],
  ['the whole name of a right', 'order', undefined, [3, -4, 351, 352]],
  ['new functions last and usual', 'addOrder', { 2: { totalIndex: 0, isUsual: false } }, [-2, 1, 351, 352]],
  ['an arrangement that holds nothing', 'order', {}, [3, 4, 351, 352]],
  ['no function whose right is lost', '', { 1: { totalIndex: 0, isUsual: true }, 352: { totalIndex: 1, isUsual: false } }, [-352, 351]],
])('offers %s', (_what, limits, saved, expected) => {
  expect(layoutFor(limits, saved)).toEqual(expected)
  // Places are renumbered without gaps. In the last case 352 is saved at 1 and 351 not at all, so
  // their 1 and 99999 become 0 and 1.
  expect($move.cols.map(({ totalIndex }) => totalIndex)).toEqual(expected.map((_id, place) => place))
})

it('keeps a group its places in the menu, and two functions with one id together', async () => {
  layoutFor('materialOrder,materialStatistics,materialCode,order')
  const [board, code] = $move.cols.filter(({ id }) => id === 172)
  const [order, draft] = $move.cols
  // The layout is keyed by id, so the later of the two tiles decides what is saved for both.
  code!.isUsual = true
  $move.arrange([draft!, order!])
  const sent = playServer()
  void $move.saveData()
  const [saved] = JSON.parse(sent[0]!.fields.data!) as [SavedLayout]
  $move.initCols(saved)
  expect($move.cols.map(({ id }) => id)).toEqual([4, 3, 151, 172, 172, 351, 352])
  expect($move.cols.filter(({ isUsual, id }) => isUsual && id === 172).map(({ path }) => path)).toEqual([board!.path, code!.path])
})

it.each([
  ['half a cell', 1, 42, 40, 1],
  ['more than half', 1, 43, 0, 2],
  ['both ways at once', 0, 43, 41, 5],
  ['back', 5, -43, -41, 0],
  ['a long way', 0, 255, 0, 3],
  ['behind the last tile', 1, 170, 80, 4],
])('takes a dragged tile to its slot: %s', (_how, from, dx, dy, to) => {
  Object.assign($move, { scaleRate: 85, scaleRateY: 80, changeValue: 42, changeValueY: 40 })
  // With five tiles the last slot is 4, so 1 + 2 + 4 = 7 is cut to 4. The case that expects slot 5
  // needs a sixth tile.
  expect($move.slotAfter(from, dx, dy, 5 + Number(to === 5))).toBe(to)
})
