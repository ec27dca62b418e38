/*
 * Measures the built app in a real browser and prints its load size, start time, list speed and
 * memory use. It builds the app and an almost empty page, serves each on a port of its own and
 * drives both with one Chromium. Start times are compared with those of the empty page, which
 * takes out much of the machine's own speed. The steps run in order at the top level, and one
 * signed-in page serves both the list and the memory figures.
 */
import { fileURLToPath } from 'node:url'
import { gzipSync } from 'node:zlib'
import { findChromium, installPackages } from './install.mjs'

installPackages()
/**
 * Imported here and not at the top, since static imports are resolved before `installPackages` has
 * run.
 */
const { build, preview } = await import('vite')
const { chromium } = await import('playwright-core')

const emptyRoot = fileURLToPath(new URL('./bench', import.meta.url))
const emptyOut = fileURLToPath(new URL('../.cache/bench', import.meta.url))
await build({ logLevel: 'error' })
await build({ root: emptyRoot, configFile: false, base: './', logLevel: 'error', build: { outDir: emptyOut, emptyOutDir: true, target: ['chrome87', 'safari14'] } })
const app = await preview({ preview: { port: 4174 }, logLevel: 'error' })
const empty = await preview({ root: emptyRoot, configFile: false, build: { outDir: emptyOut }, preview: { port: 4175 }, logLevel: 'error' })
const browser = await chromium.launch({ executablePath: findChromium(), args: ['--js-flags=--expose-gc'] })

const address = app.resolvedUrls.local[0]
const phone = { viewport: { width: 360, height: 640 }, isMobile: true, hasTouch: true }
/**
 * Sorts the given array in place and takes the middle: index 3 of 7 runs, index 2 of 5.
 */
const median = (numbers) => numbers.sort((one, other) => one - other)[Math.floor(numbers.length / 2)]

/** Milliseconds until an input can be used, on a phone a quarter as fast as this machine. */
async function usable(url) {
  // A context of its own starts with an empty cache, so no run profits from the one before.
  const context = await browser.newContext(phone)
  const page = await context.newPage()
  await (await context.newCDPSession(page)).send('Emulation.setCPUThrottlingRate', { rate: 4 })
  const began = performance.now()
  // Goes on as soon as the first answer arrives; the wait for the input then sets the end, not the
  // load event.
  await page.goto(url, { waitUntil: 'commit' })
  await page.locator('input').first().waitFor()
  const time = performance.now() - began
  await context.close()
  return time
}

async function sizes() {
  const page = await browser.newPage()
  const bytes = { js: 0, css: 0 }
  const bodies = []
  page.on('response', (response) => {
    const kind = /\.(js|css)(\?|$)/.exec(response.url())?.[1]
    // Compresses here, so the figure does not depend on what the server sends. The listener cannot
    // be awaited; its promises are gathered and awaited before the page closes.
    if (kind) bodies.push(response.body().then((body) => { bytes[kind] += gzipSync(body).length }))
  })
  await page.goto(address, { waitUntil: 'networkidle' })
  await Promise.all(bodies)
  await page.close()
  return bytes
}

async function signedIn() {
  const page = await (await browser.newContext(phone)).newPage()
  await page.goto(address)
  await page.locator('input[autocomplete=username]').fill('boss')
  await page.locator('input[autocomplete=current-password]').fill('demo123')
  await page.getByRole('switch').click()
  await page.locator('form .main').click()
  await page.waitForURL(/home\/home/)
  return page
}

const list = '/pages_sc/order/list?id=1'
/**
 * Changes only the hash, so the app changes pages without loading anew.
 */
const openList = (page) => page.evaluate((hash) => { location.hash = hash }, list).then(() => page.waitForURL(/order\/list/))

async function listTime(page) {
  const began = performance.now()
  await openList(page)
  await page.locator('.rows .card').first().waitFor()
  return performance.now() - began
}

async function memory(page) {
  const session = await page.context().newCDPSession(page)
  const used = async () => {
    // Requests of pages that were left again still hold what their answers need.
    await page.waitForTimeout(3000)
    await session.send('HeapProfiler.collectGarbage')
    return (await session.send('Runtime.getHeapUsage')).usedSize / 1e6
  }
  const round = async () => {
    await openList(page)
    await page.goBack()
    await page.waitForURL(/home\/home/)
  }
  // Ten visits before the first reading keep what is loaded only once out of the difference.
  for (let count = 0; count < 10; count += 1) await round()
  const before = await used()
  for (let count = 0; count < 100; count += 1) await round()
  return [before, await used()]
}

/** Milliseconds of work that a further page of 20 costs below so many rows, each of which was once on the screen. */
async function furtherPage(length) {
  const page = await signedIn()
  let sample
  await page.route('**/listOrder', async (route) => {
    const { page: number } = Object.fromEntries(new URLSearchParams(route.request().postData()))
    // Only the first request reaches the server; further answers repeat its rows under new ids.
    sample ??= await (await route.fetch()).json()
    // With a length of 100, page 1 brings rows 0 to 99, page 2 starts at 100 and page 3 at 120.
    // Ids are one higher, so none comes twice.
    const [first, count] = number === '1' ? [0, length] : [length + 20 * (number - 2), 20]
    const list = Array.from({ length: count }, (_, at) => ({ ...sample.data.list[at % 20], id: first + at + 1 }))
    // Promises 1,000 rows more than the first page holds, so the list does not end during the five
    // measured pages.
    await route.fulfill({ json: { ...sample, count: length + 1000, data: { ...sample.data, list } } })
  })
  await openList(page)
  await page.locator('.rows .card').first().waitFor()
  await page.evaluate(async (rows) => {
    const box = [...document.querySelectorAll('.body')].at(-1)
    // Further pages come as the end comes near: whoever scrolled on to the end would have used them up.
    const last = box.querySelector(`[data-block="${rows / 20 - 1}"]`)
    // Scrolls on until the last block has content, 100 rows making it block 4. Two animation
    // frames let each step be drawn.
    for (let top = 0; !last.childElementCount; top += 600) {
      box.scrollTop = top
      await new Promise((drawn) => { requestAnimationFrame(() => requestAnimationFrame(drawn)) })
    }
  }, length)
  const session = await page.context().newCDPSession(page)
  await session.send('Performance.enable', { timeDomain: 'threadTicks' })
  // The metric is in seconds, hence the 1000. Counted in thread time, waiting for the answer or
  // the timer adds next to nothing.
  const worked = async () => (await session.send('Performance.getMetrics')).metrics.find(({ name }) => name === 'TaskDuration').value * 1000
  const times = []
  for (let count = 0; count < 5; count += 1) {
    const before = await worked()
    // Starts to listen before the scroll that causes the request, or a quick answer could be
    // missed.
    const answer = page.waitForResponse('**/listOrder')
    await page.evaluate(() => { const box = [...document.querySelectorAll('.body')].at(-1); box.scrollTop = box.scrollHeight })
    await answer
    await page.waitForTimeout(1000)
    times.push(await worked() - before)
  }
  await page.context().close()
  return median(times)
}

const kilobytes = ({ js, css }) => `${(js / 1000).toFixed(1)} kB JavaScript, ${(css / 1000).toFixed(1)} kB CSS (gzip)`
console.log(`Sign-in page loads      ${kilobytes(await sizes())}`)
const runs = { signIn: [], empty: [] }
// Takes turns, so a slow spell of the machine touches both pages.
for (let count = 0; count < 7; count += 1) {
  runs.signIn.push(await usable(address))
  runs.empty.push(await usable(empty.resolvedUrls.local[0]))
}
const [own, bare] = [median(runs.signIn), median(runs.empty)]
console.log(`Usable, CPU slowed 4x   ${own.toFixed(0)} ms; an empty page with the same libraries ${bare.toFixed(0)} ms (${(own / bare).toFixed(2)} times)`)
const page = await signedIn()
console.log(`Opening a list page     ${(await listTime(page)).toFixed(0)} ms`)
console.log(`A further page of 20    ${(await furtherPage(100)).toFixed(0)} ms of work below 100 rows, ${(await furtherPage(3000)).toFixed(0)} ms below 3,000`)
// Returns from the list to the home tab, where each round of `memory` begins and ends.
await page.goBack()
const [before, after] = await memory(page)
console.log(`Memory, 100 page visits ${before.toFixed(1)} MB before, ${after.toFixed(1)} MB after`)

await browser.close()
await Promise.all([app.close(), empty.close()])
