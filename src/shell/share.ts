/** Hands a file over to an app of the user's choice, or downloads it if the browser cannot do that. */
export async function shareFile(file: File) {
  if (navigator.canShare?.({ files: [file] })) {
    // If the user cancels, the file is not downloaded either.
    if (await navigator.share({ files: [file] }).then(() => true, (error: Error) => error.name === 'AbortError')) return
  }
  const link = document.createElement('a')
  link.href = URL.createObjectURL(file)
  link.download = file.name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000)
}

/**
 * Shows a document in a new window. Call it in a tap handler: browsers open windows only then. If no window opens, the
 * document replaces the app until the user goes back.
 */
export function openDocument(file: File) {
  const address = URL.createObjectURL(file)
  if (!window.open(address, '_blank')) location.assign(address)
  setTimeout(() => URL.revokeObjectURL(address), 60_000)
}
