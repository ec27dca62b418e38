/** A request got no answer: the network is down, or took too long. */
export class TransportError extends Error {}

export interface HttpRequest {
  method?: 'GET' | 'POST'
  headers?: Record<string, string>
  body?: BodyInit
  cache?: RequestCache
  /** Milliseconds. */
  timeout?: number
}

export interface HttpAnswer { status: number; text: string }

const defaultTimeout = 60000

/** Resolves with the answer, whatever its status. Throws a `TransportError` if there is none. */
export const http = (url: string, request?: HttpRequest): Promise<HttpAnswer> =>
  ask(url, request, async (response) => ({ status: response.status, text: await response.text() }))

/** Downloads a file. Throws also for an HTML or JSON answer: some servers report a missing file that way, with status 200. */
export const fetchFile = (url: string, request?: HttpRequest): Promise<Blob> => ask(url, request, (response) => {
  if (!response.ok || /html|json/.test(response.headers.get('Content-Type') ?? '')) throw new TransportError()
  return response.blob()
})

async function ask<Result>(url: string, { timeout = defaultTimeout, ...init }: HttpRequest = {}, read: (response: Response) => Promise<Result>) {
  const abort = new AbortController()
  const timer = setTimeout(() => abort.abort(), timeout)
  try {
    return await read(await fetch(url, { ...init, signal: abort.signal }))
  } catch {
    throw new TransportError()
  } finally {
    clearTimeout(timer)
  }
}
