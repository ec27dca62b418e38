import { copyText } from './clipboard'
import { settings } from './settings'

/** Returns the address under which a page opens on other phones, such as an order for its customer. */
export const pageLink = (address: string) => `${settings.webApp || location.href.split('#')[0]}#${address}`

/** Hands a link over to an app of the user's choice. If the browser cannot do that, copies the link and says so. */
export async function shareLink(title: string, url: string) {
  try {
    if (navigator.share) return await navigator.share({ title, url })
  } catch (error) {
    // The user cancelled.
    if ((error as Error).name === 'AbortError') return
  }
  await copyText(url)
}
