import { getWxConfigData } from '@/api/system'
import { callPlugin } from '@/shell/plugins'
import { $api } from './request'

/**
 * Inside the messaging app, pages can be shared once its web kit knows the company's set-up for their address. Settles
 * with false when the server refuses it.
 */
export async function setUpMessenger(cmp?: string): Promise<boolean> {
  // An app of its own has no such address.
  if (window.appHost?.platform) return true
  const answer = await $api.getForm(getWxConfigData, { url: location.href, cmp })
  if (answer.code === 1) callPlugin('messenger', 'config', answer.data)
  return answer.code === 1
}
