import { copyText } from './clipboard'
import { settings } from './settings'

/** Where others open a page, such as the customer who gets a link to his order. */
export const pageLink = (address: string) => `${settings.webApp || location.href.split('#')[0]}#${address}`

/** Hands a link over to an app of the user's choice, or copies it where the browser cannot, and says so. */
export async function shareLink(title: string, url: string) {
  try {
    if (navigator.share) return await navigator.share({ title, url })
  } catch (error) {
    // The user thought better of it.
    if ((error as Error).name === 'AbortError') return
  }
  await copyText(url)
}
