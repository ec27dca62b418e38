import { preview } from 'vite'
import type { TestProject } from 'vitest/node'

declare module 'vitest' {
  export interface ProvidedContext { address: string }
}

/** Serves the built app, unless APP_ADDRESS names one that runs already. */
export default async function serveApp(project: TestProject) {
  const running = process.env.APP_ADDRESS
  const server = running ? undefined : await preview({ preview: { port: 4173, host: '127.0.0.1' }, logLevel: 'error' })
  project.provide('address', running ?? server!.resolvedUrls!.local[0]!)
  return () => server?.close()
}
