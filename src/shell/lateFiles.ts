import { fetchFile, http, TransportError } from './http'

/** A file can't be had any more, since the server has a newer version of the app. */
export class NewVersion extends Error {}

/** What index.html names runs already. */
const started = new Set([...document.scripts].map(({ src }) => src).concat([...document.styleSheets].map(({ href }) => href ?? '')))
const fetched = new Map<string, Promise<unknown>>()
const styled = new Map<string, Promise<unknown>>()

/**
 * What the app runs only later, such as a page, waits here for its files. Many browsers never ask again for a script that
 * an import or a preload has failed to get: on a weak network that page would stay shut until the app is restarted. So all
 * files are fetched first, which spoils nothing, and then taken from the browser's cache.
 */
export async function runLate<Module>(run: () => Promise<Module>, paths: string[], importer: string): Promise<Module> {
  const urls = paths.map((path) => new URL(path, importer).href).filter((url) => !started.has(url))
  try {
    await Promise.all(urls.map((url) => once(fetched, url, fetchWhole)))
  } catch (error) {
    throw await isReplaced().catch(() => false) ? new NewVersion() : error
  }
  const styles = urls.filter((url) => url.endsWith('.css')).map((url) => once(styled, url, addStyles))
  const [module] = await Promise.all([run(), ...styles])
  return module
}

/** What has failed may be tried again. */
function once(known: Map<string, Promise<unknown>>, url: string, get: (url: string) => Promise<unknown>) {
  const coming = known.get(url) ?? get(url)
  known.set(url, coming)
  coming.catch(() => known.delete(url))
  return coming
}

/**
 * Fetches a file into the browser's cache, twice if need be: a dead connection is given up soon, and a slow one gets its time.
 * Browsers may keep half a file as the whole one, so the second time goes past their cache.
 */
async function fetchWhole(url: string): Promise<void> {
  const file = await fetchFile(url, { timeout: 20_000 }).catch(() => undefined)
  // preload.plugin.ts sees to it that each file ends with a line break.
  if (await file?.slice(-1).text() !== '\n') await fetchFile(url, { timeout: 40_000, cache: 'reload' })
}

const addStyles = (href: string) => new Promise<unknown>((resolve, reject) => {
  const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', href, onload: resolve })
  link.onerror = () => {
    link.remove()
    reject(new TransportError())
  }
  document.head.append(link)
})

/** Servers answer a missing file in many ways, but index.html always names the script that its own version starts with. */
async function isReplaced(): Promise<boolean> {
  const { text } = await http(document.baseURI, { cache: 'reload', timeout: 10_000 })
  const [running, served] = [document, new DOMParser().parseFromString(text, 'text/html')]
    .map((page) => page.querySelector('script[src^="./assets/"]')?.getAttribute('src'))
  return !!served && served !== running
}
