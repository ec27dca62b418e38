/**
 * Hands a link over to an app of the user's choice, or copies it where the browser cannot. Settles with false when neither
 * is possible.
 */
export async function shareLink(title: string, url: string): Promise<boolean> {
  try {
    if (navigator.share) await navigator.share({ title, url })
    else await navigator.clipboard.writeText(url)
    return true
  } catch (error) {
    // The user thought better of it.
    return (error as Error).name === 'AbortError'
  }
}
