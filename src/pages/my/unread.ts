import { reactive } from 'vue'
import { getApproveMessageList, getNoticeList } from '@/api/system'
import { $api, $user } from '@/common'
import { tabBadges } from '@/shell/tabBar'

/** How much the user hasn't read yet. A count that the server refuses stays as it was. */
export const unread = reactive({ messages: 0, notices: 0 })
const myTab = 3

/** Counts anew, and shows the sum on the tab of the user's own page. */
export async function checkRed() {
  if (!$user.checkLimits('notice')) {
    // The account before may have left its badge.
    delete tabBadges[myTab]
    return
  }
  const messages = await $api.postUnshown(getApproveMessageList, { read: 0 })
  if (messages.code === 1) unread.messages = messages.data.total
  const notices = await $api.postUnshown(getNoticeList, { read: 0 })
  if (notices.code === 1) unread.notices = Number(notices.count) || 0
  const sum = unread.messages + unread.notices
  tabBadges[myTab] = sum > 99 ? '99+' : sum ? String(sum) : ''
}
