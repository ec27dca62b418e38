/**
 * Downloads the phone app's installation package and compares it with its checksum, which the server keeps in a file of the same
 * name plus ".sha256". Throws if they differ. `onProgress` gets the part that has arrived (0 to 1), if the server tells the size.
 */
export async function fetchPackage(address: string, onProgress: (share: number) => void, signal: AbortSignal): Promise<Blob> {
  if (new URL(address).protocol !== 'https:') throw new Error('The package must come over https')
  const checksum = await answered(await fetch(`${address}.sha256`, { cache: 'no-store', signal })).text()
  const answer = answered(await fetch(address, { cache: 'no-store', signal }))
  const size = Number(answer.headers.get('Content-Length'))
  const chunks: Uint8Array<ArrayBuffer>[] = []
  let arrived = 0
  for (let reader = answer.body!.getReader(), part = await reader.read(); !part.done; part = await reader.read()) {
    chunks.push(part.value)
    arrived += part.value.length
    if (size) onProgress(arrived / size)
  }
  const file = new Blob(chunks, { type: 'application/vnd.android.package-archive' })
  const digest = new Uint8Array(await crypto.subtle.digest('SHA-256', await file.arrayBuffer()))
  const found = Array.from(digest, (byte) => byte.toString(16).padStart(2, '0')).join('')
  if (found !== checksum.trim().split(/\s/)[0]!.toLowerCase()) throw new Error('The package is not the published one')
  return file
}

function answered(response: Response): Response {
  if (response.status !== 200) throw new Error(`The server answered ${response.status}`)
  return response
}
