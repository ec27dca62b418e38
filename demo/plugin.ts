import type { IncomingMessage, ServerResponse } from 'node:http'
import { readFileSync } from 'node:fs'
import { fileURLToPath } from 'node:url'
import { runnerImport, type Plugin, type ViteDevServer } from 'vite'

type Serve = (request: IncomingMessage, response: ServerResponse) => Promise<void>

const fileOf = (path: string) => fileURLToPath(new URL(path, import.meta.url))

/**
 * Answers under "/shoes" in place of a company's ERP server, for `npm start` and for the tests. With the setting
 * ERP_SERVER the same addresses lead to a real one. None of it comes into the built app.
 */
export function demoCompany(): Plugin {
  const server = process.env.ERP_SERVER
  const proxy = server
    ? { '/shoes': { target: new URL(server).origin, changeOrigin: true, rewrite: (path: string) => path.replace('/shoes', new URL(server).pathname) } }
    : undefined

  let company: Promise<Serve> | undefined
  const open = () => (company ??= runnerImport<{ serve: Serve }>(fileOf('./index.ts'), { resolve: { alias: { '@': fileOf('../src') } } })
    .then(({ module }) => module.serve))

  async function handle(request: IncomingMessage, response: ServerResponse) {
    try {
      await (await open())(request, response)
    } catch (error) {
      // A file of the company was saved half done: the next request tries again.
      company = undefined
      console.error(error)
      response.writeHead(500).end()
    }
  }
  /** The company draws its own map. */
  const settings = () => `${readFileSync(fileOf('../public/settings.js'), 'utf8')}\nwindow.settings.mapTiles = '/shoes/map/{z}/{x}/{y}.svg'\n`
  function mount({ middlewares }: Pick<ViteDevServer, 'middlewares'>) {
    if (server) return
    middlewares.use('/shoes', (request, response) => void handle(request, response))
    middlewares.use('/settings.js', (_request, response) => void response.setHeader('Content-Type', 'text/javascript').end(settings()))
  }

  return {
    name: 'demo-company',
    config: () => ({ server: { proxy }, preview: { proxy } }),
    configureServer(vite) {
      mount(vite)
      const isCompany = (file: string) => file.startsWith(fileOf('.')) && !file.startsWith(fileOf('./gallery'))
      vite.watcher.on('change', (file) => { if (isCompany(file)) company = undefined })
    },
    configurePreviewServer: mount,
  }
}
