import { resolve } from 'node:path'

interface Modules { getModuleInfo: (id: string) => { importedIds: readonly string[] } | null }

/**
 * A phone waits for each file that it asks for. What the sign-in page needs is one file, and what several other pages
 * share is a second one, which comes with the home tab.
 */
export function splitCode(firstPage: string) {
  const entries = ['src/main.ts', firstPage].map((path) => resolve(path))
  const early = new Set(entries)

  function isEarly(id: string, modules: Modules): boolean {
    if (early.size === entries.length) {
      for (const found of early) modules.getModuleInfo(found)?.importedIds.forEach((imported) => early.add(imported))
    }
    return early.has(id) && !entries.includes(id)
  }
  const isBlock = /\/(src\/(?!pages)|node_modules\/(vant|@vant|@vueuse)\/)/
  return {
    groups: [
      { debugName: 'start', priority: 2, name: (id: string, modules: Modules) => (isEarly(id, modules) ? 'start' : null) },
      { debugName: 'blocks', priority: 1, name: 'blocks', test: isBlock, minShareCount: 3 },
    ],
  }
}
