import type { IncomingMessage, ServerResponse } from 'node:http'
import { fileURLToPath } from 'node:url'
import { runnerImport, type Plugin } from 'vite'

type Serve = (request: IncomingMessage, response: ServerResponse) => Promise<void>

/**
 * Answers under "/shoes" in place of a company's ERP server, for `npm start` and for the tests. With the setting
 * ERP_SERVER the same addresses lead to a real one. None of it comes into the built app.
 */
export function demoCompany(): Plugin {
  const server = process.env.ERP_SERVER
  const proxy = server ? { '/shoes': { target: new URL(server).origin, changeOrigin: true } } : undefined
  let company: Promise<Serve> | undefined
  const open = () => (company ??= runnerImport<{ serve: Serve }>(fileURLToPath(new URL('./index.ts', import.meta.url)), {
    resolve: { alias: { '@': fileURLToPath(new URL('../src', import.meta.url)) } },
  }).then(({ module }) => module.serve))

  const mount = { name: 'demo-company', handle: (request: IncomingMessage, response: ServerResponse) => void open().then((serve) => serve(request, response)) }
  return {
    name: mount.name,
    config: () => ({ server: { proxy }, preview: { proxy } }),
    configureServer: ({ middlewares }) => void (server || middlewares.use('/shoes', mount.handle)),
    configurePreviewServer: ({ middlewares }) => void (server || middlewares.use('/shoes', mount.handle)),
  }
}
