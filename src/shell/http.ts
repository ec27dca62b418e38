/** Why a request got no answer. `code` 600001 stands for a network that does not reach the server. */
export class TransportError extends Error {
  constructor(message: string, readonly code?: number) {
    super(message)
  }
}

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
    throw abort.signal.aborted ? new TransportError('timeout') : new TransportError('network', 600001)
  } finally {
    clearTimeout(timer)
  }
}
