/*
 * Checks how `withEdits` joins a user's edits with a record that has changed meanwhile. The table
 * gives it three states: what the form first held, what it holds now and what is stored now. The
 * later tests add the form as it was sent before its answer was lost, or a list that collects the
 * edits which could not be kept.
 */
import { expect, it } from 'vitest'
import { withEdits } from './edits'

const boot = { id: 1, price: 10 }
const clog = { id: 2, price: 20 }

// Each row has a name, the three states and the result. In the case of ids in one text, "1,2" has
// become "1,2,3" in the form and "2" in the record: 1 was taken away there and 3 added here, which
// gives "2,3".
it.each([
  ['a field that only a colleague has changed', { a: 1, b: 1 }, { a: 1, b: 2 }, { a: 3, b: 1 }, { a: 3, b: 2 }],
  ['a field that both have changed', { a: 1 }, { a: 2 }, { a: 3 }, { a: 2 }],
  ['a field that the user has emptied', { a: 1 }, { a: null }, { a: 1 }, { a: null }],
  ['a field that was empty, and which the form holds as an empty text', { a: null }, { a: '', b: '' }, { a: 1, b: 2 }, { a: 1, b: 2 }],
  ['other fields of the same row', [boot], [{ ...boot, price: 11 }], [{ ...boot, name: 'B' }], [{ ...boot, name: 'B', price: 11 }]],
  ['a row that the user has added, beside a colleague\'s', [boot], [boot, { id: '', price: 5 }], [boot, clog], [boot, { id: '', price: 5 }, clog]],
  ['a row that the user has removed', [boot, clog], [clog], [boot, clog], [clog]],
  ['a row that a colleague has removed', [boot, clog], [{ ...boot, price: 11 }, clog], [boot], [{ ...boot, price: 11 }]],
  ['the order of a colleague with other fields', [boot, clog], [{ ...boot, price: 11 }, clog], [clog, boot], [clog, { ...boot, price: 11 }]],
  ['the user\'s order with a colleague\'s new row', [boot, clog], [clog, boot], [boot, { id: 3 }, clog], [clog, boot, { id: 3 }]],
  ['a row that the user has put in the place of another', [boot, clog], [{ id: 3 }, clog], [boot, { ...clog, price: 21 }], [{ id: 3 }, { ...clog, price: 21 }]],
  ['equal rows without ids', [5, 5], [5, 5, 5], [5, 5], [5, 5, 5]],
  ['two choices of another record', { to: { id: 1, code: '' } }, { to: { id: 2, code: '' } }, { to: { id: 3, code: 'C' } }, { to: { id: 2, code: '' } }],
  ['a field called `key`', { id: 1, key: 'a', rq: 0 }, { id: 1, key: 'b', rq: 0 }, { id: 1, key: 'a', rq: 1 }, { id: 1, key: 'b', rq: 1 }],
  ['other goods with the number of a colleague', { pid: 1, spid: 11, unit: 5 }, { pid: 1, spid: 12, unit: 5 }, { pid: 1, spid: 11, unit: 6 }, { pid: 1, spid: 12, unit: 6 }],
  ['a head that names goods', { head: { pid: 0, off: 0 } }, { head: { pid: 0, off: 50 } }, { head: { pid: 7, off: 0 } }, { head: { pid: 7, off: 50 } }],
  ['rows where there were none', { name: 'A' }, { name: 'A', rows: [boot] }, { name: 'A', rows: [clog] }, { name: 'A', rows: [boot, clog] }],
  ['a value that the user has taken away', { a: 1, b: { c: 1, d: 1 } }, { a: 1, b: { d: 1 } }, { a: 1, b: { c: 1, d: 2 } }, { a: 1, b: { d: 2 } }],
  ['values of a set', [1, 2, 3], [2, 3, 5], [1, 2, 3, 4], [2, 3, 5, 4]],
  ['ids in one text, of which a colleague has taken one away', { roles: '1,2' }, { roles: '1,2,3' }, { roles: '2' }, { roles: '2,3' }],
  [
    'a row that both have added', [], [{ key: 'A', id: '', own: {}, price: 5 }],
    [{ key: 'A', id: 7, own: { unit: 2 }, price: 4 }], [{ key: 'A', id: 7, own: { unit: 2 }, price: 5 }],
  ],
  ['rows without ids by their names', [{ name: 'A' }], [{ name: 'A', on: 1 }], [{ name: 'A', size: 2 }], [{ name: 'A', on: 1, size: 2 }]],
])('merges %s', (_name, before, typed, now, merged) => {
  expect(withEdits<unknown>(before, typed, now)).toEqual(merged)
})

it('tells which changed rows a colleague has removed', () => {
  const gone: unknown[] = []
  const changed = { ...boot, price: 11 }
  // Row 1 is reported because its price went from 10 to 11. Row 2 is gone too, but was left at 20,
  // and the user has removed row 3 himself.
  expect(withEdits([boot, clog, { id: 3, price: 30 }], [changed, clog], [{ id: 3, price: 30 }], { gone })).toEqual([])
  expect(gone).toEqual([changed])
})

it('keeps the goods that a colleague has chosen, and tells of what was typed for the former ones', () => {
  const [before, theirs] = [{ id: 1, pid: 1, spid: 11, price: 5 }, { id: 1, pid: 2, spid: 21, price: 26 }]
  const sent = { ...before, spid: 12 }
  // The third form equals the first state again, but still counts as changed, since the lost
  // request had `spid` 12. None of the three has the goods of the stored row, so that row stays
  // whole.
  for (const typed of [{ ...before, price: 6 }, sent, before]) {
    const gone: unknown[] = []
    expect(withEdits([before], [typed], [theirs], { sent: [sent], gone })).toEqual([theirs])
    expect(gone).toEqual([typed])
  }
})

it('saves again after a lost answer, with what the user has put back, corrected or removed since', () => {
  const loaded = { note: '', tel: '', rows: [boot] }
  // Rows without ids go by their name, and the second "C" gets a number. The stored ids 3 and 4
  // were not loaded, so those rows go by name as well and meet the typed ones instead of appearing
  // twice.
  const [twin, other] = [{ id: '', name: 'C', price: 1 }, { id: '', name: 'C', price: 2 }]
  const sent = { note: 'wrong', tel: '1 2', rows: [{ ...boot, price: 11 }, twin, other] }
  // The server writes numbers in its own way, and a colleague has added a row.
  const stored = { note: 'wrong', tel: '12', rows: [{ ...boot, price: 11 }, { ...twin, id: 3 }, { ...other, id: 4 }, clog] }
  const saveAgain = (typed: object, now: object) => withEdits<unknown>(loaded, typed, now, { sent })
  expect(saveAgain(sent, stored)).toEqual({ ...stored, tel: '1 2' })
  // The price goes back from 11 to 10, and both "C" rows disappear, because they were sent and the
  // form no longer has them. The colleague's row was never sent, so it stays.
  expect(saveAgain(loaded, stored)).toEqual({ ...loaded, rows: [boot, clog] })
  const corrected = { ...loaded, rows: [boot, { ...twin, price: 5 }] }
  expect(saveAgain(corrected, stored)).toEqual({ ...loaded, rows: [boot, { id: 3, name: 'C', price: 5 }, clog] })
  // The server writes goods without a spec in its own way.
  const [slipper, gone] = [{ key: '3/0', pid: 3, spid: 0 }, []]
  // A `spid` of 0 and an empty one compare as the same goods, so the typed row is not reported.
  withEdits<unknown>([], [slipper], [{ ...slipper, spid: '' }], { sent: [slipper], gone })
  expect(gone).toEqual([])
  // The request has not arrived.
  expect(saveAgain(corrected, { ...loaded, rows: [boot, clog] })).toEqual({ ...loaded, rows: [boot, { ...twin, price: 5 }, clog] })
})
