import { fetchFile, TransportError } from './http'

/**
 * What the app runs only later, such as a page, waits here for its files. Once a browser has failed to get a module, it
 * never asks for it again: on a weak network that page would stay shut until the app is restarted. So all files are fetched
 * first, where another attempt is possible, and run when they are there.
 */
const attempts = 3
const files = new Map<string, Promise<unknown>>()
const started = 'link[rel=modulepreload], link[rel=stylesheet]'

export async function runLate<Module>(run: () => Promise<Module>, paths: string[] = [], importer = ''): Promise<Module> {
  // What index.html names runs already.
  if (!files.size) for (const { href } of document.querySelectorAll<HTMLLinkElement>(started)) files.set(href, Promise.resolve())
  await Promise.all(paths.map((path) => fetchOnce(new URL(path, importer).href)))
  return run()
}

function fetchOnce(url: string): Promise<unknown> {
  const known = files.get(url)
  if (known) return known
  // A preloaded script is there for the import that follows, whatever the server says about caching. But it is preloaded once only.
  const coming = addLink(url).catch(() => insist(() => (url.endsWith('.css') ? addLink(url) : fetchFile(url)), attempts - 1))
  files.set(url, coming)
  // A file that failed may be tried again.
  coming.catch(() => files.delete(url))
  return coming
}

const insist = (attempt: () => Promise<unknown>, left: number): Promise<unknown> =>
  attempt().catch((error: unknown) => {
    if (left > 1) return insist(attempt, left - 1)
    throw error
  })

const addLink = (href: string) => new Promise<unknown>((resolve, reject) => {
  const kind = href.endsWith('.css') ? { rel: 'stylesheet' } : { rel: 'preload', as: 'script', crossOrigin: 'anonymous' }
  const link = Object.assign(document.createElement('link'), { ...kind, href })
  link.onload = resolve
  link.onerror = () => {
    link.remove()
    reject(new TransportError())
  }
  document.head.append(link)
})
