import { spawn } from 'node:child_process'
import { normalize } from 'node:path'
import { findChromium, installPackages } from './install.mjs'

installPackages()
const env = { ...process.env, ...(process.stdout.isTTY && { FORCE_COLOR: '1' }) }

/** Prints what a step said when it has ended, so that steps at work together stay readable. */
function step(name, command, ...words) {
  const began = Date.now()
  return new Promise((resolve) => {
    const child = spawn(normalize(`node_modules/.bin/${command}`), words, { env, shell: process.platform === 'win32' })
    let output = ''
    child.stdout.on('data', (text) => { output += text })
    child.stderr.on('data', (text) => { output += text })
    child.on('close', (code) => {
      console.log(`\n== ${name}: ${code ? 'FAILED' : 'ok'} (${Math.round((Date.now() - began) / 1000)} s)\n${output.trim()}`)
      resolve(code === 0)
    })
  })
}

const checks = await Promise.all([
  step('types', 'vue-tsc', '--noEmit'),
  step('lint', 'eslint', '.', '--max-warnings=0'),
  step('unit tests', 'vitest', 'run'),
  step('build', 'vite', 'build', '--logLevel', 'warn'),
])
// Alone: a browser that waits for its turn looks like a page that hangs.
if (checks.at(-1)) {
  env.CHROMIUM = findChromium()
  checks.push(await step('browser tests', 'vitest', 'run', '--config', 'tests/vitest.config.ts'))
}
process.exitCode = checks.every(Boolean) ? 0 : 1
