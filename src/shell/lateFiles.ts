import { fetchFile, http, TransportError } from './http'

/** A file can't be had any more, since the server has a newer version of the app. */
export class NewVersion extends Error {}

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
  try {
    await Promise.all(paths.map((path) => fetchOnce(new URL(path, importer).href)))
    // A preload that has failed is handed to the first import, even if its file is there by now: each of them may cost an
    // attempt, beside the two that everything gets.
    return await insist(run, paths.length + 2)
  } catch (cause) {
    throw await isReplaced().catch(() => false) ? new NewVersion() : new TransportError('', { cause })
  }
}

/** Servers answer a missing file in many ways, but index.html always names the script that its own version starts with. */
async function isReplaced(): Promise<boolean> {
  const { text } = await http(document.baseURI, { cache: 'reload', timeout: 10_000 })
  const [running, served] = [document, new DOMParser().parseFromString(text, 'text/html')]
    .map((page) => page.querySelector('script[src^="./assets/"]')?.getAttribute('src'))
  return !!served && served !== running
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

const insist = <Result>(attempt: () => Promise<Result>, left: number): Promise<Result> =>
  attempt().catch((error: unknown) => {
    if (left > 1) return insist(attempt, left - 1)
    throw error
  })

const addLink = (href: string) => new Promise<unknown>((resolve, reject) => {
  const kind = href.endsWith('.css') ? { rel: 'stylesheet' } : { rel: 'preload', as: 'script', crossOrigin: 'anonymous', fetchPriority: 'high' }
  const link = Object.assign(document.createElement('link'), { ...kind, href })
  link.onload = resolve
  link.onerror = () => {
    link.remove()
    reject(new TransportError())
  }
  document.head.append(link)
})
