import type { CategoryNode } from '@/api/records/product'

export interface TreeRow {
  id: number
  label: string
  /** 1 at the top. */
  level: number
  isSelected: boolean
  /** Its children are shown. */
  showChild: boolean
  /** The row is not hidden by a closed branch. */
  showOp: boolean
  endNode: boolean
}

/** Makes rows from a tree, parents before their children, with all branches open. */
export function flatten(tree: readonly CategoryNode[], level = 1): TreeRow[] {
  return tree.flatMap(({ id, label, children = [] }) => {
    const endNode = !children.length
    return [{ id, label, level, isSelected: false, showChild: !endNode, showOp: true, endNode }, ...flatten(children, level + 1)]
  })
}

/** Closes a branch with everything in it, or opens its first level. */
export function toggleBranch(rows: TreeRow[], index: number) {
  const branch = rows[index]!
  branch.showChild = !branch.showChild
  const end = rows.findIndex(({ level }, at) => at > index && level <= branch.level)
  for (const row of rows.slice(index + 1, end < 0 ? undefined : end)) {
    row.showOp = branch.showChild && row.level === branch.level + 1
    if (!branch.showChild) row.showChild = false
  }
}

/** Returns the top node above a row, and the labels from there down to the row. */
export function linkOf(rows: readonly TreeRow[], row: TreeRow) {
  const way = [row]
  for (let at = rows.indexOf(row); at >= 0 && way[0]!.level > 1; at--) {
    if (rows[at]!.level === way[0]!.level - 1) way.unshift(rows[at]!)
  }
  const [top, ...below] = way as [TreeRow, ...TreeRow[]]
  return { id: top.id, label: top.label, value: below.map(({ label }) => label).join('-') }
}
