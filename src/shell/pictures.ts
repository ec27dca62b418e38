/** Lets the user take or choose one picture; settles with nothing when none was chosen. */
export function pickPicture(): Promise<File | undefined> {
  return new Promise((resolve) => {
    const input = document.createElement('input')
    input.type = 'file'
    input.accept = 'image/*'
    input.onchange = async () => resolve(input.files?.[0] && await compressed(input.files[0]))
    input.oncancel = () => resolve(undefined)
    input.click()
  })
}

const longestSide = 1600

/** A phone's camera makes pictures of many megabytes; nobody reads a receipt at that size. */
async function compressed(file: File): Promise<File> {
  const bitmap = await createImageBitmap(file).catch(() => undefined)
  if (!bitmap) return file
  const scale = Math.min(1, longestSide / Math.max(bitmap.width, bitmap.height))
  const canvas = document.createElement('canvas')
  canvas.width = Math.round(bitmap.width * scale)
  canvas.height = Math.round(bitmap.height * scale)
  canvas.getContext('2d')!.drawImage(bitmap, 0, 0, canvas.width, canvas.height)
  const blob = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.82))
  return blob && blob.size < file.size ? new File([blob], 'picture.jpg', { type: blob.type }) : file
}
