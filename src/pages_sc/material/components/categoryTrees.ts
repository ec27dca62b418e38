/*
 * Binds each kind of category to its title, its rights and the four endpoints that read and change
 * its tree, so that one page can serve them all. The page looks up its entry by the menu's `type`;
 * another value gives undefined, which the caller has to handle.
 */
import {
  addCustomerClassify, deleteCustomerClassify, editCustomerClassify, getCustomerClassify,
} from '@/api/customer'
import type { Endpoint, NoFields } from '@/api/endpoint'
import {
  addSupplyClassify, deleteSupplyClassify, editSupplyClassify, getSupplyClassify,
  mAddProductClassify, mDeleteProductClassify, mEditProductClassify, mGetProdClassify,
} from '@/api/material'
import {
  addPaymentClassify, deletePaymentClassify, editPaymentClassify, getPaymentClassify,
} from '@/api/payment'
import { addProductClassify, deleteProductClassify, editProductClassify, getProdClassify } from '@/api/product'
import type { CategoryForm, CategoryNode } from '@/api/records/product'
import type { TextKey } from '@/locale'

/**
 * The endpoints of an entry must belong to the same kind: an id read from one tree means nothing
 * to the `edit` or `remove` of another.
 */
export interface CategoryTree {
  title: TextKey
  /** The rights to change the tree are called this plus "Add", "Edit" and "Delete". */
  right: string
  read: Endpoint<NoFields, CategoryNode[]>
  add: Endpoint<CategoryForm, unknown>
  edit: Endpoint<CategoryForm & { id: number }, unknown>
  /**
   * The id goes out as `deleteId` here, but as `id` in `edit`.
   */
  remove: Endpoint<{ deleteId: number }, unknown>
}

/** The trees, by the `type` with which the menu opens the page. */
export const categoryTrees: Partial<Record<string, CategoryTree>> = {
  1: {
    title: 'pagesSc.material.customerType', right: 'cuCategory',
    read: getCustomerClassify, add: addCustomerClassify, edit: editCustomerClassify, remove: deleteCustomerClassify,
  },
  2: {
    title: 'pagesSc.material.productType', right: 'proCategory',
    read: getProdClassify, add: addProductClassify, edit: editProductClassify, remove: deleteProductClassify,
  },
  3: {
    title: 'pagesSc.material.finType', right: 'finCategory',
    read: getPaymentClassify, add: addPaymentClassify, edit: editPaymentClassify, remove: deletePaymentClassify,
  },
  4: {
    title: 'pagesSc.material.supplyType', right: 'supplyCate',
    read: getSupplyClassify, add: addSupplyClassify, edit: editSupplyClassify, remove: deleteSupplyClassify,
  },
  5: {
    title: 'pagesSc.material.materialType', right: 'materialCate',
    read: mGetProdClassify, add: mAddProductClassify, edit: mEditProductClassify, remove: mDeleteProductClassify,
  },
}

/**
 * Returns the nodes of all levels as one flat list, each parent directly before its descendants: A
 * with child B, then C, gives A, B, C. An empty tree gives an empty list, which also ends the
 * recursion.
 */
export const everyNode = (tree: CategoryNode[]): CategoryNode[] => tree.flatMap((node) => [node, ...everyNode(node.children)])
