import { preview } from 'vite'
import type { TestProject } from 'vitest/node'

declare module 'vitest' {
  export interface ProvidedContext { address: string }
}

export default async function serveApp(project: TestProject) {
  const server = await preview({ preview: { port: 4173, host: '127.0.0.1' }, logLevel: 'error' })
  project.provide('address', server.resolvedUrls!.local[0]!)
  return () => server.close()
}
