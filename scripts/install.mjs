import { execFileSync, spawnSync } from 'node:child_process'
import { existsSync, readFileSync } from 'node:fs'
import { createRequire } from 'node:module'

// An older Node would install the build tools without a part that they need. Their own message blames npm, and stays after an update of Node.
const [major, minor] = process.versions.node.split('.').map(Number)
if (major === 20 ? minor < 19 : major < 22 || (major === 22 && minor < 13)) {
  console.error(`\nThis is Node ${process.versions.node}. Install Node 22.13 or newer.`)
  process.exit(1)
}

/** Installs what package-lock.json asks for, unless it is there already. */
export function installPackages() {
  const installed = 'node_modules/.package-lock.json'
  const wanted = (file) => JSON.stringify(Object.entries(JSON.parse(readFileSync(file, 'utf8')).packages)
    .filter(([path, entry]) => path && !entry.optional).map(([path, { version }]) => [path, version]))
  if (existsSync(installed) && wanted(installed) === wanted('package-lock.json')) return
  console.log('Installing packages ...')
  execFileSync('npm', ['ci', '--no-audit', '--no-fund', '--loglevel=error'], { stdio: 'inherit', shell: process.platform === 'win32' })
}

const names = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

/** The browser that the tests drive: the setting CHROMIUM, or one that is installed. If there is none, Debian's comes, or else Playwright's. */
export function findChromium() {
  const found = process.env.CHROMIUM || present()
  if (found) return found
  console.log('Installing Chromium ...')
  const hasApt = process.getuid?.() === 0 && existsSync('/usr/bin/apt-get')
  if (hasApt) {
    const quiet = { stdio: ['ignore', 'ignore', 'inherit'], env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } }
    spawnSync('apt-get', ['update', '-q'], quiet)
    spawnSync('apt-get', ['install', '-qy', 'chromium', 'fonts-noto-cjk'], quiet)
  }
  if (!present()) {
    const install = ['node_modules/playwright-core/cli.js', 'install', '--no-shell', ...(hasApt ? ['--with-deps'] : []), 'chromium']
    spawnSync(process.execPath, install, { stdio: 'inherit' })
  }
  const installed = present()
  if (installed) return installed
  console.error('\nNo Chromium found. Install one, or name its program in the setting CHROMIUM.')
  process.exit(1)
}

const onPath = () => (process.env.PATH ?? '').split(':').flatMap((folder) => names.map((name) => `${folder}/${name}`)).find(starts)
// Ubuntu's package `chromium-browser` holds no browser, only a program that asks for a snap.
const starts = (program) => spawnSync(program, ['--version']).status === 0
const present = () => onPath() ?? [createRequire(import.meta.url)('playwright-core').chromium.executablePath()].find(isComplete)
// Playwright adds this file last. Without it, an interrupted download has left half a browser.
const isComplete = (program) => existsSync(program.replace(/(.*chromium-\d+).*/, '$1/INSTALLATION_COMPLETE'))
