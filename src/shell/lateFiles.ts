import { fetchFile, http, TransportError } from './http'

/** A file is gone because the server has a newer version of the app. */
export class NewVersion extends Error {}

/** The files that index.html names: they run already. */
const started = new Set([...document.scripts].map(({ src }) => src).concat([...document.styleSheets].map(({ href }) => href ?? '')))
const fetched = new Map<string, Promise<unknown>>()
const styled = new Map<string, Promise<unknown>>()

/**
 * Loads code that the app needs later, such as a page. It first fetches all its files, and then imports them from the browser's
 * cache. If an import or a preload fails, many browsers never request the script again: after a short loss of the network, that
 * page would not open until the app is restarted.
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

/** Starts `get` once per URL. If it fails, the next call tries again. */
function once(known: Map<string, Promise<unknown>>, url: string, get: (url: string) => Promise<unknown>) {
  const coming = known.get(url) ?? get(url)
  known.set(url, coming)
  coming.catch(() => known.delete(url))
  return coming
}

/**
 * Fetches a file into the browser's cache. The second try waits longer, for slow connections, and bypasses the cache, which may hold
 * only half of the file.
 */
async function fetchWhole(url: string): Promise<void> {
  const file = await fetchFile(url, { timeout: 20_000 }).catch(() => undefined)
  // preload.plugin.ts makes each file end with a line break.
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

/** Checks index.html, which names the main script of the server's version: servers answer requests for missing files in many ways. */
async function isReplaced(): Promise<boolean> {
  const { text } = await http(document.baseURI, { cache: 'reload', timeout: 10_000 })
  const [running, served] = [document, new DOMParser().parseFromString(text, 'text/html')]
    .map((page) => page.querySelector('script[src^="./assets/"]')?.getAttribute('src'))
  return !!served && served !== running
}
