/*
 * Installs the packages, starts the Vite development server and prints where its data comes from:
 * `ERP_SERVER` or, without it, the demo company with its accounts.
 */
import { fileURLToPath } from 'node:url'
import { installPackages } from './install.mjs'

installPackages()
/**
 * A static import would be resolved before `installPackages()` has run.
 */
const { createServer, runnerImport } = await import('vite')
const server = await createServer({ server: { port: Number(process.env.PORT) || 5173, host: true } })
await server.listen()
server.printUrls()

if (process.env.ERP_SERVER) {
  console.log(`\n  Data of ${process.env.ERP_SERVER}\n`)
} else {
  const { module } = await runnerImport(fileURLToPath(new URL('../demo/accounts.ts', import.meta.url)), { resolve: server.config.resolve })
  console.log(`\n  Demo company ${module.company.name}, password ${module.demoPassword}:\n`)
  for (const { username, hint } of module.accounts) console.log(`    ${username.padEnd(10)}${hint}`)
  console.log()
}
