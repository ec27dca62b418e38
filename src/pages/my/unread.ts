import { reactive } from 'vue'
import { getApproveMessageList, getNoticeList } from '@/api/system'
import { $api, $user } from '@/common'
import { tabBadges } from '@/shell/tabBar'

/** How many messages and notices the user hasn't read. If the server refuses a count, it stays as it was. */
export const unread = reactive({ messages: 0, notices: 0 })
const myTab = 3

/** Counts again, and shows the sum on the tab of the user's own page. */
export async function checkRed() {
  if (!$user.checkLimits('notice')) {
    // The previous account may have left its badge.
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
