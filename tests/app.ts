import { chromium, type Browser, type Page } from 'playwright-core'
import { afterAll, afterEach, beforeAll, inject } from 'vitest'
import { demoPassword } from '../demo/accounts'
import { shiftClock } from './day'

shiftClock(inject('ahead'))

let browser: Browser
beforeAll(async () => { browser = await chromium.launch({ executablePath: process.env.CHROMIUM || '/usr/bin/chromium' }) })
afterEach(({ task }) => {
  // Each open page takes memory. Concurrent tests share the browser, so their pages stay open.
  if (!task.concurrent) return closePages()
})
afterAll(async () => {
  await closePages()
  await browser.close()
})
async function closePages() {
  for (const context of browser.contexts()) {
    // A request that is still under way fails when its page closes.
    for (const page of context.pages()) await page.unrouteAll({ behavior: 'ignoreErrors' })
    await context.close()
  }
}

/** What the device has stored before the app starts, such as `{ language: 'en', outerEquip: 1 }`. */
type Device = Record<string, string | number>

/** The app on a phone of its own, at the sign-in page. */
export async function openApp(device: Device = {}, address = '') {
  const context = await browser.newContext({ viewport: { width: 360, height: 640 }, isMobile: true, hasTouch: true })
  context.setDefaultTimeout(180_000)
  await context.addInitScript(shiftClock, inject('ahead'))
  await context.addInitScript((stored) => {
    for (const [key, value] of Object.entries(stored)) localStorage.setItem(`app.${key}`, String(value))
  }, device)
  const page = await context.newPage()
  await page.goto(`${inject('address')}${address}`)
  return page
}

export async function signIn(page: Page, username: string, type: 'employee' | 'customer' | 'supplier' = 'employee') {
  await page.locator('input[autocomplete=username]').fill(username)
  await page.locator('input[autocomplete=current-password]').fill(demoPassword)
  await page.getByRole('radio').nth(['employee', 'customer', 'supplier'].indexOf(type)).click()
  await page.getByRole('switch').click()
  await page.locator('form .main').click()
}

export async function signedIn(username: string, device: Device = {}) {
  const page = await openApp(device)
  await signIn(page, username)
  await page.waitForURL(/home\/home/)
  return page
}

/** As typed into the address bar. */
export const openPage = (page: Page, path: string) => page.evaluate((hash) => { location.hash = hash }, path)

/** Opens a page where payments are booked, and waits for the company's accounts: a payment that is begun earlier has none. */
export const openWithAccounts = (page: Page, path: string) => Promise.all([page.waitForResponse('**/getCompanyAccount'), openPage(page, path)])

/** Tells the app that the record it shows is the one whose answer was lost. */
export const recognise = (page: Page) => page.getByRole('button', { name: '就是它，已经保存' }).click()
