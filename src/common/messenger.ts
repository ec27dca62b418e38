import { getWxConfigData } from '@/api/system'
import { callPlugin } from '@/shell/plugins'
import { $api } from './request'

/**
 * Sets up the messaging app's web kit for the current address, so that pages can be shared inside that app. Resolves with false
 * if the server refuses.
 */
export async function setUpMessenger(cmp?: string): Promise<boolean> {
  // The native app needs no set-up.
  if (window.appHost?.platform) return true
  const answer = await $api.getForm(getWxConfigData, { url: location.href, cmp })
  if (answer.code === 1) callPlugin('messenger', 'config', answer.data)
  return answer.code === 1
}
