/*
 * Flattens a small tree into rows, then checks which rows show as branches close and open, and
 * which path leads to a row.
 */
import { expect, it } from 'vitest'
import { flatten, linkOf, toggleBranch } from './treeRows'

const node = (label: string, ...children: ReturnType<typeof leaf>[]) => ({ id: label.charCodeAt(0), label, children })
const leaf = (label: string) => ({ id: label.charCodeAt(0), label, children: [] as never[] })
const tree = [{ id: 1, label: 'A', children: [node('B', leaf('C'), leaf('D'))] }, leaf('E')]

it('closes a branch with all that is in it and opens it level by level', () => {
  const rows = flatten(tree)
  const shown = () => rows.filter(({ showOp }) => showOp).map(({ label, level }) => label + level).join(' ')
  expect(shown()).toBe('A1 B2 C3 D3 E1')
  toggleBranch(rows, 0)
  expect(shown()).toBe('A1 E1')
  // Closing A also closed B, so C and D stay hidden until B, at index 1, is opened.
  toggleBranch(rows, 0)
  expect(shown()).toBe('A1 B2 E1')
  toggleBranch(rows, 1)
  expect(shown()).toBe('A1 B2 C3 D3 E1')
})

it('finds the way from the top node down', () => {
  const rows = flatten(tree)
  // Going up from D skips C, which has the same level, and takes B, then A.
  expect(linkOf(rows, rows[3]!)).toEqual({ id: 1, label: 'A', value: 'B-D' })
  expect(linkOf(rows, rows[4]!)).toMatchObject({ label: 'E', value: '' })
})
