import { $api, $Show, t } from '@/common'
import { RequestFailed } from '@/common/request'
import { showMask } from '@/shell/overlay'
import { storage } from '@/shell/storage'

/** The signature from the pad: a picture in device pixels, of which `pixelRatio` make one CSS pixel. */
export interface Drawing { path: string; pixelRatio: number }

/**
 * Draws the signature into the lower right corner of a contract's page, at two thirds of the size in which it was written. Throws
 * like a request, after telling the user why.
 */
export async function drawSignedPage(page: string, { path, pixelRatio }: Drawing): Promise<File> {
  const unmask = showMask(t('info.create-img'), true)
  try {
    const [paper, signature] = await Promise.all([load(page), load(path)])
    const canvas = document.createElement('canvas')
    canvas.width = paper.naturalWidth
    canvas.height = paper.naturalHeight
    const context = canvas.getContext('2d')!
    context.fillStyle = '#fff'
    context.fillRect(0, 0, canvas.width, canvas.height)
    context.drawImage(paper, 0, 0, canvas.width, canvas.height)
    const [width, height] = [signature.naturalWidth / pixelRatio, signature.naturalHeight / pixelRatio]
    context.drawImage(signature, canvas.width - width, canvas.height - height, Math.floor((2 * width) / 3), Math.floor((2 * height) / 3))
    const picture = await new Promise<Blob | null>((done) => canvas.toBlob(done, 'image/png'))
    return new File([picture!], 'contract.png', { type: 'image/png' })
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
