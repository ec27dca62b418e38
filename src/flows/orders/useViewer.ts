import { computed, ref, shallowRef } from 'vue'
import { customerDetail } from '@/api/customer'
import { getLoginUser } from '@/api/session'
import { $api } from '@/common'
import { useRecord } from '@/composables/useRecord'
import { sameId } from '@/plain/records'
import { storage } from '@/shell/storage'

/** The person who looks at a document that a link opened. */
export interface Viewer {
  kind: 'employee' | 'customer' | 'other'
  showPrice: boolean
  /** What the customer owes. */
  showBill: boolean
  canSign: boolean
}

const stranger: Viewer = { kind: 'other', showPrice: false, showBill: false, canSign: false }

/**
 * Finds out who looks at a customer's document, and whether they may sign it and see its prices. If a user is signed in on the
 * device, only that user's rights count, and prices stay hidden until the rights are known. Otherwise the document itself says
 * whether it shows prices. `priceRight` is the right that employees need.
 */
export function useViewer(customer: () => number | undefined, priceRight = 'showProductPrice') {
  const viewer = shallowRef(stranger)
  /** The server did not say who the user is. The page then offers to ask again. */
  const isUnknown = ref(false)
  /** Read only for a signed-in user. Without a session, the request would open the sign-in page. */
  const { record } = useRecord(customerDetail, () => {
    const id = customer()
    return id && storage.get('token2') ? { id } : undefined
  }, { quiet: true })
  /** The name of the company that has made the document. */
  const company = computed(() => record.value?.cmpName ?? '')

  async function recognise(document: { showPrice?: 0 | 1 }) {
    if (!storage.get('token2')) {
      viewer.value = { ...stranger, showPrice: Number(document.showPrice) === 1 }
      return
    }
    const answer = await $api.postUnshown(getLoginUser, { platform: 2 }).catch(() => undefined)
    isUnknown.value = answer?.code !== 1
    if (answer?.code !== 1) return
    const user = answer.data
    if (user.type === 0) {
      const may = (right: string) => user.permissions.includes(right)
      viewer.value = { kind: 'employee', showPrice: may(priceRight), showBill: may('showSendBill'), canSign: true }
    }
    if (user.type === 1) {
      // With a forwarded link, another customer sees no more than a stranger would.
      const isOwn = sameId(user.id, customer())
      const showPrice = Number(user.showPrice ?? 1) !== 0 && (isOwn || Number(document.showPrice) === 1)
      viewer.value = { kind: 'customer', showPrice, showBill: isOwn, canSign: isOwn }
    }
  }
  return { viewer, company, isUnknown, recognise }
}
