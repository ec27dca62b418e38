import { fetchFile, TransportError } from './http'

/**
 * What the app runs only later, such as a page, waits here for its files. Once a browser has failed to get a module, it
 * never asks for it again: on a weak network that page would stay shut until the app is restarted. So all files are fetched
 * first, where another attempt is possible, and run when they lie in the browser's cache.
 */
const attempts = 3

export async function runLate<Module>(run: () => Promise<Module>, paths: string[] = [], importer = ''): Promise<Module> {
  const urls = paths.map((path) => new URL(path, importer).href)
  await Promise.all(urls.map(fetchOnce))
  await Promise.all(urls.map(linkOnce))
  return run()
}

const fetchOnce = once((url) => insist(() => fetchFile(url), attempts))
const linkOnce = once(addLink)

/** A file that failed may be tried again. */
function once(work: (url: string) => Promise<unknown>) {
  const begun = new Map<string, Promise<unknown>>()
  return (url: string) => {
    if (!begun.size) for (const started of startedFiles()) begun.set(started, Promise.resolve())
    const known = begun.get(url)
    if (known) return known
    const own = work(url)
    begun.set(url, own)
    own.catch(() => begun.delete(url))
    return own
  }
}

/** What index.html names runs already. */
const startedFiles = () =>
  [...document.querySelectorAll<HTMLLinkElement & HTMLScriptElement>('link[rel=modulepreload], link[rel=stylesheet], script[type=module]')]
    .map(({ href, src }) => href || src)

const insist = <Result>(attempt: () => Promise<Result>, left: number): Promise<Result> =>
  attempt().catch((error: unknown) => {
    if (left > 1) return insist(attempt, left - 1)
    throw error
  })

/** Only styles are waited for: whoever imports a module waits for it anyway. */
function addLink(href: string) {
  const isStyle = href.endsWith('.css')
  const link = Object.assign(document.createElement('link'), { rel: isStyle ? 'stylesheet' : 'modulepreload', href })
  const ready = new Promise<void>((resolve, reject) => {
    link.onload = () => resolve()
    link.onerror = () => {
      link.remove()
      reject(new TransportError())
    }
  })
  document.head.append(link)
  return isStyle ? ready : Promise.resolve()
}
