// Takes the picture in the readme from the demo company. Run it again after the look has changed:
//
//   node scripts/screens.mjs
import { writeFileSync } from 'node:fs'
import { build, preview } from 'vite'
import { chromium } from 'playwright-core'
import { findChromium } from './install.mjs'

// Preview serves what the build has written, so the build must end first; otherwise the picture
// shows an older look or nothing.
await build({ logLevel: 'error' })
/**
 * Vite may take the next port when this one is in use, so `take` reads the address from
 * `resolvedUrls`.
 */
const app = await preview({ preview: { port: 4176 }, logLevel: 'error' })
const browser = await chromium.launch({ executablePath: findChromium() })
const pictures = []

/** Takes a picture of a page, after somebody with a keyboard scanner has scanned a code there. */
async function take(username, address, code) {
  // A context of its own keeps one user's sign-in and storage out of the next picture. 360 x 640
  // at 1.5 gives 540 x 960 pixels.
  const context = await browser.newContext({ viewport: { width: 360, height: 640 }, deviceScaleFactor: 1.5, isMobile: true, hasTouch: true, locale: 'zh-CN' })
  // Runs before the page's own scripts, so the app finds the setting when it starts.
  await context.addInitScript(() => localStorage.setItem('app.outerEquip', '1'))
  const page = await context.newPage()
  await page.goto(app.resolvedUrls.local[0])
  await page.locator('input[autocomplete=username]').fill(username)
  await page.locator('input[autocomplete=current-password]').fill('demo123')
  await page.getByRole('switch').click()
  await page.locator('form .main').click()
  await page.waitForURL(/home\/home/)
  await page.evaluate((hash) => { location.hash = hash }, address)
  await page.waitForTimeout(2000)
  if (code) {
    await page.locator('.foot button').last().click()
    await page.getByRole('status').waitFor()
    // The line break presses Enter, which ends the scanned code.
    await page.keyboard.type(`${code}\n`)
    await page.waitForTimeout(700)
  }
  pictures.push((await page.screenshot()).toString('base64'))
  await context.close()
}
await take('boss', '/pages/home/home')
await take('worker', '/pages_sc/piece/scan', 'P00001')
await take('boss', '/pages_sc/order/list?id=1')
await take('boss', '/pages_tr/billboard/piece')

/**
 * Inside its border a picture is 530 high and so about 298 wide, 302 with the border. Four take
 * about 1208 of 1260; the rest becomes three gaps.
 */
const size = { width: 1260, height: 534 }
const sheet = await browser.newPage({ viewport: size })
await sheet.setContent(`<style>
  body { display: flex; justify-content: space-between; margin: 0; }
  img { box-sizing: border-box; height: 534px; border: 2px solid #c9d0da; border-radius: 14px; }
</style>${pictures.map((picture) => `<img src="data:image/png;base64,${picture}">`).join('')}`)
/**
 * Goes through the DevTools protocol to get WebP. The scale makes it 1890 x 801 pixels.
 */
const { data } = await (await sheet.context().newCDPSession(sheet)).send('Page.captureScreenshot', { format: 'webp', quality: 80, clip: { x: 0, y: 0, ...size, scale: 1.5 } })
writeFileSync('screens.webp', Buffer.from(data, 'base64'))
await browser.close()
await app.close()
process.exit()
