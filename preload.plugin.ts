import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

/** Lets src/shell/lateFiles.ts fetch what is imported later, in place of Vite's own helper. */
export function fetchLateFiles(): Plugin {
  const helper = fileURLToPath(new URL('./src/shell/lateFiles.ts', import.meta.url))
  return {
    name: 'fetch-late-files',
    apply: 'build',
    enforce: 'pre',
    // Vite leaves out a file that needs no others. Its polyfill for old browsers runs when all that it would fetch is there.
    config: () => ({ build: { modulePreload: { polyfill: false, resolveDependencies: (file, needed) => [...new Set([file, ...needed])] } } }),
    resolveDynamicImport(wanted) {
      // No script is left of styles alone, so there is nothing to fetch first.
      if (typeof wanted === 'string' && wanted.endsWith('.css')) this.error(`Import ${wanted} at the top of its component`)
    },
    // Without its last line break a file was cut off. Vite ends the styles with one, too.
    generateBundle(_options, bundle) {
      for (const file of Object.values(bundle)) if (file.type === 'chunk') file.code += '\n'
    },
    load: (id) => (id === '\0vite/preload-helper.js' ? `export { runLate as __vitePreload } from ${JSON.stringify(helper)}` : undefined),
  }
}

/** What main.ts itself asks for later is fetched beside it: the browser learns the names from index.html. */
export function preloadTexts(): Plugin {
  return {
    name: 'preload-texts',
    transformIndexHtml: {
      order: 'post',
      handler(_html, { bundle }) {
        const chunks = Object.values(bundle ?? {}).filter((file) => file.type === 'chunk')
        const named = (id: string) => chunks.find(({ facadeModuleId }) => facadeModuleId?.endsWith(id))
        const [chinese, english, list] = [named('texts/zh-Hans'), named('texts/en'), named('src/pageFiles.ts')]
        if (!chinese || !english || !list) return
        const load = [
          // Some browsers forbid even the look.
          `let src = '${chinese.fileName}'; try { if (localStorage['app.language'] === 'en') src = '${english.fileName}' } catch {}`,
          // Not as a preload: what one has lost, Safari never asks for again, not even after a reload.
          "document.head.append(Object.assign(document.createElement('script'), { type: 'module', src }))",
          // Nobody waits for the pages' list before the first tap. Should it not come, the app asks again, and while this hangs, in vain.
          'const stop = new AbortController(); setTimeout(() => stop.abort(), 15000)',
          `fetch('${list.fileName}', { priority: 'low', signal: stop.signal }).then((list) => list.blob()).catch(() => {})`,
        ]
        return [{ tag: 'script', children: `{ ${load.join('; ')} }` }]
      },
    },
  }
}
