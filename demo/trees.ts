/*
 * Answers four requests on one category tree held in memory: read it, add a node, edit or move
 * one, and remove one. They share the tree and change it in place, so a later read shows the
 * result. Each change checks its input first and refuses before anything is touched.
 */
import type { Endpoint } from '../src/api/endpoint'
import type { CategoryNode } from '../src/api/records/product'
import { answer, refuse } from './server'
import { flat, nodeOf } from './table'

interface TreePaths {
  list: Endpoint<unknown, CategoryNode[]>
  add: Endpoint<{ name: string; parent: number }, unknown>
  edit: Endpoint<{ id: number; name: string; parent: number }, unknown>
  remove: Endpoint<{ deleteId: number }, unknown>
}

/** A category tree that pages may change. `isUsed` tells whether records stand in a category, `rename` updates its name in them. */
export function answerTree(tree: CategoryNode[], { list, add, edit, remove }: TreePaths, isUsed: (id: number) => boolean, rename = () => {}) {
  // Gives the very array that holds the children, so a push or splice on it changes the tree. A
  // parent that is not found leads to the top level.
  const siblings = (parent: string | number | undefined) => nodeOf(tree, Number(parent))?.children ?? tree
  const take = (node: CategoryNode) => {
    const row = siblings(node.pid)
    row.splice(row.indexOf(node), 1)
  }

  answer(list, () => tree)
  answer(add, ({ name = '', parent }) => {
    if (!name.trim()) return refuse('请输入分类名称')
    if (siblings(parent).some(({ label }) => label === name)) return refuse('分类名称已存在')
    // The 0 gives an empty tree the id 1; ids 3 and 7 give 8.
    const id = Math.max(0, ...flat(tree).map((node) => node.id)) + 1
    siblings(parent).push({ id, label: name, pid: nodeOf(tree, Number(parent))?.id ?? 0, children: [] })
  })
  answer(edit, ({ id, name = '', parent }) => {
    const node = nodeOf(tree, Number(id))
    if (!node) return refuse('分类不存在')
    // Looks for the new parent inside the node's own branch: moved there, the branch would hang on
    // itself and leave the tree.
    if (nodeOf([node], Number(parent))) return refuse('不能移动到自己的下级分类')
    // Compares the arrays themselves, so a node whose parent stays keeps its place. Taking it out
    // needs the old `pid` and must come before the assignment below.
    if (siblings(parent) !== siblings(node.pid)) {
      take(node)
      siblings(parent).push(node)
    }
    Object.assign(node, { label: name, pid: nodeOf(tree, Number(parent))?.id ?? 0 })
    rename()
  })
  answer(remove, ({ deleteId }) => {
    const node = nodeOf(tree, Number(deleteId))
    if (!node) return refuse('分类不存在')
    if (node.children.length) return refuse('请先删除下级分类')
    if (isUsed(node.id)) return refuse('该分类正在使用，不能删除')
    take(node)
  })
}
