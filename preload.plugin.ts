import { fileURLToPath } from 'node:url'
import type { Plugin } from 'vite'

/** Replaces Vite's preloading by src/shell/lateFiles.ts for files that are imported later. */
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
    // Ends each script with a line break, as Vite does with styles. If it is missing, the file was cut off.
    generateBundle(_options, bundle) {
      for (const file of Object.values(bundle)) if (file.type === 'chunk') file.code += '\n'
    },
    load: (id) => (id === '\0vite/preload-helper.js' ? `export { runLate as __vitePreload } from ${JSON.stringify(helper)}` : undefined),
  }
}

/** Makes index.html fetch the files that main.ts imports, so that the browser loads them at the same time. */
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
          // The list of pages is not needed before the first tap. The app requests it again, which would wait in vain for a request that hangs.
          'const stop = new AbortController(); setTimeout(() => stop.abort(), 15000)',
          `fetch('${list.fileName}', { priority: 'low', signal: stop.signal }).then((list) => list.blob()).catch(() => {})`,
        ]
        return [{ tag: 'script', children: `{ ${load.join('; ')} }` }]
      },
    },
  }
}
