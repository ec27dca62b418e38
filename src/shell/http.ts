/** A request got no answer: the network is down, or took too long. */
export class TransportError extends Error {}

export interface HttpRequest {
  method?: 'GET' | 'POST'
  headers?: Record<string, string>
  body?: BodyInit
  /** Milliseconds. */
  timeout?: number
}

export interface HttpAnswer { status: number; text: string }

const defaultTimeout = 60000

/** Settles with every answer, whatever its status, and throws a `TransportError` when there is none. */
export async function http(url: string, request: HttpRequest = {}): Promise<HttpAnswer> {
  const { timeout = defaultTimeout, ...init } = request
  const abort = new AbortController()
  const timer = setTimeout(() => abort.abort(), timeout)
  try {
    const response = await fetch(url, { ...init, signal: abort.signal })
    return { status: response.status, text: await response.text() }
  } catch {
    throw new TransportError()
  } finally {
    clearTimeout(timer)
  }
}
