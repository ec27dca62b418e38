import { Table } from '../table'

/** A purchase order (1), or goods that go back to the supplier (2). What was received follows from the material's movements. */
export interface Purchase {
  id: number
  type: 1 | 2
  number: string
  date: string
  /** 0 = not approved, 1 = waiting for review, 2 = approved, 5 = locked. */
  decided: 0 | 1 | 2 | 5
  supply: number
  eid: number
  wid: number
  remark: string
  premark: string
  /** -1 = for nobody, and for no product. */
  cid: number
  pid: number
  /** The production plan that it is for, 0 for none. */
  planId: number
}
export interface PurchaseLine {
  id: number
  moid: number
  mid: number
  msid: number
  amount: number
  price: number
  /** Cash unit price that was agreed; what came has its own. */
  present: number
  remark: string
  weight?: number
  len?: number
}
/** Paid to a supplier, or back from one for a return (1); or a discount (2), which no account tells of. */
export interface SupplierPay { id: number; moid: number; type: 1 | 2; accountId: number; money: number; date: string }

/** What a supplier says to have sent, and what he asks for it. */
export interface DeliveryNote {
  id: number; number: string; moid: number; date: string; remark: string
  lines: { modid: number; amount: number; price: number }[]
}

export const purchases = new Table<Purchase>([], 100)
export const purchaseLines = new Table<PurchaseLine>()
export const supplierPays = new Table<SupplierPay>()
export const deliveryNotes = new Table<DeliveryNote>()
