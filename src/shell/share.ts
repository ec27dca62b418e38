/** Hands a file over to an app of the user's choice, or saves it where the browser cannot. */
export async function shareFile(file: File) {
  if (navigator.canShare?.({ files: [file] })) {
    // Nothing is lost when the user thinks better of it.
    if (await navigator.share({ files: [file] }).then(() => true, (error: Error) => error.name === 'AbortError')) return
  }
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = file.name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}

/**
 * Shows a document in a window of its own, which only a tap may open. Where there can be no second one, it takes the app's
 * place until the user goes back.
 */
export function openDocument(file: File) {
  const address = URL.createObjectURL(file)
  if (!window.open(address, '_blank')) location.assign(address)
  setTimeout(() => URL.revokeObjectURL(address), 60_000)
}
