import { fileURLToPath } from 'node:url'
import { runnerImport, type Plugin } from 'vite'
import type { Text } from './texts'
import { valueKeys } from './valueKeys.ts'

const tables = fileURLToPath(new URL('./index.ts', import.meta.url))
const prefix = 'virtual:texts/'

/**
 * Builds a table of texts for each language. In the source both languages stand side by side, so that none can be missing. A
 * phone loads only the language it shows: `virtual:texts/zh-Hans` and `virtual:texts/en` are one flat table each.
 * `virtual:texts/values` holds both languages of the few texts that are sent to the server.
 */
export function textTables(): Plugin {
  const read = () => runnerImport<{ tables: Record<string, Record<string, Text>> }>(tables)
  let reading: ReturnType<typeof read> | undefined
  return {
    name: 'text-tables',
    // Before the pages: while these keep a slow machine busy, Vite waits a minute for the texts and then gives up. `load` reports
    // mistakes in them, so that `npm start` goes on.
    async buildStart() { await (reading = read()).catch(() => {}) },
    watchChange() { reading = undefined },
    resolveId: (id) => (id.startsWith(prefix) ? `\0${id}` : undefined),
    async load(id) {
      if (!id.startsWith(`\0${prefix}`)) return
      const { module, dependencies } = await (reading ??= read())
      for (const file of [tables, ...dependencies]) this.addWatchFile(file)
      const texts = new Map(Object.entries(module.tables).flatMap(([namespace, names]) =>
        Object.entries(names).map(([name, text]) => [`${namespace}.${name}`, text])))
      const language = id.endsWith('/en') ? 1 : 0
      const wanted = id.endsWith('/values')
        ? valueKeys.map((key) => [key, texts.get(key)])
        : [...texts].map(([key, text]) => [key, text[language] ?? text[0]])
      // A large object parses faster from JSON text than from code.
      return `export default JSON.parse(${JSON.stringify(JSON.stringify(Object.fromEntries(wanted)))})`
    },
  }
}
