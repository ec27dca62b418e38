import { shallowRef } from 'vue'
import { getLoginUser } from '@/api/system'
import { $api } from '@/common'
import { storage } from '@/shell/storage'

/** Who looks at a document that a link opened. */
export interface Viewer { kind: 'employee' | 'customer' | 'other'; id: number; showPrice: boolean }

const stranger: Viewer = { kind: 'other', id: -1, showPrice: false }

/**
 * With a token on the device its owner's rights alone decide on prices, and none show before they are known; without one,
 * the document's own word does.
 */
export function useViewer() {
  const viewer = shallowRef(stranger)

  async function recognise(document: { showPrice?: 0 | 1 }) {
    if (!storage.get('token2')) {
      viewer.value = { ...stranger, showPrice: Number(document.showPrice) === 1 }
      return
    }
    const answer = await $api.postUnshown(getLoginUser, { platform: 2 }).catch(() => undefined)
    if (answer?.code !== 1) return
    const user = answer.data
    if (user.type === 0) viewer.value = { kind: 'employee', id: Number(user.id), showPrice: !!user.permissions?.includes('showProductPrice') }
    if (user.type === 1) viewer.value = { kind: 'customer', id: Number(user.id), showPrice: Number(user.showPrice ?? 1) !== 0 }
  }
  return { viewer, recognise }
}
