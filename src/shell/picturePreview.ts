import { watch } from 'vue'
import { coverPage, topPage } from './pages'

/** Shows a picture, or several to swipe through, on the whole screen until the user taps it. */
export async function previewPicture(addresses: string | string[], startPosition = 0) {
  const [{ showImagePreview }] = await Promise.all([import('vant/es/image-preview'), import('vant/es/image-preview/style')])
  const images = [addresses].flat()
  const preview = showImagePreview({ images, startPosition, showIndex: images.length > 1, closeOnPopstate: false, onClose: () => uncover() })
  const close = () => preview?.close()
  const uncover = coverPage(close)
  // It lies beside all pages, and goes with its own.
  watch(topPage, close, { once: true })
}
