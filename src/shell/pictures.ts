import { showMask } from './overlay'

/** Lets the user take or choose a picture. Resolves with `undefined` if the user cancels. */
export function pickPicture(): Promise<File | undefined> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = 'image/*'
  input.hidden = true
  // Safari drops an input that is not in the document while the user is still taking the picture.
  document.body.append(input)
  return new Promise<File | undefined>((resolve) => {
    input.onchange = () => resolve(input.files?.[0] && compressed(input.files[0]))
    input.oncancel = () => resolve(undefined)
    input.click()
  }).finally(() => input.remove())
}

const longestSide = 1600
/** A long screenshot, such as of a chat, stays wide enough to be read. */
const shortestSide = 900

/**
 * Makes a picture smaller: a phone's camera produces many megabytes, far more than a readable receipt needs. That takes seconds on a weak
 * phone, so the screen is masked: a form that is saved meanwhile would lack the picture.
 */
async function compressed(file: File): Promise<File> {
  const unmask = showMask('')
  const blob = await redrawn(file).catch(() => undefined).finally(unmask)
  return blob && blob.size < file.size ? new File([blob], 'picture.jpg', { type: blob.type }) : file
}

async function redrawn(file: File): Promise<Blob | null> {
  const image = new Image()
  image.src = URL.createObjectURL(file)
  await image.decode().finally(() => URL.revokeObjectURL(image.src))
  const sides = [image.naturalWidth, image.naturalHeight]
  const scale = Math.min(1, Math.max(longestSide / Math.max(...sides), shortestSide / Math.min(...sides)))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(image.naturalWidth * scale)
  canvas.height = Math.round(image.naturalHeight * scale)
  const context = canvas.getContext('2d')!
  // Otherwise transparent parts would turn black.
  context.fillStyle = '#fff'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.drawImage(image, 0, 0, canvas.width, canvas.height)
  return new Promise((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.82))
}
