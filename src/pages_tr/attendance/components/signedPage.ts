import { $api, $Show, t } from '@/common'
import { RequestFailed } from '@/common/request'
import { showMask } from '@/shell/overlay'
import { storage } from '@/shell/storage'

/** The signature from the pad: a picture in device pixels, of which `pixelRatio` make one CSS pixel. */
export interface Drawing { path: string; pixelRatio: number }

/** Of a picture on iPhones. Contracts of eight pages have more. */
const mostPixels = 4096 * 4096

/**
 * Draws the signature into the lower right corner of a contract's page, at two thirds of the size in which it was written. Throws
 * like a request, after telling the user why.
 */
export async function drawSignedPage(page: string, { path, pixelRatio }: Drawing): Promise<File> {
  const unmask = showMask(t('info.create-img'), true)
  try {
    const [paper, signature] = await Promise.all([load(page), load(path)])
    const { naturalWidth: width, naturalHeight: height } = paper
    const [signWidth, signHeight] = [signature.naturalWidth / pixelRatio, signature.naturalHeight / pixelRatio]
    const canvas = document.createElement('canvas')
    const context = canvas.getContext('2d')!
    /** Resolves with null if the browser makes no picture of this size. */
    function draw(scale: number): Promise<Blob | null> {
      canvas.width = width * scale
      canvas.height = height * scale
      context.scale(scale, scale)
      context.fillStyle = '#fff'
      context.fillRect(0, 0, width, height)
      context.drawImage(paper, 0, 0, width, height)
      context.drawImage(signature, width - signWidth, height - signHeight, Math.floor((2 * signWidth) / 3), Math.floor((2 * signHeight) / 3))
      return new Promise((done) => { canvas.toBlob(done, 'image/png') })
    }
    const picture = await draw(1) ?? await draw(Math.min(1, Math.sqrt(mostPixels / (width * height))))
    if (!picture) throw new Error('no picture')
    return new File([picture], 'contract.png', { type: 'image/png' })
  } catch {
    $Show.error(t('system.fail'))
    throw new RequestFailed()
  } finally {
    unmask()
  }
}

async function load(source: string): Promise<HTMLImageElement> {
  const image = new Image()
  image.crossOrigin = 'anonymous'
  image.src = source
  await image.decode()
  return image
}

/** Uploads the signed page. Resolves with the addresses of the picture and of the document that the server has made of it. */
export async function uploadSignedPage(page: File): Promise<{ img: string; pdf: string }> {
  let stored: { img: string; pdf: string } | undefined
  const headers = { agent: 'h5', 'X-Token': storage.get('token2') }
  await $api.uploadImage<{ path: string }[] | null>('/emp/employee/downloadContract', page, headers, ({ data, msg }) => {
    const [pdf, img] = data ?? []
    if (pdf?.path && img?.path) stored = { img: img.path, pdf: pdf.path }
    else $Show.error(msg)
  })
  if (!stored) throw new RequestFailed()
  return stored
}
