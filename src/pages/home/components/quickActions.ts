import { getMaterialOrderDetailToSend } from '@/api/material'
import { getPlanMaterial } from '@/api/supply'
import { $api, $common, $Show, $user, t } from '@/common'
import type { TextKey } from '@/locale'

export interface QuickAction {
  id: number
  label: TextKey
  /** The page that the action opens at once ... */
  page?: string
  /** ... or what it does with a scanned code. */
  scanned?: (code: string) => unknown
}
export interface StoredChoice { id: number; state: boolean }

export const mostActions = 4

/** Returns what the user may do from the home tab. The two bookings open dialogs on the tab itself. */
export function offeredActions(bookPiece: (code: string) => unknown, bookWorkBill: (code: string) => unknown): QuickAction[] {
  const may = $user.checkLimits
  const isEmployee = $user.userType === 0
  const isCustomer = $user.userType === 1
  const isSupplier = $user.userType === 3
  const open = (path: string) => (code: string) => $common.changeActionPage(path, { code })
  /** Hands a code over without waiting: the booking dialogs have their own scanners, which show the result. */
  const handOver = (book: (code: string) => unknown) => (code: string) => { void book(code) }
  const actions: (QuickAction | false)[] = [
    ((isEmployee && may('addOrder')) || (isCustomer && may('custScanAddOrder')))
      && { id: 1, label: 'home.quick-act01', scanned: orderProduct },
    ((isEmployee && may('addOrder')) || (isCustomer && may('custCart')))
      && { id: 3, label: 'system.cart', page: '/pages_sc/order/shopingcart' },
    // Users who may bind to a machine do that on the scan page.
    may('machineInfo') ? { id: 2, label: 'home.quick-act02', page: '/pages_sc/piece/scan' }
      : may('meterScan') && { id: 2, label: 'home.quick-act02', scanned: handOver(bookPiece) },
    may('meterScanSearch') && { id: 4, label: 'home.quick-act04', scanned: open('/pages_sc/piece/index') },
    may('scanWorkBillCode') && { id: 5, label: 'home.quick-act05', scanned: handOver(bookWorkBill) },
    may('listWorkBillRecordScan') && { id: 6, label: 'home.quick-act04', scanned: open('/pages_sc/workbill/list') },
    may('manufacture') && { id: 7, label: 'home.quick-act06', scanned: open('/pages_sc/piece/product') },
    may('manufactureScanSearch') && { id: 8, label: 'piece.proScan', scanned: open('/pages_sc/piece/proList') },
    isSupplier && { id: 9, label: 'home.quick-act07', scanned: deliverOrder },
    isSupplier && { id: 10, label: 'home.quick-act08', scanned: buyForPlan },
    may('addPerformance') && { id: 11, label: 'pagesTr.quality.index', scanned: open('/pages_tr/quality/add') },
  ]
  return actions.filter((action) => !!action)
}

/** Returns the ids of the actions in the row: those that the user has chosen, or else the first ones. */
export function chosenActions(offered: QuickAction[], stored?: StoredChoice[]): Set<number> {
  const ids = offered.map(({ id }) => id)
  if (!stored?.length) return new Set(ids.slice(0, mostActions))
  const states = new Map(stored.map(({ id, state }) => [parseInt(String(id)), state]))
  return new Set(ids.filter((id) => states.get(id)))
}

/** Opens the catalogue for a product code: "id-" and the product's id, a bar code, or a serial number, "," and a bar code. */
export function orderProduct(code: string) {
  const parts = code.split(',')
  if (parts.length > 2) return $Show.error(t('info.error-tips001'))
  const barCode = parts.at(-1)!
  const isId = parts.length === 1 && code.includes('id-')
  return $common.changeActionPage('/pages_sc/product/list', isId ? { id: code.replaceAll('id-', '') } : { barCode })
}

/** Opens the delivery page for a material order, whose link the supplier has scanned. */
export async function deliverOrder(link: string) {
  const moid = link.split('=')[1]
  if (!moid) return $Show.error(t('info.error-tips001'))
  const { data } = await $api.postForm(getMaterialOrderDetailToSend, { moid })
  if (!data?.data.length) return $Show.error(t('info.error-tips078'))
  return $common.changeActionPage('/pages/other/supplyshare', { moid })
}

export async function buyForPlan(planId: string) {
  const { data } = await $api.postForm(getPlanMaterial, { planId })
  const isMissing = data?.data.some(({ totalAmount, planMo }) => totalAmount - planMo > 0)
  if (!isMissing) return $Show.error(t('info.error-tips068'))
  return $common.changeActionPage('/pages_tr/purchase/sdetail', { planId })
}
