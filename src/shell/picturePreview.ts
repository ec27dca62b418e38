import { watch } from 'vue'
import { coverPage, topPage } from './pages'

let newest = 0

/** Shows a picture, or several to swipe through, on the whole screen until the user taps it. */
export async function previewPicture(addresses: string | string[], startPosition = 0) {
  const own = ++newest
  const page = topPage.value
  const [{ showImagePreview }] = await Promise.all([import('vant/es/image-preview'), import('vant/es/image-preview/style')])
  // The user has tapped again, or left the page.
  if (own !== newest || page !== topPage.value) return
  const images = [addresses].flat()
  const openedAt = performance.now()
  const preview = showImagePreview({
    images, startPosition, showIndex: images.length > 1, closeOnPopstate: false, onClose: () => uncover(),
    // The second half of a double tap on the small picture would close it at once.
    beforeClose: () => performance.now() - openedAt > 900,
  })
  const close = () => preview?.close()
  const uncover = coverPage(close)
  // It lies beside all pages, and goes with its own.
  watch(topPage, close, { once: true })
}
