import { resolve } from 'node:path'
import { normalizePath } from 'vite'

interface Modules { getModuleInfo: (id: string) => { importedIds: readonly string[] } | null }

/**
 * A phone waits for each file that it asks for. What the sign-in page needs is one file, and what several other pages
 * share is a second one, which comes with the home tab.
 */
export function splitCode() {
  const main = normalizePath(resolve('src/main.ts'))
  const early = new Set([main])

  function isEarly(id: string, modules: Modules): boolean {
    if (early.size === 1) {
      for (const found of early) modules.getModuleInfo(found)?.importedIds.forEach((imported) => early.add(imported))
    }
    return early.has(id)
  }
  const isBlock = /\/(src\/(?!pages)|node_modules\/(vant|@vant|@vueuse)\/)/
  return {
    groups: [
      { debugName: 'index', priority: 2, name: (id: string, modules: Modules) => (isEarly(id, modules) ? 'index' : null) },
      { debugName: 'blocks', priority: 1, name: 'blocks', test: isBlock, minShareCount: 3 },
    ],
  }
}
