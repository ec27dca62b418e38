import { preview } from 'vite'
import type { TestProject } from 'vitest/node'
import { shiftClock, testDay } from './day'

declare module 'vitest' {
  export interface ProvidedContext { address: string; ahead: number }
}

/** Serves the built app on the day of the tests, unless APP_ADDRESS names one that runs already. */
export default async function serveApp(project: TestProject) {
  const running = process.env.APP_ADDRESS
  const ahead = running ? 0 : Date.parse(testDay) - Date.now()
  shiftClock(ahead)
  project.provide('ahead', ahead)
  const server = running ? undefined : await preview({ preview: { port: 4173, host: '127.0.0.1' }, logLevel: 'error' })
  project.provide('address', running ?? server!.resolvedUrls!.local[0]!)
  return () => server?.close()
}
