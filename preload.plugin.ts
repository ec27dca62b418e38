import { fileURLToPath } from 'node:url'
import type { HtmlTagDescriptor, Plugin } from 'vite'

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
    load: (id) => (id === '\0vite/preload-helper.js' ? `export { runLate as __vitePreload } from ${JSON.stringify(helper)}` : undefined),
  }
}

/**
 * The first page and its texts are fetched beside the app's code, not after it has run: the browser learns their names
 * from index.html.
 */
export function preloadFirstPage(page: string): Plugin {
  return {
    name: 'preload-first-page',
    transformIndexHtml: {
      order: 'post',
      handler(_html, { bundle }) {
        const chunks = Object.values(bundle ?? {}).filter((file) => file.type === 'chunk')
        const named = (id: string) => chunks.find(({ facadeModuleId }) => facadeModuleId?.endsWith(id))
        const [first, chinese, english, list] = [named(page), named('texts/zh-Hans'), named('texts/en'), named('src/pageFiles.ts')]
        if (!first || !chinese || !english || !list) return
        // Some browsers forbid even the look.
        const texts = `let href = '${chinese.fileName}'; try { if (localStorage['app.language'] === 'en') href = '${english.fileName}' } catch {}`
        return [
          ...[...first.viteMetadata!.importedCss].map((href): HtmlTagDescriptor => ({ tag: 'link', attrs: { rel: 'stylesheet', href: `./${href}` } })),
          { tag: 'link', attrs: { rel: 'modulepreload', href: `./${first.fileName}` } },
          // The list of the pages' files is long; nobody waits for it before the first tap.
          { tag: 'script', injectTo: 'body', attrs: { type: 'module', crossorigin: true, fetchpriority: 'low', src: `./${list.fileName}` } },
          { tag: 'script', children: `{ ${texts}; document.head.append(Object.assign(document.createElement('link'), { rel: 'modulepreload', href })) }` },
        ]
      },
    },
  }
}
